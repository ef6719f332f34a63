// One SDK in front of many app stores: it loads the plug-ins of the store that the package was built for.
#pragma once
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>

#include "stage/files/json.h"

namespace stage {

enum class UserResult {
    loginSuccess,  // with the account service's answer as text
    loginFail,
    loginCancel,
    loginNetworkError,
    logoutSuccess,
    accountSwitchSuccess,
    exitPage,  // the player confirmed it
    platformEvent,
};

enum class PayResult { success, cancel, fail, networkError, incompleteInformation, stillPaying };

class UserPlugin {
public:
    virtual ~UserPlugin() = default;
    using Listener = std::function<void(UserResult code, const std::string& text)>;
    virtual void setListener(Listener listener) = 0;
    virtual void setDebugMode(bool on) = 0;  // its output holds login data: in the test environment only
    virtual bool isLogined() const = 0;
    virtual void login() = 0;

    /// What only some stores have: "showToolBar" (with its place), "hideToolBar", "enterPlatform", "realNameRegister",
    /// "accountSwitch", "logout", "exit".
    virtual bool isFunctionSupported(const std::string& name) const = 0;
    virtual void callFunction(const std::string& name, std::optional<int> value = {}) = 0;
};

class PayPlugin {
public:
    virtual ~PayPlugin() = default;
    using Listener = std::function<void(PayResult code, const std::string& text)>;
    virtual void setListener(Listener listener) = 0;
    virtual void payForProduct(const Json& information) = 0;
    virtual void resetPayState() = 0;  // after `stillPaying`
};

class AggregationSdk {
public:
    virtual ~AggregationSdk() = default;
    virtual void init(
        const std::string& appKey, const std::string& appSecret, const std::string& privateKey, const std::string& loginCheckAddress) = 0;
    virtual void loadAllPlugins() = 0;
    virtual void unloadAllPlugins() = 0;

    /// Null, or empty, while no plug-ins are loaded.
    virtual UserPlugin* userPlugin() = 0;
    virtual std::map<std::string, PayPlugin*> payPlugins() = 0;

    virtual std::string channelId() const = 0;  // six digits
    virtual std::string customParameter() const = 0;
};

}  // namespace stage
