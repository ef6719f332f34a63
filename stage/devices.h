// What the app has besides its picture: each with a silent twin where the machine lacks it, and each exchangeable by a test.
#pragma once
#include <memory>

#include "stage/files/credentials.h"
#include "stage/files/preferences.h"
#include "stage/native/native.h"
#include "stage/net/game_socket.h"
#include "stage/net/http.h"
#include "stage/sound/sound.h"

namespace stage {

class App;

struct Devices {
    std::unique_ptr<Preferences> preferences;
    std::unique_ptr<Credentials> credentials;
    std::unique_ptr<Http> http;
    std::unique_ptr<GameSocket> socket;
    std::unique_ptr<Sound> sound;
    std::unique_ptr<Native> native;

    void poll();  // once a frame: news from outside
    void sleep(bool asleep);
};

std::unique_ptr<Devices> openDevices(App& app);

}  // namespace stage
