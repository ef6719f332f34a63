#include "modules/login/LoginFactory.h"

#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/ObjectFactory.h"

void LoginFactory::showLoginView()
{
    if (SceneManager::getCurrentSceneName() != "LoginView") SceneManager::showUiScene(ObjectFactory::new_("modules.login.LoginView"));
}
