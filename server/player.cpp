#include "server/player.h"

#include <algorithm>
#include <limits>
#include <set>
#include <stdexcept>

#include "game/data/CoreTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/PropsColumns.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "protocol/services/gift_bag.h"
#include "server/game.h"
#include "server/rules.h"
#include "server/service_table.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr std::size_t mostMails = 100;

int openLevel(int feature)
{
    const auto row = DataCache::getModuleOpenData(feature);
    return row ? row->openLevel : std::numeric_limits<int>::max();
}

}  // namespace

void Recovery::passTime(std::int64_t now, int& value, int limit)
{
    if (value >= limit || every <= 0) {
        lastAt = 0;
        return;
    }
    if (lastAt == 0 || lastAt > now) lastAt = now;  // the clock may have been set back
    auto points = std::min<std::int64_t>((now - lastAt) / every, limit - value);
    value += int(points);
    lastAt = value >= limit ? 0 : lastAt + points * every;
}

bool Recovery::due(std::int64_t now, int value, int limit) const
{
    return value < limit && every > 0 && (lastAt == 0 || lastAt > now || now - lastAt >= every);
}

std::int64_t Recovery::untilNext(std::int64_t now, int value, int limit) const
{
    if (value >= limit) return 0;
    return lastAt ? lastAt + every - now : every;
}

std::int64_t Recovery::untilFull(std::int64_t now, int value, int limit) const
{
    return value >= limit ? 0 : untilNext(now, value, limit) + (limit - value - 1) * every;
}

Player::Player(Game& itsGame, States kept)
    : states_(std::move(kept)),
      game(itsGame),
      role(states_.hold<Role>()),
      info(states_.hold<PlayerInfo>()),
      bag(states_.hold<Packs>()),
      heroes(states_.hold<HeroPackVo>())
{
    share();
    bookedGold_ = info.gold;
}

std::int64_t Player::now() const { return game.now(); }

std::int64_t Player::today() const { return localDay(now()); }

bool Player::online() const { return client_ || game.people().online(info.id); }

int Player::daysSinceStart() const { return int(today() - localDay(role.startedAt)) + 1; }

bool Player::isOpen(int feature) const { return info.level >= openLevel(feature); }

void Player::requireOpen(int feature) const { require(isOpen(feature), levelNotReached, {openLevel(feature)}); }

void Player::payGold(std::int64_t price)
{
    require(price >= 0 && info.gold >= price, notEnoughGold);
    gainGold(-price);
}

void Player::gainGold(std::int64_t amount)
{
    if (amount == 0) return;
    info.gold += amount;
    if (amount < 0) role.goldSpent -= amount;
    bookedGold_ += amount;
    game.book(*this, amount);
}

void Player::gainExp(std::int64_t exp)
{
    const int before = info.level;
    rules::gainExp(info.level, info.exp, exp);
    if (info.level == before) return;
    gainGold(rules::goldByLevel * (info.level - before));
    info.energy += rules::energyByLevel * (info.level - before);
}

void Player::requireRoom(const std::vector<DropItemVo>& items) const
{
    std::map<int, int> needed;
    std::set<int> fresh;  // share one place, however often they are named
    for (const DropItemVo& item : items) {
        const auto row = DataCache::getItemData(item.itemDataId);
        if (!row || row->props().virtual_) continue;
        bool pieces(newExtension(item.itemDataId, {}));
        if (pieces || row->category() == Const::GridPackVo_PACK_TYPE_HERO) needed[row->category()] += item.count;
        else if (bag.count(item.itemDataId) == 0 && fresh.insert(item.itemDataId).second) ++needed[row->category()];
    }
    for (auto [type, slots] : needed) {
        const int room = type == Const::GridPackVo_PACK_TYPE_HERO ? heroes.room() : bag.room(type);
        require(slots <= room, packFull, {type});
    }
}

void Player::give(int itemId, int count)
{
    static const std::map<int, std::int64_t PlayerInfo::*> currencies = {{rules::silver, &PlayerInfo::silver}, {rules::spirit, &PlayerInfo::spirit},
        {rules::jade, &PlayerInfo::jade}, {rules::prestige, &PlayerInfo::prestige}, {rules::star, &PlayerInfo::star},
        {rules::expeditionCard, &PlayerInfo::expeditionCard}};
    const auto row = DataCache::getItemData(itemId);
    if (itemId == rules::gold) gainGold(count);
    else if (auto currency = currencies.find(itemId); currency != currencies.end()) info.*currency->second += count;
    else if (row && row->category() == Const::GridPackVo_PACK_TYPE_HERO)
        for (; count > 0; --count) heroes.add(game.newId(), itemId);
    else bag.add(itemId, count);
    if (!row || !row->illustrated()) return;
    auto& got = state<PlayerSettingsVo>().gotItems;
    if (std::ranges::count(got, itemId) == 0) got.push_back(itemId);
}

DropItemsVo Player::give(std::vector<DropItemVo> items)
{
    for (const DropItemVo& item : items) give(item.itemDataId, item.count);
    return {std::move(items)};
}

DropItemsVo Player::stow(std::vector<DropItemVo> items)
{
    requireRoom(items);
    return give(std::move(items));
}

void Player::award(int type, std::vector<DropItemVo> items, std::string typeName)
{
    state<RewardListVo>().rewards.push_back(
        {.id = ++role.lastRewardId, .type = type, .typeName = std::move(typeName), .items = std::move(items), .rewardAt = now()});
    tell(NewRewardNotify{});
}

void Player::mail(std::string title, std::string content, int optType, Id from)
{
    const bool afterFight = optType == Const::MailVo_OPT_TYPE_ATHLETICS || optType == Const::MailVo_OPT_TYPE_SNATCH;
    const int kind = afterFight ? Const::MailVo_MAIL_TYPE_FIGHT : from.none() ? Const::MailVo_MAIL_TYPE_SYSTEM : Const::MailVo_MAIL_TYPE_FRIEND;
    auto& [mails, unread] = state<Mails>();
    mails.insert(mails.begin(),
        {{.id = ++role.lastMailId, .title = std::move(title), .content = std::move(content), .mailAt = now(), .optType = optType}, kind,
            std::move(from)});
    if (mails.size() > mostMails) mails.pop_back();
    unread = true;
    tell(NewMailNotify{});
}

void Player::did(Task task, int times) { game.services().done(*this, task, times); }

Attributes Player::attributes(const PlayerHeroVo& hero) const
{
    Attributes sum;
    for (const auto& source : game.services().strengths()) source(*this, hero, sum);
    return sum;
}

bool Player::due() const
{
    return role.stamina.due(now(), info.stamina, info.staminaLimit) || role.energy.due(now(), info.energy, info.energyLimit) ||
        game.services().due(*this);
}

void Player::settle()
{
    role.stamina.passTime(now(), info.stamina, info.staminaLimit);
    role.energy.passTime(now(), info.energy, info.energyLimit);
    // The hero who stands for the player always has his level.
    if (!heroes.all().empty() && heroes.lead().level != info.level) heroes.change(heroes.lead().playerHeroId).level = info.level;
    game.services().passTime(*this);
    for (const PlayerHeroPtr& hero : heroes.all()) strengthen(*hero);
    info.power = heroes.power();
    if (info.gold != bookedGold_) throw std::logic_error("gold has moved past the books");
}

void Player::beginAs(const std::vector<Store::Entry>& since)
{
    settle();
    states_.changes();
    states_.keep();
    for (const Store::Entry& entry : since) states_.load(entry.name, entry.value, entry.day);
    undo();
}

void Player::undo()
{
    states_.undo();
    fight = fightBefore_;
    share();
    bag.forgetNews();
    heroes.forgetNews();
    known_ = info;
    bookedGold_ = info.gold;
}

/// What heroes carry are the pieces of the bag, not copies.
void Player::share()
{
    auto find = [&](PackItemPtr& item) {
        if (!item || !item->extension) return;
        if (PackItemPtr own = bag.piece(item->extension->id)) item = std::move(own);
    };
    for (const PlayerHeroPtr& hero : heroes.all()) {
        for (PackItemPtr& item : hero->carry.items) find(item);
        if (hero->warSoul)
            for (PackItemPtr& item : hero->warSoul->items) find(item);
    }
}

void Player::strengthen(PlayerHeroVo& hero)
{
    bool changed = write(attributes(hero), hero);
    const auto set = [&](auto& value, auto now) { changed |= std::exchange(value, now) != now; };
    set(hero.karmaIdList, heroes.bonds(hero));
    set(hero.carry.suitCounts, suits(hero));
    if (changed) heroes.change(hero.playerHeroId);
}

void Player::enter(ClientPtr client)
{
    client_ = std::move(client);
    bag.forgetNews();
    heroes.forgetNews();
    known_ = info;
    knownPoints_.clear();
    client_->tell(PlayerNotify{info});
}

void Player::answerBringsExp()
{
    known_.exp = info.exp;
    known_.level = info.level;
}

void Player::tellNews()
{
    if (!client_) return;
    for (const PackItemNotify& notice : bag.takeNews()) {
        tell(notice);
        const Id wearer = notice.item ? (*notice.item)->extension->heroId : Id();
        if (wearer && heroes.find(wearer)) heroes.change(wearer);  // his record has it too
    }
    auto heroNews = heroes.takeNews();
    if (heroNews.size() == 1) tell(heroNews[0]);
    else if (!heroNews.empty()) tell(PlayerHerosNotify{std::move(heroNews)});
    tellPurse();
    if (info.exp != known_.exp || info.level != known_.level) client_->tell(PlayerExpNotify{info.exp, info.level});
    if (info.power != known_.power) client_->tell(PlayerPowerNotify{info.power});
    tellRedPoints();
    known_ = info;
}

void Player::tellPurse()
{
    const auto tell = [&](int type, auto PlayerInfo::*currency) {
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

void Player::tellRedPoints()
{
    RedPointNotify notice;
    for (const auto& [id, value] : game.services().redPoints()) {
        const int current = value(*this);
        auto [known, isNew] = knownPoints_.try_emplace(id, current);
        if (!isNew && known->second == current) continue;
        known->second = current;
        notice.points.push_back({id, current});
    }
    if (!notice.points.empty()) client_->tell(notice);
}

}  // namespace server
