#include <algorithm>

#include "game/data/ArenaTables.h"
#include "manager/FightEntryManager.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "modules/snatch/SnatchControl.h"
#include "modules/snatch/SnatchModule.h"
#include "modules/snatch/model/SnatchModel.h"
#include "modules/snatch/view/SnatchListView.h"
#include "modules/sports/SportsControl.h"
#include "modules/sports/SportsModule.h"
#include "modules/sports/model/SportsModel.h"
#include "protocol/services/player.h"
#include "publicUi/fightResultView/duels.h"
#include "windows_test.h"

using namespace protocol;

namespace {

class ArenaTest : public WindowsTest {
protected:
    ArenaTest()
    {
        server("clock Mon 12:00");
        app.step(0.1);  // some nights have passed, which windows would hear of
        app.heard = [this](const std::string& action) { heard.push_back(action); };
    }
    void server(const std::string& line) { app.server().command(line); }
    long sent(const std::string& action) { return std::ranges::count(heard, action); }

    std::vector<std::string> heard;
};

TEST_F(ArenaTest, AFightThatCannotBeginKeepsNobodyBack)
{
    SportsModule::openSports();
    app.wait("btn_tiaozhan");
    const int rank = SportsModel::getInstance().getSportsVo()->athleticsRivals.front().rank;
    server("delay adventure.fight 3");
    FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, 16);
    SportsControl::challengeRequest(rank);
    app.step(0.5);
    EXPECT_EQ(app.textOf("text_tishineirong"), "不要重复请求战斗 ");
    SportsControl::challengeRequest(rank);
    app.step(0.1);
    EXPECT_EQ(sent("athletics.challenge"), 2);
}

TEST_F(ArenaTest, OnceThePlacesArePaidTheNextDayIsCounted)
{
    server("clock Mon 21:59");
    SportsModule::openSports();
    app.wait("btn_tiaozhan");
    app.step(61);
    EXPECT_EQ(app.textOf("text_daojishi"), "正在发奖中... ");
    app.step(5);
    EXPECT_THAT(app.textOf("text_daojishi"), testing::StartsWith("23:59:"));
}

TEST_F(ArenaTest, ANewcomerSeesHimself)
{
    SportsModule::openSports();
    app.wait("btn_tiaozhan");
    AthleticsInfoVo info = *SportsModel::getInstance().getSportsVo();
    const Id own = PlayerManager::getInstance().getPlayerInfo()->id;
    while (info.athleticsRivals.back().id != own) info.athleticsRivals.pop_back();
    SportsModel::getInstance().setSportsVo(info);
    app.frame();
    const stage::Rect list = app.look("ListView_duishou")->boxInScene(), row = app.look("txt_jiesuan")->parent()->boxInScene();
    EXPECT_EQ(list.meet(row), row);
}

TEST_F(ArenaTest, AChangedPlaceBringsANewList)
{
    SportsModule::openSports();
    app.wait("btn_tiaozhan");
    app.step(1);
    server("refuse athletics.challenge 31001");
    app.tap("btn_tiaozhan#8");
    app.step(0.5);
    EXPECT_EQ(sent("athletics.athleticsInfo"), 2);
}

TEST_F(ArenaTest, TheNewPlaceIsToldOnceTheServerHasToldIt)
{
    SportsModel::getInstance().setPlayerCacheRank(900);
    server("delay athletics.athleticsInfo 0.8");
    SportsModule::openSports(SportsModule::Page::Challenge, 10);
    app.step(0.5);
    EXPECT_FALSE(shown("text_tishineirong"));
    app.wait("text_tishineirong");
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("您的排名上升到"));
}

TEST_F(ArenaTest, TheHeaderFollowsPrestigeEnergyAndTheClock)
{
    SportsModule::openSports();
    app.wait("btn_tiaozhan");
    server("push PlayerCurrencyNotify {\"type\": 5, \"value\": 4321}");
    server("push PlayerCurrencyNotify {\"type\": 8, \"value\": 13}");
    app.step(0.2);
    EXPECT_THAT(app.textOf("SportsView"), testing::AllOf(HasSubstr("4321"), HasSubstr(" 13 ")));
    const auto hoursLeft = [&] { return SportsModel::getInstance().untilSettlement() / 3'600'000; };
    const auto before = hoursLeft();
    app.frame(2 * 3600);  // the phone slept
    app.step(1);
    EXPECT_EQ(hoursLeft(), before - 2);
    EXPECT_THAT(app.textOf("SportsView"), HasSubstr("0" + std::to_string(before - 2) + ":"));
}

TEST_F(ArenaTest, TheListOpensAtTheOwnPlace)
{
    SportsModel& model = SportsModel::getInstance();
    EXPECT_EQ(model.getListViewPercent(), 80);
    const struct {
        int entries, own, percent;
    } cases[] = {{10, 0, 0}, {11, 0, 9}, {10, 9, 90}, {12, 8, 75}};
    for (const auto& [entries, own, percent] : cases) {
        AthleticsInfoVo info;
        for (int place = entries; place > 0; --place) info.athleticsRivals.push_back({Id(place), place, 1, "", {}, 0, false, {}});
        model.setSportsVo(info);
        EXPECT_EQ(model.getPlayerRank(own + 1, SportsModel::List::Follows), own + 1);
        EXPECT_EQ(model.getListViewPercent(), percent) << entries << " " << own;
    }
    model.setListViewPercent(2);
    EXPECT_EQ(model.getListViewPercent(), 75);
    model.setListViewPercent(3);
    EXPECT_EQ(model.getListViewPercent(), 25);
    EXPECT_EQ(model.getPlayerRank(99), SportsModel::noRank);

    model.setExchangeRecords({{9, 3}});
    EXPECT_EQ(model.updateExchangeTimes(*DataCache::getAthleticsExchangeData(1)).text, "总共可兑换1次");
    EXPECT_EQ(model.updateExchangeTimes(*DataCache::getAthleticsExchangeData(9)).text, "今日可兑换0次");
}

TEST_F(ArenaTest, WhatWasPaidWhenTheLineBrokeIsSeen)
{
    const auto reconnected = [this] {
        app.app().events().send(NetStateModel::RECONNECT_SUC_EVENT);
        app.step(0.3);
    };
    SportsModule::openSports(SportsModule::Page::Exchange);
    app.step(0.5);
    EXPECT_THAT(app.textOf("Panel_duihuan"), HasSubstr("今日可兑换99次"));
    server("as wu athletics.exchange 13 1");
    reconnected();
    EXPECT_THAT(app.textOf("Panel_duihuan"), HasSubstr("今日可兑换98次"));
    SceneManager::removeAllUI();

    SnatchModule::openSnathcView();
    app.step(0.5);
    EXPECT_FALSE(shown("Panel_mianzhanshijian"));
    server("as wu snatch.noFight 1");
    reconnected();
    EXPECT_TRUE(shown("Panel_mianzhanshijian"));
}

TEST_F(ArenaTest, ARefusedListRefreshesForItsOwnFragment)
{
    SnatchModel::getInstance().setSnatchPlayer({}, 35111);
    server("refuse snatch.refreshTargets 10000");
    SnatchListView::show(36083, [] { FAIL() << "nothing was found"; });
    app.step(0.5);
    EXPECT_FALSE(shown("btn_qiangduo"));
    app.tap("btn_shuaxin");
    app.wait("btn_qiangduo");
    EXPECT_EQ(SnatchModel::getInstance().getTargets()->fragment, 36083);
}

TEST_F(ArenaTest, WhoRaidsAgainDoesNotLeaveMeanwhile)
{
    SnatchModel::getInstance().setSnatchPlayer({"1", false, 1, 30, "花荣", {}, 0, 1}, 36083);
    SnatchResultVo won;
    won.playerLevel = PlayerManager::getInstance().getPlayerInfo()->level + 1;
    int left = 0;
    RunescapeFifhtWinResultView::showResult(won, [&] { ++left; });
    app.step(1);
    app.tap("HeroFightUpgradeView/Btn_QueDing");
    app.tap("Ic_BaoXiang02");
    app.step(1);
    server("delay snatch.snatch 2");
    app.tap("Btn_ChongXinLianJie_0");
    app.tap("RunescapeFifhtWinResultView/Btn_QueDing");
    EXPECT_EQ(left, 0);
    app.step(3);
    app.tap("RunescapeFifhtWinResultView/Btn_QueDing");
    EXPECT_EQ(left, 1) << "the raid has been refused";
}

TEST_F(ArenaTest, ATruceGoesOnWhileItsWindowIsClosed)
{
    SnatchModel& model = SnatchModel::getInstance();
    const SnatchPlayerVo other{"1", false, 1, 30, "花荣", {}, 0, 1};
    model.setAvoidWar(60'000);
    SnatchControl::snatchRequest(other, {});
    app.step(0.2);
    EXPECT_TRUE(shown("CommonHintWindow"));
    EXPECT_EQ(sent("snatch.snatch"), 0);
    app.frame(90);  // the phone slept
    EXPECT_EQ(model.getAvoidWar(), 0);
    SnatchControl::snatchRequest(other, {});
    app.step(0.2);
    EXPECT_EQ(sent("snatch.snatch"), 1);
}

TEST_F(ArenaTest, WhatIsPutTogetherUsesUpOneOfEachFragment)
{
    SnatchModel& model = SnatchModel::getInstance();
    constexpr auto mounts = SnatchModule::MOUNT_TYPE;
    model.setListType(mounts);
    // One that can always be raided, and one that only shows while there is a fragment.
    model.setPetDebrisData({{{3601, 2, {{36011, 1}, {36012, 1}}}, {3609, 1, {{36091, 2}, {36092, 1}}}, {3511, 1, {}}, {1001, 1, {}}}, 0});
    ASSERT_EQ(model.getDebrisData(mounts).size(), 2u) << "books have their own list, and pills have none";
    EXPECT_EQ(model.getPet()->petDataId, 3609);
    model.updatePetGroup(3609);
    EXPECT_EQ(model.getPet()->debrisItems[0].count, 1);
    EXPECT_FALSE(SnatchModel::isComplete(*model.getPet()));
    model.setListIndex(1);
    model.updatePetGroup(3601);
    EXPECT_EQ(model.getDebrisData(mounts).size(), 1u);
    EXPECT_EQ(model.getPet()->petDataId, 3609);
    EXPECT_TRUE(SnatchModel::getSnatchRate(9).text.empty());
}

TEST_F(ArenaTest, AfterARaidTheTreasureStaysThatWasRaidedFor)
{
    for (const char* fragment : {"35111", "35112", "35113"}) server(std::string("give ") + fragment + " 1");  // another one is complete
    SnatchModule::openSnathcView(SnatchModule::SUMMON_TYPE);
    app.step(0.5);
    app.tap("Panel_zhaohuanshou/ic_tubiao#2");
    const int raidedFor = SnatchModel::getInstance().getPet()->petDataId;
    ASSERT_FALSE(SnatchModel::isComplete(*SnatchModel::getInstance().getPet()));
    SceneManager::removeAllUI();
    openDuels(SnatchResultVo(), false);
    app.step(0.5);
    EXPECT_EQ(SnatchModel::getInstance().getPet()->petDataId, raidedFor);
}

TEST_F(ArenaTest, AHastySecondTapDoesNotCallTheNewTreasureAFailure)
{
    for (const char* fragment : {"35111", "35112", "35113"}) server(std::string("give ") + fragment + " 1");
    SnatchModule::openSnathcView(SnatchModule::SUMMON_TYPE);
    app.step(0.5);
    for (int tap = 0; tap < 2; ++tap, app.step(0.2)) app.tap("btn_hecheng");
    app.wait("text_tishineirong");
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("您成功合成"));
}

}  // namespace
