/*
 * Checks the game's tables from two sides: the shipped .tsv files, and small texts a test makes up
 * to see how kinds, missing rows and damage are treated. DataCache is static and works through a
 * source function for texts and a log function for complaints, so what one test installs stays
 * until it is replaced. The tests that read through it therefore clear it before they set a
 * source. checkTables is handed its source directly and returns its faults as lines of text.
 */
#include <fstream>
#include <gmock/gmock.h>
#include <iterator>

#include "game/data/DataCache.h"
#include "game/data/TableList.h"
#include "game/data/format.h"
#include "game/data/items/ItemRow.h"
#include "server/check/check.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::optional<std::string> shipped(const std::string& table)
{
    std::ifstream file(SOURCE_DIR "/res/tables/" + table + ".tsv");
    if (!file) return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(file), {});
}

/// Tables of a test's own, and what the cache says about them.
struct DataCacheTest : testing::Test {
    std::map<std::string, std::string> files;
    std::vector<std::string> asked;
    std::vector<std::string> log;

    DataCacheTest()
    {
        DataCache::clear();
        // Both functions hold this fixture by its address while the cache outlives it, so the
        // destructor has to take them out again.
        DataCache::setSource([this](const std::string& name) -> std::optional<std::string> {
            asked.push_back(name);
            const auto file = files.find(name);
            return file == files.end() ? std::nullopt : std::optional(file->second);
        });
        DataCache::setLog([this](const std::string& line) { log.push_back(line); });
    }
    ~DataCacheTest() override
    {
        DataCache::clear();
        DataCache::setSource({});
        DataCache::setLog({});
    }
};

}  // namespace

TEST(ShippedTables, haveTheRowsThatScreensReach)
{
    DataCache::clear();
    DataCache::setSource(shipped);
    EXPECT_TRUE(DataCache::getVipData(0) && DataCache::getVipGiftBagData(14) && !DataCache::getVipData(15));
    EXPECT_TRUE(DataCache::getExpData(100) && !DataCache::getExpData(101));
    // totalExp is a running sum that includes the row's own upgradeExp, so the step from 99 to 100
    // is what row 100 asks for.
    EXPECT_EQ(DataCache::getExpData(100)->totalExp - DataCache::getExpData(99)->totalExp, DataCache::getExpData(100)->upgradeExp);
    EXPECT_EQ(DataCache::getDataList<FeastAchievementData>().size(), 15);
    EXPECT_THAT(DataCache::getFeastUpgradeData(50)->experience, ElementsAre(58750, 47000));

    const auto& points = DataCache::getDataList<ConstellationData>();
    ASSERT_EQ(points.size(), 307);
    EXPECT_EQ(points.front().nextEnableCount, 76);
    for (const ConstellationData& point : points) {
        // nextEnableCount is a distance in ids: with 76 the point leads to the row 76 ids further
        // on, which must give something. With 0 the lookup finds the point itself, and no reward
        // is asked of it.
        const auto reward = DataCache::getConstellationData(point.id + point.nextEnableCount);
        EXPECT_TRUE(point.nextEnableCount == 0 || (reward && (reward->eableRarity || reward->eableMaleSkillDataId))) << point.id;
    }

    int chests = 0;
    for (const TrialRewardData& floor : DataCache::getDataList<TrialRewardData>()) chests += floor.id % 5 == 0;
    EXPECT_EQ(chests, 16);
    EXPECT_FALSE(DataCache::getTrialRewardData(71));
    EXPECT_EQ(formatText(DataCache::getTrialConditionData(2)->condition, 30), "干掉所有怪物，队伍总血量损失不超过30%");
}

TEST(ShippedTables, areFreeOfFaults) { EXPECT_THAT(checkTables(shipped), IsEmpty()); }

TEST_F(DataCacheTest, everyKindOfItemAnswersFromOneTable)
{
    // One text holds several kinds, each section with its own column names in its own order.
    // Commas part the entries of a cell and semicolons do not: "1;5,2;7" becomes "1;5" and "2;7",
    // and the other five places stay empty.
    files["ItemData"] = "[PropsData]\nid\tname\tlogicParams\tvirtual\n2\t元宝\t1;5,2;7\t1\n"
                        "# heroes\n[HeroData]\nname\tid\tskillDataIds\tplayer\n宋江\t510\t114,214\n";
    const auto hero = DataCache::getHeroData(510);
    const auto gold = DataCache::getItemData(2);
    ASSERT_TRUE(hero && gold);
    EXPECT_EQ(DataCache::getHeroData(2), gold);
    EXPECT_EQ(gold->kind(), "PropsData");
    EXPECT_THAT(gold->props().logicParams, ElementsAre("1;5", "2;7", "", "", "", "", ""));
    EXPECT_TRUE(gold->props().virtual_);
    EXPECT_EQ(gold->hero().skillDataIds[0], 0);
    EXPECT_THAT(hero->hero().skillDataIds, ElementsAre(114, 214, 0, 0, 0));
    EXPECT_EQ(hero->kind(), "HeroData");

    // The kind asked for does not filter: the list holds the rows of the whole table, and index 1
    // is the very object that the hero's lookup points to.
    EXPECT_EQ(&DataCache::getDataList<WarSoulData>()[1], &*hero);

    const auto none = DataCache::getItemData(3);
    EXPECT_FALSE(none);
    EXPECT_EQ(none->name(), "未知") << "who does not ask has something to show";
    // The choice counts when a row is read, not when it is looked up: none was fetched earlier and
    // throws all the same.
    const MissingRowsFail strict;
    EXPECT_THROW(none->name(), std::out_of_range) << "who decides has not";
    EXPECT_THAT(asked, ElementsAre("ItemData"));
    EXPECT_THAT(log, IsEmpty());
}

TEST_F(DataCacheTest, aMissingTableIsAskedForAgain)
{
    EXPECT_EQ(DataCache::getTextData(7), nullptr);
    EXPECT_THAT(log, ElementsAre("can't found game data for: TextData ,id: 7 "));
    // Nothing is cleared here, so the failed read must not have been kept. The file holds a
    // backslash and an n, which become a real line break in the row.
    files["TextData"] = "id\ttext\n0\ta\\nb\n7\tlast line without an end";
    ASSERT_TRUE(DataCache::getTextData(0));
    EXPECT_EQ(DataCache::getTextData(0)->text, "a\nb");
    EXPECT_TRUE(DataCache::getTextData(7));
}

TEST_F(DataCacheTest, aDamagedTableHasNoRowsAndOneLogLine)
{
    const std::pair<const char*, const char*> damages[] = {
        {"id\tname\topenLevel\tclientIdentity\n1\ta\t2\n2\tb\tmany\n3\tc\tx\n", "line 3, column \"openLevel\""},
        {"id\tname\tclientIdentity\n1\ta\n", "line 1, column \"openLevel\""},
        {"id\tname\topenLevel\tclientIdentity\tcolour\n", "line 1, column \"colour\""},
        {"id\tname\topenLevel\tclientIdentity\n1\ta\t2\tb\tc\n", "line 2, column \"\""},
        {"", "no column names"},
    };
    for (const auto& [text, where] : damages) {
        DataCache::clear();
        log.clear();
        files["ModuleOpenData"] = text;
        EXPECT_EQ(DataCache::getModuleOpenData(1), nullptr);
        EXPECT_THAT(DataCache::getDataList<ModuleOpenData>(), IsEmpty());
        EXPECT_THAT(log, ElementsAre(testing::AllOf(testing::HasSubstr("ModuleOpenData"), testing::HasSubstr(where))));
    }
}

TEST(CheckTables, namesTableRowAndColumnOfEachFault)
{
    const auto faults = checkTables([](const std::string& table) {
        auto text = shipped(table);
        // Changes the first match in one table. If the shipped text no longer holds the row, find
        // gives npos and replace throws, so a planted fault cannot silently go missing.
        const auto replace = [&](std::string_view wanted, std::string_view row, std::string_view by) {
            if (table == wanted) text->replace(text->find(row), row.size(), by);
        };
        // The leading line break ties the match to the start of a row. This one change plants two
        // faults, which is why seven changes give eight lines below.
        replace("SignInData", "\n7\t1035", "\n6\t4");
        replace("EquipSuitData", "5;250|6;250", "5;250|99;250");
        replace("HeroAdvanceData", "1003,3613", "1003,9001");
        replace("ItemObtainData", "\n2409\t15", "");
        replace("KarmaData", "铁骑先锋", "连环甲马");
        replace("TextData", "耐力不足", "体力不足");
        replace("ItemData", "3501;1;3", "3501;1;300");
        return text;
    });
    EXPECT_THAT(faults,
        testing::UnorderedElementsAre("SignInData: row 6, column id: the id is there twice",
            "SignInData: row 6, column giftBagId: \"4\" is no GiftBag",
            "EquipSuitData: row 1, column strEffects: \"99;250\" is no EffectTypeData;number",
            "ItemData: row 9001, column id: something costs it, and nothing gives it",
            "ItemObtainData: row 2409, column id: nothing leads to this piece of equipment",
            "KarmaData: row 4023, column name: the hero has another bond of this name", "TextData: row 10009, column text: stamina is called 耐力",
            testing::StartsWith("ItemData: row 1008, column logicParams: 70 gold buys what is worth")));
}

TEST(FormatText, fillsPlacesAndLeavesTheRest)
{
    EXPECT_EQ(formatText("%s  (%s/%s)", "礼包", 1, 2), "礼包  (1/2)");
    // An unknown letter, a place without an argument and a lone % at the end stay as they are
    // written.
    EXPECT_EQ(formatText("%d %n %s %", 5), "5 %n %s %");
}
