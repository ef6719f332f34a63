// Who signs in, and where.
#pragma once
#include <string>

#include "libs/Singleton.h"
#include "modules/login/model/ServerData.h"

class LoginModel : public Singleton<LoginModel> {
public:
    // Sent over the app's events.
    static constexpr const char* LOGIN_SERVER_SELECT_EVENT = "LOGIN_SERVER_SELECT_EVENT";
    static constexpr const char* LOGIN_CREATE_PLAYER = "LOGIN_CREATE_PLAYER";
    static constexpr const char* LOGIN_LOGIN_SUCCESS = "LOGIN_LOGIN_SUCCESS";

    void setCurrentServerData(const ServerData& server);
    const ServerData& getCurrentServerData() const { return server_; }

    /// The account's, as the account service gave it.
    void setToken(const std::string& token) { token_ = token; }
    const std::string& getToken() const { return token_; }

    void loginSuccess();
    void createPlayer();  // the account has no role on the server

private:
    ServerData server_;
    std::string token_;
};
