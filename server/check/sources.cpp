/*
 * Finds items that something costs though nothing gives them. checkSources collects the needed ids
 * from the price list, the heroes' advances and the chests with keys, then builds a Sources, which
 * collects the ids that players can get, down to the contents of props. Each needed id that
 * Sources lacks becomes a fault. Equipment is judged apart from this, by its row in ItemObtainData
 * alone.
 */
#include <fmt/format.h>
#include <set>

#include "server/check/check.h"

namespace {
/// Columns with the items that players receive or can buy.
constexpr std::pair<const char*, const char*> givers[] = {{"SectionData", "rewardItemIds"}, {"IntervalData", "rewardItemIds"},
    {"ChapterData", "treasureItemIds"}, {"TrialRewardData", "firstPassReward"}, {"TrialRewardData", "rewardItemId"},
    {"QiuRewardData", "awardItemIds"}, {"ContestRewardData", "awardItemIds"}, {"SiteAwardData", "itemId"}, {"HomeAwardData", "itemId"},
    {"DailyTaskAwardData", "itemId"}, {"SignInData", "giftBagId"}, {"GradeGiftBagData", "giftBagId"}, {"OnLineGiftBagData", "giftBagId"},
    {"OpenServiceGiftBagData", "giftBagId"}, {"ExpeditionBoxData", "boxId"}, {"ExpeditionStageData", "itemId"}, {"DecomposeData", "itemId"},
    {"ShopPropsData", "id"}, {"BlackMarketData", "goodsId"}, {"AthleticsExchangeData", "itemId"}, {"GuildPropsData", "itemId"},
    {"GuildTreasureData", "itemId"}};

/// Prices that stand in the code: black market, recruiting, washing, star stones, garden, sweeps, another try, contest.
constexpr int prices[] = {9, 1004, 1005, 1015, 1016, 1018, 1097, 1099, 1215};
constexpr const char* opensWithKey = "4";

class Sources {
public:
    explicit Sources(const CheckedTables& tables)
    {
        // This pass has to end before the givers are read: give() looks each id up in items_ and
        // ignores those it does not find.
        for (const CheckedRow& item : tables.at("ItemData")) {
            items_[item.id] = &item;
            if (item.columns.at("snatch").front() == "true") given_.insert(item.id);  // raids always bring its fragments
        }
        for (const auto& [table, column] : givers)
            if (const auto found = tables.find(table); found != tables.end())
                for (const CheckedRow& row : found->second)
                    for (const std::string& id : row.columns.at(column)) give(std::atoi(id.c_str()));
    }
    bool have(int item) const { return given_.contains(item); }

private:
    /// With what is in it.
    void give(int id)
    {
        // The id goes into given_ before its contents are followed, so props that contain each
        // other end the recursion. Unknown ids are never entered.
        const auto item = items_.find(id);
        if (item == items_.end() || !given_.insert(id).second || item->second->kind != "PropsData") return;
        // Only parameters with a semicolon count as contents, and atoi stops there: "1004;5" leads
        // to give(1004), while "30" is passed over.
        for (const std::string& content : item->second->columns.at("logicParams"))
            if (content.find(';') != content.npos) give(std::atoi(content.c_str()));
    }

    // Points into the tables given to the constructor, which must outlive this object.
    std::map<int, const CheckedRow*> items_;
    std::set<int> given_;
};
}  // namespace

void checkSources(const CheckedTables& tables, std::vector<std::string>& faults)
{
    if (!tables.contains("ItemData") || !tables.contains("HeroAdvanceData") || !tables.contains("ItemObtainData")) return;
    std::set<int> needed(std::begin(prices), std::end(prices)), ways;
    for (const CheckedRow& row : tables.at("HeroAdvanceData"))
        for (const std::string& id : row.columns.at("itemDataIds"))
            if (id != "0") needed.insert(std::atoi(id.c_str()));
    for (const CheckedRow& row : tables.at("ItemObtainData")) ways.insert(row.id);
    for (const CheckedRow& item : tables.at("ItemData")) {
        // The key has the id after its chest: a prop 2000 with this logicId makes 2001 needed.
        if (item.kind == "PropsData" && item.columns.at("logicId").front() == opensWithKey) needed.insert(item.id + 1);
        if (item.kind == "EquipData" && !ways.contains(item.id))
            faults.push_back(fmt::format("ItemObtainData: row {}, column id: nothing leads to this piece of equipment", item.id));
    }
    const Sources sources(tables);
    for (int item : needed)
        if (!sources.have(item)) faults.push_back(fmt::format("ItemData: row {}, column id: something costs it, and nothing gives it", item));
}
