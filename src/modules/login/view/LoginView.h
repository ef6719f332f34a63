// The first screen: the account, the server and the way into the game, before a lake by night.
#pragma once
#include "modules/login/view/LoginCreatePlayer.h"
#include "modules/login/view/LoginRegisterView.h"
#include "modules/login/view/LoginServerListView.h"
#include "scenes/View.h"

class LoginView : public View {
public:
    explicit LoginView(std::function<void()> onLoginComplete);

private:
    void onEnter() override;
    void buildBackground();
    void showVersion();
    void showAccount(const std::string& name);
    void showChoice();
    void showRolePage(bool show);
    void start();
    /// Nothing can be done without servers: a tap asks for them, and is carried out when they have come.
    void onTapWithServers(std::string_view button, std::function<void()> handler);

    std::shared_ptr<stage::Image> people_;  // before the lake
    LoginRegisterView account_;
    LoginServerListView servers_;
    LoginCreatePlayer role_;
    std::function<void()> wanted_;  // by a tap that came before the servers
};
