// Brings the resources up to date behind the loading screen, before the login. What was installed counts from the next start on, so
// the player is asked for one.
#pragma once
#include <functional>
#include <optional>

#include "libs/Singleton.h"
#include "stage/update/update_manager.h"

class patchUpdate : public Singleton<patchUpdate> {
public:
    /// Once in a run. `updateCallback` is called when nothing had to be installed.
    void start(std::function<void()> updateCallback);

private:
    void update();
    void hear(const stage::UpdateEvent& event);
    void showProgress(const stage::UpdateEvent& event);
    void askForRetry(const std::string& reason);
    void end();

    std::function<void()> updateCallback_;
    std::optional<stage::UpdateManager> manager_;
    bool hadPacket_ = false;
};
