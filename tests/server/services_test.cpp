/*
 * Plays single requests against a running server and checks the answers, the notices pushed along
 * with them and the error numbers. Each test first logs the client in with a ready-made likeness,
 * then sets up what it needs through server commands. A refusal of 0 means that the request was
 * accepted. Reading the list of heard messages also empties it, so a test calls it once beforehand
 * to drop what came earlier. Moving the clock shows in the notices only after the client has
 * listened again.
 */
#include "game/data/ItemData.h"
#include "protocol/game_model_const.h"
#include "protocol/services/friend.h"
#include "protocol/services/gift_bag.h"
#include "protocol/services/shop.h"
#include "test_client.h"

using namespace protocol;
using Const = GameModelConst;
using Names = std::vector<std::string>;

class ServicesTest : public ServerTest {
protected:
    TestClient client{server};

    void play(const char* likeness) { client.login(server.loginToken("tester", likeness)); }
    void set(const std::string& field, std::int64_t value) { server.command("set " + field + " " + std::to_string(value)); }
    // Requests name an entry in the pack, not the kind of item. The pack is asked for anew on each
    // call, so the id is current, but that question and its answer also count among the messages
    // heard. An item that is not there gives an empty id.
    EntryId entryOf(int packType, int itemId)
    {
        for (const auto& item : client.ask(ItemService::getPackRequest(packType)).items)
            if (item->itemId == itemId) return item->id;
        return {};
    }
    // Adds up all entries of the kind in pack 1, so the total holds even if the item is spread
    // over several places.
    int countOf(int itemId)
    {
        int sum = 0;
        for (const auto& item : client.ask(ItemService::getPackRequest(1)).items) sum += item->itemId == itemId ? item->count : 0;
        return sum;
    }
};

TEST_F(ServicesTest, WhatAnActionChangesIsToldBeforeItsAnswer)
{
    play("middle");
    client.heard();
    client.ask(ShopService::buyRequest(1001, 1));
    // The client must know the new state by the time the answer arrives, so the answer comes last.
    EXPECT_EQ(client.heard(), (Names{"PackItemNotify", "PlayerCurrencyNotify", "Amf3Response"}));
    client.ask(ItemService::expandRequest(Const::GridPackVo_PACK_TYPE_EQUIP));
    EXPECT_EQ(client.heard(), (Names{"PlayerCurrencyNotify", "Amf3Response"}));
    client.ask(GiftBagService::getGradeRequest(30));
    EXPECT_EQ(client.heard().back(), "Amf3Response");
    EXPECT_EQ(client.last<RedPointNotify>().points, (std::vector<std::vector<int>>{{Const::RedPointNotify_ID_GRADE_GIFT, 10}}));
    client.ask(AdventureService::getAdventureRequest());
    // A request that only reads pushes no notice.
    EXPECT_EQ(client.heard(), Names{"Amf3Response"});
}

TEST_F(ServicesTest, PropsGetDearerWithEachPurchaseOfTheDay)
{
    play("new");
    set("gold", 100);
    set("vipLevel", 3);
    // The price rises within a single purchase as well: three pieces cost 20, 30 and 40, which
    // leaves 10 of the 100 gold.
    EXPECT_EQ(client.ask(ShopService::buyRequest(1001, 3)).buyTimes, 3);
    EXPECT_EQ(client.last<PlayerCurrencyNotify>().value, 100 - (20 + 30 + 40));
    EXPECT_EQ(client.refusal(ShopService::buyRequest(1001, 1)), 10005) << "the fourth costs 50";
    set("gold", 1000);
    client.ask(ShopService::buyRequest(1001, 1));
    // There is gold enough for a fifth, so it is the daily limit that refuses here and not the
    // price.
    EXPECT_EQ(client.refusal(ShopService::buyRequest(1001, 1)), 50001) << "four a day with this VIP level";
    // A count below one is refused like unknown goods; a negative one must never reach the price,
    // where it would pay the buyer.
    for (int count : {0, -5}) EXPECT_EQ(client.refusal(ShopService::buyRequest(1009, count)), 50004);
    EXPECT_EQ(client.refusal(ShopService::buyRequest(777, 1)), 50004);

    now += day;
    client.listen();
    // The new day clears the count of purchases, and with it the raised price and the limit.
    EXPECT_TRUE(client.ask(ShopService::getPlayerShopInfoRequest()).buyItems.empty());
}

TEST_F(ServicesTest, UsingThingsDoesWhatTheTableSays)
{
    play("new");
    for (const char* line : {"give 1001 5", "give 1006 3", "give 1008 2", "give 1009 1", "give 1003 1", "set stamina 10"}) server.command(line);
    // Looks the entry up at the moment of the call, so a request is built afresh for each use.
    auto use = [&](int item, const char* count) { return ItemService::useItemRequest(1, entryOf(1, item), {count}); };

    client.ask(use(1001, "2"));
    EXPECT_EQ(client.last<PlayerCurrencyNotify>().value, 10 + 2 * 30);
    EXPECT_EQ(countOf(1001), 3);
    // Three at once are answered with a single sum, 10000 for each.
    EXPECT_EQ(jsonText(client.ask(use(1006, "3")).dropItems), R"([{"_class":"DropItemVo","itemDataId":1,"count":30000}])");
    EXPECT_EQ(entryOf(1, 1006), EntryId{}) << "the last one leaves the pack";
    EXPECT_EQ(client.ask(use(1008, "1")).dropItems.size(), 1u);
    EXPECT_EQ(countOf(1009), 0) << "the chest takes its key";
    // One chest is left but its key went with the first, so the refusal is about the key.
    EXPECT_EQ(client.refusal(use(1008, "1")), 20016);

    // Three are left, so 9 is too many, and 0 and -1 are no amounts at all. A text that is no
    // number is not refused.
    for (const char* count : {"9", "0", "-1", "many"}) EXPECT_EQ(client.refusal(use(1001, count)), std::string(count) == "many" ? 0 : 20002) << count;
    EXPECT_EQ(client.refusal(use(1003, "1")), 20003);
    EXPECT_EQ(client.refusal(ItemService::useItemRequest(1, EntryId{999999}, {"1"})), 20001);
    // A pack type that does not exist gets the same error as an unknown entry.
    EXPECT_EQ(client.refusal(ItemService::useItemRequest(-7, EntryId{1}, {"1"})), 20001);
}

TEST_F(ServicesTest, FragmentsBecomeAHeroOrAPiece)
{
    play("new");
    for (const char* line : {"give 5501 59", "give 4101 40"}) server.command(line);
    auto heroPack = Const::GridPackVo_PACK_TYPE_HERO_DEBRIS;
    // One fragment short of the 60 that this hero takes.
    EXPECT_EQ(client.refusal(ItemService::useItemRequest(heroPack, entryOf(heroPack, 5501), {})), 20011);
    server.command("give 5501 1");
    client.ask(ItemService::useItemRequest(heroPack, entryOf(heroPack, 5501), {}));
    EXPECT_EQ(client.last<PlayerHeroNotify>().opt, Const::PlayerHeroNotify_OPT_TYPE_ADD);
    EXPECT_EQ(client.last<PlayerHeroNotify>().hero.value()->heroId, 501);
    auto equipPack = Const::GridPackVo_PACK_TYPE_EQUIP_DEBRIS;
    client.ask(ItemService::useItemRequest(equipPack, entryOf(equipPack, 4101), {}));
    EXPECT_NE(entryOf(Const::GridPackVo_PACK_TYPE_EQUIP, 2101), EntryId{});
}

TEST_F(ServicesTest, AFullPackRefusesAndNothingIsLost)
{
    play("new");
    // Fills the equipment pack, so that a composed piece finds no place.
    server.command("give 2101 50");
    server.command("give 4101 40");
    auto pack = Const::GridPackVo_PACK_TYPE_EQUIP_DEBRIS;
    // The same request is sent again at the end. That it then succeeds proves that the refusal
    // used up no fragments.
    auto compose = ItemService::useItemRequest(pack, entryOf(pack, 4101), {});
    EXPECT_EQ(client.refusal(compose), 20013);
    // The error names the pack that is full, by the number that expandRequest takes.
    EXPECT_EQ(jsonText(client.last<AppException>().params), "[2]");
    set("gold", 25);
    auto larger = client.ask(ItemService::expandRequest(2));
    // The gold pays for one expansion of five places and not for a second.
    EXPECT_EQ(larger.size, 55);
    EXPECT_EQ(larger.expandTimes, 1);
    EXPECT_EQ(client.refusal(ItemService::expandRequest(2)), 10005);
    EXPECT_EQ(client.refusal(ItemService::expandRequest(5)), 20005) << "fragments need no room";
    EXPECT_EQ(client.refusal(compose), 0);

    int kinds = 0;
    // One of each kind of hero fragment in the table is given and counted, so the pack has to grow
    // with the table.
    for (const ItemData& row : DataCache::getDataList<ItemData>())
        if (row.category() == Const::GridPackVo_PACK_TYPE_HERO_DEBRIS) server.command(fmt::format("give {} 1", row.id())), ++kinds;
    EXPECT_GE(client.ask(ItemService::getPackRequest(Const::GridPackVo_PACK_TYPE_HERO_DEBRIS)).size, kinds) << "else no section may drop a new one";
}

TEST_F(ServicesTest, TimeBringsBackStaminaAndEnergy)
{
    play("new");
    set("stamina", 100);
    set("energy", 19);
    auto wait = client.ask(PlayerService::getMetaRestoreTimeRequest());
    EXPECT_EQ(wait.staminaCd, 6 * minute);
    // One point takes six minutes, and from 100 there are 50 to go until it is full.
    EXPECT_EQ(wait.staminaFullCd, 50 * 6 * minute);
    EXPECT_EQ(wait.energyFullCd, 15 * minute);
    client.heard();
    now += 13 * minute;
    client.listen();
    EXPECT_EQ(client.heard().back(), "PlayerCurrencyNotify");
    // Thirteen minutes hold two whole steps of six, and the minute left over counts towards the
    // next, hence five to wait. Energy needs fifteen, so this last notice is about stamina.
    EXPECT_EQ(client.last<PlayerCurrencyNotify>().value, 102);
    EXPECT_EQ(client.ask(PlayerService::getMetaRestoreTimeRequest()).staminaCd, 5 * minute);

    now -= day;
    client.listen();
    // The wait begins anew at the earlier time. Otherwise no point would come back until the clock
    // had caught up with the lost day.
    EXPECT_EQ(client.ask(PlayerService::getMetaRestoreTimeRequest()).staminaCd, 6 * minute) << "a clock that is set back takes nothing away";
    now += 7 * minute;
    client.heard();
    client.listen();
    EXPECT_EQ(client.last<PlayerCurrencyNotify>().value, 103);
}

TEST_F(ServicesTest, GiftsAreGivenOnceAndInTime)
{
    play("new");
    set("level", 12);
    now = at(13);
    // The order matters, since a claim that succeeds is the reason why its repetition is refused.
    // Level 12 reaches the gift for 12 and not the one for 15; on the first day the gift of day 2
    // is still to come, and day 31 gets an error of its own.
    const std::pair<int, Request<DropItemsVo>> claims[] = {
        {0, GiftBagService::getSignInRequest()},
        {8063, GiftBagService::getSignInRequest()},
        {0, GiftBagService::getGradeRequest(12)},
        {8056, GiftBagService::getGradeRequest(12)},
        {8055, GiftBagService::getGradeRequest(15)},
        {0, GiftBagService::getOpenServiceRequest(1)},
        {8052, GiftBagService::getOpenServiceRequest(1)},
        {8064, GiftBagService::getOpenServiceRequest(2)},
        {8051, GiftBagService::getOpenServiceRequest(31)},
    };
    for (const auto& [error, claim] : claims) EXPECT_EQ(client.refusal(claim), error) << claim.action;
    EXPECT_EQ(client.refusal(GiftBagService::getTodayPizzaRequest()), 0);
    EXPECT_EQ(client.refusal(GiftBagService::getTodayPizzaRequest()), 8061);
    EXPECT_EQ(client.refusal(GiftBagService::getVipLoginRequest(1)), 8065);
    EXPECT_EQ(client.refusal(GiftBagService::getGrowUpPlanRequest(25)), 8058);

    EXPECT_EQ(client.ask(GiftBagService::getOnLineRequest()).onLineCountdown, 2 * minute);
    EXPECT_EQ(client.refusal(GiftBagService::getOnLineRequest()), 8054);
    now += 2 * minute;
    // The gift can be taken at the very moment the countdown ends.
    EXPECT_EQ(client.refusal(GiftBagService::getOnLineRequest()), 0);

    now = at(16);
    EXPECT_EQ(client.refusal(GiftBagService::getTodayPizzaRequest()), 8060);
    now += day;
    client.listen();
    auto gifts = client.ask(GiftBagService::showGiftBagInfoRequest());
    // Only one sign-in was made, so the number already counts today's, which the status shows as
    // not yet taken.
    EXPECT_EQ(gifts.signInTimes, 2);
    EXPECT_EQ(gifts.signInStatus, 0);
    EXPECT_EQ(gifts.openServiceTimes, 2);
}

TEST_F(ServicesTest, TheLineUpKeepsItsRules)
{
    play("middle");
    auto heroes = client.ask(HeroService::getPlayerHerosRequest()).heroVos;
    // Turns the hero's number in the tables into the id of this player's own copy. The hero has to
    // be in the list, because the result of the search is used unchecked.
    auto idOf = [&](int heroId) {
        return std::find_if(heroes.begin(), heroes.end(), [&](const auto& hero) { return hero->heroId == heroId; })->get()->playerHeroId;
    };
    EXPECT_EQ(client.refusal(FormationService::lineupRequest(1, idOf(303))), 21009) << "the player's own hero stays";
    EXPECT_EQ(client.refusal(FormationService::lineupRequest(13, idOf(303))), 21008);
    EXPECT_EQ(client.refusal(FormationService::lineupRequest(3, idOf(504))), 21007) << "stands in slot 2";
    EXPECT_EQ(client.refusal(FormationService::lineupRequest(2, 5)), 21001);

    client.heard();
    client.ask(FormationService::lineupRequest(2, idOf(303)));
    // The notice covers every hero that the exchange has touched, so the newcomer has to be
    // searched for.
    auto changed = client.last<PlayerHerosNotify>().heroNotifies;
    auto newcomer = std::find_if(changed.begin(), changed.end(), [](const auto& notice) { return notice.hero.value()->heroId == 303; })->hero.value();
    EXPECT_EQ(newcomer->lineup, 2);
    EXPECT_EQ(newcomer->pos, 2);
    // Ends the test if the place is empty, as the next line reads through the pointer.
    ASSERT_TRUE(newcomer->carry.items[0]) << "takes over what the former hero carried";
    // The item names its bearer too, and that must change together with the slot.
    EXPECT_EQ(newcomer->carry.items[0]->extension->heroId, newcomer->playerHeroId);
}

TEST_F(ServicesTest, TheReadyMadePlayersShowEveryKindOfThing)
{
    play("rich");
    // Relies on the pack type constants being consecutive numbers.
    for (int type = Const::GridPackVo_PACK_TYPE_PROPS; type <= Const::GridPackVo_PACK_TYPE_WAR_SOUL; ++type)
        EXPECT_GT(client.ask(ItemService::getPackRequest(type)).items.size(), 20u) << type;
    auto own = client.last<PlayerNotify>().player;
    EXPECT_EQ(client.ask(PlayerService::showPlayerRequest(own.id)).heros.size(), 11u);
    EXPECT_EQ(client.ask(RewardService::getRewardCountRequest()), 3);
    client.ask(RewardService::getAllRequest());
    EXPECT_EQ(client.ask(RewardService::getRewardCountRequest()), 0);
    EXPECT_FALSE(client.ask(FriendService::getFriendsRequest()).friends.empty());
}
