#include "publicUi/Cell.h"

#include "manager/UIManager.h"

Cell::Cell(const std::string& layoutPath) : ViewTools(lifetime())
{
    const auto layout = UIManager::getUIByName(layoutPath);
    if (!layout) throw std::runtime_error("no layout " + layoutPath);
    layout->setAnchor({0, 0});
    layout->setPosition(0, 0);
    setSize(layout->size());
    addChild(layout);
    lookIn(*layout);
}
