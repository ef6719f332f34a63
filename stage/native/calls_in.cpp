#include "stage/native/calls_in.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "stage/log.h"

namespace stage {
namespace {

/// A copy: a handler may be replaced while it runs.
template <class... Args> void hear(std::function<void(Args...)> handler, std::type_identity_t<Args>... args)
{
    if (handler) handler(args...);
}

}  // namespace

void CallsIn::android_sdk_native2script(std::string jsonText)
{
    queue_.post([this, jsonText = std::move(jsonText)] {
        const auto callback = parseJson(jsonText);
        if (callback && callback->is_object()) hear(handlers.androidCallback, *callback);
        else log("native side: a callback that is not JSON was dropped");
    });
}

void CallsIn::onJavaKeyDown(int keyCode)
{
    queue_.post([this, keyCode] { hear(handlers.keyDown, keyCode); });
}

void CallsIn::onJavaKeyDown(const std::string& keyCode)
{
    int number = 0;
    const char* end = keyCode.data() + keyCode.size();
    if (const auto read = std::from_chars(keyCode.data(), end, number); read.ec == std::errc() && read.ptr == end) onJavaKeyDown(number);
}

void CallsIn::scriptTokenCheckCallFunc(std::string result)
{
    queue_.post([this, result = std::move(result)] { hear(handlers.iosLogin, result); });
}

void CallsIn::scriptLogOutCallFunc()
{
    queue_.post([this] { hear(handlers.iosLogout); });
}

void CallsIn::appStroeVerification(std::string receipt)
{
    queue_.post([this, receipt = std::move(receipt)] { hear(handlers.receipt, receipt); });
}

}  // namespace stage
