#include "stage/native/desktop.h"

#include <nlohmann/json.hpp>

namespace stage {
namespace {

/// The host's own methods do on a desktop what their names say, whichever way they are called.
bool callHost(HostApp& host, const std::string& method)
{
    if (method == "closeGame") return host.closeGame(), true;
    if (method == "restartGame") return host.restartGame(), true;
    if (method == "preExit") return host.preExit(), true;
    return false;
}

}  // namespace

bool DesktopAndroidCalls::callStaticMethod(
    const std::string& classPath, const std::string& method, const std::vector<Json>& values, const std::string& signature)
{
    calls.push_back({classPath, method, values, signature});
    return classPath != hostActivity || callHost(host_, method);
}

IosCalls::Result DesktopIosCalls::callStaticMethod(const std::string& className, const std::string& method, const Json& record)
{
    calls.push_back({className, method, record});
    return {className != "AppController" || callHost(host_, method), nullptr};
}

void DesktopUserPlugin::answer(UserResult code, const std::string& text)
{
    if (code == UserResult::loginSuccess) logined = true;
    if (code == UserResult::logoutSuccess) logined = false;
    queue_.post([call = listener_, code, text] {
        if (call) call(code, text);
    });
}

void DesktopPayPlugin::answer(PayResult code, const std::string& text)
{
    queue_.post([call = listener_, code, text] {
        if (call) call(code, text);
    });
}

void DesktopAggregationSdk::init(
    const std::string& appKey, const std::string& appSecret, const std::string& privateKey, const std::string& loginCheckAddress)
{
    settings = {appKey, appSecret, privateKey, loginCheckAddress};
}

std::map<std::string, PayPlugin*> DesktopAggregationSdk::payPlugins()
{
    if (!loaded) return {};
    return {{"pay", &pay}};
}

void DesktopIAPHelper::restoreCompletedTransactions()
{
    for (const std::string& receipt : open) callsIn_.appStroeVerification(receipt);
}

void DesktopIAPHelper::complete(const std::string& receipt)
{
    open.push_back(receipt);
    callsIn_.appStroeVerification(receipt);
}

void DesktopIAPHelper::fail(bool cancelled)
{
    queue_.post([call = failed_, cancelled] {
        if (call) call(cancelled);
    });
}

}  // namespace stage
