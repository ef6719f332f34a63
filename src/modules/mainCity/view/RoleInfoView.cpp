#include "modules/mainCity/view/RoleInfoView.h"

#include <fmt/format.h>

#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "game/data/ItemTables.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "protocol/game_model_const.h"
#include "utils/DateUtils.h"
#include "utils/ItemUtils.h"

namespace {

constexpr std::int64_t second = 1000, staminaPoint = 6 * 60 * second, energyPoint = 15 * 60 * second;

const protocol::PlayerInfo& player() { return *PlayerManager::getInstance().getPlayerInfo(); }

}  // namespace

RoleInfoView::RoleInfoView(stage::Widget& panel, std::function<void()> close) : ViewPart(panel)
{
    panel.toFront();
    panel.setVisible(true);
    onTap("btn_close_nor", std::move(close));
    onTap("btn_rename_nor", [] { ErrorMessageManager::showError("功能暂未开放，敬请期待"); });

    const auto showStamina = [this] { setText("text_power01", fmt::format("{}/{}", player().stamina, player().staminaLimit)); };
    const auto showEnergy = [this] { setText("text_energy01", fmt::format("{}/{}", player().energy, player().energyLimit)); };
    listen(PlayerManager::getInstance(), PlayerManager::PLAYER_STAMINA_UPDATE, showStamina);
    listen(PlayerManager::getInstance(), PlayerManager::PLAYER_ENERGY_UPDATE, showEnergy);
    showStamina();
    showEnergy();
    showPlayer();
    showHero();

    // The layout's names of the two pairs are crossed.
    constexpr Labels stamina{"text_energyhuifu01", "text_energyman01"}, energy{"text_powerhuifu01", "text_powerman01"};
    setNumber(stamina.next, player().staminaBuyTimes);
    setNumber(energy.next, player().energyBuyTimes);
    ask(protocol::PlayerService::getMetaRestoreTimeRequest(), [this, stamina, energy](const protocol::MetaRestoreVo& times) {
        countDown(stamina, times.staminaCd, times.staminaFullCd, staminaPoint);
        countDown(energy, times.energyCd, times.energyFullCd, energyPoint);
    });
}

void RoleInfoView::showPlayer()
{
    setText("text_wanjiamingcheng", player().name);
    setNumber("text_dengji", player().level);
    setNumber("text_zhandouli", player().power);
    setNumber("text_yuanbao00", player().gold);
    setNumber("text_yinbi00", player().silver);
    setNumber("text_xinghun00", player().spirit);
    setNumber("text_hunyu00", player().jade);
    const ExpData* level = DataCache::getExpData(player().level);
    setGauge("pb_exp02", "text_exp", player().exp, level ? level->upgradeExp : 0);
    find<stage::Image>("ic_vip00").setPicture(ItemUtils::getRoleViewVipIcon(player().vipLevel));
}

void RoleInfoView::showHero()
{
    const PlayerHeroManager& heroes = PlayerHeroManager::getInstance();
    setNumber("text_shangzhenwujiang", std::int64_t(heroes.getLineUpHeros().size()));
    auto& picture = find<stage::Image>("ic_dikuang2");
    if (const auto own = heroes.getMyHero())
        if (const HeroData* hero = DataCache::getHeroData(own->heroId)) picture.setPicture(ItemUtils::getHeroSmallIcon(hero->icon));
    EffectManager::showVipGlow(picture, player().vipLevel);
}

void RoleInfoView::countDown(Labels labels, std::int64_t next, std::int64_t full, std::int64_t pointTime)
{
    const auto show = [=, this](std::int64_t nextLeft, std::int64_t fullLeft) {
        setText(labels.next, DateUtils::getTimeString(double(nextLeft), true));
        setText(labels.full, DateUtils::getTimeString(double(fullLeft), true));
    };
    show(next, full);
    const auto now = [] { return stage::App::get().clock().seconds(); };
    every(1, [=, last = now()]() mutable {
        if (full <= 0) return;
        const std::int64_t passed = std::max<std::int64_t>(1, now() - std::exchange(last, now())) * second;  // more when the phone slept
        full = std::max<std::int64_t>(0, full - passed);
        next = next >= passed ? next - passed : std::min(full, pointTime);
        show(next, full);
    });
}
