// The native side of a machine that has none: it remembers what it was asked, and a test or a menu gives the answers.
#pragma once
#include <set>
#include <utility>
#include <vector>

#include "stage/native/native.h"

namespace stage {

class DesktopHost : public HostApp {
public:
    explicit DesktopHost(std::function<void()> quit) : quit_(std::move(quit)) {}
    void closeGame() override { quit_(); }
    void restartGame() override { quit_(); }
    void preExit() override { quit_(); }

private:
    std::function<void()> quit_;
};

class DesktopAndroidCalls : public AndroidCalls {
public:
    explicit DesktopAndroidCalls(HostApp& host) : host_(host) {}
    bool callStaticMethod(
        const std::string& classPath, const std::string& method, const std::vector<Json>& values, const std::string& signature) override;

    struct Call {
        std::string classPath, method;
        std::vector<Json> values;
        std::string signature;
        bool operator==(const Call&) const = default;
    };
    std::vector<Call> calls;

private:
    HostApp& host_;
};

class DesktopIosCalls : public IosCalls {
public:
    explicit DesktopIosCalls(HostApp& host) : host_(host) {}
    Result callStaticMethod(const std::string& className, const std::string& method, const Json& record = nullptr) override;

    struct Call {
        std::string className, method;
        Json record;
        bool operator==(const Call&) const = default;
    };
    std::vector<Call> calls;

private:
    HostApp& host_;
};

class DesktopUserPlugin : public UserPlugin {
public:
    explicit DesktopUserPlugin(MainQueue& queue) : queue_(queue) {}
    void setListener(Listener listener) override { listener_ = std::move(listener); }
    void setDebugMode(bool on) override { debugMode = on; }
    bool isLogined() const override { return logined; }
    void login() override { calls.emplace_back("login", std::nullopt); }
    bool isFunctionSupported(const std::string& name) const override { return supported.contains(name); }
    void callFunction(const std::string& name, std::optional<int> value = {}) override { calls.emplace_back(name, value); }

    void answer(UserResult code, const std::string& text = "");

    std::set<std::string> supported;
    std::vector<std::pair<std::string, std::optional<int>>> calls;
    bool logined = false, debugMode = false;

private:
    MainQueue& queue_;
    Listener listener_;
};

class DesktopPayPlugin : public PayPlugin {
public:
    explicit DesktopPayPlugin(MainQueue& queue) : queue_(queue) {}
    void setListener(Listener listener) override { listener_ = std::move(listener); }
    void payForProduct(const Json& information) override { payments.push_back(information); }
    void resetPayState() override { ++resets; }

    void answer(PayResult code, const std::string& text = "");

    std::vector<Json> payments;
    int resets = 0;

private:
    MainQueue& queue_;
    Listener listener_;
};

class DesktopAggregationSdk : public AggregationSdk {
public:
    explicit DesktopAggregationSdk(MainQueue& queue) : user(queue), pay(queue) {}
    void init(const std::string& appKey, const std::string& appSecret, const std::string& privateKey, const std::string& loginCheckAddress) override;
    void loadAllPlugins() override { loaded = true; }
    void unloadAllPlugins() override { loaded = false; }
    UserPlugin* userPlugin() override { return loaded ? &user : nullptr; }
    std::map<std::string, PayPlugin*> payPlugins() override;
    std::string channelId() const override { return channel; }
    std::string customParameter() const override { return custom; }

    DesktopUserPlugin user;
    DesktopPayPlugin pay;
    std::vector<std::string> settings;  // as given at the start
    std::string channel = "000000", custom;
    bool loaded = false;
};

class DesktopIAPHelper : public RageIAPHelper {
public:
    DesktopIAPHelper(MainQueue& queue, CallsIn& callsIn) : queue_(queue), callsIn_(callsIn) {}
    void buyFromScript(const Json& order) override
    {
        orders.push_back(order);
        if (ordered) ordered(order);
    }
    void restoreCompletedTransactions() override;
    void finishTransaction(const std::string& receipt) override { std::erase(open, receipt); }
    void setFailureHandler(FailureHandler handler) override { failed_ = std::move(handler); }

    void complete(const std::string& receipt);
    void fail(bool cancelled);

    std::function<void(const Json& order)> ordered;  // whoever decides: see devices.cpp
    std::vector<Json> orders;
    std::vector<std::string> open;  // receipts of purchases that nobody has finished

private:
    MainQueue& queue_;
    CallsIn& callsIn_;
    FailureHandler failed_;
};

struct DesktopNative : Native {
    /// `quit` ends the frame loop.
    DesktopNative(MainQueue& queue, std::function<void()> quit)
        : hostApp(std::move(quit)), androidCalls(hostApp), iosCalls(hostApp), in(queue), aggregationSdk(queue), iapHelper(queue, in)
    {
    }
    HostApp& host() override { return hostApp; }
    AndroidCalls& android() override { return androidCalls; }
    IosCalls& ios() override { return iosCalls; }
    CallsIn& callsIn() override { return in; }
    AggregationSdk& aggregation() override { return aggregationSdk; }
    RageIAPHelper& purchases() override { return iapHelper; }

    DesktopHost hostApp;
    DesktopAndroidCalls androidCalls;
    DesktopIosCalls iosCalls;
    CallsIn in;
    DesktopAggregationSdk aggregationSdk;
    DesktopIAPHelper iapHelper;
};

}  // namespace stage
