/*
 * Turns the client's requests into names of static methods on the iOS side, and answers
 * isLogined() from a flag that the callbacks keep.
 */
#pragma once
#include <string>

#include "game/sdk/ChannelSdk.h"
#include "libs/Singleton.h"

/// The channels of iOS: the app's view controller drives their SDKs.
class IOSSdk : public ChannelSdk, public Singleton<IOSSdk> {
public:
    void init() override;
    bool isLogined() const override { return isLoginSuc_; }
    void showLoginUI() override { call("showLoginAction"); }
    void logout() override { call("showLogoutAction"); }
    void enterPlatform() override { call("showCenterAction"); }
    void showToolBar() override { call("showToolBar"); }
    void hideToolBar() override { call("hideToolBar"); }
    void showPayment(stage::Json payment) override;
    void closeGame() override;

private:
    static void call(const std::string& method, const stage::Json& record = nullptr);

    // Set when the channel reports a login, before the account service has answered; logout()
    // leaves it alone until the channel's own callback clears it.
    bool isLoginSuc_ = false;
};
