/*
 * Checks buying, recruiting and paying, and that the booked gold agrees with what the players
 * have. Payments go over HTTP to the account service and reach the game at the server's next step;
 * the other purchases are ordinary client requests. Presents are posted to the server's inbox and
 * wait as rewards until they are collected. The last test mixes all this at random, with lost
 * messages and repeated receipts, and compares the books with its own reckoning.
 */
#include <httplib.h>

#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/rules/Payments.h"
#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "protocol/services/gift_bag.h"
#include "protocol/services/shop.h"
#include "server/payments.h"
#include "test_client.h"

using namespace protocol;
using namespace server;
using Const = GameModelConst;

namespace {

struct Present {
    static constexpr auto className = "Present";
    std::string account;
    int itemId = 0;
};
BOOST_DESCRIBE_STRUCT(Present, (), (account, itemId))

const Service presents([](ServiceTable& table) {
    // The thing goes to the rewards and not straight into the pack, so it needs no room until the
    // player collects it. The account must already have its role.
    table.receive<Present>([](Game& game, const Present& present) {
        game.change(*game.role(present.account, 1)).award(Const::RewardVo_TYPE_SYSTEM, {{present.itemId, 1}});
    });
});

class ShopTest : public ServerTest {
protected:
    /// What the account service says to a receipt.
    int status(const std::string& token, const std::string& receipt, const char* serverId = "1")
    {
        httplib::Client web(server.accountUrl());
        const auto response = web.Post("/ssoc/payment/appstore", httplib::Params{{"token", token}, {"serverId", serverId}, {"receipt", receipt}});
        // A paid receipt is credited only when the server takes its next step, so this runs before
        // the caller looks at the books.
        server.step();
        // A reply without a status becomes -1, which is neither success nor one of the expected
        // errors.
        return nlohmann::json::parse(response->body).value("status", -1);
    }
    // Opens a new connection on each call. The client is held by pointer so that a buyer whose
    // connection was closed can be given another.
    std::unique_ptr<TestClient> enter(const std::string& account, const std::string& likeness = "new")
    {
        auto client = std::make_unique<TestClient>(server);
        client->login(server.loginToken(account, likeness));
        return client;
    }
    // Sums up the player's bookings, income as plus and spending as minus; an empty deed takes in
    // all of them.
    std::int64_t booked(const Id& player, const std::string& deed = "")
    {
        std::int64_t sum = 0;
        for (const Store::Booking& booking : server.store().bookings())
            if (booking.player == player.text() && (deed.empty() || booking.deed == deed)) sum += booking.gold;
        return sum;
    }
};

}  // namespace

TEST_F(ShopTest, GiftBagsAreSoldOnceToThoseWhoMay)
{
    const auto client = enter("buyer");
    const auto buy = [&](int bag) { return client->refusal(ShopService::buyVipGiftBagRequest(bag)); };
    EXPECT_EQ(buy(1), 50002);
    EXPECT_EQ(buy(99), 50004);
    server.command("set vipLevel 2");
    server.command("set gold 60");
    // Refused for its price, since the VIP level is high enough; the 60 gold do pay for the first
    // bag.
    EXPECT_EQ(buy(2), 10005);
    EXPECT_EQ(buy(1), 0);
    EXPECT_EQ(buy(1), 50003);
    EXPECT_EQ(client->last<PlayerCurrencyNotify>().value, 60 - 48);
    EXPECT_EQ(client->ask(ShopService::getPlayerShopInfoRequest()).vipGiftbags, std::vector<int>{1});
}

TEST_F(ShopTest, TheFirstRecruitsAreWorthIt)
{
    const auto client = enter("beginner");
    server.command("set gold 100000");
    PlayerShopVo shop = client->ask(ShopService::getPlayerShopInfoRequest());
    EXPECT_TRUE(shop.firstBuyHero && shop.firstBuyStar);
    const auto hero = client->ask(ShopService::recruitedRequest(Const::PlayerShopVo_CONSTHERO, 1));
    // The first hero is fixed and not drawn. The two offers keep separate flags, so this recruit
    // leaves the other one's first time unused.
    EXPECT_EQ(hero.playerHeroVos[0]->heroId, 416);
    EXPECT_FALSE(hero.firstBuyHero);
    EXPECT_TRUE(hero.firstBuyStar);
    for (int round = 0; round < 2; ++round) {  // the first, and then one in ten for sure
        const auto star = client->ask(ShopService::recruitedRequest(Const::PlayerShopVo_CONSTSTAR, 10));
        // The hero that is sure to have five stars comes first in the list, in the second round as
        // well, when the first-time offer is used up.
        EXPECT_EQ(DataCache::getItemData(star.playerHeroVos[0]->heroId)->rarity(), 5);
        EXPECT_EQ(star.nextCount, 0);
        EXPECT_FALSE(star.firstBuyStar);
    }
}

/// In gold, over so many recruits by the table. Each new hero with four stars makes it dearer by a twentieth.
TEST_F(ShopTest, AFiveStarHeroCostsWhatItShould)
{
    // The share of the five-star rows in the total weight of one kind of recruit.
    const auto chance = [](int kind) {
        double five = 0, all = 0;
        for (const HeroRecruitedData& row : DataCache::getDataList<HeroRecruitedData>())
            if (row.recruitedType == kind) all += row.weight, five += row.starLevel == 5 ? row.weight : 0;
        return five / all;
    };
    // The average cost of a success is the price divided by its chance: at one in eight, it would
    // be eight times the price.
    EXPECT_NEAR(rules::heroPrice.one / chance(Const::PlayerShopVo_CONSTHERO), 1600, 200);
    // Takes the middle between the price for ten at once and that of ten single ones. Ten recruits
    // bring one five-star hero for sure and nine by chance, hence the divisor.
    EXPECT_NEAR((rules::starGeneralPrice.ten + 10 * rules::starGeneralPrice.one) / 2.0 / (1 + 9 * chance(Const::PlayerShopVo_CONSTSTAR)), 800, 100);
}

TEST_F(ShopTest, EqualThingsShareOnePlace)
{
    const auto client = enter("collector");
    const auto pack = [&] { return client->ask(ItemService::getPackRequest(1)); };
    const std::size_t places = std::size_t(pack().size);
    auto item = DataCache::getDataList<ItemData>().begin();
    // Gives a different prop each time until a single place is free. The iterator stays behind the
    // last one given, so the search below finds a kind that the pack does not hold yet.
    for (; pack().items.size() < places - 1; ++item)
        if (item->category() == Const::GridPackVo_PACK_TYPE_PROPS) server.command("give " + std::to_string(item->id()) + " 1");
    const int last = std::find_if(item, DataCache::getDataList<ItemData>().end(), [](const ItemData& row) {
        return row.category() == Const::GridPackVo_PACK_TYPE_PROPS;
    })->id();
    // Each present has its own key, because a repeated one would be dropped as already known.
    for (int number = 0; number < 3; ++number) server.inbox().post("present " + std::to_string(number), Present{"collector", last});
    client->listen();
    EXPECT_EQ(client->ask(RewardService::getRewardCountRequest()), 3);
    // Three presents and one free place: this succeeds only if the equal things are put together.
    EXPECT_EQ(client->refusal(RewardService::getAllRequest()), 0);
    EXPECT_EQ(pack().items.size(), places);
    EXPECT_EQ(client->ask(RewardService::getRewardCountRequest()), 0);
}

TEST_F(ShopTest, AReceiptIsCreditedOnceToItsRole)
{
    const auto client = enter("payer");
    const std::string token = server.loginToken("payer");
    const Id id = client->last<PlayerNotify>().player.id;
    // In turn: no token, goods that do not exist, a receipt without its number, an empty receipt
    // and an unknown server. None of them may leave a booking.
    for (const auto& [sent, receipt, serverId] : {std::tuple{"", "gold_100 1", "1"}, {token.c_str(), "gold_7 1", "1"},
             {token.c_str(), "gold_100", "1"}, {token.c_str(), "", "1"}, {token.c_str(), "gold_100 1", "99"}})
        EXPECT_GT(status(sent, receipt, serverId), 0) << receipt;
    EXPECT_EQ(booked(id, "PaidGoods"), 0);

    // The repetition is answered with success too, so that a sender who missed the first answer
    // can stop, but it is credited only once.
    for (int times = 0; times < 2; ++times) EXPECT_EQ(status(token, "gold_500 1"), 0);
    client->listen();
    // The first payment is doubled: 500 bought and 500 on top.
    EXPECT_EQ(booked(id, "PaidGoods"), 1000);
    EXPECT_EQ(client->last<PlayerVipNotify>().vipLevel, 2);
    EXPECT_EQ(client->ask(RewardService::getRewardsRequest()).rewards.size(), 1u);
    EXPECT_EQ(status(token, "gold_1000 2"), 0);
    EXPECT_EQ(booked(id, "PaidGoods"), 1000 + 1100) << "a tenth on top from the second one on";
    client->listen();
    EXPECT_EQ(client->ask(RewardService::getRewardsRequest()).rewards.size(), 1u) << "the gift is for the first one";
}

TEST_F(ShopTest, TheBooksBalanceWhateverIsDisturbed)
{
    // Keeps the test's own account of each buyer: paid is the gold bought, which decides the VIP
    // level, and credited also includes the bonus.
    struct Buyer {
        std::string account;
        std::unique_ptr<TestClient> client;
        Id id;
        std::int64_t paid = 0, credited = 0;
    };
    std::vector<Buyer> buyers(10);
    for (std::size_t i = 0; i < buyers.size(); ++i) {
        Buyer& each = buyers[i];
        each.account = "buyer " + std::to_string(i);
        each.client = enter(each.account);
        each.id = each.client->last<PlayerNotify>().player.id;
    }
    // The fixed seed makes each run draw the same sequence, so a failure can be repeated.
    Chance chance(7);
    const auto& goods = DataCache::getDataList<ShopPropsData>();
    const auto& offers = DataCache::getDataList<PaymentData>();
    // The dice start at 1 and the list at 0.
    const auto any = [&](const auto& list) -> const auto& { return list[std::size_t(chance.dice(int(list.size())) - 1)]; };

    for (int number = 0; number < 10'000; ++number) {
        Buyer& buyer = buyers[std::size_t(chance.dice(10) - 1)];
        const bool disturbed = chance.hit(0.1);
        // Sends without waiting for an answer, since a disturbed one may never come. If the
        // connection was closed over it, the buyer logs in again and goes on.
        const auto act = [&](const auto& request) {
            if (disturbed) server.command("lose " + std::string(request.action));
            buyer.client->post(request);
            buyer.client->listen();
            if (buyer.client->closed) buyer.client = enter(buyer.account);
        };
        // Six of the twenty faces have an action of their own; the other fourteen buy props.
        switch (chance.dice(20)) {
        case 1: {
            const PaymentData& offer = any(offers);
            const std::string receipt = offer.theThirdGoodsId + " " + std::to_string(number);
            // The bonus depends on what was paid before this payment, so it has to be reckoned
            // before paid is raised.
            buyer.credited += offer.gold + rules::paymentBonus(offer, rules::vipLevelFor(buyer.paid));
            buyer.paid += offer.gold;
            // A disturbed payment sends the same receipt twice, while the reckoning above counts
            // it once. The running number in the receipt keeps different payments apart.
            for (int times = disturbed ? 2 : 1; times > 0; --times) ASSERT_EQ(status(server.loginToken(buyer.account), receipt), 0);
            break;
        }
        case 2: act(ShopService::recruitedRequest(chance.dice(3), chance.hit(0.5) ? 1 : 10)); break;
        case 3: act(ShopService::buyVipGiftBagRequest(chance.dice(15) - 1)); break;
        case 4: act(RewardService::getAllRequest()); break;
        case 5: act(GiftBagService::getOnLineRequest()); break;
        case 6: act(GiftBagService::getGradeRequest(2)); break;
        default: act(ShopService::buyRequest(any(goods).id, chance.dice(3))); break;
        }
        // The days have to move on, or the daily limits would soon refuse nearly every purchase.
        if (number % 500 == 0) now += day;
    }
    for (Buyer& buyer : buyers) {
        // A fresh login gives the gold as the server holds it, whatever notices the old connection
        // has missed.
        const std::int64_t gold = enter(buyer.account)->last<PlayerNotify>().player.gold;
        EXPECT_EQ(booked(buyer.id), gold) << buyer.account;
        EXPECT_EQ(booked(buyer.id, "PaidGoods"), buyer.credited) << buyer.account;
        // Spending is booked as minus, so this also proves that each buyer really bought
        // something.
        EXPECT_LT(booked(buyer.id, "shop.buy"), 0) << buyer.account;
    }
    EXPECT_TRUE(log.empty()) << log[0];
}
