#include "modules/fight1/FightFactory.h"

#include "manager/SoundManager.h"
#include "modules/fight1/Battle.h"
#include "modules/mainCity/mainCityFactory.h"
#include "scenes/BusyScene.h"
#include "scenes/SceneManager.h"
#include "stage/devices.h"
#include "stage/draw/pictures.h"
#include "stage/files/preferences.h"
#include "stage/log.h"
#include "stage/puppets/figures.h"
#include "utils/DelayCall.h"

namespace {

/// What only a fight that is over had needed. It is held for a few frames more.
void dropUnused()
{
    stage::App::get().figures().dropAll();
    const auto drop = [] {
        stage::Pictures& pictures = stage::App::get().pictures();
        pictures.dropUnusedSheets();
        pictures.dropUnused();
    };
    DelayCall::delay(drop, 0.1);
}

}  // namespace

void FightSceneController::startFight(FightPtr fight, EndCallback ended)
{
    stage::log("FightSceneController: startFight");
    close();
    dropUnused();
    fight_ = std::move(fight), ended_ = std::move(ended);
    battle_ = std::make_shared<Battle>(fight_);
    battle_->start();
}

void FightSceneController::endCall(int winCamp, std::function<void()> leave)
{
    fight_->winCamp = winCamp;
    dropUnused();
    playSound(winCamp == 0 ? "16001" : "16002");
    if (ended_) std::exchange(ended_, nullptr)(FightPtr(fight_), std::move(leave));  // who leaves may still ask who has won
}

void FightModel::storeAutoFight(bool on)
{
    stage::Preferences& preferences = *stage::App::get().devices().preferences;
    preferences.setFlag("isAutoFight", on);
    preferences.flush();
}

bool FightModel::storedAutoFight() { return stage::App::get().devices().preferences->getFlag("isAutoFight"); }

void FightSceneController::close()
{
    fight_.reset(), ended_ = nullptr;
    if (!battle_) return;
    battle_->end();
    FightModel::storeAutoFight(false);
    DelayCall::delay([held = std::move(battle_)] {}, 0);  // it may be the one that calls
}

void EndFightInstExcutor2::exitCallback()
{
    stage::log("EndFightInstExcutor2: exitCallback");
    if (!FightSceneController::getInstance().battle()) return;
    BusyScene::show();
    MainScene::setMaskLayerVisible(false);  // below two veils the field would be black
    FightSceneController::getInstance().close();
    dropUnused();
    SceneManager::setLoadFinish(false);
    DelayCall::delay([] { mainCityFactory::getMainViewController().showView(); }, 0.5);
}
