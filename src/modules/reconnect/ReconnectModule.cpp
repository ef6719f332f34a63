#include "modules/reconnect/ReconnectModule.h"

#include "manager/FightEntryManager.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "modules/fight1/FightFactory.h"
#include "modules/login/LoginFactory.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "modules/talkScene/talkView.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/BusyScene.h"
#include "scenes/LoadingScene.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/ObjectFactory.h"

namespace {

bool inBattle() { return SceneManager::getCurrentSceneType() == SceneManager::sceneType::BATTLE_SCENE; }

}  // namespace

bool ReconnectModule::offlineProc()
{
    if (isStart_ || LoginFactory::onLoginView()) return false;
    isStart_ = true;
    if (!inBattle()) {
        showHintUI();
    } else if (SceneManager::isLoadFinish()) {
        talkView::termination();
        endBattleToMainCity();
    } else {
        battleLoading_ = stage::App::get().scheduler().every(
            1, [this] { endBattleToMainCity(); }, life_);
    }
    return true;
}

void ReconnectModule::endGame(const std::string& reason)
{
    if (LoginFactory::onLoginView()) return CommonHintWindow::showNotice(reason);
    FightFactory::getFightModel().setDisconnect(true);
    CommonHintWindow::showNotice(reason, [this] { openLoginUI(); });
}

/// The battle stays on the screen, and stands still.
void ReconnectModule::endBattleToMainCity()
{
    if (!SceneManager::isLoadFinish()) return;
    endWait();
    FightFactory::getFightModel().setDisconnect(true);
    SceneManager::removeAllUI();
    showHintUI();
}

void ReconnectModule::endWait() { stage::App::get().scheduler().remove(std::exchange(battleLoading_, 0)); }

void ReconnectModule::showHintUI()
{
    isStart_ = true;
    BusyScene::hide();
    openReconnectHintUI();
    FightEntryManager::reset();
}

void ReconnectModule::openReconnectHintUI()
{
    NetStateModel::getInstance().setReconnectState(false);
    if (!SceneManager::getUIByName("ReconnectHintUI"))
        SceneManager::addUI(ObjectFactory::new_("modules.reconnect.view.ReconnectHintUI"), MainScene::Layer::SYSMSG_LAYER);
}

void ReconnectModule::openLoginUI()
{
    talkView::termination();
    GuiderManager::forceRest();
    endWait();
    NetStateModel::getInstance().giveUp();
    FightFactory::getFightModel().setDisconnect(false);
    FightFactory::getFightSceneController().close();
    FightEntryManager::reset();
    if (!LoginFactory::onLoginView()) {  // there he may still read why he is not let in
        LoadingSceneFactory::callOff();
        SceneManager::clear();
    }
    BusyScene::hide();
    LoginFactory::showLoginView();
    PlayerManager::getInstance().forget();
    stage::App::get().events().send(LoginModel::LOGIN_SERVER_SELECT_EVENT);
    isStart_ = false;
}

void ReconnectModule::conneSucRefreshGameState()
{
    isStart_ = false;
    times_ = 0;
    PackageManager::getInstance().reload();
    PlayerAdventureManager::getInstance().reload();
    const auto tell = [] { stage::App::get().events().send(NetStateModel::RECONNECT_SUC_EVENT); };
    PlayerHeroManager::getInstance().init(tell, tell);  // they come last: answers keep the order of the requests
    talkView::termination();
    FightFactory::getFightModel().setDisconnect(false);
    if (!inBattle()) return;
    FightFactory::getEndFightInstExcutor2().exitCallback();
    GuiderManager::forceRest();
    GuiderManager::getInstance().checkActive();
}
