#include "modules/mainCity/view/PlayerPanel.h"

#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "manager/EffectManager.h"
#include "manager/PlayerManager.h"
#include "protocol/game_model_const.h"
#include "protocol/services/player.h"
#include "scenes/MainScene.h"
#include "utils/ItemUtils.h"

namespace {

using Const = protocol::GameModelConst;

constexpr int vipWithoutGlow = 4;
constexpr auto glowName = "vipGlow";

const protocol::PlayerInfo& player() { return *PlayerManager::getInstance().getPlayerInfo(); }

}  // namespace

PlayerPanel::PlayerPanel(stage::Widget& city) : ViewPart(city)
{
    const auto on = [this](const Event<>& event, auto show) {
        listen(PlayerManager::getInstance(), event, [show] {
            show();
            MainScene::viewChanged();  // what a window brings is seen behind it, too
        });
    };
    on(PlayerManager::PLAYER_INFO_UPDATE, [this] { showAll(); });
    on(PlayerManager::PLAYER_GOLD_UPDATE, [this] { setNumber("text_yuanbao", player().gold); });
    on(PlayerManager::PLAYER_SILVER_UPDATE, [this] { setNumber("text_yinliang", player().silver); });
    on(PlayerManager::PLAYER_POWER_UPDATE, [this] { setNumber("AtlasLabel_zhandouli", player().power); });
    on(PlayerManager::PLAYER_EXP_UPDATE, [this] { showExp(); });
    on(PlayerManager::PLAYER_STAMINA_UPDATE, [this] { setGauge("pb_power", "power_no", player().stamina, player().staminaLimit); });
    on(PlayerManager::PLAYER_ENERGY_UPDATE, [this] { setGauge("pb_energy", "energy_no", player().energy, player().energyLimit); });
    on(PlayerManager::PLAYER_VIP_LV_UPDATE, [this] { showVip(); });
    showAll();
}

void PlayerPanel::showAll()
{
    setText("text_dengji_0", player().name);
    setNumber("text_yuanbao", player().gold);
    setNumber("text_yinliang", player().silver);
    setNumber("AtlasLabel_zhandouli", player().power);
    setGauge("pb_power", "power_no", player().stamina, player().staminaLimit);
    setGauge("pb_energy", "energy_no", player().energy, player().energyLimit);
    if (player().sex == Const::HeroData_HERO_MALE) find<stage::Image>("ic_man").setPicture("images/NewUi/zhucheng/ic_man.png");
    if (player().sex == Const::HeroData_HERO_FEMALE) find<stage::Image>("ic_man").setPicture("images/NewUi/zhucheng/ic_woman.png");
    showExp();
    showVip();
}

void PlayerPanel::showExp()
{
    setNumber("text_dengji", player().level);
    const auto level = DataCache::getExpData(player().level);
    setGauge("pb_exp", "exp_no", player().exp, level ? level->upgradeExp : 0);
}

void PlayerPanel::showVip()
{
    stage::Widget& frame = find("bg_touxiangdikuang");
    find<stage::Image>(frame, "ic_vip00").setPicture(ItemUtils::getMainViewVipIcon(player().vipLevel));
    if (player().vipLevel <= vipWithoutGlow || frame.childByName(glowName)) return;
    const auto glow = frame.addChild(EffectManager::getArmature(EffectManager::EFFECT_NAME_MAIN_HERO));
    glow->setName(glowName);
    glow->setPosition(find("ic_man").position());
}
