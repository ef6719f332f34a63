/*
 * Plays a captain and an outsider on one server through founding, joining, posts, buildings, gifts
 * and notices of guilds. Requests go out through either client, and most checks look at refusal
 * codes or at the guild as fetched afterwards. Time stands in a shared clock that the tests move
 * themselves, after which both clients listen so that their last notifications are up to date.
 * Guilds led by the server's own people answer without a second client.
 */
#include <algorithm>

#include "game/data/GuildTables.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "protocol/services/athletics.h"
#include "protocol/services/guild.h"
#include "protocol/services/trial.h"
#include "test_client.h"

using namespace protocol;
using Const = GameModelConst;

/// A captain with a guild of his own people, and somebody who is in none.
class GuildTest : public ServerTest {
protected:
    GuildTest()
    {
        rich.login(server.loginToken("captain", "rich"));
        other.login(server.loginToken("stranger", "middle"));
        rich.listen();
    }

    Id idOf(TestClient& client) { return client.last<PlayerNotify>().player.id; }
    // Fetched anew each time, and works only for a member: outside a guild the request is refused
    // with 41002.
    PlayerGuildVo own(TestClient& client) { return client.ask(GuildService::getPlayerGuildRequest()); }
    std::vector<MemberListVo> members() { return rich.ask(GuildService::getMemberListRequest()); }
    // Finds the first member with this post in a fresh list, so a second call after a promotion
    // yields somebody else. The first entry, which another test takes for the captain's own, is
    // left out. Somebody must hold the post, since the result of the search is dereferenced
    // unchecked.
    Id with(int post)
    {
        const auto all = members();
        return std::find_if(all.begin() + 1, all.end(), [&](const MemberListVo& each) { return each.post == post; })->id;
    }
    // Searched by the stranger, so applyStatus tells of his own application.
    GuildSummaryVo named(const std::string& name) { return other.ask(GuildService::findGuildRequest(name)).at(0); }
    /// The stranger comes into the captain's guild.
    void join()
    {
        // The application must come before the captain's answer, in which 1 accepts. Listening
        // last lets the stranger's client learn that he is in.
        other.ask(GuildService::applyJoinGuildRequest(rich.last<PlayerNotify>().player.guildId));
        rich.ask(GuildService::joinGuildResultRequest(1, idOf(other)));
        other.listen();
    }
    void pass(std::int64_t time)
    {
        now += time;
        rich.listen(), other.listen();
    }

    TestClient rich{server}, other{server};
};

TEST_F(GuildTest, FoundingCostsGoldOrSilverAndAGoodName)
{
    // Payment 1 is gold and 2 is silver, as the two prices below show.
    const auto found = [&](int payment, const char* name) { return other.refusal(GuildService::createGuildRequest(payment, name)); };
    // One character is too short and nine are too long, the third name is taken, and a blank or an
    // invisible mark inside is not allowed.
    const std::pair<const char*, int> names[] = {
        {"寨", 41004}, {"一二三四五六七八九", 41004}, {"清风寨", 41003}, {"清 风", 10018}, {"清风\u200b", 10018}};
    for (const auto& [name, error] : names) EXPECT_EQ(found(1, name), error) << name;
    // One gold short of the price; the silver below is one over, so that exactly 1 must remain.
    server.command("set gold " + std::to_string(rules::guildPrice - 1));
    EXPECT_EQ(found(1, "新寨"), 10005);
    server.command("set silver " + std::to_string(rules::guildSilver + 1));
    EXPECT_EQ(found(2, "新寨"), 0);
    EXPECT_EQ(other.last<PlayerCurrencyNotify>().value, 1);
    EXPECT_EQ(own(other).post, Const::MemberListVo_CAPTAIN);
    EXPECT_EQ(found(2, "又一寨"), 41001);
    // He is captain now, and a captain cannot simply leave.
    EXPECT_EQ(other.refusal(GuildService::quitGuildRequest()), 41014);
    // Twelve steps of a minute, not one leap, so that the server's people have several occasions
    // to apply.
    for (int i = 0; i < 12; ++i) pass(minute);
    EXPECT_GE(other.ask(GuildService::getExamineVerifyListRequest(1)).size(), 3u) << "people apply";
}

TEST_F(GuildTest, GuildsOfTheServersOwnPeopleAnswerEachInItsWay)
{
    const GuildListPageVo first = other.ask(GuildService::getGuildListRequest(1));
    EXPECT_EQ(first.guildList.size(), 10u);
    // 0 says that another page follows. The second page is the last, and asking beyond it is an
    // error.
    EXPECT_EQ(first.nextPageStatus, 0);
    EXPECT_NE(other.ask(GuildService::getGuildListRequest(2)).nextPageStatus, 0);
    EXPECT_EQ(other.refusal(GuildService::getGuildListRequest(3)), 10000);

    const auto apply = [&](const char* name) { return other.refusal(GuildService::applyJoinGuildRequest(named(name).id)); };
    EXPECT_EQ(apply("少华山"), 41005) << "full";
    // Three applications may wait at the same time.
    for (const char* name : {"桃花山", "黄门山", "登云山"}) EXPECT_EQ(apply(name), 0);
    EXPECT_NE(named("桃花山").applyStatus, 0);
    // Twenty seconds are enough for an answer; a refusal sets the status back to 0, an acceptance
    // comes as a notification.
    pass(minute / 3);
    EXPECT_EQ(named("桃花山").applyStatus, 0) << "refused";
    EXPECT_EQ(apply("二龙山"), 0);
    pass(minute / 3);
    EXPECT_EQ(other.last<ExamineVerifyNotify>().applyResult, Const::ExamineVerifyNotify_AGREE_JOIN_GUILD);
    EXPECT_EQ(own(other).name, "二龙山");
}

TEST_F(GuildTest, WhoLeavesWaitsADayWhoIsExpelledDoesNot)
{
    join();
    EXPECT_EQ(own(other).name, own(rich).name);
    rich.ask(GuildService::kickMemberRequest(idOf(other)));
    other.listen();
    EXPECT_EQ(other.last<ExamineVerifyNotify>().applyResult, Const::ExamineVerifyNotify_KICK_OUT_GUILD);
    EXPECT_EQ(other.refusal(GuildService::getPlayerGuildRequest()), 41002);
    // Works at once, because being expelled brings no waiting time.
    join();
    other.ask(GuildService::quitGuildRequest());
    // After leaving of his own will he can neither found a guild nor apply to one, both with the
    // same code.
    EXPECT_EQ(other.refusal(GuildService::createGuildRequest(2, "新寨")), 41018);
    EXPECT_EQ(other.refusal(GuildService::applyJoinGuildRequest(named("清风寨").id)), 41018);
    // The clock has not moved since he left, so the full time is still to run.
    EXPECT_EQ(other.ask(GuildService::getGuildListRequest(1)).coolingCountDown, rules::hoursOutsideGuilds * hour);
    pass(rules::hoursOutsideGuilds * hour);
    EXPECT_EQ(other.refusal(GuildService::applyJoinGuildRequest(named("清风寨").id)), 0);
    // This guild takes him in without any time passing, unlike those that answer after a while.
    EXPECT_EQ(own(other).name, "清风寨");
}

TEST_F(GuildTest, PostsActOnThoseBelowThem)
{
    constexpr int deputy = Const::MemberListVo_DEPUTYCAPTAIN, elite = Const::MemberListVo_ELITE, common = Const::MemberListVo_MEMBER;
    const auto promote = [&](const Id& id) { return rich.refusal(GuildService::promotionRequest(id)); };
    EXPECT_EQ(promote(with(elite)), 41015) << "one deputy";
    // Each call looks up another common member. Two promotions reach the limit of six, so the
    // guild starts with four elites.
    EXPECT_EQ(promote(with(common)), 0);
    EXPECT_EQ(promote(with(common)), 0);
    EXPECT_EQ(promote(with(common)), 41015) << "six elites";
    // An elite has to be demoted before he can be expelled, and a common member has no lower post
    // to go to. Both give 41006, like acts beyond one's own post.
    EXPECT_EQ(rich.refusal(GuildService::kickMemberRequest(with(elite))), 41006);
    EXPECT_EQ(rich.refusal(GuildService::demotionRequest(with(common))), 41006);

    // The id is kept because the post is about to change: promoting the deputy hands him the
    // captaincy and makes the captain deputy.
    const Id heir = with(deputy);
    EXPECT_EQ(promote(heir), 0);
    EXPECT_EQ(own(rich).post, deputy);
    EXPECT_EQ(promote(heir), 41006);
    EXPECT_EQ(rich.refusal(GuildService::kickMemberRequest(heir)), 41006);
    // A deputy may still expel common members and promote an elite, but that promotion costs him
    // his own post. As an elite he can do neither this nor the captain's business below.
    EXPECT_EQ(rich.refusal(GuildService::kickMemberRequest(with(common))), 0);
    EXPECT_EQ(promote(with(elite)), 0) << "the deputy takes his post";
    EXPECT_EQ(own(rich).post, elite);
    EXPECT_EQ(promote(with(common)), 41006);
    for (const int code : {rich.refusal(GuildService::modifyNoticeRequest("我说了算")), rich.refusal(GuildService::guildUpgradeRequest(1)),
             rich.refusal(GuildService::getExamineVerifyListRequest(1))})
        EXPECT_EQ(code, 41006);
}

TEST_F(GuildTest, BuildingsRiseForPointsUpToTheSaloon)
{
    const GuildUpgradeStatusVo before = own(rich).upgradeStatus;
    rich.ask(GuildService::guildUpgradeRequest(3));
    const GuildUpgradeStatusVo after = own(rich).upgradeStatus;
    EXPECT_EQ(after.templeLevel, before.templeLevel + 1);
    // The price comes from the earlier answer, the one that held when the temple was raised.
    EXPECT_EQ(after.totalConstruction, before.totalConstruction - before.temple);
    EXPECT_EQ(after.templeStatus, 0);
    // Building 3 is the temple and 1 the saloon. The temple cannot rise further for now, which
    // templeStatus 0 has already told; 4 is no building at all.
    EXPECT_EQ(rich.refusal(GuildService::guildUpgradeRequest(3)), 41013);
    EXPECT_EQ(rich.refusal(GuildService::guildUpgradeRequest(4)), 10000);
    EXPECT_EQ(rich.refusal(GuildService::guildUpgradeRequest(1)), 0);
    EXPECT_EQ(rich.refusal(GuildService::guildUpgradeRequest(1)), 41008);
}

TEST_F(GuildTest, GuildsOfTheServersOwnPeopleGrow)
{
    other.ask(GuildService::applyJoinGuildRequest(named("清风寨").id));
    const GuildUpgradeStatusVo before = own(other).upgradeStatus;
    // Forty half days make twenty days, taken in steps so that the server can act in between.
    for (int halfDay = 0; halfDay < 40; ++halfDay) pass(day / 2);
    const GuildUpgradeStatusVo after = own(other).upgradeStatus;
    EXPECT_GE(after.shopLevel, before.shopLevel + 2);
    EXPECT_GT(after.saloonLevel, before.saloonLevel);
    const auto events = other.ask(GuildService::guildDynamicRequest());
    EXPECT_TRUE(std::ranges::any_of(events, [](const GuildDynamicVo& each) { return std::string(each.content).find("客栈") != std::string::npos; }));
}

TEST_F(GuildTest, MembersGiveAndTake)
{
    join();
    server.command("set gold 100000");
    const int given = rules::donations[0].points;
    // Without any contribution he can take nothing yet.
    EXPECT_EQ(other.refusal(GuildService::propsExchangeRequest(1)), 41007);
    const int points = own(other).upgradeStatus.totalConstruction;
    other.ask(GuildService::saloonConstructionRequest(1));
    // One donation a day, even if the second is of another kind.
    EXPECT_EQ(other.refusal(GuildService::saloonConstructionRequest(3)), 41011);
    PlayerGuildVo guild = own(other);
    // A donation counts twice: for the member, who can spend it, and for the guild's building
    // points.
    EXPECT_EQ(guild.surplusContribute, given);
    EXPECT_EQ(guild.upgradeStatus.totalConstruction, points + given);
    EXPECT_NE(guild.constructionStatus, 0);

    other.ask(GuildService::propsExchangeRequest(1));
    EXPECT_EQ(other.refusal(GuildService::propsExchangeRequest(1)), 50001) << "once a day";
    EXPECT_EQ(own(other).surplusContribute, given - DataCache::getGuildPropsData(1)->contribute);
    const auto treasures = guild.treasureList;
    ASSERT_EQ(treasures.size(), 4u);
    EXPECT_EQ(other.refusal(GuildService::treasureExchangeRequest(999)), 50004);

    other.ask(GuildService::templeKowtowRequest());
    // The last currency notification is about stamina here: 150 before and 30 from the temple,
    // where the limit does not hold it back.
    EXPECT_EQ(other.last<PlayerCurrencyNotify>().value, 150 + 30) << "stamina, beyond its limit";
    other.ask(GuildService::templeKowtowRequest());
    other.ask(GuildService::templeKowtowRequest());
    EXPECT_EQ(other.refusal(GuildService::templeKowtowRequest()), 41010);
    // A new day clears the mark that he has already given.
    pass(day);
    EXPECT_EQ(own(other).constructionStatus, 0);
}

TEST_F(GuildTest, MembersAreKnownElsewhereAndFromElsewhere)
{
    const auto arena = rich.ask(AthleticsService::athleticsInfoRequest()).athleticsRivals;
    // The captain's rank must be the same in the member list as in the arena.
    EXPECT_EQ(members()[0].athleticsRank, std::ranges::find(arena, idOf(rich), &AthleticsRivalVo::id)->rank);
    const auto climbers = rich.ask(TrialService::trialRankRequest());
    EXPECT_EQ(std::ranges::find(climbers, idOf(rich), &TrialRankVo::id)->guildName, own(rich).name);
    // Looks for a contradiction between two texts of the list: "已建设" says that the member has
    // built today, an ending in "天前" that he was last seen days ago.
    for (const MemberListVo& each : members())
        EXPECT_FALSE(each.constructionSituation == "已建设" && each.onLineSituation.ends_with("天前")) << "who has built today was there today";
}

TEST_F(GuildTest, NoticesAndSearchesAreCleaned)
{
    // Breaks at the start and invisible marks vanish, while the break between the words becomes a
    // blank.
    rich.ask(GuildService::modifyNoticeRequest("\n\n\u202e今晚\n八点\u200b"));
    EXPECT_EQ(own(rich).notice, "今晚 八点");
    // Nothing is left once the invisible marks are gone, so it counts as empty.
    EXPECT_EQ(rich.refusal(GuildService::modifyNoticeRequest("\u200b\u200b")), 40013);
    EXPECT_EQ(rich.refusal(GuildService::modifyNoticeRequest(std::string(rules::longestNotice + 1, 'x'))), 40010);
    // In a search the invisible mark is dropped, whereas in the name of a new guild it is refused.
    EXPECT_EQ(rich.ask(GuildService::findGuildRequest("清风\u200b")).size(), 1u);
    EXPECT_EQ(rich.refusal(GuildService::findGuildRequest(std::string(50'000, 'x'))), 40010);
}

TEST_F(GuildTest, TheLogIsFilledInOnePass)
{
    // The constructor let the captain listen last, and the entries below show that the name goes
    // to him. It looks like a placeholder of the log's own texts: if a filled text were searched
    // again, the name would turn into a sum of money.
    server.command("set name ${money}");
    rich.ask(GuildService::saloonConstructionRequest(2));
    const std::string entry = rich.ask(GuildService::saloonDynamicRequest()).at(0);
    // Doubled braces give single ones in fmt, so the entry must begin with the name as it was set.
    // Request 2 is the donation at index 1.
    EXPECT_EQ(entry.find(fmt::format("${{money}}慷慨解囊，捐出{}元宝", rules::donations[1].gold)), 0u) << entry;
    rich.ask(GuildService::templeKowtowRequest());
    EXPECT_EQ(rich.ask(GuildService::guildDynamicRequest()).at(0).content.find("${money}在关公庙"), 0u);
}
