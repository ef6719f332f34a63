#include "modules/mainCity/view/RoleInfoView.h"

#include <fmt/format.h>

#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/rules/Rules.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "protocol/services/player.h"
#include "utils/ItemUtils.h"

namespace {

/// How long it is until the next point comes back.
std::int64_t recovery(std::string_view key) { return rules::constant(key).values[0] * std::int64_t{60'000}; }

const protocol::PlayerInfo& player() { return *PlayerManager::getInstance().getPlayerInfo(); }

}  // namespace

// The layout's names of the two pairs are crossed.
RoleInfoView::RoleInfoView(stage::Widget& panel, std::function<void()> close)
    : ViewPart(panel),
      stamina_{CountDown(find<stage::Text>("text_energyhuifu01")), CountDown(find<stage::Text>("text_energyman01"))},
      energy_{CountDown(find<stage::Text>("text_powerhuifu01")), CountDown(find<stage::Text>("text_powerman01"))}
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

    find<stage::Text>("text_energyhuifu01").setNumber(player().staminaBuyTimes);
    find<stage::Text>("text_powerhuifu01").setNumber(player().energyBuyTimes);
    ask(protocol::PlayerService::getMetaRestoreTimeRequest(), [this](const protocol::MetaRestoreVo& times) {
        stamina_.start(times.staminaCd, times.staminaFullCd, recovery("player.stamina.recover"));
        energy_.start(times.energyCd, times.energyFullCd, recovery("player.energy.recover"));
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
    const auto level = DataCache::getExpData(player().level);
    setGauge("pb_exp02", "text_exp", player().exp, level ? level->upgradeExp : 0);
    find<stage::Image>("ic_vip00").setPicture(ItemUtils::getRoleViewVipIcon(player().vipLevel));
}

void RoleInfoView::showHero()
{
    const PlayerHeroManager& heroes = PlayerHeroManager::getInstance();
    setNumber("text_shangzhenwujiang", std::int64_t(heroes.getLineUpHeros().size()));
    auto& picture = find<stage::Image>("ic_dikuang2");
    if (const auto hero = DataCache::getHeroData(heroes.getMyHeroDataId())) picture.setPicture(ItemUtils::getSmallIcon(*hero));
    EffectManager::showVipGlow(picture, player().vipLevel);
}

void RoleInfoView::Times::start(std::int64_t nextIn, std::int64_t fullIn, std::int64_t pointTime)
{
    full.start(fullIn);
    next.start(nextIn, [=, this] {
        if (const std::int64_t left = full.left(); left > 0) start((left - 1) % pointTime + 1, left, pointTime);
    });
}
