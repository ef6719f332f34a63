#include <gtest/gtest.h>

#include "protocol/json.h"
#include "protocol/notifications.h"
#include "protocol/services/fight.h"
#include "protocol/services/home.h"
#include "protocol/services/mail.h"

using namespace protocol;

namespace {

template <class T> T read(const char* json) { return fromJson<T>(nlohmann::json::parse(json)); }

}  // namespace

TEST(Convert, ReadingForgivesWhatServersVary)
{
    auto item = read<PackItemVo>(R"({"id": "12", "itemId": 2001.0, "count": "many", "colour": "red", "extension": {"_class": "Unheard"}})");
    EXPECT_EQ(item.id, EntryId{12});
    EXPECT_EQ(item.itemId, 2001);
    EXPECT_EQ(item.count, 0);
    EXPECT_FALSE(item.extension);
    EXPECT_EQ(read<MailVo>(R"({"id": 3000000000, "mailAt": 1798725600000})").id, 0) << "too large for the field";
    EXPECT_EQ(read<MailVo>(R"({"mailAt": 1798725600000})").mailAt, 1798725600000);
    EXPECT_EQ(fromValue<double>(std::nan("")), 0) << "nothing can be sorted by it";
}

TEST(Convert, IdsAreEqualWhenTheirTextsAre)
{
    auto notice = read<PlayerHeroNotify>(R"({"heroId": 1001, "hero": {"playerHeroId": "1001"}})");
    EXPECT_EQ(notice.heroId, (*notice.hero)->playerHeroId);
    EXPECT_EQ(jsonText(notice.heroId), "1001");
    EXPECT_EQ(jsonText((*notice.hero)->playerHeroId), "\"1001\"");
    EXPECT_TRUE(Id().none() && Id(0).none() && Id("").none() && !Id(7).none());
}

TEST(Convert, ClassesTellRecordsApart)
{
    auto pack = read<GridPackVo>(R"({"items": [{"extension": {"_class": "PetExtensionVo", "id": "9", "heroId": "5", "tameLevel": 2}}, null]})");
    ASSERT_EQ(pack.items.size(), 1u) << "an empty place is no item";
    EXPECT_EQ(pack.items[0]->extension->heroId, Id(5));
    EXPECT_EQ(std::get<PetExtensionVo>(pack.items[0]->extension).tameLevel, 2);

    auto fight = read<FightInstructionsVo>(
        R"({"instructions": [{"_class": "FlyInst"}, {"_class": "AttackInst", "hitEffects": [{"_class": "HpUpdateInst", "hp": 7}]}]})");
    ASSERT_EQ(fight.instructions.size(), 1u) << "what this client does not know yet is left out";
    EXPECT_EQ(std::get<HpUpdateInst>(*std::get<AttackInst>(*fight.instructions[0]).hitEffects[0]).hp, 7);

    auto chapters =
        read<ChapterUpdateNotify>(R"({"chapters": [{"_class": "ChapterVo"}, {"_class": "NormalChapterVo", "star": 4, "treasureStatus": [2, 1, 0]}]})")
            .chapters;
    EXPECT_TRUE(std::get<ChapterPtr>(chapters[0]));
    EXPECT_EQ(std::get<NormalChapterPtr>(chapters[1])->star, 4);
}

TEST(Convert, AbsentAndEmptyAreDifferentThings)
{
    EXPECT_EQ(jsonText(HomeLightVo{}), R"({"_class":"HomeLightVo","plants":[],"index":0,"awardNumber":null,"allLight":false,"lightAward":null})");
    EXPECT_TRUE(read<HomeLightVo>(R"({"lightAward": []})").lightAward);
    EXPECT_FALSE(read<HomeLightVo>(R"({"lightAward": null})").lightAward);
}

TEST(Convert, FieldsNamedLikeWordsOfTheLanguageKeepTheirName)
{
    PlayerChatNotify notice;
    notice.friend_ = true;
    EXPECT_EQ(toJson(notice)["friend"], true);
    EXPECT_TRUE(read<PlayerChatNotify>(R"({"friend": true})").friend_);
}

TEST(Action, ARequestHoldsItsParametersInOrder)
{
    auto fight = AdventureService::fightRequest(1013, 2);
    EXPECT_EQ(fight.action, "adventure.fight");
    EXPECT_EQ(jsonText(Value(fight.params)), "[1013,2]");
    EXPECT_EQ(jsonText(Value(ItemService::useItemRequest(1, EntryId{7}, {"5"}).params)), R"([1,7,["5"]])");
    EXPECT_EQ(jsonText(Value(HeroService::levelUpHeroRequest(3, "4,5").params)), R"([3,"4,5"])");
    EXPECT_TRUE(AdventureService::getAdventureRequest().params.empty());
}

TEST(Action, TheAnswerArrivesAsWhatItIs)
{
    std::int64_t earned = 0;
    readingAnswer<std::int64_t>([&](std::int64_t silver) { earned = silver; })(120);
    EXPECT_EQ(earned, 120);
    bool done = false;
    readingAnswer<void>([&] { done = true; })({});
    EXPECT_TRUE(done);
    EXPECT_FALSE(readingAnswer<bool>(nullptr));
}

TEST(Convert, ARecordThatIsNotThereIsAnError)
{
    const PackItemPtr none;
    EXPECT_THROW(none->count = 1, std::logic_error);
    EXPECT_THROW(*none, std::logic_error);
    const Optional<PackItemVo> absent;
    EXPECT_THROW((void)absent->count, std::bad_optional_access);
    const Optional<const PackItemVo&> notFound;
    EXPECT_THROW((void)notFound->count, std::bad_optional_access);
}

TEST(Action, AnAnswerThatLacksARecordIsRefused)
{
    bool heard = false;
    const auto reads = [&]<class Answer>(std::type_identity<Answer>, const char* json) {
        heard = false;
        const bool used = readingAnswer<Answer>([&](const Answer&) { heard = true; })(valueOfJson(nlohmann::json::parse(json)));
        EXPECT_EQ(used, heard) << json;
        return used;
    };
    constexpr std::type_identity<EquipUpgradeVo> upgrade;
    constexpr std::type_identity<PackItemNotify> notice;
    EXPECT_TRUE(reads(upgrade, R"({"equipment": {}})")) << "numbers and lists have a default";
    EXPECT_FALSE(reads(upgrade, R"({"addLevels": [1], "equipment": null})"));
    EXPECT_FALSE(reads(upgrade, R"({"addLevels": [1]})"));
    EXPECT_FALSE(reads(upgrade, "null"));
    EXPECT_TRUE(reads(notice, R"({"pos": 3})")) << "it may lack the item";
    EXPECT_TRUE(reads(std::type_identity<Optional<EquipUpgradeVo>>(), "null"));
}
