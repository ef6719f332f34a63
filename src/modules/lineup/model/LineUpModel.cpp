/*
 * Keeps whose line-up is shown, which place is selected and what the server has said about better
 * items. Heroes, level, VIP level and power come from the other player if one is set, or else from
 * the player's own managers. The server's notices do not name a place, so asked_ holds the open
 * questions in order and updateCarryStatus gives each notice to the oldest one. What the notices
 * said stays when the window closes and is cleared by forget().
 */
#include "modules/lineup/model/LineUpModel.h"

#include "game/rules/Limits.h"
#include "manager/ErrorMessageManager.h"
#include "manager/GameConstManager.h"
#include "manager/Me.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/services/hero.h"

using protocol::PlayerHeroPtr;

void LineUpModel::setData(protocol::Shared<const protocol::ShowPlayerVo> other)
{
    close();
    other_ = std::move(other);
}

void LineUpModel::close()
{
    other_.reset();
    selected_ = 0;
    starStones_ = false;
}

const LineUpModel::Heroes& LineUpModel::heroes() const
{
    // Static, so that a reference to it can be returned while the pack has not been loaded.
    static const Heroes none;
    if (other_) return other_->heros;
    const auto pack = PlayerHeroManager::getInstance().getHeroListWithoutSort();
    return pack ? pack->heroVos : none;
}

PlayerHeroPtr LineUpModel::getPlayerHeroVoByLineNum(int place) const
{
    const auto found = std::ranges::find(heroes(), place, &protocol::PlayerHeroVo::lineup);
    // Place 0 means "not in the line-up" and must not match a hero whose lineup is 0.
    return place > 0 && found != heroes().end() ? *found : nullptr;
}

void LineUpModel::changeSeleted(int place)
{
    // Set before the event, because listeners read the selection back from the model.
    selected_ = place;
    dispatchEvent(HERO_SELECTED_CHANGE, place);
    check(place);
}

void LineUpModel::checkAll()
{
    for (const PlayerHeroPtr& hero : PlayerHeroManager::getInstance().getLineUpHeros()) check(hero->lineup);
}

void LineUpModel::check(int place)
{
    if (std::ranges::count(asked_, place) > 0) return;  // the answer will know what the server has told since
    asked_.push_back(place);
    ServiceAction::makeRequest(protocol::FormationService::carryCheckRequest(place), {}, [](const protocol::AppException* error) {
        ErrorMessageManager::showError(error);
        // After an error no notice will come for this question. Left in the queue, it would take
        // the next notice and shift all later ones to the wrong places.
        if (auto& asked = getInstance().asked_; !asked.empty()) asked.pop_front();
    });
}

int LineUpModel::getOpenCount() const
{
    // Another player's places go by how many heroes he has, the player's own by his level; neither
    // goes beyond mainSlots.
    return std::min(rules::mainSlots, other_ ? int(other_->heros.size()) : GameConstManager::getInstance().getLevelOpenLineup(level()));
}

bool LineUpModel::ifSelectedOpen() const
{
    const auto stands = [](const PlayerHeroPtr& hero) { return hero->lineup >= 1 && hero->lineup <= rules::mainSlots; };
    const auto openLevel = GameConstManager::getInstance().getLineupOpenLevel(getSelectedIndex());
    // With heroes in places 1, 2 and 4 the count is 3: the gap at place 3 gives false, place 5
    // gives true if the level suffices. Backups are not counted, and a place without an open level
    // is never open.
    return openLevel && *openLevel <= level() && getSelectedIndex() > std::ranges::count_if(heroes(), stands);
}

int LineUpModel::level() const { return other_ ? other_->level : me::level(); }
int LineUpModel::vipLevel() const { return other_ ? other_->vipLevel : me::vipLevel(); }
std::int64_t LineUpModel::power() const { return other_ ? other_->power : me::power(); }

void LineUpModel::updateCarryStatus(const protocol::CarryRedPointNotify& notice)
{
    // A notice that nobody asked for is taken to be about the selected place.
    const int place = asked_.empty() ? selected_ : asked_.front();
    if (!asked_.empty()) asked_.pop_front();
    suitableEquips_[place] = notice.suitableEquips;
    dispatchEvent(EQUIP_POINT_UPDATE);
}

protocol::Id LineUpModel::getSuitableEquip(int carrySlot) const
{
    const auto known = suitableEquips_.find(selected_);
    // A place not yet told about, or a slot outside the list, gives an empty id.
    const bool told = known != suitableEquips_.end() && carrySlot >= 1 && carrySlot <= int(known->second.size());
    return told ? known->second[std::size_t(carrySlot) - 1] : protocol::Id();
}

bool LineUpModel::couldCarryBetter(int place) const
{
    const auto known = suitableEquips_.find(place);
    // An empty list counts as nothing better, since all_of is true for it.
    return known != suitableEquips_.end() && !std::ranges::all_of(known->second, &protocol::Id::none);
}

bool LineUpModel::anyDot() const
{
    const auto heroes = PlayerHeroManager::getInstance().getLineUpHeros();
    return PlayerManager::getInstance().getLineUpableNew() ||
        std::ranges::any_of(heroes, [this](const PlayerHeroPtr& hero) { return couldCarryBetter(hero->lineup); });
}

void LineUpModel::forget()
{
    close();
    suitableEquips_.clear();
}
