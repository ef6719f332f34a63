#include "game/data/CoreTables.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "protocol/services/gift_bag.h"
#include "protocol/services/shop.h"
#include "server/rules.h"
#include "test_client.h"

using namespace protocol;
using namespace server;

namespace {

/// A service that does whatever a test says.
std::function<void(Player&)> deed;
constexpr Action<void()> doIt{"test.do"};
constexpr Action<PlayerHeroPtr()> train{"test.train"};

struct Deeds {
    static constexpr auto className = "Deeds";
    int total = 3;
};
BOOST_DESCRIBE_STRUCT(Deeds, (), (total))

struct DeedsToday {
    static constexpr auto className = "DeedsToday";
    static constexpr bool daily = true;
    std::map<int, std::string> names;
};
BOOST_DESCRIBE_STRUCT(DeedsToday, (), (names))

std::vector<std::string> bells;

const Service service([](ServiceTable& table) {
    table.serve(doIt, [](Player& player) { deed(player); });
    table.serve(train, [](Player& player) {
        PlayerHeroPtr hero = player.heroes.inSlot(2);
        player.heroes.change(hero->playerHeroId).level += 10;
        player.heroes.answerBrings(hero->playerHeroId);
        return hero;
    });
    table.at("Fri 22:00", [](Game& game) { bells.push_back("Friday " + std::to_string(localHour(game.now()))); });
    table.at("6:00 18:00", [](Game&) { bells.push_back("twice a day"); });
    table.whenDone([](Player& player, Task task, int times) { player.state<DeedsToday>().names[int(task)] += std::to_string(times); });
    table.strength([](const Player& player, const PlayerHeroVo&, Attributes& sum) {
        sum.add(GameModelConst::EffectTypeData_EFFECT_TYPE_DODGE, player.state<Deeds>().total / 100.0);
        sum.add(GameModelConst::EffectTypeData_EFFECT_TYPE_ATTACK, player.state<Deeds>().total - 3);
    });
});

class WorldTest : public ServerTest {
protected:
    TestClient client{server}, other{server};

    void SetUp() override
    {
        client.login(server.loginToken("first", "middle"));
        other.login(server.loginToken("second", "middle"));
        client.heard(), other.heard();
    }
    int act(std::function<void(Player&)> what)
    {
        deed = std::move(what);
        return client.refusal(doIt());
    }
};

}  // namespace

TEST_F(WorldTest, WhateverRefusesChangesNothing)
{
    std::string before, after;
    auto look = [](std::string& text) {
        return [&text](Player& player) {
            const Player& friend_ = *player.game.findName("second");
            text = jsonText(player.info) + jsonText(player.heroes.pack()) + jsonText(player.state<Deeds>()) + jsonText(friend_.info);
            for (int type = 1; type <= 7; ++type) text += jsonText(player.bag.pack(type));
            text += std::to_string(player.game.everybody().size()) + jsonText(player.game.state<Deeds>());
            text +=
                std::to_string(player.heroes.inSlot(1)->carry.items[0] == player.bag.piece(player.heroes.inSlot(1)->carry.items[0]->extension->id));
        };
    };
    auto spoil = [](Player& player) {
        player.payGold(100);
        player.give({{1001, 5}, {2101, 1}, {511, 1}});
        player.heroes.inSlot(1)->carry.items[0]->extension.own().level = 99;
        player.heroes.remove(player.heroes.inSlot(2)->playerHeroId);
        player.state<Deeds>().total = player.game.state<Deeds>().total = 8;
        Player& friend_ = player.game.change(*player.game.findName("second"));
        friend_.gainGold(100);
        friend_.award(1, {{1, 1}});
        player.mail("题", "文");
        player.game.makePlayer("third", 1, "third", 0);
    };
    act(look(before));
    client.heard();
    EXPECT_EQ(act([&](Player& player) { spoil(player), require(false, noSuchGoods); }), noSuchGoods);
    EXPECT_EQ(act([&](Player& player) { spoil(player), throw std::runtime_error("broken"); }), serverFault);
    EXPECT_EQ(act([&](Player& player) { player.info.gold += 5; }), serverFault) << "gold moves by the books alone";
    EXPECT_EQ(client.heard(), std::vector<std::string>(3, "AppException"));
    other.listen();
    EXPECT_TRUE(other.heard().empty());
    act(look(after));
    EXPECT_EQ(after, before);

    EXPECT_EQ(act(spoil), 0);
    other.listen();
    EXPECT_EQ(other.heard(), (std::vector<std::string>{"NewRewardNotify", "PlayerCurrencyNotify"}));
}

TEST_F(WorldTest, EachNewLevelBringsGoldAndEnergy)
{
    EXPECT_EQ(act([](Player& player) {
        const PlayerInfo before = player.info;
        const auto upgrade = [&](int level) { return DataCache::getExpData(level)->upgradeExp; };
        player.gainExp(upgrade(before.level) + upgrade(before.level + 1) - before.exp);
        EXPECT_EQ(player.info.level, before.level + 2);
        EXPECT_EQ(player.info.gold, before.gold + 2 * rules::goldByLevel);
        EXPECT_EQ(player.info.energy, before.energy + 2 * rules::energyByLevel);
    }),
        0);
}

TEST_F(WorldTest, WhatAServiceKeepsBeginsAnewWhenItSaysSo)
{
    act([](Player& player) {
        player.state<Deeds>().total = 5;
        player.did(Task::plant, 2);
        player.did(Task::raid);
    });
    std::string names;
    auto look = [&](Player& player) { names = jsonText(player.state<DeedsToday>()) + std::to_string(player.state<Deeds>().total); };
    act(look);
    EXPECT_EQ(names, R"({"_class":"DeedsToday","names":[6,"2",9,"1"]}5)");
    now += day;
    act(look);
    EXPECT_EQ(names, R"({"_class":"DeedsToday","names":[]}5)");
}

TEST_F(WorldTest, ASourceOfStrengthTellsItsHeroes)
{
    std::int64_t power = 0;
    act([&](Player& player) { power = player.info.power; });
    client.heard();
    act([](Player& player) {
        player.state<Deeds>().total = 103;
        PlayerHeroVo nobodyYet;
        nobodyYet.heroId = 511;
        nobodyYet.level = 50;
        const Attributes sum = player.attributes(nobodyYet);
        EXPECT_GT(sum[GameModelConst::EffectTypeData_EFFECT_TYPE_ATTACK], 500);
    });
    EXPECT_EQ(client.heard(), (std::vector<std::string>{"PlayerHerosNotify", "PlayerPowerNotify", "Amf3Response"}));
    EXPECT_GT(client.last<PlayerPowerNotify>().power, power);
}

TEST_F(WorldTest, AnAnswerThatBringsItsHeroHoldsHisNewStrength)
{
    int before = 0, after = 0;
    act([&](Player& player) { before = player.heroes.inSlot(2)->attack; });
    client.heard();
    const int brought = client.ask(train())->attack;
    EXPECT_EQ(client.heard(), (std::vector<std::string>{"PlayerPowerNotify", "Amf3Response"}));
    act([&](Player& player) { after = player.heroes.inSlot(2)->attack; });
    EXPECT_GT(brought, before);
    EXPECT_EQ(brought, after);
}

TEST_F(WorldTest, SwitchesMoveTheWorld)
{
    std::string done;
    deed = [&](Player& player) { done = player.info.name; };
    server.command("as second test.do");
    EXPECT_EQ(done, "second");
    server.command("as 新来的 player.saveGuide \"7_8\"");
    EXPECT_THROW(server.command("as second player.showPlayer 5"), std::invalid_argument);

    server.command("lose shop.buy");
    client.post(ShopService::buyRequest(1001, 1));
    client.listen();
    EXPECT_TRUE(client.closed);
    EXPECT_TRUE(client.heard().empty());
    EXPECT_EQ(other.ask(ShopService::buyRequest(1001, 1)).buyTimes, 1) << "only the next one";
    TestClient again(server);
    again.login(server.loginToken("first"));
    EXPECT_EQ(again.ask(ShopService::getPlayerShopInfoRequest()).buyItems.size(), 1u) << "it was bought all the same";

    bells.clear();
    server.command("clock Fri 22:30");
    EXPECT_EQ(bells, (std::vector<std::string>{"twice a day", "Friday 22"}));
    server.command("clock 2027-01-03 05:00");
    EXPECT_EQ(bells.size(), 4u);
    EXPECT_TRUE(again.ask(ShopService::getPlayerShopInfoRequest()).buyItems.empty());
    for (const char* line : {"clock Fri", "clock 2026-12-31 10:00", "clock soon 10:00", "as nobody test.do"})
        EXPECT_THROW(server.command(line), std::invalid_argument) << line;

    std::vector<int> seeds;
    deed = [&](Player& player) { seeds.push_back(player.game.newSeed()), seeds.push_back(player.game.chance().dice(1000)); };
    for (int i = 0; i < 2; ++i) server.command("seed 77"), server.command("as second test.do");
    EXPECT_EQ(seeds[0], 77);
    EXPECT_EQ(seeds[1], seeds[3]);
}

TEST_F(WorldTest, TheServersOwnPeopleAreAlwaysTheSame)
{
    std::vector<std::string> names;
    int online = 0;
    act([&](Player& player) {
        People& people = player.game.people();
        for (int place = 1; place <= people.count(); ++place) {
            const Player& person = *people.at(place);
            names.push_back(person.info.name);
            EXPECT_EQ(player.game.findName(person.info.name), &person);
            EXPECT_GE(person.heroes.inSlot(1)->attack, 1);
            EXPECT_LE(person.info.level, people.at(std::max(1, place - 1))->info.level);
        }
        for (const Id& id : people.neighbours()) online += player.game.find(id)->online();
        EXPECT_EQ(people.neighbours().size(), 62u);
        Player& changed = player.game.change(*people.at(500));
        changed.info.exp = 7;
        changed.state<Deeds>().total = 9;
    });
    EXPECT_EQ(std::set(names.begin(), names.end()).size(), 1000u);
    EXPECT_NEAR(online, 20, 2);

    const auto shown = [](TestClient& asks, int place) { return jsonText(asks.ask(PlayerService::showPlayerRequest(1000 + place))); };
    const std::string before = shown(client, 300);
    LocalServer another(settings);
    TestClient there(another);
    there.login(another.loginToken("first"));
    EXPECT_EQ(shown(there, 300), before);
    settings.people = 0;
    LocalServer lonely(settings);
    TestClient alone(lonely);
    alone.login(lonely.loginToken("first"));
    EXPECT_EQ(alone.refusal(PlayerService::showPlayerRequest(1300)), noSuchPlayer);
}

TEST_F(WorldTest, TheCalendarMakesUpForWhatFellDue)
{
    bells.clear();
    now = at(8) + 2 * day;
    server.step();
    EXPECT_EQ(bells, (std::vector<std::string>{"twice a day", "Friday 22", "twice a day", "twice a day", "twice a day"}));
}

TEST_F(WorldTest, TheCalendarGoesOnAfterAClockThatWasWrong)
{
    for (const std::int64_t wrong : {hour, 3 * day}) {
        now = at(18) + wrong;
        server.step();
        bells.clear();
        now = at(18) - minute;
        server.step();
        now += 5 * hour;
        server.step();
        const std::vector<std::string> anew{"twice a day", "Friday 22"}, rest{"Friday 22"};
        EXPECT_EQ(bells, wrong > day ? anew : rest);
    }
}

TEST_F(WorldTest, WhatIsDueHappensBeforeAnybodyIsAnswered)
{
    now = at(18) - 6 * minute;
    act([](Player& player) { player.info.stamina = player.info.staminaLimit - 1; });
    now = at(18) - 1;
    server.step();
    bells.clear();
    ++now;
    int missing = 1;
    act([&](Player& player) {
        EXPECT_EQ(bells.size(), 1u);
        missing = player.info.staminaLimit - player.info.stamina;
    });
    EXPECT_EQ(missing, 0);
}
