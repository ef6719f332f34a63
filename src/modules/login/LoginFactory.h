#pragma once
#include <functional>
#include <memory>

#include "modules/login/controller/LoginController.h"
#include "modules/login/model/LoginModel.h"

class View;

struct LoginFactory {
    static LoginModel& getLoginModel() { return LoginModel::getInstance(); }
    static LoginControler& getLoginControler() { return LoginControler::getInstance(); }
    /// The one login view, for as long as it is shown; then a new one.
    static std::shared_ptr<View> getLoginViewInstance(std::function<void()> onLoginComplete);
    /// It takes the place of the current view; open windows stay.
    static void showLoginView();
};
