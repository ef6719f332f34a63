/*
 * Checks what the columns of a row and the rows of a table have to be to each other, on typed rows
 * from DataCache, whose source must be set before. Each check goes through its lists on its own
 * and adds lines to the shared vector of faults, mostly through the fault helper. The checks begin
 * with rows that code names by id, go on to items, heroes and the story, then to the guide and the
 * level curve, and end with enemy troops and the shop. Ids that lead nowhere are often passed over
 * here, because checkReferences reports them.
 */
#include "game/rules/Rules.h"

#include <algorithm>
#include <fmt/format.h>
#include <set>

#include "game/data/DataCache.h"
#include "game/data/TableList.h"
#include "game/data/items/ItemRow.h"
#include "game/rules/Errors.h"
#include "publicUi/newguider/GuideNames.h"
#include "server/check/check.h"

namespace {
using Faults = std::vector<std::string>;

// Puts the table's name in front by the row's type, so callers give only the row, the column and
// the words.
template <class Row> void fault(Faults& faults, const Row& row, std::string_view column, std::string_view what)
{
    int id;
    // ItemData has id() as a method and other rows have a member, so only the branch that compiles
    // for Row may be built.
    if constexpr (std::is_same_v<Row, ItemData>) id = row.id();
    else id = row.id;
    faults.push_back(fmt::format("{}: row {}, column {}: {}", tableName<Row>, id, column, what));
}

// There is no row to hand to fault when it is missing, so the line is put together here.
template <class Row> void needRows(Faults& faults, std::initializer_list<int> ids)
{
    for (int id : ids)
        if (!DataCache::getData<Row>(id))
            faults.push_back(fmt::format("{}: row {}, column id: code or a scripted fight needs this row", tableName<Row>, id));
}

/// Ids that stand in the code or in scripted fights, where no table can name them.
void checkNamedRows(Faults& faults)
{
    needRows<ItemData>(
        faults, {1, 2, 3, 4, 5, 6, 10, 1001, 1002, 1004, 1005, 1008, 1009, 1010, 1011, 1012, 1013, 1014, 1015, 1016, 1018, 1097, 1099, 1215});
    needRows<ItemData>(faults, {1216, 1217, 2110, 2210, 2310, 2410, 3515, 3613, 3614, 3615});
    needRows<ItemData>(faults, {313, 323, 326, 346, 501, 502, 504, 505, 515, 516, 519, 525, 526, 531, 541, 602, 611, 613, 619, 622, 623, 624, 9001});
    needRows<SkillData>(faults, {114, 143, 155, 181, 183, 214, 243, 307});
    needRows<SectionData>(faults, {1, 2, 3, 4, 6, 21, 31, 101});
    needRows<ChapterData>(faults, {1, 100});
    // The reverse of the checks above: a skill with one of these ids is the fault, since a script
    // naming 0 to 4 would mean two things.
    for (int id = 0; id < 5; ++id)  // a scripted fight names the leader's skills by their place
        if (const auto skill = DataCache::getSkillData(id)) fault(faults, *skill, "id", "0 to 4 mean places of the leader's skills");
}

/// Whoever is refused something reads why.
void checkErrors(Faults& faults)
{
// GAME_ERRORS applies this to each error; row is the id of its text in TextData, and #name puts
// the error's name into the fault.
#define NEED_WORDS(name, row)                                                                                                                        \
    if (!DataCache::getData<TextData>(row)) faults.push_back(fmt::format("TextData: row {}, column id: the error {} has no words", row, #name));
    GAME_ERRORS(NEED_WORDS)
#undef NEED_WORDS
}

// Checks each item by its kind and notes which occupations and rarities the illustrated heroes
// have. These pairs then decide where FeastAdditionData must be complete.
void checkItems(Faults& faults)
{
    const std::set<std::string> kinds{
        "PropsData", "HeroData", "HeroDebrisData", "EquipData", "EquipDebrisData", "PetData", "PetDebrisData", "WarSoulData"};
    std::set<std::pair<int, int>> heroKinds;
    for (const ItemData& item : DataCache::getDataList<ItemData>()) {
        if (!kinds.contains(item.kind())) fault(faults, item, "_class", "no kind of item: " + item.kind());
        if (item.name().empty()) fault(faults, item, "name", "is empty");
        if (item.rarity() < 1 || item.rarity() > 5) fault(faults, item, "rarity", "is not from 1 to 5");
        // PetDebrisData is left out because its pieces have no needCount to fill in; for the
        // others the count is the number that make a whole.
        if (item.kind().ends_with("DebrisData") && item.kind() != "PetDebrisData" && item.debris().needCount < 1)
            fault(faults, item, "needCount", "is 0");
        if (item.kind() == "WarSoulData" && item.warSoul().addLevelExp < 1) fault(faults, item, "addLevelExp", "is 0: the stone would never grow");
        // The checks below are for heroes only, so a new check for all kinds belongs above this
        // line.
        if (item.kind() != "HeroData") continue;
        if (item.looks().resAvatar.empty()) fault(faults, item, "resAvatar", "a hero needs its figure");
        if (item.hero().occupation < 1 || item.hero().occupation > 4) fault(faults, item, "occupation", "is not from 1 to 4");
        // A hero with maxExp set is let off and may have no life.
        if (item.hero().initLife < 1 && !item.hero().maxExp) fault(faults, item, "initLife", "is 0");
        if (item.illustrated()) heroKinds.emplace(item.hero().occupation, item.rarity());
    }
    // Counts the rows of each occupation and rarity in table order. The count is also the level
    // expected next: 1, 2, 4 is reported at 4, where 3 was due. What remains after the loop is the
    // number of rows, which the next loop compares with 50.
    std::map<std::pair<int, int>, int> bonuses;
    for (const FeastAdditionData& row : DataCache::getDataList<FeastAdditionData>())
        if (row.level != ++bonuses[{row.occupation, row.rarity}])
            fault(faults, row, "level", "the levels of one occupation and rarity must follow each other");
    // Only pairs that an illustrated hero has are required. A pair without rows is created here as
    // 0 and reported as such.
    for (const auto& kind : heroKinds)
        if (bonuses[kind] != 50)
            faults.push_back(
                fmt::format("FeastAdditionData: occupation {}, rarity {}: {} rows instead of 50", kind.first, kind.second, bonuses[kind]));
}

/// The handbook has blocks down to white, of treasures down to green.
void checkHandbook(Faults& faults)
{
    const auto& recruits = DataCache::getDataList<HeroRecruitedData>();
    for (const ItemData& item : DataCache::getDataList<ItemData>()) {
        if (!item.illustrated()) continue;
        // The player's own figures don't count as heroes here, so one that is marked as
        // illustrated is reported as having no page.
        const bool hero = item.kind() == "HeroData" && !item.hero().player, equip = item.kind() == "EquipData", treasure = item.kind() == "PetData";
        if (!hero && !equip && !treasure) fault(faults, item, "illustrated", "the handbook has no page for it");
        // A treasure of rarity 2 is reported, while a hero or a piece of equipment of rarity 2
        // passes.
        if (item.rarity() < (treasure ? 3 : 2)) fault(faults, item, "illustrated", "no block of the handbook shows it");
        // Says nothing of heroes outside the handbook, as they were skipped at the top of the
        // loop.
        if (hero && std::ranges::find(recruits, item.id(), &HeroRecruitedData::heroId) == recruits.end())
            fault(faults, item, "id", "HeroRecruitedData has no row for this hero");
    }
}

void checkGiftCodes(Faults& faults)
{
    std::set<std::string> codes;
    for (const GiftCodeData& row : DataCache::getDataList<GiftCodeData>()) {
        // The empty code is tested first and so isn't put into the set; each code after its first
        // use fails to insert.
        if (row.code.empty() || !codes.insert(row.code).second) fault(faults, row, "code", "is empty, or there twice");
        // Only a to z are refused; digits and other signs pass.
        if (std::ranges::any_of(row.code, [](char letter) { return letter >= 'a' && letter <= 'z'; }))
            fault(faults, row, "code", "has small letters, and nobody can redeem it");
        // The text is split by the same function of the rules that the game has for lists of
        // items, and then each item is looked up.
        const auto items = rules::itemsIn(row.items);
        if (items.empty()) fault(faults, row, "items", "is empty");
        for (const auto& item : items)
            if (!DataCache::getItemData(item.itemDataId)) fault(faults, row, "items", fmt::format("there is no item {}", item.itemDataId));
    }
}

void checkHeroes(Faults& faults)
{
    // The id is made of the other columns: level 3, rarity 4 and player 1 give 3041. A lookup that
    // builds the id from these values would miss a row that breaks the pattern.
    for (const HeroAdvanceData& row : DataCache::getDataList<HeroAdvanceData>())
        if (row.id != row.advanceLevel * 1000 + row.rarity * 10 + row.player)
            fault(faults, row, "id", "does not follow from level, rarity and player");
    // Here rarity 4, type 2 and qualification 15 give 4215.
    for (const DecomposeData& row : DataCache::getDataList<DecomposeData>())
        if (row.id != row.rarity * 1000 + row.type * 100 + row.qualification)
            fault(faults, row, "id", "does not follow from rarity, type and qualification");
    std::set<std::pair<int, std::string>> bonds;
    // The first target counts as the hero who has the bond, so two heroes may each have one of the
    // same name.
    for (const KarmaData& row : DataCache::getDataList<KarmaData>()) {
        if (!bonds.emplace(row.targetIds[0], row.name).second) fault(faults, row, "name", "the hero has another bond of this name");
        // Each '<' in the text must have an item's id right after it: for "<1203>" atoi stops at
        // the bracket and gives 1203. Without digits it gives 0, which is looked up as an item
        // too. The ++at steps past the sign, or find would return the same place for ever.
        for (std::size_t at = 0; (at = row.richIntro.find('<', at)) != std::string::npos; ++at)
            if (!DataCache::getItemData(std::atoi(row.richIntro.c_str() + at + 1)))
                fault(faults, row, "richIntro", "names an item that does not exist");
    }
}

// Checks the chain of chapters and sections, then the lines of the quest scenes. All of it relies
// on the order in which the tables list their rows.
void checkStory(Faults& faults)
{
    const ChapterData* last = nullptr;
    for (const ChapterData& chapter : DataCache::getDataList<ChapterData>()) {
        // Only neighbours of the same type are compared, so each type may begin its ids where it
        // likes.
        if (last && last->type == chapter.type && chapter.id != last->id + 1)
            fault(faults, chapter, "id", "chapters of one type must follow each other");
        last = &chapter;
        // Adds up the difficulty of the chapter's sections: 3, 3 and 1 make 7 stars. Only chapters
        // of type 0 must state that sum as their starTotal.
        int stars = 0;
        for (const SectionData& section : DataCache::getDataList<SectionData>())
            if (section.chapterDataId == chapter.id) stars += section.difficulty;
        if (chapter.type == 0 && stars != chapter.starTotal) fault(faults, chapter, "starTotal", fmt::format("its sections give {}", stars));
    }
    for (const SectionData& section : DataCache::getDataList<SectionData>()) {
        // Links must agree in both directions: if section 5 names 6 as next, 6 must name 5 as the
        // one before. A next section that doesn't exist is left to checkReferences.
        if (const auto next = DataCache::getSectionData(section.nextId); next && next->preId != section.id)
            fault(faults, section, "nextId", "the section after names another one before it");
        if (section.resFightMap.empty() || section.resSound.empty()) fault(faults, section, "resFightMap", "every fight needs a map and music");
        if (section.icon.empty()) fault(faults, section, "icon", "is empty");
    }
    // The count of lines seen in a scene gives the offset expected next: scene 500 must have the
    // ids 500, 501, 502. After the loop the same counts are compared with stepCount.
    std::map<int, int> lines;
    for (const QuestScenarioData& row : DataCache::getDataList<QuestScenarioData>())
        if (row.id != row.sameId + lines[row.sameId]++) fault(faults, row, "id", "the lines of a scene must follow each other");
    // The scene's first line has the scene's own id and carries the stepCount for all of them.
    for (const auto& [scene, count] : lines)
        if (const auto first = DataCache::getQuestScenarioData(scene); first && first->stepCount != count)
            fault(faults, *first, "stepCount", "is not the number of lines");
}

/// Who speaks is seen as on his card.
template <class Line> void checkFaces(Faults& faults)
{
    // Face by name. With several heroes of one name the first in the table counts, as emplace
    // keeps what is there. Speakers who are no heroes aren't found and pass.
    std::map<std::string, std::string> faces;
    for (const ItemData& item : DataCache::getDataList<ItemData>())
        if (item.kind() == "HeroData") faces.emplace(item.name(), item.icon());
    for (const Line& line : DataCache::getDataList<Line>())
        if (const auto face = faces.find(line.actorName); face != faces.end() && line.actorAvater != face->second)
            fault(faults, line, "actorAvater", fmt::format("{} looks like {}", line.actorName, face->second));
}

/// Until the guide is over, a victory or a sweep brings one new level at most: at each level a group of it waits.
void checkLevels(Faults& faults)
{
    // Follows the sections from the first one through nextId and keeps the lowest level and exp
    // that a player can have on reaching each, having won each section before it once.
    constexpr int guideEnds = 22, sweepsBegin = 20, runs = 5;
    const auto needed = [](int level) { return DataCache::getExpData(level)->upgradeExp; };
    int level = 1;  // at least, of a player who comes to this section
    std::int64_t exp = 0;
    for (auto section = DataCache::getSectionData(1); section && level < guideEnds; section = DataCache::getSectionData(section->nextId)) {
        const auto enemies = DataCache::getData<MonsterData>(section->id);
        // A section without enemies brings no exp, so neither the check nor the running level
        // needs it.
        if (!enemies) continue;
        // Players may come later than the lowest level, so each level up to the guide's end is
        // tried, from level 20 on with five runs at once. The worst case is one exp short of a
        // level: if the levels need 100 and 120, a player with 99 gains one level from 120 exp,
        // but two from 121. That is why the gain may equal the need of the next level but not pass
        // it.
        for (int each = level; each < guideEnds; ++each)
            if (enemies->exp * (each < sweepsBegin ? 1 : runs) > needed(each + 1))
                fault(faults, *enemies, "level", fmt::format("a victory can bring two levels at level {}", each));
        // Adds one victory and spends it on levels, each at the price of the level being left,
        // since ++level runs after the subtraction. With needs of 100 and 120, 90 exp plus 40 give
        // one level and leave 30.
        for (exp += enemies->exp; exp >= needed(level); ++level) exp -= needed(level);
    }
}

// Walks the groups in table order and carries along the level and section of those before. The
// order in the table has to be one in which a player can really meet them.
void checkGuideGroups(Faults& faults)
{
    int number = 0, level = 0, section = 0;
    for (const GuideGroupData& group : DataCache::getDataList<GuideGroupData>()) {
        // The ids must be 1, 2, 3 and so on without a gap; after a gap each later group is
        // reported too.
        if (group.id != ++number) fault(faults, group, "id", "the groups must follow each other");
        if (!group.forLevel && !group.forSectionId) fault(faults, group, "forLevel", "a level or a section starts it");
        // At this point section still holds the value of the group before, so this has to stay
        // above the line that updates it.
        if (group.byLevel() && section) fault(faults, group, "forLevel", "who has to win first may be past that level");
        // Or a lesson would wait for one that comes after it.
        if (group.forLevel && group.forLevel < std::exchange(level, group.forLevel)) fault(faults, group, "forLevel", "the levels must not fall");
        // A group without a section counts as 0 here, and so is a fall after one that has a
        // section.
        if (group.forSectionId < section) fault(faults, group, "forSectionId", "the sections must not fall");
        section = group.forSectionId;
        if (!group.windowId.empty() && !GuideNames::window(group.windowId)) fault(faults, group, "windowId", "there is no " + group.windowId);
        // A step's id is its group times 100 plus its place, so group 7 begins with 701.
        const auto first = DataCache::getGuideStepData(group.id * 100 + 1);
        // A group without a window is treated as one in the main view. Groups in other windows
        // need only have a first step, of whatever type.
        const bool inCity = group.windowId.empty() || group.windowId == "mainView";
        if (!first || (inCity && first->type != "GOTO_MAINCITY")) fault(faults, group, "id", "its first step must lead to the city");
    }
}

// Checks each step against the one before it, against what its type demands and against the steps
// it jumps to. Steps of one group must stand together in the table, since a change of group is
// what marks a beginning.
void checkGuideSteps(Faults& faults)
{
    // What a type of step demands: the window it must be in, and the column that must say where it
    // points.
    struct Needs {
        std::string_view window;  // "" for any
        // A pointer to a member, so that one test below serves chapterId, sectionId and npcId;
        // null for types that point at nothing.
        int GuideStepData::*target = nullptr;
    };
    const std::map<std::string, Needs> types = {{"GOTO_MAINCITY", {}}, {"NEW_SYSTEM", {"mainView"}}, {"NOTICE", {}}, {"NORMAL_CLICK", {}},
        {"CHAPTER_CLICK", {"chapteListView", &GuideStepData::chapterId}}, {"SECTION_CLICK", {"sceneryView", &GuideStepData::sectionId}},
        {"NPC", {"mainView", &GuideStepData::npcId}}};
    const GuideStepData* last = nullptr;
    for (const GuideStepData& step : DataCache::getDataList<GuideStepData>()) {
        // True for the very first step as well, and that keeps last from being read while it is
        // null.
        const bool begins = !last || last->group() != step.group();
        if (!DataCache::getGuideGroupData(step.group())) fault(faults, step, "id", "there is no such group");
        if (step.step() != (begins ? 1 : last->step() + 1)) fault(faults, step, "id", "the steps must follow each other");
        // When a group begins, last is still the final step of the group before. If that group
        // wasn't started by level, its last step must have passSave.
        const auto before = begins && last ? DataCache::getGuideGroupData(last->group()) : nullptr;
        if (before && !before->byLevel() && !last->passSave) fault(faults, *last, "passSave", "or the lesson comes again");
        // Moved only after the comparisons above, but before the continue below, so that a step of
        // unknown type doesn't upset the check of the one after it.
        last = &step;

        const auto type = types.find(step.type);
        // Without a known type there are no demands to compare with, so the rest of the step is
        // skipped.
        if (type == types.end()) {
            fault(faults, step, "type", "there is no " + step.type);
            continue;
        }
        const auto& [window, target] = type->second;
        if (step.type != "GOTO_MAINCITY" && !GuideNames::window(step.windowId)) fault(faults, step, "windowId", "there is no " + step.windowId);
        if (!window.empty() && step.windowId != window) fault(faults, step, "windowId", fmt::format("it must be {}", window));
        // A NORMAL_CLICK must name a widget that its window has. Other types may leave it empty,
        // but one that they name must exist.
        if ((step.type == "NORMAL_CLICK" || !step.widgetId.empty()) && !GuideNames::widget(step.windowId, step.widgetId))
            fault(faults, step, "widgetId", fmt::format("{} has no {}", step.windowId, step.widgetId));
        if (target && step.*target == 0) fault(faults, step, "type", "it says not where");
        // A saveTo of 0 means none; otherwise it is a step's place within the same group.
        if (step.saveTo && !DataCache::getGuideStepData(step.group() * 100 + step.saveTo))
            fault(faults, step, "saveTo", "the group has no such step");
        const auto need = GuideNames::need(step.needs);
        if (!step.needs.empty() && !GuideNames::knowsNeed(need.name)) fault(faults, step, "needs", fmt::format("there is no {}", need.name));
        if (step.needs.empty() && step.words.find("{}") != std::string::npos) fault(faults, step, "words", "nobody tells who that is");
        // Both must be set or neither: a need without elseTo has nowhere to go on, and elseTo
        // without a need has no condition.
        if (step.needs.empty() != (step.elseTo == 0)) fault(faults, step, "elseTo", "goes with needs");
        // The jump must go forward, and the step before its target must exist. That allows a
        // target just past the end: with four steps in group 7, elseTo 5 passes because 704
        // exists, while 6 fails.
        if (step.elseTo && (step.elseTo <= step.step() || !DataCache::getGuideStepData(step.group() * 100 + step.elseTo - 1)))
            fault(faults, step, "elseTo", "the group has no such step later on");
        // Corners are 1 to 4, and 0 is allowed only for a step without words.
        if (step.babyPosition < (step.words.empty() ? 0 : 1) || step.babyPosition > 4) fault(faults, step, "babyPosition", "is no corner");
    }
}

// Compares the enemies of each section with what SectionData says of it. Rows whose section
// doesn't exist are left to checkReferences.
void checkTroops(Faults& faults)
{
    constexpr std::size_t seats = 6;
    for (const MonsterData& row : DataCache::getDataList<MonsterData>()) {
        const auto place = DataCache::getSectionData(row.id);
        if (!place) continue;
        int waves = 0;
        // Six seats make a wave, so seat 8 belongs to wave 8 / 6 + 1 = 2. Only the first taken
        // seat of a wave enters the body, where waves becomes that wave's number. With heroes in
        // seats 0 and 13 the second jumps from wave 1 to wave 3, and the empty wave between them
        // is reported.
        for (std::size_t seat = 0; seat < row.heroIds.size(); ++seat)
            if (row.heroIds[seat] && waves < static_cast<int>(seat / seats) + 1) {
                if (static_cast<int>(seat / seats) > waves) fault(faults, row, "heroIds", "nobody comes in a wave before others");
                waves = static_cast<int>(seat / seats) + 1;
            }
        if (waves != place->wave) fault(faults, row, "heroIds", fmt::format("{} waves, and {} in SectionData", waves, place->wave));
        // Only sections of a chapter of type 0 are checked for each of their difficulties; for the
        // others the first strength is enough.
        const bool inStory = DataCache::getChapterData(place->chapterDataId) && DataCache::getChapterData(place->chapterDataId)->type == 0;
        for (int difficulty = 0; difficulty < (inStory ? place->difficulty : 1); ++difficulty)
            if (row.attack.at(difficulty) < 1 || row.life.at(difficulty) < 1)
                fault(faults, row, "attack", fmt::format("nobody is that weak: run rules/enemies.py for difficulty {}", difficulty + 1));
    }
}

// Some facts stand in two tables, and this holds them against each other: how often goods may be
// bought at each VIP level, and what the black market calls its offers.
void checkShop(Faults& faults)
{
    // The VIP row's id is used as the index into vipBuyTimes, so the two have to count levels the
    // same way. Goods that the shop doesn't have are skipped.
    for (const VipData& vip : DataCache::getDataList<VipData>())
        for (const auto& [item, limit] : {std::pair{1008, vip.goldBoxBuyTimes}, {1010, vip.silverBoxBuyTimes}, {211, vip.expBabyBuyTimes},
                 {1006, vip.silverIngotBuyTimes}, {1001, vip.staminaDanBuyTimes}, {1002, vip.energyDanBuyTimes}})
            if (const auto goods = DataCache::getShopPropsData(item); goods && goods->vipBuyTimes.at(vip.id) != limit)
                fault(faults, *goods, "vipBuyTimes", fmt::format("VipData says {} at level {}", limit, vip.id));
    // The offer must bear the item's name, and its type must be 0 for a hero and something else
    // for all other kinds. Offers without an item are left to checkReferences.
    for (const BlackMarketData& offer : DataCache::getDataList<BlackMarketData>())
        if (const auto item = DataCache::getItemData(offer.goodsId);
            item && (item->name() != offer.name || (item->kind() == "HeroData") != (offer.type == 0)))
            fault(faults, offer, "name", "the item is called " + item->name() + ", a " + item->kind());
}
}  // namespace

// No check uses the result of another, so their order only decides the order of the faults. A new
// check has to be called here to run.
void checkRules(std::vector<std::string>& faults)
{
    checkNamedRows(faults);
    checkErrors(faults);
    checkItems(faults);
    checkHandbook(faults);
    checkGiftCodes(faults);
    checkHeroes(faults);
    checkStory(faults);
    checkFaces<FightScenarioData>(faults);
    checkFaces<QuestScenarioData>(faults);
    checkGuideGroups(faults);
    checkGuideSteps(faults);
    checkLevels(faults);
    checkTroops(faults);
    checkShop(faults);
}
