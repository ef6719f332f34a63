#include "game/rules/Rules.h"

#include <algorithm>
#include <charconv>

#include "game/data/CoreTables.h"
#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/data/items/PropsColumns.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"

namespace rules {

using Const = protocol::GameModelConst;

namespace {

template <class Use> void eachPart(std::string_view text, char between, Use use)
{
    while (!text.empty()) {
        const std::string_view part = text.substr(0, text.find(between));
        use(part);
        text.remove_prefix(std::min(text.size(), part.size() + 1));
    }
}

}  // namespace

const GameConstData& constant(std::string_view key)
{
    static const GameConstData none;
    const auto& settings = DataCache::getDataList<GameConstData>();
    const auto found = std::ranges::find(settings, key, &GameConstData::key);
    return found == settings.end() ? none : *found;
}

std::vector<std::vector<int>> numbersIn(std::string_view text, char betweenParts, char betweenNumbers)
{
    std::vector<std::vector<int>> parts;
    eachPart(text, betweenParts, [&](std::string_view part) {
        std::vector<int> numbers;
        eachPart(part, betweenNumbers, [&](std::string_view digits) {
            int number = 0;
            const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
            if (error == std::errc() && end == digits.data() + digits.size()) numbers.push_back(number);
        });
        if (!numbers.empty()) parts.push_back(std::move(numbers));
    });
    return parts;
}

std::map<int, int> openLevels(std::string_view key)
{
    std::map<int, int> levels;
    for (const auto& place : numbersIn(constant(key).strValue, '|', ';'))
        if (place.size() == 2) levels[place[0]] = place[1];
    return levels;
}

Expansion expansion(int packType, int timesBefore)
{
    Expansion terms;
    for (const auto& meta : numbersIn(constant(Const::GameConstData_KEY_PACK_EXTEND_META).strValue, ';', '|'))
        if (meta.size() == 3 && meta[0] == packType) terms.slots = meta[1], terms.gold = meta[2] * (timesBefore + 1);
    for (const auto& limit : numbersIn(constant(Const::KEY_PACK_EXTEND_LIMITS).strValue, ';', '|'))
        if (limit.size() == 2 && limit[0] == packType) terms.limit = limit[1];
    return terms;
}

std::vector<protocol::DropItemVo> itemsIn(std::string_view text)
{
    std::vector<protocol::DropItemVo> items;
    for (const auto& entry : numbersIn(text, ',', ';'))
        if (entry.size() >= 2) items.push_back({entry[0], entry[1]});  // a weight may follow
    return items;
}

std::vector<protocol::DropItemVo> giftContents(const ItemData& giftBag)
{
    std::vector<protocol::DropItemVo> all;
    for (const std::string& text : giftBag.props().logicParams) std::ranges::copy(itemsIn(text), std::back_inserter(all));
    return all;
}

std::vector<protocol::DropItemVo> giftContents(int giftBagId)
{
    const auto bag = DataCache::getItemData(giftBagId);
    return bag ? giftContents(*bag) : std::vector<protocol::DropItemVo>();
}

std::int64_t price(const ShopPropsData& goods, int count, int boughtToday)
{
    std::int64_t total = 0;
    for (int before = boughtToday; before < boughtToday + count; ++before)
        total += goods.initPrice + std::int64_t{goods.addPrice} * std::clamp(before, 0, std::max(0, goods.limitPriceCount - 1));
    return total;
}

int dailyLimit(const ShopPropsData& goods, int vipLevel)
{
    return goods.vipBuyTimes[std::size_t(std::clamp(vipLevel, 0, int(goods.vipBuyTimes.size()) - 1))];
}

void gainExp(int& level, std::int64_t& exp, std::int64_t gained)
{
    exp += gained;
    for (auto row = DataCache::getExpData(level); row && exp >= row->upgradeExp; row = DataCache::getExpData(level)) {
        if (!DataCache::getExpData(level + 1)) return;
        exp -= row->upgradeExp;
        ++level;
    }
}

int kowtowsADay(int vipLevel)
{
    const auto vip = DataCache::getVipData(vipLevel);
    return 1 + (vip ? vip->kowtowTimes : 0);
}

}  // namespace rules
