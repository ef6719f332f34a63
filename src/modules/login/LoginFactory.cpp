#include "modules/login/LoginFactory.h"

#include "client.h"
#include "modules/login/view/LoginView.h"
#include "scenes/SceneManager.h"

std::shared_ptr<View> LoginFactory::getLoginViewInstance(std::function<void()> onLoginComplete)
{
    static stage::Weak<LoginView> one;
    if (auto shown = one.lock()) return shown;
    const auto view = std::make_shared<LoginView>(std::move(onLoginComplete));
    one = view;
    return view;
}

void LoginFactory::showLoginView()
{
    if (SceneManager::getCurrentSceneName() != "LoginView") SceneManager::showUiScene(getLoginViewInstance(Client::loginComplete));
}
