#include "server/player.h"

#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/rules.h"
#include "server/service_table.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

void Recovery::passTime(std::int64_t now, int& value, int limit)
{
    if (value >= limit || every <= 0) {
        lastAt = now;
        return;
    }
    auto points = std::min<std::int64_t>((now - lastAt) / every, limit - value);
    value += static_cast<int>(points);
    lastAt = value >= limit ? now : lastAt + points * every;
}

std::int64_t Recovery::untilNext(std::int64_t now, int value, int limit) const { return value >= limit ? 0 : lastAt + every - now; }

std::int64_t Recovery::untilFull(std::int64_t now, int value, int limit) const
{
    return value >= limit ? 0 : untilNext(now, value, limit) + (limit - value - 1) * every;
}

static std::int64_t minutesOf(std::string_view key) { return constant(key).values[0] * std::int64_t{60'000}; }

Player::Player(Game& itsGame, std::string itsAccount, int serverId)
    : game(itsGame), account(std::move(itsAccount)), startedAt_(itsGame.now()), today_(localDay(startedAt_))
{
    info.id = game.newId();
    info.serverId = serverId;
    info.level = 1;
    info.stamina = info.staminaLimit = constant("player.stamina.limit").value;
    info.energy = info.energyLimit = constant("player.energy.limit").value;
    info.chatFreeTimes = constant("chat.price").values[0];
    stamina = {startedAt_, minutesOf("player.stamina.recover")};
    energy = {startedAt_, minutesOf("player.energy.recover")};
    known_ = info;
}

std::int64_t Player::now() const { return game.now(); }

int Player::daysSinceStart() const { return static_cast<int>(today_ - localDay(startedAt_)) + 1; }

void Player::gainExp(std::int64_t exp)
{
    info.exp += exp;
    for (const ExpData* row = DataCache::getExpData(info.level); row && info.exp >= row->upgradeExp; row = DataCache::getExpData(info.level)) {
        if (!DataCache::getExpData(info.level + 1)) return;
        info.exp -= row->upgradeExp;
        ++info.level;
    }
}

void Player::requireRoom(const std::vector<DropItemVo>& items) const
{
    std::map<int, int> needed;
    for (const DropItemVo& item : items) {
        const ItemData* row = DataCache::getItemData(item.itemDataId);
        if (!row || row->virtual_) continue;
        bool pieces(newExtension(item.itemDataId, 0));
        if (pieces || row->category == Const::GridPackVo_PACK_TYPE_HERO) needed[row->category] += item.count;
        else if (bag.count(item.itemDataId) == 0) ++needed[row->category];
    }
    for (auto [type, slots] : needed) {
        int room = type == Const::GridPackVo_PACK_TYPE_HERO ? heroSlots - static_cast<int>(heroes.all().size()) : bag.room(type);
        require(slots <= room, packFull, {type});
    }
}

void Player::give(int itemId, int count)
{
    static const std::map<int, std::int64_t PlayerInfo::*> currencies = {{1, &PlayerInfo::silver}, {2, &PlayerInfo::gold}, {3, &PlayerInfo::spirit},
        {4, &PlayerInfo::jade}, {5, &PlayerInfo::prestige}, {6, &PlayerInfo::star}, {10, &PlayerInfo::expeditionCard}};
    const ItemData* row = DataCache::getItemData(itemId);
    if (auto currency = currencies.find(itemId); currency != currencies.end()) info.*currency->second += count;
    else if (row && row->category == Const::GridPackVo_PACK_TYPE_HERO)
        for (; count > 0; --count) heroes.add(game.newId(), itemId);
    else bag.add(itemId, count);
    if (row && row->illustrated && std::find(settings.gotItems.begin(), settings.gotItems.end(), itemId) == settings.gotItems.end())
        settings.gotItems.push_back(itemId);
}

DropItemsVo Player::give(std::vector<DropItemVo> items)
{
    for (const DropItemVo& item : items) give(item.itemDataId, item.count);
    return {std::move(items)};
}

void Player::passTime(const ServiceTable& services)
{
    stamina.passTime(now(), info.stamina, info.staminaLimit);
    energy.passTime(now(), info.energy, info.energyLimit);
    if (std::int64_t day = localDay(now()); day != today_) {
        today_ = day;
        services.renew(*this);
    }
}

void Player::enter(ClientPtr client)
{
    client_ = std::move(client);
    bag.takeNews();
    heroes.takeNews();
    info.power = heroes.power();
    known_ = info;
    knownPoints_.clear();
    client_->tell(PlayerNotify{info});
}

void Player::answerBringsExp()
{
    known_.exp = info.exp;
    known_.level = info.level;
}

void Player::tellNews(const ServiceTable& services)
{
    if (!client_) return;
    for (const PackItemNotify& notice : bag.takeNews()) client_->tell(notice);
    tellHeroes();
    tellPurse();
    if (info.exp != known_.exp || info.level != known_.level) client_->tell(PlayerExpNotify{info.exp, info.level});
    if (info.power != known_.power) client_->tell(PlayerPowerNotify{info.power});
    tellRedPoints(services);
    known_ = info;
}

void Player::tellHeroes()
{
    auto news = heroes.takeNews();
    if (news.empty()) return;
    if (news.size() == 1) client_->tell(news[0]);
    else client_->tell(PlayerHerosNotify{std::move(news)});
    info.power = heroes.power();
}

void Player::tellPurse()
{
    auto tell = [&](int type, auto PlayerInfo::*currency) {
        if (info.*currency != known_.*currency) client_->tell(PlayerCurrencyNotify{type, info.*currency});
    };
    tell(Const::PlayerCurrencyNotify_TYPE_SILVER, &PlayerInfo::silver);
    tell(Const::PlayerCurrencyNotify_TYPE_GOLD, &PlayerInfo::gold);
    tell(Const::PlayerCurrencyNotify_TYPE_SPIRIT, &PlayerInfo::spirit);
    tell(Const::PlayerCurrencyNotify_TYPE_JADE, &PlayerInfo::jade);
    tell(Const::PlayerCurrencyNotify_TYPE_PRESTIGE, &PlayerInfo::prestige);
    tell(Const::PlayerCurrencyNotify_TYPE_STAR, &PlayerInfo::star);
    tell(Const::PlayerCurrencyNotify_TYPE_STAMIA, &PlayerInfo::stamina);
    tell(Const::PlayerCurrencyNotify_TYPE_ENERGY, &PlayerInfo::energy);
    tell(Const::PlayerCurrencyNotify_TYPE_EXPEDITIONCARD, &PlayerInfo::expeditionCard);
    if (info.energyLimit != known_.energyLimit) client_->tell(EnergyLimitNotify{info.energyLimit});
    if (info.vipLevel != known_.vipLevel || info.totalPayGold != known_.totalPayGold)
        client_->tell(PlayerVipNotify{info.vipLevel, info.totalPayGold});
}

void Player::tellRedPoints(const ServiceTable& services)
{
    RedPointNotify notice;
    for (const auto& [id, value] : services.redPoints()) {
        int current = value(*this);
        auto [known, isNew] = knownPoints_.try_emplace(id, current);
        if (!isNew && known->second == current) continue;
        known->second = current;
        notice.points.push_back({id, current});
    }
    if (!notice.points.empty()) client_->tell(notice);
}

}  // namespace server
