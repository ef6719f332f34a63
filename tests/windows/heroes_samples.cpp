#include <algorithm>

#include "game/data/ItemData.h"
#include "manager/PlayerHeroManager.h"
#include "modules/hero/HeroModule.h"
#include "modules/hero/JinJieSuccesView.h"
#include "modules/lineup/HeroArrayView.h"
#include "modules/lineup/view/EquipSelectedView.h"
#include "protocol/services/hero.h"
#include "publicUi/PackVo.h"
#include "samples.h"

namespace {

using Whose = HeroLineUpMainView::DATA_TYPE;

protocol::PlayerHeroPtr inLineUp(int place)
{
    const auto heroes = owned(PlayerHeroManager::getInstance().getHeroList());
    return owned(heroes->heroVos, [place](const auto& hero) { return hero->lineup == place; });
}

/// The one with the most to say of himself.
protocol::PlayerHeroPtr talkativeHero()
{
    const auto length = [](const ItemData& item) { return item.kind() == "HeroData" ? item.intro().size() : 0; };
    return PackVo::createHeroVo(*std::ranges::max_element(DataCache::getDataList<ItemData>(), {}, length));
}

void selectHeroes(std::size_t most)
{
    const auto some = [most](HeroModule::Heroes all) {
        all.resize(std::min(most, all.size()));
        return all;
    };
    HeroModule::selectHero(some, [](const auto&, View&) {});
}

void advanced(int level, int life)
{
    protocol::PlayerHeroVo before = *inLineUp(2), after = before;
    before.advanceLevel = level - 1, after.advanceLevel = level;
    before.life = life - 10, after.life = life;
    JinJieSuccesView::show(before, after);
}

/// Up to three heroes of somebody who has got as far.
void showSomebody()
{
    protocol::ShowPlayerVo somebody;
    somebody.id = 7, somebody.level = 60, somebody.vipLevel = 9, somebody.power = 123'456'789;
    const auto heroes = owned(PlayerHeroManager::getInstance().getHeroList());
    std::ranges::copy_if(
        heroes->heroVos, std::back_inserter(somebody.heros), [](const auto& hero) { return hero->lineup >= 1 && hero->lineup <= 3; });
    HeroLineUpMainView::showOtherPlayer(somebody);
}

const Samples heroes([] {
    return std::vector<Sample>{
        {"HeroView", "", HeroModule::openHeroView},
        {"HeroInfoView", "own", [] { HeroModule::showHeroInfo(inLineUp(2), Whose::myPlayer, {}, HeroModule::Links::On); }},
        {"HeroInfoView", "long", [] { HeroModule::showHeroInfo(talkativeHero(), Whose::otherPlayer); }},
        {"HeroSingleSelectView", "none", [] { selectHeroes(0); }},
        {"HeroSingleSelectView", "many", [] { selectHeroes(99); }},
        {"JinJieView", "", [] { HeroModule::openAdvance(inLineUp(11)); }},
        {"JinJieSuccesView", "short", [] { advanced(1, 30); }},
        {"JinJieSuccesView", "long", [] { advanced(7, 1'234'567); }},
        {"HeroUpgradeView", "", [] { HeroModule::openUpgrade(inLineUp(11)); }},
        {"HeroUpgradeView", "with star soul", [] { HeroModule::openUpgrade(inLineUp(11)); }, "btn_xinghun"},
        {"HeroLineUpMainView", "own", HeroLineUpMainView::show},
        {"HeroLineUpMainView", "beginner", [] { openAs([](auto& player) { player.level = 1; }, HeroLineUpMainView::show); }},
        {"HeroLineUpMainView", "other", showSomebody},
        {"HeroArrayView", "", HeroArrayView::openView},
        {"EquipSelectedView", "", [] { EquipSelectedView::openView(1, [](const auto&) {}); }},
    };
});

}  // namespace
