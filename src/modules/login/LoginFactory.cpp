#include "modules/login/LoginFactory.h"

#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/ObjectFactory.h"

bool LoginFactory::onLoginView() { return SceneManager::getCurrentSceneName() == "LoginView" && SceneManager::isLoadFinish(); }

void LoginFactory::showLoginView()
{
    if (!onLoginView()) SceneManager::showUiScene(ObjectFactory::new_("modules.login.LoginView"));
}
