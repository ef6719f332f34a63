#pragma once
#include <nlohmann/json.hpp>

#include "stage/files/json.h"

/// What the client asks of the SDK of the channel that its package was made for. Where a channel lacks something, nothing happens.
class ChannelSdk {
public:
    virtual ~ChannelSdk() = default;
    virtual void init() {}
    virtual bool isLogined() const { return false; }
    virtual void showLoginUI() {}
    virtual void logout() {}
    virtual void accountSwitch() {}
    virtual void enterPlatform() {}  // the channel's page of the account
    virtual void realNameRegister() {}
    virtual void submitPlayer() {}
    virtual void showPayment(stage::Json /*payment*/) {}  // `orderId`, `serverId`, `money` in yuan, `goodsId`
    virtual void showToolBar() {}
    virtual void hideToolBar() {}
    virtual void exit() {}  // the back key asks the player
    virtual void close() {}
    virtual void closeGame() {}
};
