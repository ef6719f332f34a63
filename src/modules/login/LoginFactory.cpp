#include "modules/login/LoginFactory.h"

#include "client.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

class LoginView : public View {
public:
    LoginView() : View("LoginView")
    {
        loadLayout("publish/login.json");
        listen(LoginModel::LOGIN_LOGIN_SUCCESS, Client::loginComplete);
    }
};

}  // namespace

void LoginFactory::showLoginView() { SceneManager::showUiScene(std::make_shared<LoginView>()); }
