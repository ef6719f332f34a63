#include "modules/pet/Diamonds.h"

#include "stage/widgets/image.h"

void Diamonds::show(stage::Widget& panel, int lit, int inRow)
{
    constexpr int steps = 10;
    panel.removeAllChildren();
    const int rows = steps / inRow;
    const stage::Size cell{panel.size().width / inRow, panel.size().height / rows};
    for (int i = 0; i < steps; ++i) {
        const auto diamond = std::make_shared<stage::Image>(i < lit ? "images/NewUi/Icon/icon_zuanshi.png" : "images/NewUi/Icon/icon_zuanshibg.png");
        diamond->setScale(std::min(1.0, cell.width / diamond->size().width));
        diamond->setPosition(cell.width * (i % inRow + 0.5), cell.height * (rows - i / inRow - 0.5));
        panel.addChild(diamond);
    }
}
