// Who signs in, and where.
#pragma once
#include <string>
#include <utility>
#include <vector>

#include "libs/Singleton.h"
#include "modules/login/model/ServerData.h"

class LoginModel : public Singleton<LoginModel> {
public:
    LoginModel();

    // Sent over the app's events.
    static constexpr const char* LOGIN_SERVER_SELECT_EVENT = "LOGIN_SERVER_SELECT_EVENT";  // or the account has changed
    static constexpr const char* LOGIN_CREATE_PLAYER = "LOGIN_CREATE_PLAYER";
    static constexpr const char* LOGIN_LOGIN_SUCCESS = "LOGIN_LOGIN_SUCCESS";

    /// Sorts the list, and chooses the server of the last time or the one to begin on.
    void setServerList(std::vector<ServerData> servers);
    const std::vector<ServerData>& getServerList() const { return servers_; }
    void setCurrentServerData(const ServerData& server);
    const ServerData& getCurrentServerData() const { return server_; }

    // Stored only once they have led into the game.
    void setPlayerName(const std::string& name) { name_ = name; }
    const std::string& getPlayerName() const { return name_; }
    void setPlayerPassworld(const std::string& password) { password_ = password; }
    const std::string& getPlayerPassworld() const { return password_; }

    /// The account's, as the account service gave it; empty before.
    void setToken(const std::string& token) { token_ = token; }
    const std::string& getToken() const { return token_; }

    void loginSuccess();
    void createPlayer();  // the account has no role on the server

    /// Empty for a server that is neither hot nor new.
    static std::string getServerStateIcon(const ServerData& server);
    /// As it is, and pressed.
    static std::pair<std::string, std::string> getServerBtnStateIcon(std::optional<bool> hot);

private:
    std::vector<ServerData> servers_;
    ServerData server_;
    std::string name_, password_, token_;
};
