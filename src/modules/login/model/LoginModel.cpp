#include "modules/login/model/LoginModel.h"

#include "stage/app.h"

void LoginModel::setCurrentServerData(const ServerData& server)
{
    server_ = server;
    stage::App::get().events().send(LOGIN_SERVER_SELECT_EVENT);
}

void LoginModel::loginSuccess() { stage::App::get().events().send(LOGIN_LOGIN_SUCCESS); }
void LoginModel::createPlayer() { stage::App::get().events().send(LOGIN_CREATE_PLAYER); }
