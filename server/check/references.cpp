/*
 * Checks that ids written in one table name rows that exist in another. The constructor of
 * References collects the ids of all tables first, under the table, the kind of item and GiftBag.
 * After that each entry of the references list is applied to the rows of its kind, and fits
 * compares one piece of text with the form it should have. Two further checks look at ItemData
 * alone: what bags and chests hold, and whether the columns of each kind are filled in at all.
 */
#include <charconv>
#include <fmt/format.h>
#include <set>

#include "game/data/TableText.h"
#include "server/check/check.h"

namespace {
// The kind is compared with CheckedRow's kind, so an item is found under "EquipData" or "PetData"
// and not under "ItemData". Several columns with the same form stand in one text, parted by
// spaces.
struct Reference {
    const char* kind;  // a table or a kind of item
    const char* columns;
    /// What each entry names: a table, a kind of item, GiftBag (a prop with contents) or "number", parted by ";" as the entry's parts are. Entries of
    /// one text are parted by "|".
    const char* form;
};

// The form "ItemData" takes an item of whatever kind, "HeroData" only heroes. With
// "EffectTypeData;number" the entry "3;120" passes if EffectTypeData has a row 3. A new column
// with ids isn't checked until it gets a line here.
constexpr Reference references[] = {
    {"HeroData", "skillDataIds", "SkillData"},
    {"HeroData", "karmaDataIds", "KarmaData"},
    {"HeroData", "advanceNatures", "AdvanceEffortData"},
    {"HeroDebrisData", "heroDataId", "HeroData"},
    {"EquipData", "suitDataId", "EquipSuitData"},
    {"EquipData", "mainAttrIds", "EffectTypeData"},
    {"EquipDebrisData", "equipDataId", "EquipData"},
    {"PetData", "mainAttrIds minorAttrIds levelAttrIds", "EffectTypeData"},
    {"PetDebrisData", "petDataId", "PetData"},
    {"WarSoulData", "effectType", "EffectTypeData"},
    {"ItemObtainData", "id", "ItemData"},
    {"ItemObtainData", "sectionDataIds", "SectionData"},

    {"NpcData", "sceneDataId", "SceneData"},

    {"HeroAdvanceData", "itemDataIds", "ItemData"},
    {"KarmaData", "targetIds", "ItemData"},
    {"KarmaData", "effortTypes", "EffectTypeData"},
    {"EquipSuitData", "equipDataIds", "EquipData"},
    {"EquipSuitData", "strEffects", "EffectTypeData;number"},
    {"PetTameData", "attrId", "EffectTypeData"},
    {"DecomposeData", "itemId", "ItemData"},

    {"ChapterData", "preId nextId", "ChapterData"},
    {"ChapterData", "treasureItemIds", "GiftBag"},
    {"SectionData", "chapterDataId", "ChapterData"},
    {"SectionData", "rewardItemIds", "ItemData"},
    {"SectionData", "preId nextId needPassId", "SectionData"},
    {"IntervalData", "id", "SectionData"},
    {"IntervalData", "rewardItemIds", "ItemData"},
    {"MonsterData", "id", "SectionData"},
    {"MonsterData", "heroIds", "HeroData"},
    {"FightScenarioData", "sectionDataId", "SectionData"},
    {"QuestScenarioData", "sameId", "QuestScenarioData"},
    {"GuideGroupData", "forSectionId", "SectionData"},
    {"GuideStepData", "chapterId", "ChapterData"},
    {"GuideStepData", "sectionId", "SectionData"},
    {"GuideStepData", "npcId", "NpcData"},

    {"ExpeditionBoxData", "boxId", "GiftBag"},
    {"ExpeditionStageData", "itemId", "ItemData"},
    {"FloorConditionData", "conditionType", "TrialConditionData"},
    {"FloorConditionData", "monsterHeadId", "HeroData"},
    {"FloorConditionData", "sectionDataId", "SectionData"},
    {"TrialRewardData", "firstPassReward", "ItemData"},
    {"TrialRewardData", "rewardItemId", "GiftBag"},
    {"QiuRewardData", "awardItemIds", "ItemData"},

    {"AthleticsExchangeData", "itemId", "ItemData"},
    {"DuelChestData", "itemId", "ItemData"},
    {"SiteData", "sectionId", "SectionData"},
    {"SiteData", "featureEffectId", "EffectTypeData"},
    {"SiteData", "occupyAwardID", "PropsData"},
    {"SiteAwardData", "itemId", "ItemData"},

    {"GuildPropsData", "itemId", "ItemData"},
    {"GuildTreasureData", "itemId", "ItemData"},

    {"ShopPropsData", "id", "ItemData"},
    {"BlackMarketData", "goodsId", "ItemData"},
    {"VipData", "loginGiftBag", "PropsData"},
    {"VipGiftBagData", "vipGiftBagId", "GiftBag"},
    {"VipGiftBagData", "loginItemIds", "ItemData"},
    {"HeroRecruitedData", "heroId", "HeroData"},
    {"OnceRechargeData", "propId", "GiftBag"},
    {"AccumulateData", "propId", "GiftBag"},
    {"ConsumptionData", "propId", "GiftBag"},

    {"AccumulateLoginData", "propId", "GiftBag"},
    {"NewYearData", "propId", "GiftBag"},
    {"ValentineData", "propId", "GiftBag"},
    {"GeodeBoxData", "itemId", "ItemData"},
    {"GradeGiftBagData", "giftBagId", "GiftBag"},
    {"OnLineGiftBagData", "giftBagId", "GiftBag"},
    {"OpenServiceGiftBagData", "giftBagId", "GiftBag"},
    {"SignInData", "giftBagId", "GiftBag"},
    {"TimeLimitHeroData", "starHero award", "HeroData"},
    {"DailyTaskAwardData", "itemId", "ItemData"},
    {"DownloadGiftData", "giftItemDataId", "ItemData"},

    {"ConstellationData", "effectyDataIds", "EffectTypeData"},
    {"ConstellationData", "eableMaleSkillDataId eableFemaleSkillDataId", "SkillData"},
    {"FeastAdditionData", "type", "EffectTypeData"},
    {"HomeAwardData", "itemId", "ItemData"},
    {"HomeLightAwardData", "itemId", "ItemData"},
};

/// The columns of a kind of item that the code reads; a kind whose file lacks one reads as 0 everywhere.
constexpr std::pair<const char*, const char*> kindColumns[] = {
    {"PropsData", "name icon intro category rarity useable logicId logicParams price virtual_"},
    {"HeroData",
        "name icon intro rarity quality resAvatar nickname starName starIntro occupation player skillDataIds karmaDataIds advanceNatures "
        "initAttack initLife initPhDefense initMaDefense initSpeed force intelligence health illustrated phrasesSound maxExp baseExp"},
    {"HeroDebrisData", "name icon intro category rarity heroDataId needCount"},
    {"EquipData", "name icon intro category rarity quality type suitDataId mainAttrIds mainAttrValues mainAttrLevelAdditions illustrated"},
    {"EquipDebrisData", "name icon intro category rarity equipDataId needCount"},
    {"PetData",
        "name icon intro category rarity quality type avatar mainAttrIds mainAttrValues minorAttrIds minorAttrValues levelAttrIds "
        "levelAttrValues levelAttrLevels exp disableStrengthen snatch illustrated"},
    {"PetDebrisData", "name icon intro category rarity petDataId"},
    {"WarSoulData", "name rarity effectType warSoulType initAttrValue levelAddAttr addLevelExp provideExp belongWarSoul"},
};

// Holds references to the tables and the faults, not copies, so both have to outlive it. The ids
// are gathered once in the constructor and only read afterwards.
class References {
public:
    References(const CheckedTables& tables, std::vector<std::string>& faults) : tables_(tables), faults_(faults)
    {
        // All tables are gone through before the first check, since a row may name one in a table
        // that comes later.
        for (const auto& [table, rows] : tables)
            for (const CheckedRow& row : rows) {
                // An item's id goes in twice, under "ItemData" and under its kind. For other
                // tables both names are the same and the set keeps one.
                ids_[table].insert(row.id);
                ids_[row.kind].insert(row.id);
                // Only the first place decides whether a prop counts as a bag: "1001;5" does, a
                // plain "30" doesn't. A bag is also still found as PropsData and ItemData.
                if (row.kind == "PropsData" && isContent(row.columns.at("logicParams").front())) ids_["GiftBag"].insert(row.id);
            }
    }

    // Goes through all tables, because the kind may be a table or a kind of item within ItemData.
    // A kind that no row has gives no fault here.
    void check(const Reference& reference)
    {
        for (const auto& [table, rows] : tables_)
            for (const CheckedRow& row : rows)
                if (row.kind == reference.kind)
                    for (std::string_view columns = reference.columns; !columns.empty();)
                        checkColumn(row, std::string(cutOff(columns, ' ')), reference.form);
    }

    /// Bags and chests list what they hold; for other props the parameters are plain numbers.
    void checkContents()
    {
        // The lookup throws without an ItemData table, so the caller makes sure that there is one.
        for (const CheckedRow& row : tables_.at("ItemData"))
            for (const std::string& content : row.columns.at("logicParams"))
                if (isContent(content) && !fits(content, "ItemData;number") && !fits(content, "ItemData;number;number"))
                    faults_.push_back(fmt::format("{}: row {}, column logicParams: \"{}\" is no item and count", row.kind, row.id, content));
    }

    // One row with a value is enough for a column to pass. A column missing from the file shows up
    // as the default in each row, and so is reported just like one that was filled with zeros.
    void checkKinds()
    {
        const auto& items = tables_.at("ItemData");
        for (const auto& [kind, columns] : kindColumns)
            for (std::string_view left = columns; !left.empty();) {
                const std::string column(cutOff(left, ' '));
                const auto isFilled = [&, name = kind](const CheckedRow& row) {
                    // This lookup comes before the kind is compared, so it runs on items of other
                    // kinds too. It finds the column there because all items are written out from
                    // ItemRow and share its columns. Of an array only the first place is judged.
                    const std::string& first = row.columns.at(column).front();
                    return row.kind == name && !first.empty() && first != "0" && first != "false";
                };
                if (std::none_of(items.begin(), items.end(), isFilled))
                    faults_.push_back(fmt::format("{}: column {}: no row has a value", kind, column));
            }
    }

private:
    // A semicolon is what tells an item with its count from a plain parameter.
    static bool isContent(std::string_view param) { return param.find(';') != param.npos; }

    // Expects the column to exist: at() throws for a name that the row doesn't have, so a misspelt
    // column in the references list ends the run instead of passing unseen.
    void checkColumn(const CheckedRow& row, const std::string& column, std::string_view form)
    {
        // An empty place names nothing and is skipped, and an entry "0" means none. Of "12|0|99"
        // the entries 12 and 99 are looked up, and each that fails gets its own fault.
        for (std::string_view place : row.columns.at(column))
            while (!place.empty())
                if (const auto entry = cutOff(place, '|'); entry != "0" && !fits(entry, form))
                    faults_.push_back(fmt::format("{}: row {}, column {}: \"{}\" is no {}", row.kind, row.id, column, entry, form));
    }

    // Cuts form and entry in step, one part each. Against "EffectTypeData;number", "3;120" fits if
    // the id 3 is known; "3" fails because the second part is empty, and "3;120;5" fails because
    // something is left over at the end.
    bool fits(std::string_view entry, std::string_view form) const
    {
        while (!form.empty()) {
            const auto wanted = cutOff(form, ';');
            const auto part = cutOff(entry, ';');
            double number = 0;
            // Has to be read as a number even where the form wants an id; other text fails before
            // the lookup.
            if (part.empty() || !readCell(part, number)) return false;
            if (wanted == "number") continue;
            // A form whose table or kind has no rows isn't among the ids, so whatever refers to it
            // fails.
            if (const auto known = ids_.find(wanted); known == ids_.end() || !known->second.contains(static_cast<int>(number))) return false;
        }
        return entry.empty();
    }

    const CheckedTables& tables_;
    std::vector<std::string>& faults_;
    // std::less<> lets find take a string_view without building a string for each lookup.
    std::map<std::string, std::set<int>, std::less<>> ids_;
};
}  // namespace

void checkReferences(const CheckedTables& tables, std::vector<std::string>& faults)
{
    References checks(tables, faults);
    for (const Reference& reference : references) checks.check(reference);
    // Both checks below look ItemData up with at(), which would throw. The missing table was
    // already reported when it was loaded.
    if (!tables.contains("ItemData")) return;
    checks.checkContents();
    checks.checkKinds();
}
