#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include "stage/log.h"
#include "stage/native/desktop.h"

using namespace stage;
using testing::ElementsAre;

namespace {

struct NativeTest : testing::Test {
    MainQueue queue;
    int quits = 0;
    DesktopNative native{queue, [this] { ++quits; }};
    std::vector<std::string> heard;
};

}  // namespace

TEST_F(NativeTest, TheHostEndsHoweverItIsAsked)
{
    native.host().restartGame();
    EXPECT_TRUE(native.android().callStaticMethod(AndroidCalls::hostActivity, "preExit", {}, "()V"));
    EXPECT_TRUE(native.ios().callStaticMethod("AppController", "closeGame").worked);
    EXPECT_EQ(quits, 3);
    EXPECT_FALSE(native.ios().callStaticMethod("AppController", "noSuchMethod").worked);
    native.android().callStaticMethod("com.lumenfort.sdk.SdkFacade", "callFromScript", {"{}"}, "(Ljava/lang/String;)V");
    EXPECT_EQ(native.androidCalls.calls.back(),
        (DesktopAndroidCalls::Call{"com.lumenfort.sdk.SdkFacade", "callFromScript", {"{}"}, "(Ljava/lang/String;)V"}));
    EXPECT_EQ(quits, 3);
}

TEST_F(NativeTest, CallsInComeInOrderAndBrokenOnesAreDroppedUnread)
{
    std::string logged;
    setLogSink([&](std::string_view line) { logged += line; });
    CallsIn& in = native.callsIn();
    in.handlers.androidCallback = [&](const Json& callback) { heard.push_back(callback.at("action")); };
    in.handlers.keyDown = [&](int code) { heard.push_back(std::to_string(code)); };
    in.handlers.iosLogin = [&](const std::string& result) { heard.push_back(result); };
    in.android_sdk_native2script(R"({"action": "loginCallback"})");
    in.android_sdk_native2script(R"({"token": "secret)");
    in.onJavaKeyDown("4");
    in.onJavaKeyDown("4x");
    in.onJavaKeyDown(82);
    in.scriptLogOutCallFunc();  // nobody listens
    in.scriptTokenCheckCallFunc("sid,uid");
    EXPECT_THAT(heard, ElementsAre());
    queue.deliver();
    setLogSink({});
    EXPECT_THAT(heard, ElementsAre("loginCallback", "4", "82", "sid,uid"));
    EXPECT_NE(logged, "");
    EXPECT_EQ(logged.find("secret"), std::string::npos);
}

TEST_F(NativeTest, AReceiptComesAgainUntilItIsFinished)
{
    native.callsIn().handlers.receipt = [&](const std::string& receipt) { heard.push_back(receipt); };
    native.purchases().setFailureHandler([&](bool cancelled) { heard.push_back(cancelled ? "cancelled" : "failed"); });
    native.iapHelper.complete("first");
    native.iapHelper.complete("second");
    native.iapHelper.fail(true);
    queue.deliver();
    native.purchases().finishTransaction("first");
    native.purchases().restoreCompletedTransactions();
    queue.deliver();
    EXPECT_THAT(heard, ElementsAre("first", "second", "cancelled", "second"));
}
