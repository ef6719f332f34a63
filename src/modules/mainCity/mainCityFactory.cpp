#include "modules/mainCity/mainCityFactory.h"

#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

class MainView3 : public View {
public:
    MainView3() : View("MainView3") { loadLayout("publish/MainNew.json"); }
};

}  // namespace

void mainViewController::showView()
{
    if (SceneManager::getCurrentSceneName() == "MainView3") return SceneManager::removeAllUI();
    SceneManager::setCurrentSceneType(SceneManager::sceneType::MAINCITY_SCENE);
    SceneManager::showScene(std::make_shared<MainView3>());
}
