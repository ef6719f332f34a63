#include "modules/login/LoginFactory.h"

#include "client.h"
#include "modules/login/view/LoginView.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/draw/pictures.h"

bool LoginFactory::onLoginView() { return SceneManager::getCurrentSceneName() == "LoginView" && SceneManager::isLoadFinish(); }

void LoginFactory::showLoginView()
{
    if (onLoginView()) return;
    // The large ones are read side by side while the view is built.
    for (const char* picture : {"beijing", "qianjing", "loading_dh/loading_dh", "loading_dh_lizi/loading_dh_lizi"})
        stage::App::get().pictures().load(std::string("images/login/") + picture + ".png", [](const auto&...) {});
    SceneManager::showUiScene(std::make_shared<LoginView>(Client::loginComplete));
}
