#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "libs/Array.h"
#include "manager/PlayerHeroManager.h"
#include "modules/hero/HeroCell.h"
#include "modules/hero/HeroModule.h"
#include "protocol/services/hero.h"
#include "publicUi/GridRow.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"

namespace {

using Guide = GuideParamsData::singleHeroSelectView;
using protocol::PlayerHeroPtr;
using Choose = std::function<void(const PlayerHeroPtr&)>;

class Candidate : HeroCell {
public:
    Candidate(stage::Widget& cell, Choose choose)
        : HeroCell(cell, {"ic_tubiao01", "text_juesemingcheng", "bg_biaoqian07", "text_dengji"}), choose_(std::move(choose))
    {
    }

    void setData(const PlayerHeroPtr& hero)
    {
        const HeroData& row = PlayerHeroManager::dataOf(*hero);
        show(*hero, row);
        setText("text_jinjie", fmt::format("+{}", hero->advanceLevel));
        setNumber("text_pinji", row.quality());
        ItemUtils::showStars(find("Panel_xingxing"), row.rarity());
        onTap("Button_37", [this, hero] {
            choose_(hero);
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_left1);
        });
    }

private:
    const Choose choose_;
};

class HeroSingleSelectView : public Window {
public:
    HeroSingleSelectView(const HeroModule::Heroes& heroes, std::function<void(const PlayerHeroPtr&, View&)> chosen)
        : Window("HeroSingleSelectView", "GengHuanYingXiong"), table_(find("Panel_clxuanze"))
    {
        closeOn("btn_close_nor");
        const Choose choose = [this, chosen = std::move(chosen)](const PlayerHeroPtr& hero) { chosen(hero, *this); };
        table_.lazyLoad(gridOf<Candidate>("GengHuanYingXiongLB", {"bg_zizhikuang01", "bg_zizhikuang02"}, Array::toArray(heroes, 2), choose));

        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        if (!heroes.empty()) GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_left1, find("Button_37"));
        after(0.05, GuideController::reGuide);
    }

private:
    TableViewUtils table_;
};

}  // namespace

void HeroModule::selectHero(std::function<Heroes(const Heroes&)> filter, std::function<void(const PlayerHeroPtr& hero, View& picker)> chosen)
{
    if (const auto pack = PlayerHeroManager::getInstance().getHeroList())
        SceneManager::addUI(std::make_shared<HeroSingleSelectView>(filter(pack->heroVos), std::move(chosen)));
}
