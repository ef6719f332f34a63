#include "modules/decompose/DecomposeTipsWindow.h"

#include "game/data/ItemData.h"
#include "stage/draw/rich_text.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

DecomposeTipsWindow::DecomposeTipsWindow(DecomposeModel::Kind kind, const std::vector<const ItemData*>& precious, std::function<void()> confirm)
    : Window("DecomposeTipsWindow", "TiShi03")
{
    constexpr const char* warnings[] = {"您选择的包括珍稀的5星英雄", "您选择的包括珍稀的4星或者5星装备", "您选择的包括珍稀的5星宝物"};
    auto& place = find<stage::Text>("Txt_TiShi");
    const auto words = place.parent()->addChild(std::make_shared<stage::RichText>(place.size().width));
    words->setAlign(stage::Align::Centre);
    words->addText(std::string(warnings[kind]) + "\n", place.style());
    for (std::size_t i = 0; i < precious.size(); ++i) {  // each name stays whole where the line wraps
        const std::string name = "[" + precious[i]->name() + "]" + (i + 1 == precious.size() ? "" : ",");
        stage::TextStyle coloured = TextFieldUtils::inColor(ItemUtils::getNameColor(precious[i]->rarity()));
        coloured.tab = stage::Color{30, 12, 12};  // bright names on paper
        words->addNode(std::make_shared<stage::Text>(name, coloured));
    }
    words->addText("\n确定要炼化吗", place.style());
    words->setPosition(place.position());
    place.setVisible(false);

    closeOn("Button_QuXiao");
    onTap("Button_QueDing", [this, confirm = std::move(confirm)] {
        confirm();
        close();
    });
}
