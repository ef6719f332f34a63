#include "modules/decompose/DecomposeTipsWindow.h"

#include "game/data/ItemData.h"
#include "stage/draw/rich_text.h"
#include "utils/ItemUtils.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

DecomposeTipsWindow::DecomposeTipsWindow(DecomposeModel::Kind kind, const std::vector<const ItemData*>& named, std::function<void()> confirm)
    : Window("DecomposeTipsWindow", "LianHuaTiShi")
{
    constexpr const char* warnings[] = {"您选择的包括珍稀的5星英雄", "您选择的包括珍稀的4星或者5星装备", "您选择的包括珍稀的5星宝物"};
    const stage::TextStyle white = TextFieldUtils::inColor(textColor::white);
    auto& place = find("Panel_TiShi");
    const auto words = place.addChild(std::make_shared<stage::RichText>(place.size().width));
    words->setAlign(stage::Align::Centre);
    words->addText(std::string(DecomposeModel::precious(*named[0], kind) ? warnings[kind] : "这些英雄炼化后不再归来") + "\n", white);
    for (std::size_t i = 0; i < named.size(); ++i) {  // each name stays whole where the line wraps
        const std::string name = "[" + named[i]->name() + "]" + (i + 1 == named.size() ? "" : ",");
        words->addNode(std::make_shared<stage::Text>(name, TextFieldUtils::inColor(ItemUtils::getNameColor(named[i]->rarity()))));
    }
    words->addText("\n确定要炼化吗", white);
    words->setPosition(place.size().width / 2, place.size().height / 2);

    closeOn("Button_QuXiao");
    onTap("Button_QueDing", [this, confirm = std::move(confirm)] {
        confirm();
        close();
    });
}
