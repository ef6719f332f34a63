#pragma once
#include "modules/login/controller/LoginController.h"
#include "modules/login/model/LoginModel.h"

struct LoginFactory {
    static LoginModel& getLoginModel() { return LoginModel::getInstance(); }
    static LoginControler& getLoginControler() { return LoginControler::getInstance(); }
    /// No longer once the game is on its way, though nothing else can be seen yet.
    static bool onLoginView();
    /// It takes the place of the current view; open windows stay.
    static void showLoginView();
};
