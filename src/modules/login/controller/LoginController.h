#pragma once
#include <string>

#include "libs/Singleton.h"
#include "stage/events.h"

class LoginControler : public Singleton<LoginControler> {
public:
    /// Begins the link to the chosen server, and enters the game with the token held.
    void startLink();

private:
    static void linkClosed(const std::string& reason);

    stage::NamedEvents::Handle closeListener_ = 0;
};

/// The gateway has told whether it knows the server. Enters the game, or enters it again after a lost connection.
void kt9ReadyCallback(bool found, bool isRelogin = false);
