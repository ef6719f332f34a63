/*
 * Shows the window for a new level and lets the player leave it by the confirm button or, in the
 * longer layout, by two short cuts. All ways out pass through finish(), which runs the caller's
 * callback or, without one, may wake the guide, and then closes the window. A short cut opens its
 * target only later, from a delayed call that first leaves a battle or clears the main city's
 * windows.
 */
#include "modules/playerUpdate/HeroFightUpgradeView.h"

#include <fmt/format.h>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/rules/Limits.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/GameConstManager.h"
#include "manager/Me.h"
#include "manager/ModuleOpenManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "manager/SoundManager.h"
#include "modules/fight1/FightFactory.h"
#include "modules/playerUpdate/PlayerLevelUpgradeManager.h"
#include "modules/snatch/SnatchModule.h"
#include "modules/sports/SportsModule.h"
#include "protocol/game_model_const.h"
#include "publicUi/fightResultView/FightResultWindow.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/BusyScene.h"
#include "scenes/CoversView.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/layout/timeline.h"
#include "utils/DelayCall.h"
#include "utils/ItemUtils.h"

namespace {

using Const = protocol::GameModelConst;
using Manager = PlayerLevelUpgradeManager;

constexpr int firstGuideLevel = 2;

// Levels up to 19 and level 22 get the short window; 20, 21 and everything from 23 on get the long
// one.
bool isShort(int level) { return level < 20 || level == 22; }

class Congratulation : public Window, public CoversWindows {
public:
    explicit Congratulation(std::function<void()> closed)
        : Window("HeroFightUpgradeView", isShort(me::level()) ? "GongXiShengJi02" : "GongXiShengJi01"), closed_(std::move(closed))
    {
        if (const auto own = DataCache::getHeroData(PlayerHeroManager::getInstance().getMyHeroDataId()))
            find<stage::Image>("Ic_JueSe").setPicture(ItemUtils::getHeroBigIcon(*own));
        setNumber("Text_DengJiShu", PlayerManager::getInstance().getPlayerPreLevel());
        setNumber("Text_DengJi02", me::level());
        // The table may allow more heroes than there are main slots, so the number shown is
        // capped.
        setNumber("Text_YingXiongShu", std::min(rules::mainSlots, GameConstManager::getInstance().getLevelOpenLineup(me::level())));
        setNumber("Text_JiangLiShu", rules::goldByLevel);
        onTap("Btn_QueDing", [this] { finish(); });
        // This is the same test that chose the layout above. The two must agree, because
        // showMore() fills and wires widgets by name.
        if (!isShort(me::level())) showMore();
        fightResult::play(layout(), {"Guang", "QiZhi", "BiaoTi", "XingXing"});
        addChild(EffectManager::playeArmatureOneTime(EffectManager::EFFECT_NAME_PLAYER_UPGRADE, true));
    }

private:
    void showMore()
    {
        // The energy already includes the gain, so the amount before it is worked out backwards:
        // with a gain of 30 and 50 now, the window shows 20, +30 and 50. The floor of 0 covers a
        // player who has less than the gain.
        setNumber("Text_HuoLiShu01", std::max(0, me::energy() - rules::energyByLevel));
        setText("Text_HuoLiShu02", fmt::format("+{}", rules::energyByLevel));
        setNumber("Text_HuoLiShu03", me::energy());
        onTap("Btn_QuJingJI", [this] {
            constexpr int arena = Const::ModuleOpenData_ID_ATHLETICS;
            if (ModuleOpenManager::isModuleOpen(arena)) return goTo([] { SportsModule::openSports(); });
            ErrorMessageManager::showTip(fmt::format("当主人的等级提升到{}级后，才可以直线穿梭哦！", ModuleOpenManager::getOpenMOduleLevel(arena)));
        });
        onTap("Btn_QuQiangDuo", [this] {
            if (ModuleOpenManager::checkOpen(Const::ModuleOpenData_ID_SNATCH)) goTo([] { SnatchModule::openSnathcView(); });
        });
    }

    void finish()
    {
        // This has to be read before closed_ is emptied below; afterwards it would look as if no
        // caller had given a callback.
        const bool guide = !closed_ && me::level() == firstGuideLevel;
        // The member is emptied before the call, so the callback runs at most once, even if
        // finish() is entered again.
        if (closed_) std::exchange(closed_, nullptr)();
        if (guide) GuiderManager::getInstance().checkActive();
        close();
    }

    /// Out of whatever the player is in.
    void goTo(std::function<void()> open)
    {
        BusyScene::show();
        finish();
        // The window has been closed by now, so the delayed call holds only the target and not the
        // window.
        DelayCall::delay(
            [open = std::move(open)] {
                BusyScene::hide();
                if (SceneManager::getCurrentSceneType() == SceneManager::sceneType::BATTLE_SCENE)
                    FightFactory::getEndFightInstExcutor2().exitCallback();
                // The scene's name is read after the battle's exit callback, so the test applies
                // to the scene that is current then.
                if (SceneManager::getCurrentSceneName() == "MainView3") SceneManager::removeAllUI();
                open();
            },
            1);
    }

    std::function<void()> closed_;
};

}  // namespace

void HeroFightUpgradeView::show(std::function<void()> closed)
{
    SceneManager::addUI(std::make_shared<Congratulation>(std::move(closed)));
    playSound("16003");
}
