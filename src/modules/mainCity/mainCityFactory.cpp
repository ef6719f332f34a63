/*
 * Takes the player to the main city by way of a loading scene, holding both only by weak
 * references. showView() puts up the loading scene and schedules the build; the finished city
 * calls ready(), which shows it. When the city is already on screen, showView() just clears the
 * windows and lets the guide look for work.
 */
#include "modules/mainCity/mainCityFactory.h"

#include "client.h"
#include "manager/PlayerManager.h"
#include "modules/mainCity/MainView3.h"
#include "modules/setting/SettingModule.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/LoadingScene.h"
#include "stage/memory.h"

MainView3* mainViewController::view() const { return view_.lock().get(); }

void mainViewController::showView()
{
    if (SceneManager::getCurrentSceneName() == "MainView3") {
        SceneManager::removeAllUI();
        return GuiderManager::getInstance().checkActive();
    }
    // A loading scene that still lives means a build is under way, so a second call does nothing.
    if (loading_ || !PlayerManager::getInstance().getPlayerInfo()) return;  // he may have left for the login view on the way
    const auto build = [this] {
        const auto city = std::make_shared<MainView3>([this] { ready(); });
        view_ = city;
        // view_ is weak and the local pointer ends with this lambda, so something has to hold the
        // city until it is added to a scene.
        city->holdUntilAdded();
        city->build();
    };
    loading_ =
        LoadingSceneFactory::show([this, build] { stage::App::get().scheduler().once(LoadingSceneFactory::toLetGo, build, loading_.lock().get()); },
            SceneManager::sceneType::MAINCITY_SCENE);
}

void mainViewController::ready()
{
    const auto city = view_.lock();
    if (!loading_) return city->dispose();  // something else has come up meanwhile, such as the login view
    SceneManager::setLoadFinish(true);
    SceneManager::showScene(city);
    stage::App::get().scheduler().once(0.2, stage::returnScatteredMemory);  // by then the loading scene's pictures are gone
    if (Client::isShowGmaeNotice() && !GuideController::isPlaying()) SettingModule::openNoticeView();
    // Cleared even when the guide kept the notice shut, so the next entry does not open it unless
    // the flag is set again.
    Client::setShowGmaeNotice(false);
}

void mainViewController::showRoleInfo()
{
    if (MainView3* city = view()) city->showRoleInfo();
}
