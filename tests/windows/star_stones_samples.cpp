/*
 * Opens the star stone windows with made-up stones so that each can be seen in a typical and an
 * extreme state. A table pairs a window name and a variant with a function that opens it. The
 * stones are built here from the data tables, so their numbers do not depend on what the player
 * owns; only the select window takes a hero from the running game.
 */
#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/WarSoulColumns.h"
#include "manager/PlayerHeroManager.h"
#include "modules/starStone/StarStoneModule.h"
#include "modules/starStone/view/AutoSelectView.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "samples.h"

namespace {

using Page = StarStoneModule::Page;

/// The pages are open from some level on.
void open(Page page)
{
    // The level goes into the player's record through the first function; the page is captured by
    // value because it is a parameter of this function.
    openAs([](protocol::PlayerInfo& player) { player.level = 60; }, [page] { StarStoneModule::openWarSoulView(page); });
}

protocol::PackItemPtr stone(const ItemData& kind, int level, double value, std::int64_t exp)
{
    // The effect type comes from the kind's own row, so only its strength is chosen here. The
    // stack holds one stone, under entry id 1.
    protocol::WarSoulExtensionVo own;
    own.id = "1000001", own.level = level, own.effects = {{kind.warSoul().effectType, value}}, own.exp = exp;
    return std::make_shared<protocol::PackItemVo>(protocol::PackItemVo{protocol::EntryId{1}, kind.id(), 1, own});
}
// The row is dereferenced unchecked, so 7001 must exist in the data.
protocol::PackItemPtr plain() { return stone(*DataCache::getWarSoulData(7001), 0, 6, 0); }
// Level, value and experience are all large, which shows whether long numbers fit beside the text.
protocol::PackItemPtr great() { return stone(longestItem("WarSoulData"), 99, 36'000, 31'999); }
protocol::PackItemPtr food() { return stone(*DataCache::getWarSoulData(7145), 0, 0, 0); }

const Samples stones([] {
    return std::vector<Sample>{
        {"StarStoneView", "horoscope", [] { open(Page::horoscope); }},
        {"StarStoneView", "stones", [] { open(Page::starStone); }},
        {"StarStoneView", "types", [] { open(Page::starStoneIntro); }},
        {"StarStoneInfoView", "plain", [] { StarStoneModule::openStarStoneInfoView(plain()); }},
        {"StarStoneInfoView", "worn", [] { StarStoneModule::openStarStoneInfoView(great(), [](const auto&, const auto&) {}); }},
        {"StarStoneInfoView", "food", [] { StarStoneModule::openStarStoneInfoView(food()); }},
        {"StarStoneInfoView", "of another player", [] { StarStoneModule::openStarStoneInfoView(longestItem("WarSoulData")); }},
        {"StarStoneUpgradeView", "plain", [] { StarStoneModule::openStarStoneUpgradeView(plain()); }},
        {"StarStoneUpgradeView", "great", [] { StarStoneModule::openStarStoneUpgradeView(great()); }},
        {"StarStoneUpgradeView", "food", [] { StarStoneModule::openStarStoneUpgradeView(food()); }},
        {"AutoSelectView", "", [] { AutoSelectView::openView([] {}); }},
        {"StarStoneSelectView", "",
            [] {
                // The window is opened for the player's own hero, and the empty callback ignores
                // whichever stone is picked.
                StarStoneModule::openStarStoneSelectView(
                    owned(PlayerHeroManager::getInstance().getMyHero())->playerHeroId, [](const auto&, const auto&) {});
            }},
    };
});

}  // namespace
