/*
 * Sends player, experience and currency notices and checks the stored values, the events fired and
 * what a level opens. PlayerTest writes down the names of the events in the order they come, and
 * firedBy() narrows that record to a single change. The tests on LinkTest look further: a notice
 * for another player id empties what the managers kept for the former one, and a rise in level
 * opens a feature. Much depends on what was sent before, so the order of the notices within a test
 * matters.
 */
#include "game/data/CoreTables.h"
#include "game/rules/Rules.h"
#include "link_test.h"
#include "manager/GameConstManager.h"
#include "manager/ModuleOpenManager.h"
#include "manager/PlayerChatManager.h"
#include "modules/playerUpdate/PlayerLevelUpgradeManager.h"

using namespace protocol;

namespace {

// Fields other than id and level keep their defaults.
PlayerInfo playerOf(int id, int level)
{
    PlayerInfo info;
    info.id = id;
    info.level = level;
    return info;
}

// Listens to six events of PlayerManager and records their names. The order is kept, so a test can
// check which event comes first as well as which ones come.
class PlayerTest : public LinkTest {
protected:
    PlayerTest()
    {
        // The name is captured by value, since `event` refers to an element of a list that is gone
        // after the loop.
        for (const Event<>& event : {PlayerManager::PLAYER_INFO_UPDATE, PlayerManager::PLAYER_GOLD_UPDATE, PlayerManager::PLAYER_EXP_UPDATE,
                 PlayerManager::PLAYER_STAMINA_UPDATE, PlayerManager::PLAYER_EXPEDITIONCARD, PlayerManager::PLAYER_VIP_LV_UPDATE})
            player.addEventListener(event, [this, name = event.name] { fired.emplace_back(name); });
    }
    // Clears the record first, so events of notices sent outside of it do not show up. No frame is
    // run here: the events must come while change() is still running.
    std::vector<std::string> firedBy(const std::function<void()>& change)
    {
        fired.clear();
        change();
        return fired;
    }
    PlayerManager& player = PlayerManager::getInstance();
    std::vector<std::string> fired;
};

TEST_F(PlayerTest, OnlyARiseOfTheSamePlayerIsANewLevel)
{
    using testing::ElementsAre;
    // Asking also forgets the rise, so a second call gives false until the level rises again.
    const auto levelRose = [] {  // since it was last asked
        const bool waits = PlayerLevelUpgradeManager::ifNeedUpgradeShow();
        PlayerLevelUpgradeManager::getInstance().forget();
        return waits;
    };

    // The first notice sets the player up. Level 20 is where he starts and not a rise, so no
    // experience event comes and the previous level is 20 as well.
    EXPECT_THAT(firedBy([] { notice(PlayerNotify{playerOf(1, 20)}); }), ElementsAre("PLAYER_INFO_UPDATE", "PLAYER_GOLD_UPDATE"));
    EXPECT_EQ(player.getPlayerPreLevel(), 20);
    // The same id with 21 after 20 is a rise: the experience event joins the other two, and the
    // previous level stays at 20.
    EXPECT_THAT(firedBy([] { notice(PlayerNotify{playerOf(1, 21)}); }), ElementsAre("PLAYER_INFO_UPDATE", "PLAYER_GOLD_UPDATE", "PLAYER_EXP_UPDATE"));
    EXPECT_EQ(player.getPlayerPreLevel(), 20);
    EXPECT_TRUE(levelRose());

    // The level sent, 18, lies below the 21 already held. The experience is taken over and the
    // level is not.
    EXPECT_THAT(firedBy([] { notice(PlayerExpNotify{150, 18}); }), ElementsAre("PLAYER_EXP_UPDATE"));
    EXPECT_EQ(player.getPlayerInfo()->exp, 150);
    EXPECT_EQ(player.getPlayerInfo()->level, 21) << "experience never lowers a level";
    EXPECT_FALSE(levelRose());
    EXPECT_EQ(player.getPlayerPreLevel(), 20) << "the window that tells of the rise may come later";
    // An experience notice can raise the level without a full player notice, here from 21 to 23.
    notice(PlayerExpNotify{0, 23});
    EXPECT_EQ(player.getPlayerInfo()->level, 23);
    EXPECT_TRUE(levelRose());

    // 60 is more than 23, but the id has changed from 1 to 2, so the levels are not compared and
    // the previous level starts anew at 60.
    firedBy([] { notice(PlayerNotify{playerOf(2, 60)}); });
    EXPECT_FALSE(levelRose()) << "somebody else has logged in";
    EXPECT_EQ(player.getPlayerPreLevel(), 60);
}

TEST_F(PlayerTest, CurrenciesAreTotals)
{
    // A currency that arrives before any player is dropped and does not create one.
    notice(PlayerCurrencyNotify{Const::PlayerCurrencyNotify_TYPE_GOLD, 7});
    EXPECT_FALSE(player.getPlayerInfo());
    notice(PlayerNotify{playerOf(1, 1)});
    // A null event means that the notice must pass in silence. The fourth row comes after gold was
    // set to 500, so the 500 checked below shows that -1 was neither stored nor subtracted.
    const struct {
        int type;
        std::int64_t value;
        const char* event;
    } cases[] = {
        {Const::PlayerCurrencyNotify_TYPE_GOLD, 500, "PLAYER_GOLD_UPDATE"},
        {Const::PlayerCurrencyNotify_TYPE_STAMIA, 30, "PLAYER_STAMINA_UPDATE"},
        {Const::PlayerCurrencyNotify_TYPE_EXPEDITIONCARD, 2, "PLAYER_EXPEDITIONCARD"},
        {Const::PlayerCurrencyNotify_TYPE_GOLD, -1, nullptr},
        {77, 5, nullptr},
    };
    for (const auto& each : cases) {
        const auto events = firedBy([&] { notice(PlayerCurrencyNotify{each.type, each.value}); });
        // The null has to become an empty list here, because a std::string must not be built from
        // a null pointer.
        EXPECT_EQ(events, each.event ? std::vector<std::string>{each.event} : std::vector<std::string>{}) << each.type;
    }
    EXPECT_EQ(player.getPlayerInfo()->gold, 500);
    EXPECT_EQ(player.getPlayerInfo()->stamina, 30);
    EXPECT_EQ(logged("get unkown currency type: 77,5"), 1);
}

TEST_F(LinkTest, AnotherPlayerFindsNothingOfTheFormerOne)
{
    enter("rich", "rich");
    notice(message(Const::PlayerChatNotify_CHANNEL_P2P, "between us"));
    notice(SystemNotify{Const::SystemNotify_TYPE_SCROLL, "for all"});
    ASSERT_EQ(PlayerChatManager::getInstance().getP2pChatInfo().size(), 1);

    // There is no logout in between: the different id alone must make the managers let go. Both
    // chats become empty, system messages included, and the hero list, the pack and the adventure
    // are null, not just empty.
    notice(PlayerNotify{playerOf(99999, 1)});
    EXPECT_TRUE(PlayerChatManager::getInstance().getP2pChatInfo().empty());
    EXPECT_TRUE(PlayerChatManager::getInstance().getSystemInfo().empty());
    EXPECT_FALSE(PlayerHeroManager::getInstance().getHeroList());
    EXPECT_FALSE(PackageManager::getInstance().getPropListData());
    EXPECT_FALSE(PlayerAdventureManager::getInstance().getPlayerAdventureVo());
}

TEST_F(LinkTest, SettingsOpenFeaturesAndPlacesByLevel)
{
    const GameConstManager& settings = GameConstManager::getInstance();
    EXPECT_EQ(settings.getLineupOpenLevel(4), 12);
    EXPECT_EQ(settings.getLineupOpenLevel(11), 25);
    EXPECT_FALSE(settings.getLineupOpenLevel(7));
    // The pairs sit at the edges of the steps as well: level 79 still gives 15 and level 80 gives
    // 16.
    for (const auto& [level, place] : std::map<int, int>{{1, 1}, {3, 3}, {12, 4}, {24, 6}, {79, 15}, {80, 16}})
        EXPECT_EQ(settings.getLevelOpenLineup(level), place);
    EXPECT_EQ(rules::expansion(Const::GridPackVo_PACK_TYPE_EQUIP, 1).gold, 50);
    // An expansion that is not in the table comes back with 0 slots.
    EXPECT_EQ(rules::expansion(7, 0).slots, 0);
    EXPECT_EQ(settings.getStarStoneOpenLevel(8), 100);
    EXPECT_EQ(settings.getString("no.such.key"), "");

    // Closed while no player is known, closed one level too early, and open exactly at the level,
    // which an experience notice alone can bring.
    EXPECT_FALSE(ModuleOpenManager::isModuleOpen(Const::ModuleOpenData_ID_ATHLETICS));
    const int opens = ModuleOpenManager::getOpenMOduleLevel(Const::ModuleOpenData_ID_ATHLETICS);
    notice(PlayerNotify{playerOf(1, opens - 1)});
    EXPECT_FALSE(ModuleOpenManager::isModuleOpen(Const::ModuleOpenData_ID_ATHLETICS));
    notice(PlayerExpNotify{0, opens});
    EXPECT_TRUE(ModuleOpenManager::isModuleOpen(Const::ModuleOpenData_ID_ATHLETICS));
    // An id without a feature stays closed whatever the level.
    EXPECT_FALSE(ModuleOpenManager::isModuleOpen(1000));
}

}  // namespace
