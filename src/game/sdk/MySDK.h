// The channel that the app came from: its login, tool bar and payments. Without a channel nothing here does anything.
#pragma once
#include <string>

#include "libs/Singleton.h"

class ChannelSdk;

class MySDK : public Singleton<MySDK> {
public:
    MySDK();

    /// Sent over the app's events when the account service has accepted a channel's login.
    static constexpr const char* LOGIN_SDK_SUCESS = "LOGIN_SDK_SUCESS";

    static void initSDK();
    static void close();

    static bool isLogined();
    static void showLoginUI();
    static void logout();
    static void accountSwitch();
    static void realNameRegister();
    static void enterPlatform();
    static void submitPlayer();
    static void showToolBar();
    static void hideToolBar();
    static void exit();
    static void closeGame();

    /// Orders goods of so many yuan, and opens the channel's payment.
    static void showPaymentUI(int rmb, const std::string& theThirdGoodsId = {});

    static bool isPlatform(const std::string& id) { return getInstance().platform_ == id; }
    static const std::string& platform() { return getInstance().platform_; }

    /// The account service has accepted the login: the player may enter the game.
    static void accept(const std::string& accountName, const std::string& token);
    /// The login of an iOS channel: its values, with commas between.
    static void checkToken(const std::string& login);

    /// The player has left the channel's account at least once in this run.
    static void setIsLogOut() { getInstance().isLogOut_ = true; }
    static bool getIsLogOut() { return exists() && getInstance().isLogOut_; }

    /// Back to the login view, through the loading screen.
    static void openLoginUI();
    static void backTest();         // a moment later
    static void logOutToLoginUI();  // but not out of a battle

private:
    static ChannelSdk& sdk();

    std::string platform_;
    bool toolBarIsShow_ = false, isLogOut_ = false;
};
