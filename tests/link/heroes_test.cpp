/*
 * Checks how the hero list follows notices, how it is sorted, what experience levels cost and when
 * fragments light a red dot. Records made by hero() are sent with notice(), which skips the
 * network, so the manager has changed when the call returns. The hero ids are looked up in the
 * game's own tables by rarity, which keeps the tests free of fixed ids. PlayerHeroManager holds
 * the list, and RedPointNotifyManager is asked for the dots that follow from it.
 */
#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/HeroColumns.h"
#include "link_test.h"
#include "manager/RedPointNotifyManager.h"

using namespace protocol;
using testing::ElementsAre;

namespace {

// Takes the first match in the table. Throws if there is none, so a test cannot go on with an id
// that stands for no hero.
int heroOf(int rarity, bool player = false)
{
    for (const ItemData& row : DataCache::getDataList<ItemData>())
        if (row.kind() == "HeroData" && row.rarity() == rarity && row.hero().player == player) return row.id();
    throw std::runtime_error("no such hero");
}

// A lineup of 0 means that the hero is not in the line-up.
PlayerHeroPtr hero(int id, int heroId, int lineup = 0, int level = 1)
{
    auto made = std::make_shared<PlayerHeroVo>();
    made->playerHeroId = id, made->heroId = heroId, made->lineup = lineup, made->level = level;
    return made;
}

PlayerHeroNotify adds(PlayerHeroPtr hero) { return {Const::PlayerHeroNotify_OPT_TYPE_ADD, hero->playerHeroId, hero}; }

TEST_F(LinkTest, HeroesComeAndGo)
{
    PlayerHeroManager& heroes = PlayerHeroManager::getInstance();
    std::vector<std::string> told;
    heroes.addEventListener(PlayerHeroManager::HERO_LIST_UPDATE, [&] { told.push_back("list"); });
    heroes.addEventListener(
        PlayerHeroManager::HERO_SINGLE_ADD, [&](const PlayerHeroPtr& each) { told.push_back("add " + each->playerHeroId.text()); });
    heroes.addEventListener(
        PlayerHeroManager::HERO_SINGLE_UPDATE, [&](const PlayerHeroPtr& each) { told.push_back("update " + each->playerHeroId.text()); });
    heroes.addEventListener(PlayerHeroManager::HERO_SINGLE_REMOVE, [&](const Id& id) { told.push_back("remove " + id.text()); });
    notice(adds(hero(90001, heroOf(4))));
    EXPECT_TRUE(told.empty()) << "before the list has come";

    enter();
    // Logging in brings the list and its events, which are not what is tested here.
    told.clear();
    const PlayerHeroPtr shown = heroes.getLineUpHeros()[1];  // on some screen
    // A copy with a higher level: changing shown itself would change the manager's record and
    // prove nothing.
    auto risen = std::make_shared<PlayerHeroVo>(*shown);
    risen->level = shown->level + 7;
    const Id gone = heroes.getLineUpHeros()[2]->playerHeroId;
    // An addition, an update and a notice of the unknown type 99 without a hero, which is treated
    // as a removal.
    const PlayerHeroNotify changes[] = {adds(hero(90001, heroOf(Const::ItemData_RARITY_BLUE))),
        {Const::PlayerHeroNotify_OPT_TYPE_UPDATE, shown->playerHeroId, risen}, {99, gone, nullptr}};
    notice(PlayerHerosNotify{{changes[0], changes[1], changes[2]}});
    // One event for each hero in the order of the notices, then a single one for the whole list.
    EXPECT_THAT(told, ElementsAre("add 90001", "update " + shown->playerHeroId.text(), "remove " + gone.text(), "list"));
    EXPECT_EQ(shown->level, risen->level) << "records are shared and changed in place";
    EXPECT_FALSE(heroes.getPlayerHeroVo(gone));
    heroes.init({});  // as after a cut
    // The mark of a newly won hero is kept apart from the list, so it survives the empty init(). A
    // blue hero earns the mark and a green one does not.
    EXPECT_TRUE(heroes.isAddHeros(90001));
    EXPECT_TRUE(RedPointNotifyManager::getInstance().isHideOrShow2Common(RedPointNotifyManager::RedPointNotify_ID_ADD_HERO));
    notice(adds(hero(90002, heroOf(Const::ItemData_RARITY_GREEN))));
    EXPECT_FALSE(heroes.isAddHeros(90002));
}

TEST_F(LinkTest, TheLeadHeroComesFirstThenTheLineUp)
{
    enter();
    // Hero 4 is the lead and beats the lower places. Then the line-up goes by number, 2 before 11,
    // and the two heroes outside it follow with rarity 5 ahead of rarity 2.
    std::vector<PlayerHeroPtr> heroes{
        hero(1, heroOf(5), 0, 90), hero(2, heroOf(3), 11), hero(3, heroOf(3), 2), hero(4, heroOf(3, true), 3), hero(5, heroOf(2))};
    std::vector<std::string> order;
    PlayerHeroManager::sortTheList(heroes);
    for (const auto& each : heroes) order.push_back(each->playerHeroId.text());
    EXPECT_THAT(order, ElementsAre("4", "3", "2", "1", "5"));
}

TEST_F(LinkTest, ExperienceOfHeroes)
{
    // The totals are not sums of the rounded needs: at rarity 2 level 2 stands at 210 and needs
    // 16, yet level 3 stands at 225, not 226.
    const struct {
        int rarity, level, quality;
        std::int64_t total, need;
    } cases[] = {{3, 3, 2, 350, 47}, {2, 1, 2, 200, 10}, {2, 2, 2, 210, 16}, {2, 3, 2, 225, 24}, {2, 4, 2, 248, 35}, {1, 1, 2, 100, 80},
        {1, 9, 2, 100, 1080}, {4, 5, 1, 450, 10}};
    for (const auto& each : cases) {
        EXPECT_EQ(PlayerHeroManager::getExpByRarityAndLevel(each.rarity, each.level, each.quality), each.total) << each.rarity << ' ' << each.level;
        EXPECT_EQ(PlayerHeroManager::getNextLevelNeedExp(each.rarity, each.level, each.quality), each.need) << each.rarity << ' ' << each.level;
    }
}

TEST_F(LinkTest, EnoughFragmentsShowADot)
{
    enter("new", "new");
    PlayerHeroManager& heroes = PlayerHeroManager::getInstance();
    // enter() does not wait for the hero fragments, so the test has to.
    ASSERT_TRUE(app.until([&] { return heroes.getHeroDebrisList() != nullptr; }));
    const ItemData* fragment = nullptr;
    for (const ItemData& row : DataCache::getDataList<ItemData>())
        if (row.kind() == "HeroDebrisData" && row.rarity() >= Const::ItemData_RARITY_PURPLE) fragment = &row;
    ASSERT_TRUE(fragment);
    // Sends the same entry with another count, which replaces the stack instead of adding a second
    // one. Returns how many kinds of fragments are then enough for a hero.
    const auto hold = [&](int count) {
        notice(PackItemNotify{Const::GridPackVo_PACK_TYPE_HERO_DEBRIS, EntryId{90001},
            std::make_shared<PackItemVo>(PackItemVo{EntryId{90001}, fragment->id(), count, {}})});
        return heroes.getHeroDebrisCount();
    };
    const int before = heroes.getHeroDebrisCount();
    // One short of needCount changes nothing, the exact number adds one, and a count of 0 takes it
    // away again.
    EXPECT_EQ(hold(fragment->debris().needCount - 1), before);
    EXPECT_EQ(hold(fragment->debris().needCount), before + 1);
    EXPECT_TRUE(RedPointNotifyManager::getInstance().isHideOrShow2Common(RedPointNotifyManager::RedPointNotify_ID_HERO));
    EXPECT_EQ(hold(0), before);
}

}  // namespace
