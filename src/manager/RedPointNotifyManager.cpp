#include "manager/RedPointNotifyManager.h"

#include "protocol/game_model_const.h"
#include "protocol/services/player.h"
#include "stage/widgets/widgets.h"

namespace {

using Const = protocol::GameModelConst;
using Dots = RedPointNotifyManager;

constexpr const char* redDot = "images/NewUi/Icon/icon_tishi.png";
constexpr const char* newWord = "images/NewUi/Text/text_new.png";

enum class Told { Own, Sum };                   // what the event brings: the server's value, or the sum for the button so far
enum class Badge { Counted, Uncounted, None };  // what the button shows

struct Fold {
    int serverId;
    const Dots::Dot& dot;
    Badge badge = Badge::Counted;
    Told told = Told::Own;
};

constexpr Fold folds[] = {
    {Const::RedPointNotify_ID_SIGN_IN, Dots::RedPointNotify_ID_SIGN_IN},
    {Const::RedPointNotify_ID_OPEN_SERVER_GIFT, Dots::RedPointNotify_ID_OPEN_SERVER_GIFT},
    {Const::RedPointNotify_ID_GRADE_GIFT, Dots::RedPointNotify_ID_GRADE_GIFT},
    {Const::RedPointNotify_ID_SHOP_RECRUITED, Dots::RedPointNotify_ID_SHOP_RECRUITED, Badge::Counted, Told::Sum},
    {Const::RedPointNotify_ID_VIP_GIFTBAG, Dots::RedPointNotify_ID_SHOP_RECRUITED, Badge::Counted, Told::Sum},
    {Const::RedPointNotify_ID_EAT_PIZZA, Dots::RedPointNotify_ID_EAT_PIZZA, Badge::Counted, Told::Sum},
    {Const::RedPointNotify_ID_TIMELIMIT_HERO, Dots::RedPointNotify_ID_EAT_PIZZA, Badge::Counted, Told::Sum},
    {Const::RedPointNotify_ID_GROW_UP_PLAN, Dots::RedPointNotify_ID_EAT_PIZZA, Badge::Counted, Told::Sum},
    {Const::RedPointNotify_ID_BLACK_MARKET, Dots::RedPointNotify_ID_EAT_PIZZA, Badge::Counted, Told::Sum},
    {Const::RedPointNotify_ID_VIPLOGIN_GIFTBAG, Dots::RedPointNotify_ID_EAT_PIZZA, Badge::Counted, Told::Sum},
    {Const::RedPointNotify_ID_TRIAL, Dots::RedPointNotify_ID_TRIAL_TOWER},
    {Const::RedPointNotify_ID_PET_DEBRIS, Dots::RedPointNotify_ID_TRIAL_TOWER},
    {Const::RedPointNotify_ID_GUILD_EXAMINEVERIFY, Dots::RedPointNotify_ID_GUILD_EXAMINEVERIFY},
    {Const::RedPointNotify_ID_TEMPLEKOWTOW, Dots::RedPointNotify_ID_TEMPLEKOWTOW},
    {Const::RedPointNotify_ID_ELITE_ADVENTURE, Dots::RedPointNotify_ID_ELITE_ADVENTURE, Badge::Uncounted},
    {Const::RedPointNotify_ID_ACTIVITE_ADVENTURE, Dots::RedPointNotify_ID_ELITE_ADVENTURE, Badge::Uncounted},
    {Const::RedPointNotify_ID_DAILY_TASK, Dots::RedPointNotify_ID_DAILY_TASK, Badge::Uncounted},
    {Const::RedPointNotify_ID_HOME, Dots::RedPointNotify_ID_MAIN_CITY_NPC, Badge::None},
    {Const::RedPointNotify_ID_WAR_SOUL, Dots::RedPointNotify_ID_MAIN_CITY_NPC, Badge::None},
    {Const::RedPointNotify_ID_CONSTELLATION, Dots::RedPointNotify_ID_MAIN_CITY_NPC, Badge::None},
    {Const::RedPointNotify_ID_SITE, Dots::RedPointNotify_ID_SITE, Badge::Uncounted},
    {Const::RedPointNotify_ID_FRIEND, Dots::RedPointNotify_ID_FRIEND, Badge::Uncounted},
};

bool isGift(int serverId)
{
    return serverId == Const::RedPointNotify_ID_SIGN_IN || serverId == Const::RedPointNotify_ID_OPEN_SERVER_GIFT ||
        serverId == Const::RedPointNotify_ID_GRADE_GIFT;
}

}  // namespace

RedPointNotifyManager::RedPointNotifyManager()
{
    raise(RedPointNotify_ID_EQUIP, RedPointNotify_ID_EQUIP, redDot);
    raise(RedPointNotify_ID_ADD_EQUIP, RedPointNotify_ID_EQUIP, newWord);
    raise(RedPointNotify_ID_HERO, RedPointNotify_ID_HERO, redDot);
    raise(RedPointNotify_ID_ADD_HERO, RedPointNotify_ID_HERO, newWord);
    raise(RedPointNotify_ID_PROP, RedPointNotify_ID_PROP, {});
}

void RedPointNotifyManager::raise(const Dot& dot, const Dot& button, std::string_view picture)
{
    addEventListener(dot, [this, name = dot.name, button = button.name, picture = std::string(picture)](int state) {
        ownDots_[name] = state;
        if (auto* image = dynamic_cast<stage::Image*>(badge(button)); image && !picture.empty()) image->setPicture(picture);
        updateState(button, state);
    });
}

void RedPointNotifyManager::updateRedNotify(const protocol::RedPointNotify& notice)
{
    for (const std::vector<int>& point : notice.points)
        if (point.size() >= 2) points_[point[0]] = point[1];
    updateRed();
}

void RedPointNotifyManager::updateRed()
{
    std::map<std::string_view, int> sums;
    for (const auto& [serverId, value] : std::map(points_)) {
        const auto fold = std::ranges::find(folds, serverId, &Fold::serverId);
        if (fold == std::end(folds)) continue;
        const int sum = sums[fold->dot.name] += value;
        dispatchEvent(fold->dot, fold->told == Told::Sum ? sum : value);
        if (fold->badge != Badge::None) updateState(fold->dot.name, sum, fold->badge == Badge::Counted ? std::optional<int>() : 0);
        if (isGift(serverId) && giftsChanged_) giftsChanged_();
        if (serverId == Const::RedPointNotify_ID_FRIEND && friendsChanged_) friendsChanged_();
    }
}

stage::Widget* RedPointNotifyManager::badge(std::string_view dot) const
{
    const auto found = buttons_.find(dot);
    const auto button = found == buttons_.end() ? nullptr : found->second.lock();
    return button ? stage::seek(*button, "icon_tishi") : nullptr;
}

void RedPointNotifyManager::updateState(std::string_view dot, int value, std::optional<int> count)
{
    stage::Widget* icon = badge(dot);
    if (!icon) return;
    icon->setVisible(isHideOrShow(value));
    const int number = count.value_or(value > 1 ? value : 0);
    if (auto* label = stage::seek<stage::Text>(*icon, "Label_tishino")) {
        label->setVisible(number > 0);
        if (number > 0) label->setNumber(number);
    }
}

void RedPointNotifyManager::checkNotifyInfo()
{
    updateRed();
    for (const auto& [dot, state] : ownDots_) updateState(dot, state);
    for (const Dot* news : {&RedPointNotify_ID_ADD_EQUIP, &RedPointNotify_ID_ADD_HERO})  // what was won in a fight, while no button was there
        if (isHideOrShow2Common(*news)) dispatchEvent(*news, int(Const::RedPointNotify_STATE_SHOW));
}

void RedPointNotifyManager::changeNotifyValue(int serverId, int value)
{
    const auto found = points_.find(serverId);
    if (found == points_.end()) return;
    found->second = value;
    updateRed();
}

void RedPointNotifyManager::changeNotifycommonRedValue(const Dot& dot, int state)
{
    if (const auto found = ownDots_.find(dot.name); found != ownDots_.end()) found->second = state;
}

bool RedPointNotifyManager::isHideOrShow2Common(const Dot& dot) const
{
    const auto found = ownDots_.find(dot.name);
    return found != ownDots_.end() && found->second == Const::RedPointNotify_STATE_SHOW;
}

bool RedPointNotifyManager::isHideOrShow2(int serverId) const { return isHideOrShow3(serverId).value == Const::RedPointNotify_STATE_SHOW; }

RedPointNotifyManager::Point RedPointNotifyManager::isHideOrShow3(int serverId) const
{
    const auto found = points_.find(serverId);
    return found == points_.end() ? Point{} : Point{isHideOrShow(found->second), found->second};
}

void RedPointNotifyManager::forget()
{
    points_.clear();
    ownDots_.clear();
}
