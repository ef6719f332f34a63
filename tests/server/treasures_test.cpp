#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/rules/Treasures.h"
#include "protocol/game_model_const.h"
#include "protocol/services/decompose.h"
#include "protocol/services/hero.h"
#include "protocol/services/snatch.h"
#include "test_client.h"

using namespace protocol;
using Const = GameModelConst;

/// Feeding and taming treasures, and the furnace.
class TreasuresTest : public ServerTest {
protected:
    TestClient client{server};

    void play(const char* likeness) { client.login(server.loginToken("tester", likeness)); }
    void command(const std::string& line) { server.command(line); }
    std::vector<PackItemPtr> pack(int type) { return client.ask(ItemService::getPackRequest(type)).items; }
    /// The newest piece of that kind.
    PackItemPtr newest(int item)
    {
        const auto items = pack(DataCache::getItemData(item)->category());
        const auto found = std::find_if(items.rbegin(), items.rend(), [item](const auto& each) { return each->itemId == item; });
        return found == items.rend() ? nullptr : *found;
    }
    PackItemPtr given(int item)
    {
        command("give " + std::to_string(item) + " 1");
        return newest(item);
    }
    static std::string ids(std::initializer_list<PackItemPtr> items, bool own = false)
    {
        std::string text;
        for (const PackItemPtr& item : items) text += (own ? item->extension->id.text() : Id(item->id).text()) + ",";
        return text;
    }
    PlayerHeroPtr hero(int heroId, int advanceLevel = 0)
    {
        for (const PlayerHeroPtr& each : client.ask(HeroService::getPlayerHerosRequest()).heroVos)
            if (each->heroId == heroId && each->advanceLevel >= advanceLevel) return each;
        return nullptr;
    }
    std::int64_t silver() { return client.last<PlayerCurrencyNotify>().value; }
    static int amount(const DropItemsVo& drops, int item)
    {
        int sum = 0;
        for (const DropItemVo& drop : drops.dropItems) sum += drop.itemDataId == item ? drop.count : 0;
        return sum;
    }
};

TEST_F(TreasuresTest, ATreasureLearnsFromOthersAsThePreviewSays)
{
    play("new");
    command("set silver 100000");
    const PackItemPtr book = given(3503), food = given(3505), scrap = given(3511), horse = given(3609);
    client.ask(FormationService::equipRequest(1, 5, book->extension->id));
    const std::int64_t weak = client.last<PlayerPowerNotify>().power;
    EXPECT_EQ(client.refusal(ItemService::petUpgradeRequest(given(3613)->extension->id, ids({horse}))), 20009);
    for (const std::string& wrong : {std::string(), std::string("0,"), ids({book}), ids({horse}), ids({food, horse}), ids({food}, true)})
        EXPECT_EQ(client.refusal(ItemService::petUpgradeRequest(book->extension->id, wrong)), 20017) << wrong;

    const std::int64_t gained = rules::worth(*food) + rules::worth(*scrap);
    const rules::Progress then = rules::progress(*book, gained);
    const PackItemPtr risen = client.ask(ItemService::petUpgradeRequest(book->extension->id, ids({food, scrap, food})));
    EXPECT_EQ(risen->extension->level, then.level);
    EXPECT_GT(then.level, 1);
    EXPECT_EQ(std::get<PetExtensionVo>(risen->extension).exp, then.exp);
    EXPECT_EQ(silver(), 100'000 - 10 * gained) << "an id that is given twice counts once";
    EXPECT_FALSE(newest(3505));
    EXPECT_GT(client.last<PlayerPowerNotify>().power, weak);
    EXPECT_EQ(hero(101)->carry.items[4]->extension->level, then.level) << "his wearer's record has it, too";

    command("set silver 10");
    EXPECT_EQ(client.refusal(ItemService::petUpgradeRequest(book->extension->id, ids({given(3505)}))), 10006);
    EXPECT_TRUE(newest(3505)) << "nothing is taken then";
}

TEST_F(TreasuresTest, EachLevelMakesStrongerAndEveryAttributeHasOneLine)
{
    PackItemVo book{.itemId = 3501, .count = 1, .extension = server::newExtension(3501, 1)};
    double before = 0;
    for (int level = 0; level <= 31; ++level) {
        book.extension.own().level = level;
        server::refreshEffects(book);
        EXPECT_GT(book.extension->effects[0].value, before) << level;
        before = book.extension->effects[0].value;
    }
    EXPECT_EQ(book.extension->effects.size(), 5u) << "life as an amount and as a share, both defences, and one more";
}

TEST_F(TreasuresTest, TamingGoesUpTenSteps)
{
    play("new");
    const PackItemPtr horse = given(3601);
    const Id id = horse->extension->id;
    client.ask(FormationService::equipRequest(1, 6, id));
    const int attack = hero(101)->attack;
    EXPECT_EQ(client.refusal(ItemService::prePetTameRequest(given(3609)->extension->id)), 10000) << "too common";
    EXPECT_EQ(std::get<PetExtensionVo>(horse->extension).tameEffect->value, 0);

    const PetTameVo first = client.ask(ItemService::prePetTameRequest(id));
    EXPECT_EQ(first.needCounts, (std::vector{1016, 1, 0}));
    EXPECT_EQ(client.refusal(ItemService::petTameRequest(id)), 20012);
    command("give 1016 28");
    EXPECT_EQ(client.refusal(ItemService::petTameRequest(id)), 10006);
    command("set silver 6000000");
    PetTameVo state = first;
    for (int step = 1; step <= 10; ++step) {
        const double expected = state.tameAttrs.at(1).attrValue;
        state = client.ask(ItemService::petTameRequest(id));
        EXPECT_EQ(state.tameAttrs[0].tameLevel, step);
        EXPECT_EQ(state.tameAttrs[0].attrValue, expected);
        EXPECT_EQ(expected, 150 * step) << "the sum of all steps";
    }
    EXPECT_EQ(state.tameAttrs.size(), 1u);
    EXPECT_FALSE(state.needCounts);
    EXPECT_EQ(client.refusal(ItemService::petTameRequest(id)), 20010);
    EXPECT_GE(hero(101)->attack, attack + 1500) << "a bond adds to it";
}

TEST_F(TreasuresTest, TheFurnaceGivesWhatItPromisesAndWhatWasSpent)
{
    play("new");
    command("set silver 1000000");
    command("set level 30");
    command("give 1016 3");
    const PackItemPtr book = given(3503), food = given(3505);
    client.ask(ItemService::petUpgradeRequest(book->extension->id, ids({food})));
    for (int step = 0; step < 2; ++step) client.ask(ItemService::petTameRequest(book->extension->id));
    const DropItemsVo book_ = client.ask(DecomposeService::decomposePetsRequest(ids({book, book}, true)));
    EXPECT_EQ(amount(book_, 1016), 20 + 3);
    EXPECT_EQ(amount(book_, 1), 10 * rules::worth(*food) + 100'000 + 300'000);
    EXPECT_EQ(silver(), 1'000'000);

    const DropItemsVo gear = client.ask(DecomposeService::decomposeItemsRequest(ids({given(2105), given(2108)}, true)));
    EXPECT_EQ(amount(gear, 1015), 20 + 2);

    for (int each : {416, 501, 216}) command("give " + std::to_string(each) + " 1");
    command("set spirit 101");
    client.ask(HeroService::levelUpBySpiritRequest(hero(416)->playerHeroId, 2));
    const std::string heroes = hero(416)->playerHeroId.text() + "," + hero(501)->playerHeroId.text() + "," + hero(216)->playerHeroId.text() + ",";
    const DropItemsVo melted = client.ask(DecomposeService::decomposeHerosRequest(heroes));
    EXPECT_EQ(amount(melted, 4), 150 + 1500 + 10) << "the last one only serves as experience, and has no row";
    EXPECT_EQ(amount(melted, 3), 101 + DataCache::getHeroData(216)->hero().baseExp);
    EXPECT_EQ(amount(melted, 1), 101);
    EXPECT_FALSE(hero(416));
}

TEST_F(TreasuresTest, TheFurnaceRefusesWhatItsWindowDoesNotOffer)
{
    play("middle");
    const auto heroes = [&](int heroId) { return DecomposeService::decomposeHerosRequest(hero(heroId)->playerHeroId.text() + ","); };
    const auto treasure = [&](const PackItemPtr& item) { return DecomposeService::decomposePetsRequest(ids({item}, true)); };
    const PackItemPtr worn = hero(101)->carry.items[4];
    ASSERT_TRUE(worn);
    EXPECT_EQ(client.refusal(heroes(504)), 21002) << "in the line-up";
    EXPECT_EQ(client.refusal(heroes(303)), 10000) << "too common";
    EXPECT_EQ(client.refusal(heroes(405)), 10000) << "advanced";
    EXPECT_EQ(client.refusal(treasure(worn)), 20015);
    for (int item : {3505, 3515, 3613}) EXPECT_EQ(client.refusal(treasure(given(item))), 10000) << item;
    EXPECT_EQ(client.refusal(DecomposeService::decomposeItemsRequest(ids({newest(3503)}, true))), 20001) << "no equipment";
    EXPECT_EQ(client.refusal(DecomposeService::decomposeItemsRequest("")), 10000);
    EXPECT_EQ(client.refusal(DecomposeService::rebirthHeroRequest(hero(402)->playerHeroId.text())), 21014);
    EXPECT_EQ(client.refusal(DecomposeService::rebirthHeroRequest(hero(504)->playerHeroId.text())), 21002);

    command("give 3511 50");
    EXPECT_EQ(client.refusal(DecomposeService::rebirthHeroRequest(hero(405)->playerHeroId.text())), 20013) << "no room for what comes back";
    EXPECT_EQ(hero(405)->advanceLevel, 2);
}

TEST_F(TreasuresTest, AHeroWhoComesBackIsABeginner)
{
    play("rich");
    const PlayerHeroPtr before = hero(503, 6);
    ASSERT_TRUE(before);
    command("set gold 139");
    EXPECT_EQ(client.refusal(DecomposeService::rebirthHeroRequest(before->playerHeroId.text())), 10005);
    command("set gold 140");
    const DropItemsVo back = client.ask(DecomposeService::rebirthHeroRequest(before->playerHeroId.text()));
    const auto notices = client.last<PlayerHerosNotify>().heroNotifies;
    const PlayerHeroPtr after = std::ranges::find(notices, before->playerHeroId, &PlayerHeroNotify::heroId)->hero.value();
    EXPECT_EQ(std::tuple(after->level, after->exp, after->advanceLevel), std::tuple(1, 0, 0));
    EXPECT_LT(after->attack, before->attack);
    EXPECT_EQ(amount(back, 1003), 100 + 400 + 800 + 1600 + 3200 + 4800);
    EXPECT_EQ(amount(back, 3614), 2 + 4);
    EXPECT_EQ(amount(back, 503), 2) << "those that his last two advances took";
    EXPECT_GT(amount(back, 3), 0);
}

TEST_F(TreasuresTest, SignsFromThePackBringATruceAndAddUp)
{
    play("new");
    command("give 1014 3");
    const EntryId entry = newest(1014)->id;
    client.ask(ItemService::useItemRequest(1, entry, {"1"}));
    client.ask(ItemService::useItemRequest(1, entry, {"2"}));
    EXPECT_FALSE(newest(1014));
    EXPECT_EQ(client.ask(SnatchService::getSnatchPetsRequest()).noFightCd, 12 * hour);
}
