// What the native side tells the client, whenever it likes and on any thread. The client hears it on the main thread.
#pragma once
#include <functional>
#include <nlohmann/json.hpp>
#include <string>

#include "stage/files/json.h"
#include "stage/main_queue.h"

namespace stage {

/// None of these texts is ever logged: they hold logins, tokens and receipts.
class CallsIn {
public:
    explicit CallsIn(MainQueue& queue) : queue_(queue) {}

    /// Set by the client; an empty one lets the call pass unheard.
    struct Handlers {
        std::function<void(const Json& callback)> androidCallback;
        std::function<void(int keyCode)> keyDown;
        std::function<void(const std::string& result)> iosLogin;
        std::function<void()> iosLogout;
        std::function<void(const std::string& receipt)> receipt;
    } handlers;

    void android_sdk_native2script(std::string jsonText);
    void onJavaKeyDown(int keyCode);
    void onJavaKeyDown(const std::string& keyCode);
    void scriptTokenCheckCallFunc(std::string result);
    void scriptLogOutCallFunc();
    void appStroeVerification(std::string receipt);

private:
    MainQueue& queue_;
};

}  // namespace stage
