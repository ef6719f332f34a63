/*
 * Drives equipment rules through a test server: strengthening, refining and selling pieces, and
 * selling heroes. A test logs a prepared player in, sets his means with server commands, sends
 * requests and compares the answers, the refusal codes and the last notifications the client got.
 * Some cases call the pricing rules directly, partly to learn what the server should charge.
 * Values that a request will change have to be read before it is sent, since the later checks
 * compare old with new.
 */
#include "game/data/ItemData.h"
#include "game/data/items/ItemRow.h"
#include "game/rules/Equipment.h"
#include "game/rules/Selling.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "test_client.h"

using namespace protocol;
using Const = GameModelConst;

class EquipmentTest : public ServerTest {
protected:
    TestClient client{server};

    void play(const char* likeness) { client.login(server.loginToken("tester", likeness)); }
    void set(const std::string& field, std::int64_t value) { server.command("set " + field + " " + std::to_string(value)); }
    void give(int item, int count) { server.command("give " + std::to_string(item) + " " + std::to_string(count)); }
    std::vector<PackItemPtr> pack(int type) { return client.ask(ItemService::getPackRequest(type)).items; }
    std::vector<PackItemPtr> pieces() { return pack(Const::GridPackVo_PACK_TYPE_EQUIP); }
    // Asks for the equipment pack anew on each call, so the result shows the piece as it is now,
    // while pointers from earlier calls keep the old state. The first match in pack order wins.
    // Null comes back when nothing fits, and the tests dereference the result directly, so the
    // prepared player must own a matching piece.
    template <class Fits> PackItemPtr piece(Fits fits)
    {
        for (const PackItemPtr& item : pieces())
            if (fits(*item, *DataCache::getItemData(item->itemId))) return item;
        return nullptr;
    }
    // The item has to be equipment, because std::get throws when the extension holds another kind.
    static const EquipExtensionVo& equipment(const PackItemPtr& item) { return std::get<EquipExtensionVo>(item->extension); }
    // The value of the last currency notification, whichever currency that was about, so it means
    // silver only right after a request that changed silver last.
    std::int64_t silver() { return client.last<PlayerCurrencyNotify>().value; }
    std::int64_t power() { return client.last<PlayerPowerNotify>().power; }
};

// The last two cases differ by one level: from 100 to 101 the price jumps by 5,563, more than half
// of 10,509, so a change to the rule at that point shows up here.
TEST_F(EquipmentTest, PricesAreThoseOfTheLevel)
{
    using rules::strengthenPrice;
    const struct {
        int rarity, type, level;
        std::int64_t price;
    } cases[] = {
        {Const::ItemData_RARITY_WHITE, Const::ItemData_EQUIP_TYPE_HELMET, 1, 15},
        {Const::ItemData_RARITY_BLUE, Const::ItemData_EQUIP_TYPE_ACC, 3, 198},
        {Const::ItemData_RARITY_PURPLE, Const::ItemData_EQUIP_TYPE_WEAPON, 0, 157},
        {Const::ItemData_RARITY_WHITE, Const::ItemData_EQUIP_TYPE_CLOTH, 100, 10'509},
        {Const::ItemData_RARITY_WHITE, Const::ItemData_EQUIP_TYPE_CLOTH, 101, 16'072},
    };
    for (const auto& each : cases) {
        // The other columns keep their defaults, so the price must follow from rarity, type and
        // level alone.
        ItemRow piece;
        piece.rarity = each.rarity, piece.type = each.type;
        EXPECT_EQ(strengthenPrice(ItemData(std::make_shared<ItemRow>(piece)), each.level), each.price) << each.level;
    }
}

TEST_F(EquipmentTest, StrengtheningTakesSilverAndStopsAtTwiceThePlayersLevel)
{
    play("middle");
    // A worn piece is needed, since the test expects the player's power to rise with it.
    const PackItemPtr worn = piece([](const PackItemVo& item, const ItemData& row) { return item.extension->heroId && row.type() == 1; });
    const Id id = worn->extension->id;
    // Both are taken before the request: the old power to compare with, and the price for the
    // present level, which then becomes all the silver he has.
    const std::int64_t before = client.last<PlayerNotify>().player.power,
                       price = rules::strengthenPrice(*DataCache::getItemData(worn->itemId), worn->extension->level);
    set("silver", price);
    EquipUpgradeVo result = client.ask(ItemService::equipUpgradeRequest(id, false));
    ASSERT_EQ(result.addLevels.size(), 1u);
    // One step may add more than one level, so the gain comes from the answer and is added to the
    // level in the older copy.
    EXPECT_EQ(result.equipment->extension->level, worn->extension->level + result.addLevels[0]);
    EXPECT_EQ(equipment(result.equipment).upgradeSilver, price);
    EXPECT_EQ(silver(), 0);
    EXPECT_GT(power(), before);
    // With no silver left the request is turned down with 10006, the code that refining gives for
    // too little silver as well.
    EXPECT_EQ(client.refusal(ItemService::equipUpgradeRequest(id, true)), 10006);

    set("silver", 1'000'000'000);
    // With true as second argument one request does ten steps and lists the gain of each.
    EXPECT_EQ(client.ask(ItemService::equipUpgradeRequest(id, true)).addLevels.size(), 10u);
    // Ends at the first refusal. The billion silver is there so that the level limit stops it and
    // not an empty purse; the next line tells the two apart, 20006 against 10006.
    while (client.refusal(ItemService::equipUpgradeRequest(id, true)) == 0) {}
    EXPECT_EQ(client.last<AppException>().sn, 20006);
    EXPECT_EQ(piece([&](const PackItemVo& item, const ItemData&) { return item.extension->id == id; })->extension->level, 60);
    // An id from the pet pack exists but is no equipment, which has a code of its own.
    EXPECT_EQ(client.refusal(ItemService::equipUpgradeRequest(pack(Const::GridPackVo_PACK_TYPE_PET)[0]->extension->id, false)), 20001);
}

// A refining result is held by the server until replaceRefinedRequest settles it: 0 takes it, 1
// drops it. The test drops one result, then takes ninety and looks for the limit.
TEST_F(EquipmentTest, RefiningWaitsUntilItIsTaken)
{
    play("middle");
    const PackItemPtr worn = piece([](const PackItemVo& item, const ItemData&) { return bool(item.extension->heroId); });
    const Id id = worn->extension->id;
    const int quality = DataCache::getItemData(worn->itemId)->quality();
    const auto refine = [&](int kind, int times) { return client.ask(ItemService::equipRefinedRequest(id, kind, times)); };
    EquipRefinedVo state = client.ask(ItemService::preEquipRefinedRequest(id));
    EXPECT_EQ(state.replace, Const::EquipRefinedVo_ISREPLACE);
    ASSERT_EQ(state.refinedAttrs.size(), 4u);
    // While nothing waits, changeValue carries the maximum, 60 times the quality, so 180 for
    // quality 3. Once a result waits, it carries the change instead.
    EXPECT_EQ(state.refinedAttrs[0].changeValue, 60 * quality) << "the greatest";
    // Nothing has been refined yet, so there is nothing to take.
    EXPECT_EQ(client.refusal(ItemService::replaceRefinedRequest(id, 0)), 20014);

    set("silver", 49'999);
    EXPECT_EQ(client.refusal(ItemService::equipRefinedRequest(id, Const::EquipRefinedVo_SILVER_REFINED_TYPE, 10)), 10006);
    set("gold", 9);
    EXPECT_EQ(client.refusal(ItemService::equipRefinedRequest(id, Const::EquipRefinedVo_ADVANCED_REFINED_TYPE, 1)), 10005);
    // Seven is no count the server accepts. Ten above got as far as the silver check, so the code
    // here is a different one.
    EXPECT_EQ(client.refusal(ItemService::equipRefinedRequest(id, Const::EquipRefinedVo_ORDINARY_REFINED_TYPE, 7)), 10000);

    set("gold", 1'000'000);
    const std::int64_t before = client.last<PlayerNotify>().player.power;
    state = refine(Const::EquipRefinedVo_ADVANCED_REFINED_TYPE, 5);
    EXPECT_EQ(state.replace, Const::EquipRefinedVo_NOTREPLACE);
    // Asking again shows that the waiting result is kept, together with the number of refinings
    // behind it.
    EXPECT_EQ(client.ask(ItemService::preEquipRefinedRequest(id)).lastRefinedTimes, 5);
    const double gained = state.refinedAttrs[0].changeValue;
    EXPECT_GT(gained, 0) << "gold never makes it worse";
    // Dropping the result must leave the piece without any refined effects.
    client.ask(ItemService::replaceRefinedRequest(id, 1));
    EXPECT_FALSE(equipment(piece([&](const PackItemVo& item, const ItemData&) { return item.extension->id == id; })).enhanceEffects);

    const auto refined = [&] { return piece([&](const PackItemVo& item, const ItemData&) { return item.extension->id == id; }); };
    for (int each = 0; each < 90; ++each) {  // up to the maximum, and never beyond it
        refine(Const::EquipRefinedVo_ADVANCED_REFINED_TYPE, 1);
        state = client.ask(ItemService::replaceRefinedRequest(id, 0));
        // The hero carries his own copy of the piece, at the place of its type less one: type 1
        // lies at index 0. Both copies must agree after every round, or hero and pack would show
        // different values.
        const auto carried = client.last<PlayerHeroNotify>().hero.value()->carry.items;
        ASSERT_EQ(jsonText(*carried.at(std::size_t(DataCache::getItemData(worn->itemId)->type() - 1))), jsonText(*refined()))
            << "also what he alone feels";
    }
    // The state is that of the last round. At the limit changeValue tells the maximum again, so it
    // equals the refined value.
    for (const RefinedAttrVo& attribute : state.refinedAttrs) {
        EXPECT_EQ(attribute.refinedValue, attribute.changeValue);
        EXPECT_EQ(attribute.maxValue, Const::RefinedAttrVo_IS_MAX_VALUE);
    }
    EXPECT_GT(power(), before);
}

TEST_F(EquipmentTest, OnlyWhatTheWindowOffersIsSold)
{
    play("middle");
    // Two of them, so that one is left to tell apart from the one sold.
    give(2110, 2);
    const auto cheap = [](const PackItemVo& item, const ItemData&) { return item.itemId == 2110 && item.extension->heroId.none(); };
    // Requests name a piece by the id of its extension, with a comma after each. The item has
    // another id, used in deleteEquips; the last refused case below sends that one.
    const auto id = [](const PackItemPtr& item) { return item->extension->id.text() + ","; };
    const PackItemPtr worn = piece([](const PackItemVo& item, const ItemData&) { return bool(item.extension->heroId); });
    const PackItemPtr precious =
        piece([](const PackItemVo& item, const ItemData& row) { return row.rarity() >= 4 && item.extension->heroId.none(); });
    const PackItemPtr sold = piece(cheap);
    set("silver", 0);
    // One piece that may not be sold spoils the whole list: the third case names a good piece
    // first, and that piece can still be sold afterwards.
    for (const std::string& ids : {id(worn), id(precious), id(sold) + id(worn), Id(sold->id).text() + ","})
        EXPECT_EQ(client.refusal(ItemService::sellEquipRequest(ids)), 20004) << ids;
    for (const char* none : {"", ","}) EXPECT_EQ(client.refusal(ItemService::sellEquipRequest(none)), 20017);

    // The same id twice must bring 4,500, not 9,000.
    const SellEquipVo answer = client.ask(ItemService::sellEquipRequest(id(sold) + id(sold)));
    EXPECT_EQ(answer.silver, 4500) << "paid once, though named twice";
    EXPECT_EQ(answer.deleteEquips, std::vector{sold->id});
    EXPECT_EQ(silver(), 4500);
    EXPECT_NE(piece(cheap)->id, sold->id);
}

TEST_F(EquipmentTest, HeroesAreWorthWhatTheyHaveLearnt)
{
    play("middle");
    const struct {
        int rarity, quality, level;
        std::int64_t price;
    } cases[] = {{2, 5, 4, 348}, {3, 5, 3, 650}, {4, 5, 3, 1000}, {2, 1, 5, 340}};
    for (const auto& each : cases) {
        const auto& all = DataCache::getDataList<ItemData>();
        // Quality counts here only as 1 or not 1, so the 5 in the cases stands for any other
        // quality.
        const auto row = std::find_if(all.begin(), all.end(), [&](const ItemData& item) {
            return item.kind() == "HeroData" && item.rarity() == each.rarity && (item.quality() == 1) == (each.quality == 1);
        });
        if (row == all.end()) continue;  // no such hero
        PlayerHeroVo hero;
        hero.heroId = row->id(), hero.level = each.level;
        EXPECT_EQ(rules::sellPrice(hero), each.price) << row->name();
        EXPECT_TRUE(rules::sellable(hero));
        // With this place in the line-up the same hero can no longer be sold.
        hero.lineup = 11;
        EXPECT_FALSE(rules::sellable(hero));
    }

    const auto heroes = client.ask(HeroService::getPlayerHerosRequest()).heroVos;
    const auto free = std::find_if(heroes.begin(), heroes.end(), [](const auto& hero) { return rules::sellable(*hero); });
    ASSERT_NE(free, heroes.end());
    EXPECT_EQ(client.refusal(HeroService::sellHeroRequest(heroes[0]->playerHeroId.text())), 20004);
    set("silver", 0);
    const SellHeroVo answer = client.ask(HeroService::sellHeroRequest((*free)->playerHeroId.text() + ","));
    // The hero is gone from the server by now, but the list fetched earlier still holds him, so
    // his price can be worked out.
    EXPECT_EQ(answer.silver, rules::sellPrice(**free));
    EXPECT_EQ(silver(), answer.silver);
    EXPECT_EQ(client.ask(HeroService::getPlayerHerosRequest()).heroVos.size(), heroes.size() - 1);
}
