#include "modules/login/LoginFactory.h"

#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/draw/pictures.h"
#include "utils/ObjectFactory.h"

bool LoginFactory::onLoginView() { return SceneManager::getCurrentSceneName() == "LoginView" && SceneManager::isLoadFinish(); }

void LoginFactory::showLoginView()
{
    if (onLoginView()) return;
    // The large ones are read side by side while the view is built.
    for (const char* picture : {"beijing", "qianjing", "loading_dh/loading_dh", "loading_dh_lizi/loading_dh_lizi"})
        stage::App::get().pictures().load(std::string("images/login/") + picture + ".png", [](const auto&...) {});
    SceneManager::showUiScene(ObjectFactory::new_("modules.login.LoginView"));
}
