/*
 * Keeps the logged-in player's record up to date and tells the screens what changed.
 * setPlayerInfo() takes a whole record, at login or after a reconnect, and works out from the old
 * one which events are due; the update methods change single fields. known_ says whether the
 * record counts, and getPlayerInfo() gives nothing while it is false. A change of player or guild
 * also empties what other managers hold.
 */
#include "manager/PlayerManager.h"

#include <fmt/format.h>

#include "game/rules/Limits.h"
#include "manager/ErrorMessageManager.h"
#include "manager/GameConstManager.h"
#include "manager/PlayerChatManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerState.h"
#include "modules/guild/model/GuildModel.h"
#include "modules/playerUpdate/PlayerLevelUpgradeManager.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "protocol/services/player.h"

namespace {

using Info = protocol::PlayerInfo;

// Pairs each currency with its event, so that setPlayerInfo() can compare old and new in one loop.
// Gold is not here because its event goes out with every record.
const std::pair<std::int64_t Info::*, const Event<>&> purse[] = {{&Info::silver, PlayerManager::PLAYER_SILVER_UPDATE},
    {&Info::spirit, PlayerManager::PLAYER_SPIRIT_UPDATE}, {&Info::jade, PlayerManager::PLAYER_JADE_UPDATE},
    {&Info::prestige, PlayerManager::PLAYER_PRESTIGE_UPDATE}, {&Info::star, PlayerManager::PLAYER_STAR_UPDATE},
    {&Info::expeditionCard, PlayerManager::PLAYER_EXPEDITIONCARD}};

/// What was said in the former guild, and the record of one that he has left, are no longer his.
void guildChanged(const protocol::Id& before)
{
    PlayerChatManager::getInstance().forgetGuildChat();
    if (before.none()) GuildModel::getInstance().forget();  // no window of a guild is open
}

}  // namespace

PlayerManager::PlayerManager() : info_(std::make_unique<Info>()) {}
// Defined here because the header only declares PlayerInfo, and unique_ptr needs the full type to
// delete it.
PlayerManager::~PlayerManager() = default;

// Writes first and then tells, even when the value is the same as before.
template <class Field> void PlayerManager::set(Field& field, std::int64_t value, const Event<>& event)
{
    if (!known_) return;
    field = Field(value);
    dispatchEvent(event);
}

void PlayerManager::setPlayerInfo(protocol::PlayerInfo info)
{
    // Another player has come. forget() also clears known_, so all that follows treats the record
    // as a first login: no rise in level and no comparison with the former player's purse or
    // guild.
    if (known_ && info.id != info_->id) forget();
    const bool risen = known_ && info_->level < info.level;
    // At a first login both levels are equal. If level 12 is held and 15 arrives, 12 is kept as
    // the level before the rise.
    if (!known_) previousLevel_ = info.level;
    else if (risen) previousLevel_ = info_->level;
    // Replaces the contents, not the object, so references handed out by getPlayerInfo() stay
    // valid. The old contents are kept for the comparisons below.
    const protocol::PlayerInfo before = std::exchange(*info_, std::move(info));
    // Must be true before the first event, or listeners would get no player from getPlayerInfo().
    // `news` tells whether there was a record to compare with.
    const bool news = std::exchange(known_, true);
    dispatchEvent(PLAYER_INFO_UPDATE);
    dispatchEvent(PLAYER_GOLD_UPDATE);
    // What was bought just before the line was cut has had no notice of its own.
    for (const auto& [currency, event] : purse)
        if (news && before.*currency != (*info_).*currency) dispatchEvent(event);
    if (news && before.guildId != info_->guildId) {  // nor had the guild that he founded, joined or lost meanwhile
        guildChanged(before.guildId);
        GuildModel::getInstance().dispatchEvent(info_->guildId.none() ? GuildModel::KICK_GUILD : GuildModel::JOIN_GUILD);
    }
    if (!risen) return;
    PlayerLevelUpgradeManager::levelUpgrade();
    dispatchEvent(PLAYER_EXP_UPDATE);
}

void PlayerManager::forget()
{
    // Lowered first, so whoever asks while the others are being emptied finds no player. info_
    // keeps its old values.
    known_ = false;
    PlayerState::forgetAll();
}

void PlayerManager::updateExp(std::int64_t exp, int level)
{
    if (!known_) return;
    info_->exp = exp;
    // Only a higher level is taken over; the exp is stored in either case. The event comes last,
    // when both are in place.
    if (info_->level < level) {
        previousLevel_ = std::exchange(info_->level, level);
        PlayerLevelUpgradeManager::levelUpgrade();
    }
    dispatchEvent(PLAYER_EXP_UPDATE);
}

void PlayerManager::updatePower(std::int64_t power) { set(info_->power, power, PLAYER_POWER_UPDATE); }
void PlayerManager::updateEnergyLimit(int limit) { set(info_->energyLimit, limit, PLAYER_ENERGY_UPDATE); }
void PlayerManager::updateScenarioId(int id) { info_->scenarioId = id; }
void PlayerManager::updateChatFreeTimes(int times) { info_->chatFreeTimes = times; }

void PlayerManager::updateEnergyAndStaminaBuyTimes(int energyTimes, int staminaTimes)
{
    info_->energyBuyTimes = energyTimes, info_->staminaBuyTimes = staminaTimes;
}

void PlayerManager::updateVipLv(int vipLevel, std::int64_t totalPayGold)
{
    // Has to come before set(), which overwrites the level it is compared with.
    if (known_ && info_->vipLevel < vipLevel) ErrorMessageManager::showTip(fmt::format("恭喜您成为VIP{}", vipLevel));
    info_->totalPayGold = totalPayGold;
    set(info_->vipLevel, vipLevel, PLAYER_VIP_LV_UPDATE);
}

// The notice carries the new total, not the difference: 500 silver means that the player now has
// 500. Negative values are ignored, and an unknown type is only logged.
void PlayerManager::updateCurrency(const protocol::PlayerCurrencyNotify& change)
{
    using Const = protocol::GameModelConst;
    if (change.value < 0) return;
    switch (change.type) {
    case Const::PlayerCurrencyNotify_TYPE_SILVER: return set(info_->silver, change.value, PLAYER_SILVER_UPDATE);
    case Const::PlayerCurrencyNotify_TYPE_GOLD: return set(info_->gold, change.value, PLAYER_GOLD_UPDATE);
    case Const::PlayerCurrencyNotify_TYPE_SPIRIT: return set(info_->spirit, change.value, PLAYER_SPIRIT_UPDATE);
    case Const::PlayerCurrencyNotify_TYPE_JADE: return set(info_->jade, change.value, PLAYER_JADE_UPDATE);
    case Const::PlayerCurrencyNotify_TYPE_PRESTIGE: return set(info_->prestige, change.value, PLAYER_PRESTIGE_UPDATE);
    case Const::PlayerCurrencyNotify_TYPE_STAR: return set(info_->star, change.value, PLAYER_STAR_UPDATE);
    case Const::PlayerCurrencyNotify_TYPE_STAMIA: return set(info_->stamina, change.value, PLAYER_STAMINA_UPDATE);
    case Const::PlayerCurrencyNotify_TYPE_ENERGY: return set(info_->energy, change.value, PLAYER_ENERGY_UPDATE);
    case Const::PlayerCurrencyNotify_TYPE_EXPEDITIONCARD: return set(info_->expeditionCard, change.value, PLAYER_EXPEDITIONCARD);
    default: stage::log(fmt::format("get unkown currency type: {},{}", change.type, change.value));
    }
}

// Compares open places with occupied ones, both ends included. If four places open at levels 1, 5,
// 10 and 20, a player of level 12 has three; with two heroes standing there, one is free. A place
// without an opening level counts as closed.
bool PlayerManager::placeFree(int first, int last)
{
    int open = 0, taken = 0;
    for (int place = first; place <= last; ++place) {
        const auto level = GameConstManager::getInstance().getLineupOpenLevel(place);
        open += level && *level <= info_->level;
    }
    // The unsorted list is enough for counting and leaves the order of the held heroes alone.
    if (const auto pack = PlayerHeroManager::getInstance().getHeroListWithoutSort())
        for (const auto& hero : pack->heroVos) taken += hero->lineup >= first && hero->lineup <= last;
    return taken < open && PlayerHeroManager::getInstance().bestToJoin();
}

bool PlayerManager::getLineUpableNew() { return placeFree(1, rules::mainSlots); }
// There are as many backup places as main ones; the -1 is there because placeFree() includes the
// last place.
bool PlayerManager::getBackUpableNew() { return placeFree(rules::firstBackupSlot, rules::firstBackupSlot + rules::mainSlots - 1); }

void PlayerManager::updateGuildId(const protocol::Id& id)
{
    // The new id is stored before guildChanged() runs, so listeners to its chat event already find
    // it. The same id again clears nothing.
    if (const protocol::Id before = std::exchange(info_->guildId, id); before != id) guildChanged(before);
}
