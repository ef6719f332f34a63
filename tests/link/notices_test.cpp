/*
 * Sends notices to the client and checks where they end up: in the managers, in events, on the
 * screen or in the log. The first test pushes them as text through the server and waits for each;
 * the others mostly hand over typed records and look at once. Further tests cover the story's
 * progress, the countdown for sweeps, chat, red dots and gifts. The managers are reached through
 * getInstance(), and several tests work without a login, in which case the managers hold nothing
 * but what the test has sent.
 */
#include "game/data/ActivityTables.h"
#include "game/data/AdventureTables.h"
#include "link_test.h"
#include "manager/GiftBagManager.h"
#include "manager/PlayerChatManager.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/friends/model/FriendsModel.h"
#include "modules/qiu/model/QiuModel.h"
#include "modules/site/model/SiteModel.h"
#include "stage/widgets/widgets.h"

using namespace protocol;
using testing::ElementsAre;

namespace {

/// Notices as the server sends them, and what the player's state is then. One that has no field to look at says what it logs.
TEST_F(LinkTest, EveryNoticeReachesItsPlace)
{
    enter();
    // Fetches the record each time, so the checks also hold if a notice replaces the record and
    // does not change it in place.
    const auto player = [] { return PlayerManager::getInstance().getPlayerInfo(); };
    const auto adventure = [] { return PlayerAdventureManager::getInstance().getPlayerAdventureVo(); };
    // One running total for five kinds of notice. The cases below expect it to go from 1 to 5, so
    // their order matters.
    int heard = 0;  // over the app's events
    for (const char* event :
        {QiuModel::UPDATE_QIU_STATE, QiuModel::UPDATE_QIU_DAMAGE, SiteModel::NEW_CITY_OPEN_NOTIFY, SiteModel::CITY_SPECIALTY_UPDATE})
        app.app().events().listen(event, [&](const std::any&) { ++heard; });
    // Puts friend 7 into the list, offline, so that the notice of a friend coming online has
    // somebody to change.
    FriendVo fellow;
    fellow.friendPlayerId = 7;
    FriendsModel::getInstance().setFriendsData({{fellow}, 0, {}});
    PlayerChatManager::getInstance().addEventListener(PlayerChatManager::MAIL_NOTIFY, [&] { ++heard; });

    // The cases build on one another. CreateSuccessNotify sets guild 5, an applyResult of 2 clears
    // it and one of 1 sets guild 6. A scenario that is not to run at once is just stored, so no
    // talk may open; run at once, 102201 opens the talk and 0 opens the adventure list.
    const struct {
        std::string notice;
        std::function<bool()> arrived;
    } cases[] = {
        {R"(ServerTimeNotify {"time": 12345})", [&] { return logged("当前服务器时间：12345") == 1; }},
        {R"(PlayerPowerNotify {"power": 4321})", [&] { return player()->power == 4321; }},
        {R"(PlayerMetaNotify {"energyBuyTimes": 2, "staminaBuyTimes": 3})",
            [&] { return player()->energyBuyTimes == 2 && player()->staminaBuyTimes == 3; }},
        {R"(PlayerVipNotify {"vipLevel": 9, "totalGold": 77})", [&] { return player()->vipLevel == 9 && player()->totalPayGold == 77; }},
        {R"(EnergyLimitNotify {"energyLimit": 66})", [&] { return player()->energyLimit == 66; }},
        {R"(CreateSuccessNotify {"guildId": 5})", [&] { return player()->guildId == 5; }},
        {R"(ExamineVerifyNotify {"applyResult": 2, "guildId": 5})", [&] { return player()->guildId.none(); }},
        {R"(ExamineVerifyNotify {"applyResult": 1, "guildId": 6})", [&] { return player()->guildId == 6; }},
        {R"(EliteTimesNotify {"timesLeft": 4})", [&] { return adventure()->eliteTimesLeft == 4; }},
        {R"(SweepFreeNotify {"recoverCd": 5000, "count": 3})", [&] { return adventure()->sweepFreeCount == 3; }},
        {R"(QuestScenarioNotify {"scenarioId": 11, "execImmediately": false})",
            [&] { return player()->scenarioId == 11 && !app.opened("talkView", 0); }},
        {R"(QuestScenarioNotify {"scenarioId": 102201, "execImmediately": true})", [&] { return app.opened("talkView", 0); }},
        {R"(QuestScenarioNotify {"scenarioId": 0, "execImmediately": true})", [&] { return app.opened("AdventureList", 0); }},
        {R"(PlayerChatNotify {"channel": 3, "content": "hello"})", [] { return PlayerChatManager::getInstance().getGuildChatInfo().size() == 1; }},
        {R"(NewMailNotify)", [&] { return heard == 1; }},
        {R"(QiuStatusNotify {"started": true})", [&] { return heard == 2 && QiuModel::getInstance().getQiuState()->started; }},
        {R"(QiuDamageNotiy {"name": "x", "damage": 8})", [&] { return heard == 3 && QiuModel::getInstance().getQiuDamage()->damage == 8; }},
        {R"(OpenSiteNotify {"siteId": 3})", [&] { return heard == 4; }},
        {R"(OutputNotify {"siteId": 4})", [&] { return heard == 5; }},
        {R"(FriendOnlineNotify {"friendId": "7", "online": true})", [] { return FriendsModel::getInstance().getFriendsData()->friends[0].online; }},
        {R"(StageRefreshNotify)", [] { return true; }},
        {R"(GetHeroNotify {"heroId": 102})", [&] { return app.opened("GetHeroWindow", 0); }},
        {R"(NewRewardNotify)", [] { return true; }},
        {R"(SystemNotify {"type": 1, "content": "short"})",
            [this] { return app.textOf("text_tishineirong#2").starts_with("short"); }},  // after the news of his VIP level
        {R"(SystemNotify {"type": 9, "content": "read this"})", [this] { return app.textOf("CommonHintWindow/Txt_TiShi").starts_with("read this"); }},
        {R"(AttrUpdateNotify {"attrs": [[1, 100, 130]]})", [this] { return !app.look("none"); }},
        {R"(NobodyKnowsNotify {"x": 1})", [] { return true; }},
    };
    for (const auto& each : cases) {
        app.server().command("push " + each.notice);
        // Each notice has up to a second to arrive. Those whose check simply says true end the
        // wait at once.
        EXPECT_TRUE(app.until(each.arrived, 1)) << each.notice;
    }
    // For the notices without a visible effect, the one with the unknown name among them, this is
    // the check that counts.
    EXPECT_EQ(logged("error"), 0);
}

TEST_F(LinkTest, ProgressInTheStory)
{
    enter();
    PlayerAdventureManager& story = PlayerAdventureManager::getInstance();
    std::vector<std::string> told;
    // The listener keeps its own copy of the event's name and takes an argument of whatever type
    // the event carries, so one helper serves all six.
    const auto tell = [&](auto& event) { story.addEventListener(event, [&told, name = event.name](const auto&) { told.emplace_back(name); }); };
    tell(PlayerAdventureManager::PLAYER_NORMAL_CHAPTER_UPDATE), tell(PlayerAdventureManager::PLAYER_NORMAL_CHAPTER_ADD);
    tell(PlayerAdventureManager::PLAYER_ELITE_CHAPTER_UPDATE), tell(PlayerAdventureManager::PLAYER_ELITE_CHAPTER_ADD);
    tell(PlayerAdventureManager::PLAYER_SECTION_UPDATE_UPDATE), tell(PlayerAdventureManager::PLAYER_SECTION_UPDATE_ADD);

    // A copy, since changing the manager's own record would make the star count right before the
    // notice is sent.
    const protocol::Shared<NormalChapterVo> normal = std::make_shared<NormalChapterVo>(*story.getNormalChapterVo(1));
    normal->star = 99;
    // Cuts the chapter to its first section, so that the next section is unknown later on and
    // counts as an addition.
    normal->sections.resize(1);
    // The type of the record tells the two kinds of chapter apart: this one goes to the elite
    // chapters. Its id is new, so it is added, while chapter 1 is updated.
    const protocol::Shared<ChapterVo> elite = std::make_shared<ChapterVo>();
    elite->chapterDataId = 199;
    notice(ChapterUpdateNotify{{normal, elite}});
    EXPECT_THAT(told, ElementsAre("PLAYER_NORMAL_CHAPTER_UPDATE", "PLAYER_ELITE_CHAPTER_ADD"));
    EXPECT_EQ(story.getNormalChapterVo(1)->star, 99);

    told.clear();
    const int sectionId = normal->sections[0]->sectionDataId;
    notice(SectionNotify{std::make_shared<SectionVo>(SectionVo{sectionId, 2, 0})});
    notice(AutoFightNotify{sectionId, 3});
    // Three automatic fights come off the daily number given in the table, and the section counts
    // as updated once more.
    EXPECT_EQ(story.getSectionVo(sectionId)->dailyTimes, DataCache::getSectionData(sectionId)->dailyTimes - 3);
    notice(SectionNotify{std::make_shared<SectionVo>(SectionVo{DataCache::getSectionData(sectionId)->nextId, 0, 0})});
    const int eliteSection = story.getEliteChapterVo(Const::ChapterData_FIRST_ELITE_CHAPTER_ID)->sections[0]->sectionDataId;
    notice(SectionNotify{std::make_shared<SectionVo>(SectionVo{eliteSection, 1, 0})});
    // Four notices leave three events: two updates of the first section and the addition of the
    // one after it.
    EXPECT_THAT(told, ElementsAre("PLAYER_SECTION_UPDATE_UPDATE", "PLAYER_SECTION_UPDATE_UPDATE", "PLAYER_SECTION_UPDATE_ADD"));
}

TEST_F(LinkTest, TheSweepCountDownRunsWhileSomebodyListens)
{
    PlayerAdventureManager& story = PlayerAdventureManager::getInstance();
    const std::size_t idle = app.app().scheduler().count();
    // Five seconds in milliseconds. With nobody listening no timer may be started, which the
    // number of scheduled tasks shows.
    story.updateCD(5000);
    app.step(2);
    EXPECT_EQ(app.app().scheduler().count(), idle);

    std::vector<std::int64_t> first, second;
    const int handle = story.addCDCallBack([&](std::int64_t left) { first.push_back(left); });
    // A new listener is told at once. The two seconds without a listener have been taken off, so
    // the time left comes from the clock and not from counted ticks.
    EXPECT_THAT(first, ElementsAre(3000));
    {
        // Ties the second listener to this block: it is dropped when the window's lifetime ends,
        // without a handle.
        stage::Lifetime window;
        story.addCDCallBack([&](std::int64_t left) { second.push_back(left); }, window);
        app.step(1.1);
    }
    story.removeCDCallBack(handle);
    // The 3000 at the start, another 3000 when the second listener joined, since joining tells
    // everybody, and 2000 from the one tick within 1.1 seconds.
    EXPECT_THAT(first, ElementsAre(3000, 3000, 2000));
    app.step(5);
    // Nothing was added in the five seconds after the block, so the ended lifetime has really
    // silenced this listener.
    EXPECT_THAT(second, ElementsAre(3000, 2000));
    EXPECT_EQ(app.app().scheduler().count(), idle) << "nobody listens any more";
}

TEST_F(LinkTest, ChatKeepsTheLastMessages)
{
    PlayerChatManager& chat = PlayerChatManager::getInstance();
    // These are 101 messages for a list that holds 100, so "0" falls out and "1" becomes the
    // first.
    for (int i = 0; i <= 100; ++i) notice(message(Const::PlayerChatNotify_CHANNEL_WORLD, std::to_string(i)));
    notice(message(99, "nowhere"));
    EXPECT_EQ(chat.getWorldChatInfo().size(), 100);
    EXPECT_EQ(chat.getWorldChatInfo().front().content, "1");
    // The general list is much shorter than that of a channel: it starts with the last world
    // message. It also takes the message from the unknown channel 99, which the world list does
    // not.
    EXPECT_EQ(chat.getChatInfo().front().content, "100");
    EXPECT_EQ(chat.getChatInfo().back().content, "nowhere");

    int ticks = 0;
    chat.addEventListener(PlayerChatManager::SYSTEM_INFO_UPDATE, [&] { ++ticks; });
    for (const char* text : {"one", "two"}) notice(SystemNotify{Const::SystemNotify_TYPE_SCROLL, text});
    // Two ticks fit into 2.1 seconds. Both lines stay in the list, and after removeSchedule() no
    // further tick may come.
    app.step(2.1);
    EXPECT_EQ(ticks, 2);
    EXPECT_THAT(chat.getSystemInfo(), ElementsAre("one", "two"));
    chat.removeSchedule();
    app.step(2);
    EXPECT_EQ(ticks, 2);
}

TEST_F(LinkTest, RedDotsShareButtons)
{
    using Dots = RedPointNotifyManager;
    Dots& dots = Dots::getInstance();
    stage::Widget city;
    // Builds what a button needs for its dot: an icon called icon_tishi and inside it a label
    // called Label_tishino. seen() finds them by the same names.
    const auto button = [&](const Dots::Dot& dot) {
        const auto made = city.addChild(std::make_shared<stage::Widget>());
        const auto icon = made->addChild(std::make_shared<stage::Image>());
        icon->setName("icon_tishi");
        icon->addChild(std::make_shared<stage::Text>())->setName("Label_tishino");
        dots.addMainBtn(dot, *made);
        return made;
    };
    /// What a player sees: nothing, "dot", or the number on it.
    const auto seen = [](const std::shared_ptr<stage::Widget>& shown) -> std::string {
        const auto& icon = stage::find(*shown, "icon_tishi");
        const auto& label = stage::find<stage::Text>(icon, "Label_tishino");
        return !icon.visible() ? "" : label.visible() ? label.text() : "dot";
    };
    std::vector<int> shopTold, challengesTold;
    dots.addEventListener(Dots::RedPointNotify_ID_SHOP_RECRUITED, [&](int value) { shopTold.push_back(value); });
    dots.addEventListener(Dots::RedPointNotify_ID_TRIAL_TOWER, [&](int value) { challengesTold.push_back(value); });
    // Sent before any button exists. The listeners are told all the same, and the values are kept
    // for the buttons made later.
    notice(
        RedPointNotify{{{Const::RedPointNotify_ID_SHOP_RECRUITED, 2}, {Const::RedPointNotify_ID_VIP_GIFTBAG, 1}, {Const::RedPointNotify_ID_TRIAL, 1},
            {Const::RedPointNotify_ID_PET_DEBRIS, 1}, {Const::RedPointNotify_ID_DAILY_TASK, 5}, {Const::RedPointNotify_ID_SIGN_IN, 1}}});
    // Recruiting and the VIP gift share the shop's button, so its listeners hear the sum so far:
    // 2, then 2 + 1 = 3.
    EXPECT_THAT(shopTold, ElementsAre(2, 3));
    // Trial and pet fragments share a button too, but here the listeners hear 1 twice, although
    // the button will show 2.
    EXPECT_THAT(challengesTold, ElementsAre(1, 1));

    const auto shop = button(Dots::RedPointNotify_ID_SHOP_RECRUITED), challenges = button(Dots::RedPointNotify_ID_TRIAL_TOWER);
    const auto tasks = button(Dots::RedPointNotify_ID_DAILY_TASK), signIn = button(Dots::RedPointNotify_ID_SIGN_IN);
    // Puts the kept values on the buttons that have been added since.
    dots.checkNotifyInfo();
    EXPECT_EQ(seen(shop), "3");
    EXPECT_EQ(seen(challenges), "2");
    // The daily tasks show a plain dot even for a value of 5. On the other buttons here a 1 is a
    // dot and more than 1 is a number.
    EXPECT_EQ(seen(tasks), "dot");
    EXPECT_EQ(seen(signIn), "dot");
    // Takes one of the two away, which leaves 1 and turns the number back into a dot. No second
    // checkNotifyInfo() is needed.
    dots.changeNotifyValue(Const::RedPointNotify_ID_PET_DEBRIS, 0);
    EXPECT_EQ(seen(challenges), "dot");
    notice(RedPointNotify{{{Const::RedPointNotify_ID_SIGN_IN, 3}}});
    EXPECT_EQ(seen(signIn), "3");
    notice(RedPointNotify{{{Const::RedPointNotify_ID_SIGN_IN, 0}}});
    EXPECT_EQ(seen(signIn), "");
    // No notice has named this one, so it has to count as not shown.
    EXPECT_FALSE(dots.isHideOrShow3(Const::RedPointNotify_ID_SITE).shown);
}

TEST_F(LinkTest, ClaimedGiftsAreGone)
{
    enter("new", "new");
    GiftBagManager& gifts = GiftBagManager::getInstance();
    int told = 0;
    gifts.addEventListener(GiftBagManager::UPDATE_OPEN_SERVER_AND_LEVEL_GIFT_STATE, [&] { ++told; });
    gifts.getGiftBagVo();
    // getGiftBagVo() merely asks the server; the record is null until the answer has come.
    ASSERT_TRUE(app.until([&] { return gifts.getGiftVo() != nullptr; }));

    // The id of a level gift is the level it is given for, so the same number serves as the
    // player's level and as the gift.
    const int level = GiftBagManager::getLevelGiftDataList()[0].id;
    app.server().command("set level " + std::to_string(level));
    EXPECT_TRUE(gifts.isLevelGift(level));
    bool done = false;
    gifts.getLevelGiftRequest(level, [&] { done = true; });
    EXPECT_TRUE(app.until([&] { return done; }));
    // A claimed gift must go from the client's state without being loaded again by the test, and
    // listeners hear of it once.
    EXPECT_FALSE(gifts.isLevelGift(level));
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(app.opened("AttainPropsWindow"));

    EXPECT_EQ(GiftBagManager::getAwardTypeName(Const::RewardVo_TYPE_CLIMB_TOWER, ""), "大破连环马奖励 ");
    // A name of its own wins over the one that belongs to the type.
    EXPECT_EQ(GiftBagManager::getAwardTypeName(Const::RewardVo_TYPE_CLIMB_TOWER, "own"), "own");
    // Items are parted by commas, id and count by a semicolon. The comma at the end must not make
    // a third, empty item.
    const auto items = GiftBagManager::getDropItems("1001;5,1002;10,");
    ASSERT_EQ(items.size(), 2);
    EXPECT_EQ(items[1].itemDataId, 1002);
    EXPECT_EQ(items[1].count, 10);
}

}  // namespace
