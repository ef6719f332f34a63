#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/rules/Heroes.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "test_client.h"

using namespace protocol;
using Const = GameModelConst;

class HeroesTest : public ServerTest {
protected:
    TestClient client{server};

    void play(const char* likeness) { client.login(server.loginToken("tester", likeness)); }
    void set(const std::string& field, std::int64_t value) { server.command("set " + field + " " + std::to_string(value)); }
    void give(int item, int count) { server.command("give " + std::to_string(item) + " " + std::to_string(count)); }
    std::vector<PlayerHeroPtr> heroes() { return client.ask(HeroService::getPlayerHerosRequest()).heroVos; }
    template <class Fits> PlayerHeroPtr first(Fits fits)
    {
        for (const PlayerHeroPtr& hero : heroes())
            if (fits(*hero)) return hero;
        return nullptr;
    }
    PlayerHeroPtr of(int heroId)
    {
        return first([heroId](const PlayerHeroVo& hero) { return hero.heroId == heroId; });
    }
    PlayerHeroPtr inSlot(int slot)
    {
        return first([slot](const PlayerHeroVo& hero) { return hero.lineup == slot; });
    }
    std::vector<PackItemPtr> pieces(int carrySlot)
    {
        auto items =
            client.ask(ItemService::getPackRequest(carrySlot < 5 ? Const::GridPackVo_PACK_TYPE_EQUIP : Const::GridPackVo_PACK_TYPE_PET)).items;
        std::erase_if(items, [carrySlot](const auto& item) { return DataCache::getItemData(item->itemId)->type() != carrySlot; });
        return items;
    }
    std::vector<Id> suggested(int slot)
    {
        client.ask(FormationService::carryCheckRequest(slot));
        return client.last<CarryRedPointNotify>().suitableEquips;
    }
};

TEST_F(HeroesTest, OneKeyPutsOnWhatTheDotsSuggest)
{
    play("middle");
    set("level", 60);
    EXPECT_NE(suggested(3), std::vector<Id>(6)) << "slot 3 wears nothing";
    const auto before = client.ask(HeroService::getPlayerHerosRequest());
    client.ask(FormationService::equipOneKeyRequest(3));
    EXPECT_FALSE(client.last<AttrUpdateNotify>().attrs.empty());
    for (const auto& change : client.last<AttrUpdateNotify>().attrs) EXPECT_GT(change[2], change[1]);
    EXPECT_EQ(suggested(3), std::vector<Id>(6));
    for (int nobody : {0, 9, 16, 77, -1}) EXPECT_EQ(suggested(nobody), std::vector<Id>(6)) << nobody;
}

TEST_F(HeroesTest, APieceHasOneWearer)
{
    play("middle");
    const PackItemPtr sword = inSlot(1)->carry.items[0];
    ASSERT_TRUE(sword);
    client.ask(FormationService::equipRequest(3, 1, sword->extension->id));
    EXPECT_FALSE(inSlot(1)->carry.items[0]);
    EXPECT_EQ(inSlot(3)->carry.items[0]->extension->heroId, inSlot(3)->playerHeroId);
    const PackItemPtr armour = inSlot(1)->carry.items[2], vest = inSlot(2)->carry.items[2];
    ASSERT_TRUE(armour && vest);
    client.ask(FormationService::equipRequest(1, 3, vest->extension->id));
    EXPECT_EQ(inSlot(2)->carry.items[2]->extension->id, armour->extension->id) << "they have exchanged them";
    EXPECT_EQ(inSlot(2)->carry.items[2]->extension->heroId, inSlot(2)->playerHeroId);
    EXPECT_EQ(client.refusal(FormationService::equipRequest(3, 2, sword->extension->id)), 20001) << "no helmet";
    EXPECT_EQ(client.refusal(FormationService::equipRequest(9, 1, sword->extension->id)), 21001);

    while (client.refusal(FormationService::equipRequest(3, 1, "")) == 0) {  // until the pack is full
        give(2101, 10);
        client.ask(FormationService::equipRequest(3, 1, sword->extension->id));
    }
    EXPECT_EQ(jsonText(client.last<AppException>().params), "[2]");
    EXPECT_TRUE(inSlot(3)->carry.items[0]) << "and he still has it";
}

TEST_F(HeroesTest, ASuitAndATalentMakeStronger)
{
    play("new");
    const int bare = inSlot(1)->attack;
    for (int piece : {2101, 2201}) give(piece, 1);
    client.ask(FormationService::equipRequest(1, 1, pieces(1)[0]->extension->id));
    const int armed = inSlot(1)->attack;
    EXPECT_GT(armed, bare);
    client.ask(FormationService::equipRequest(1, 2, pieces(2)[0]->extension->id));
    EXPECT_EQ(inSlot(1)->carry.suitCounts, (std::vector<std::vector<int>>{{1, 2101, 2201}}));
    EXPECT_GE(inSlot(1)->physicalDefence, 250);

    give(1003, 400);
    set("level", 10);
    const PreAdvanceHeroVo preview = client.ask(HeroService::getPreAdvanceHeroRequest(inSlot(1)->playerHeroId));
    const PlayerHeroPtr advanced = client.ask(HeroService::advanceHeroRequest(inSlot(1)->playerHeroId));
    EXPECT_EQ(advanced->advanceLevel, 1);
    EXPECT_EQ(advanced->attack, preview.attack) << "the answer holds his new attributes";
}

TEST_F(HeroesTest, EmptyPlacesAreFilledWithTheBest)
{
    play("new");
    EXPECT_EQ(client.refusal(FormationService::autoLineupRequest()), 21015);
    set("level", 12);
    for (int hero : {214, 303, 303, 416}) give(hero, 1);
    client.ask(FormationService::autoLineupRequest());
    EXPECT_EQ(inSlot(2)->heroId, 416);
    EXPECT_EQ(inSlot(3)->heroId, 303);
    EXPECT_FALSE(inSlot(4)) << "neither a namesake nor one who only serves as experience";
}

TEST_F(HeroesTest, EveryoneInTheLineUpHasOneSeat)
{
    play("middle");
    std::vector<std::string> ids;
    for (int slot = 1; slot <= 6; ++slot) ids.push_back(inSlot(slot)->playerHeroId.text());
    const auto seats = [&](std::vector<int> slots) {
        std::string text;
        for (int slot : slots) text += (slot ? ids.at(std::size_t(slot) - 1) : "") + ",";
        return FormationService::fightFormationRequest(text);
    };
    client.ask(seats({6, 5, 4, 3, 2, 1}));
    EXPECT_EQ(inSlot(1)->pos, 6);
    for (const auto& wrong : {std::vector{1, 2, 3, 4, 5, 0}, {1, 1, 2, 3, 4, 5}, {1, 2, 3, 4, 5, 0, 6}})
        EXPECT_EQ(client.refusal(seats(wrong)), 10000);
    EXPECT_EQ(inSlot(1)->pos, 6);
}

TEST_F(HeroesTest, AdvancingTakesWhatItSays)
{
    play("middle");
    const PlayerHeroPtr hero = of(416);
    const auto preview = client.ask(HeroService::getPreAdvanceHeroRequest(hero->playerHeroId));
    EXPECT_EQ(preview.materials, (std::vector<std::vector<int>>{{1003, 200, 220}, {3614, 2, 2}}));
    const int silver = rules::advanceCost(*DataCache::getHeroData(hero->heroId), hero->advanceLevel + 1)->sliver;
    set("silver", silver - 1);
    EXPECT_EQ(client.refusal(HeroService::advanceHeroRequest(hero->playerHeroId)), rules::notEnoughSilver);
    set("silver", silver);
    client.heard();
    EXPECT_EQ(client.ask(HeroService::advanceHeroRequest(hero->playerHeroId))->life, preview.life);
    EXPECT_EQ(client.last<PlayerCurrencyNotify>().value, 0);
    const auto heard = client.heard();
    EXPECT_FALSE(std::ranges::count(heard, "PlayerHeroNotify")) << "the answer brings him";
    EXPECT_TRUE(std::ranges::count(heard, "PlayerPowerNotify"));
    EXPECT_EQ(client.refusal(HeroService::advanceHeroRequest(hero->playerHeroId)), 21006);
    EXPECT_EQ(client.refusal(HeroService::advanceHeroRequest(of(402)->playerHeroId)), 21005) << "level 1";

    // What somebody wears is no material.
    give(1003, 200);
    give(3614, 2);
    client.ask(FormationService::equipRequest(3, 6, pieces(6).back()->extension->id));
    const auto short_ = client.ask(HeroService::getPreAdvanceHeroRequest(of(407)->playerHeroId)).materials;
    EXPECT_EQ(short_[1], (std::vector{3614, 2, 1}));
    EXPECT_EQ(client.refusal(HeroService::advanceHeroRequest(of(407)->playerHeroId)), 21006);
}

TEST_F(HeroesTest, ANamesakeIsUsedUpForTheHighAdvances)
{
    play("rich");
    const auto ready = first([](const PlayerHeroVo& hero) { return hero.lineup > 10 && hero.advanceLevel == 4; });
    const auto missing = client.ask(HeroService::getPreAdvanceHeroRequest(ready->playerHeroId));
    EXPECT_EQ(missing.materials.back()[0], ready->heroId);
    const int copies = missing.materials.back()[2];
    give(ready->heroId, 1);
    const auto preview = client.ask(HeroService::getPreAdvanceHeroRequest(ready->playerHeroId));
    EXPECT_EQ(preview.materials.back(), (std::vector{ready->heroId, 1, copies + 1}));
    EXPECT_EQ(preview.useHeroDataId, ready->heroId);
    EXPECT_EQ(preview.useHeroLevel, 1);
    give(1003, 9000);
    const std::size_t before = heroes().size();
    client.ask(HeroService::advanceHeroRequest(ready->playerHeroId));
    EXPECT_EQ(heroes().size(), before - 1);
}

TEST_F(HeroesTest, HeroesLearnFromOthersUpToThePlayersLevel)
{
    play("middle");
    const PlayerHeroPtr pupil = of(402), one = of(303), two = of(304);
    const Id both(one->playerHeroId.text() + "," + two->playerHeroId.text());
    const auto preview = client.ask(HeroService::preLevelUpRequest(pupil->playerHeroId, both));
    const std::int64_t silver = 860'000;
    client.ask(HeroService::levelUpHeroRequest(pupil->playerHeroId, both));
    EXPECT_EQ(client.last<PlayerCurrencyNotify>().value, silver - 2 * 300) << "a point costs one silver";
    EXPECT_EQ(of(402)->level, preview.level);
    EXPECT_GT(of(402)->level, 1);
    EXPECT_EQ(of(402)->exp, preview.exp);
    EXPECT_FALSE(of(303) || of(304));

    const auto refused = [&](const PlayerHeroPtr& material) {
        return client.refusal(HeroService::levelUpHeroRequest(pupil->playerHeroId, material->playerHeroId));
    };
    EXPECT_EQ(refused(of(412)), 21002) << "a backup";
    EXPECT_EQ(refused(of(403)), 10000) << "too rare";
    EXPECT_EQ(refused(pupil), 10000);
    EXPECT_EQ(refused(one), 21001) << "used up already";
    set("level", 2);
    EXPECT_EQ(refused(of(215)), 21003);

    // One who only serves as experience stores it.
    set("level", 30);
    client.ask(HeroService::levelUpHeroRequest(of(214)->playerHeroId, of(215)->playerHeroId));
    EXPECT_EQ(of(214)->level, 1);
    EXPECT_GT(of(214)->exp, 0);
}

TEST_F(HeroesTest, StarSoulBuysAsManyLevelsAsThereIsFor)
{
    play("middle");
    const Id hero = of(402)->playerHeroId;
    EXPECT_EQ(client.ask(HeroService::preLevelUpBySpiritRequest(hero)).level, 2);
    set("spirit", 100);  // 40 for level 2, 61 for the next
    const int level = client.ask(HeroService::levelUpBySpiritRequest(hero, 5))->level;
    EXPECT_EQ(level, 2);
    EXPECT_EQ(client.ask(HeroService::preLevelUpBySpiritRequest(hero)).level, level) << "the next can't be paid";
    EXPECT_EQ(client.refusal(HeroService::levelUpBySpiritRequest(hero, 1)), 10016);
    set("spirit", 1'000'000);
    set("level", 4);
    EXPECT_EQ(client.ask(HeroService::levelUpBySpiritRequest(hero, 5))->level, 4);
    EXPECT_EQ(client.refusal(HeroService::levelUpBySpiritRequest(hero, 1)), 21003);
    EXPECT_EQ(client.refusal(HeroService::levelUpBySpiritRequest(of(214)->playerHeroId, 1)), 10000);
}
