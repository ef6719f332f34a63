#include "publicUi/DescribleWindow.h"

#include <algorithm>
#include <fmt/format.h>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/rules/Limits.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/draw/rich_text.h"
#include "utils/SpareRoom.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

namespace {

class Description : public Window {
public:
    Description() : Window("DescribleWindow", "ShuoMing")
    {
        closeOn("Btn_QueDing");
        setVisibleOf("ListView_NeiRong", false);
    }

    void show(const std::string& text)
    {
        auto& words = find<stage::Text>("Text_NeiRong");
        words.setText(text);
        giveUpRoom(layout(), words, std::max(0.0, words.size().height - words.lines().height() - 4));
    }

    void showTimeLimitHero(const std::vector<int>& heroIds)
    {
        std::string names = " ";
        for (const int id : heroIds)
            if (const auto hero = DataCache::getHeroData(id)) names += hero->name() + " ";
        setVisibleOf("Text_NeiRong", false);
        setVisibleOf("ListView_NeiRong", true);
        addParagraph(
            {{fmt::format("1、活动期间内，在限时神将界面中免费或者元宝抽取英雄， 即可获得{}积分。每累积获得{}积分，即可获得1次免费元宝抽取次数",
                  rules::pointsForDraw, rules::pointsForFreeDraw),
                textColor::white}});
        addParagraph({{"2、本次活动可以抽取神将", textColor::white}, {names, textColor::purple}});
        constexpr auto present = rules::drawPresent;
        addParagraph({{fmt::format("3、活动时间内，获得积分达到{}以上，可在活动结束时获得奖励经验天将x{}、银   两x{}、进阶丹{}",
                           rules::pointsForPresent, present.generals, present.silver, present.pills),
            textColor::white}});
        giveUpRoom(layout(), find<stage::ListView>("ListView_NeiRong"));
    }

private:
    void addParagraph(const std::vector<std::pair<std::string, stage::Color>>& parts)
    {
        auto& list = find<stage::ListView>("ListView_NeiRong");
        const auto paragraph = std::make_shared<stage::RichText>(list.size().width);
        for (const auto& [text, color] : parts) paragraph->addText(text, TextFieldUtils::inColor(color, {.size = 19}));
        list.append(paragraph);
    }
};

}  // namespace

void DescribleWindow::showWindow(const std::string& text)
{
    const auto window = std::make_shared<Description>();
    window->show(text);
    SceneManager::addUI(window);
}

void DescribleWindow::showTimeLimitHero(const std::vector<int>& heroIds)
{
    const auto window = std::make_shared<Description>();
    window->showTimeLimitHero(heroIds);
    SceneManager::addUI(window);
}
