#pragma once
#include <memory>
#include <string>

#include "libs/Singleton.h"
#include "stage/events.h"
#include "stage/net/http.h"

/// From the list of servers to the moment at which the game server lets the player in. What comes of it is told by LoginModel.
class LoginControler : public Singleton<LoginControler> {
public:
    void getServerList(bool awaited = false);  // by a tap: then under the veil
    void login(const std::string& name, const std::string& password);
    void register_(const std::string& name, const std::string& password);  // also logs in
    /// With the token that is there already: of a channel, or of the last login.
    void enterGame();
    /// The game server has let the player in, or refused him.
    void answered() { veil_.reset(); }

private:
    void signIn(const std::string& path, const std::string& name, const std::string& password, stage::Fields more = {});
    void startLink();
    void linkClosed(const std::string& reason);

    stage::NamedEvents::Handle closeListener_ = 0;
    bool listUnderWay_ = false;
    std::shared_ptr<void> listVeil_;
    std::shared_ptr<void> veil_;  // from the tap to the answer
};

/// The gateway has told whether it knows the server. Enters the game, or enters it again after a lost connection.
void kt9ReadyCallback(bool found, bool isRelogin = false);
