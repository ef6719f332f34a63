#pragma once
#include <optional>
#include <string>

#include "game/sdk/ChannelSdk.h"
#include "libs/Singleton.h"
#include "stage/native/aggregation_sdk.h"

/// The channel "any": one SDK in front of many stores, loaded with the plug-ins of the store that the package was built for.
class MyAggSDK : public ChannelSdk, public Singleton<MyAggSDK> {
public:
    void init() override;
    bool isLogined() const override;
    void showLoginUI() override;
    void logout() override { call("logout"); }
    void accountSwitch() override { call("accountSwitch"); }
    void enterPlatform() override { call("enterPlatform"); }
    void realNameRegister() override { call("realNameRegister"); }
    void showPayment(stage::Json payment) override;
    void showToolBar() override;
    void hideToolBar() override;
    void exit() override;
    void close() override;

private:
    /// False when the store lacks the function.
    bool call(const std::string& function, std::optional<int> value = {});
    void hear(stage::UserResult result, const std::string& text);
    void loggedIn(const std::string& text);

    std::string channelId_;
    bool toolBarIsShow_ = false;
    std::int64_t exitAsked_ = 0;
};
