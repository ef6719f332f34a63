#pragma once
#include <string>
#include <vector>

#include "game/sdk/ChannelSdk.h"
#include "libs/Singleton.h"
#include "protocol/id.h"

struct ChannelField;

/// The channels of Android that the app reaches one by one. `channels.cpp` tells how they differ.
class AndroidSdk : public ChannelSdk, public Singleton<AndroidSdk> {
public:
    void init() override;
    bool isLogined() const override { return logined_; }
    void showLoginUI() override { send("showLogin"); }
    void logout() override { send("logout"); }
    void accountSwitch() override { send("accountSwitch"); }
    void enterPlatform() override;
    void submitPlayer() override;
    void showPayment(stage::Json payment) override;
    void showToolBar() override { send("showToolbar"); }
    void hideToolBar() override { send("hideToolbar"); }

    /// One of the host activity's own methods.
    static void callHost(const std::string& method);

private:
    static void send(const std::string& action, const stage::Json& params = nullptr);
    stage::Json addFields(const std::vector<ChannelField>& fields, stage::Json record) const;
    void hear(const stage::Json& callback);
    void checkLogin(const stage::Json& callback);

    bool logined_ = false;
    protocol::Id qhUserId_;
};
