#include "server/rules.h"

#include "game/data/CoreTables.h"
#include "game/data/ItemTables.h"
#include "protocol/game_model_const.h"

#include <algorithm>
#include <charconv>
#include <ctime>

namespace server {

using namespace protocol;
using Const = GameModelConst;

const GameConstData& constant(std::string_view key)
{
    static const GameConstData none;
    for (const GameConstData& row : DataCache::getDataList<GameConstData>())
        if (row.key == key) return row;
    return none;
}

template <class Use> static void eachPart(std::string_view text, char between, Use use)
{
    while (!text.empty()) {
        std::string_view part = text.substr(0, text.find(between));
        use(part);
        text.remove_prefix(std::min(text.size(), part.size() + 1));
    }
}

std::vector<std::vector<int>> numbersIn(std::string_view text, char betweenParts, char betweenNumbers)
{
    std::vector<std::vector<int>> parts;
    eachPart(text, betweenParts, [&](std::string_view part) {
        std::vector<int> numbers;
        eachPart(part, betweenNumbers, [&](std::string_view digits) {
            int number = 0;
            if (std::from_chars(digits.data(), digits.data() + digits.size(), number).ec == std::errc{}) numbers.push_back(number);
        });
        if (!numbers.empty()) parts.push_back(std::move(numbers));
    });
    return parts;
}

std::vector<DropItemVo> giftContents(int giftBagId)
{
    std::vector<DropItemVo> items;
    const ItemData* bag = DataCache::getItemData(giftBagId);
    if (!bag) return items;
    for (const std::string& text : bag->logicParams)
        for (const auto& entry : numbersIn(text, '|', ';'))
            if (entry.size() == 2) items.push_back({entry[0], entry[1]});
    return items;
}

Expansion expansion(int packType, int timesBefore)
{
    Expansion terms;
    for (const auto& meta : numbersIn(constant(Const::GameConstData_KEY_PACK_EXTEND_META).strValue, ';', '|'))
        if (meta.size() == 3 && meta[0] == packType) terms = {meta[1], meta[2] * (timesBefore + 1), 0};
    for (const auto& limit : numbersIn(constant(Const::KEY_PACK_EXTEND_LIMITS).strValue, ';', '|'))
        if (limit.size() == 2 && limit[0] == packType) terms.limit = limit[1];
    return terms;
}

static std::tm localTime(std::int64_t milliseconds)
{
    std::time_t seconds = milliseconds / 1000;
    std::tm time{};
    localtime_r(&seconds, &time);
    return time;
}

std::int64_t localDay(std::int64_t milliseconds) { return (milliseconds / 1000 + localTime(milliseconds).tm_gmtoff) / (24 * 60 * 60); }

int localHour(std::int64_t milliseconds) { return localTime(milliseconds).tm_hour; }

}  // namespace server
