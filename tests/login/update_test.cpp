#include <gmock/gmock.h>
#include <httplib.h>
#include <thread>

#include "client.h"
#include "conf.h"
#include "game/base/GameSystem.h"
#include "modules/splitPacket/splitPacket.h"
#include "scenes/LoadingScene.h"
#include "stage/devices.h"
#include "stage/files/files.h"
#include "stage/native/desktop.h"
#include "stage/update/manifest.h"
#include "stage/widgets/progress_bar.h"
#include "test_app.h"

using testing::HasSubstr;

namespace {

/// Serves files by their names.
struct UpdateServer {
    UpdateServer()
    {
        http.Get("/(.+)", [this](const httplib::Request& request, httplib::Response& response) {
            const auto found = files.find(request.matches[1]);
            if (found == files.end()) response.status = 404;
            else response.set_content(found->second, "application/octet-stream");
        });
        port = http.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { http.listen_after_bind(); });
        while (!http.is_running()) std::this_thread::yield();
    }
    ~UpdateServer()
    {
        http.stop();
        thread.join();
    }

    /// What an app brings that is to be updated from here.
    std::string shipped() const { return stage::writeJson(stage::jsonOf({"1.0", address(), {}})); }
    void publish(const std::string& manifestName, const std::map<std::string, std::string>& contents)
    {
        stage::Manifest manifest{"1.2", address(), {}};
        for (const auto& [path, content] : contents) {
            manifest.files[path] = {content.size(), stage::sha256(content)};
            files[stage::sha256(content)] = content;
        }
        files[manifestName] = stage::writeJson(stage::jsonOf(manifest));
        files["version.manifest"] = R"({"version": "1.2"})";
    }
    std::string address() const { return "http://127.0.0.1:" + std::to_string(port); }

    httplib::Server http;
    std::map<std::string, std::string> files;
    int port = 0;
    std::thread thread;
};

/// The client of a phone.
struct UpdateTest : testing::Test {
    UpdateTest() : app({}, {{"patch/project.manifest", server.shipped()}, {"packet/packetProject.manifest", server.shipped()}})
    {
        GameSystem::pretend("android");
    }
    ~UpdateTest() override { GameSystem::pretend(stage::platformName()); }

    std::vector<std::string> nativeCalls()
    {
        std::vector<std::string> methods;
        for (const auto& call : static_cast<stage::DesktopNative&>(*app.app().devices().native).androidCalls.calls) methods.push_back(call.method);
        return methods;
    }
    UpdateServer server;
    TestApp app;
};

TEST_F(UpdateTest, nothingNewLeadsToTheLogin)
{
    server.files["version.manifest"] = R"({"version": "1.0"})";
    app.start();
    app.wait("LoadingScene");
    app.wait("LoginView");
    EXPECT_EQ(conf::getCurrent().version, "1.1.0");
}

TEST_F(UpdateTest, aDamagedFileIsFetchedAgainAndTheAppStartsAnew)
{
    server.publish("project.manifest", {{"res/publish/a.json", "[1]"}, {"res/publish/b.json", "[2]"}});
    const std::string good = std::exchange(server.files[stage::sha256("[2]")], "[3]");
    app.start();
    app.wait("CommonHintWindow");
    app.show("update-damaged");
    EXPECT_THAT(app.textOf("CommonHintWindow"), HasSubstr("检查资源失败，请重试"));
    EXPECT_FALSE(app.app().files().readSaved("version.manifest"));

    server.files[stage::sha256("[2]")] = good;
    app.tap("Button_QueDing");
    ASSERT_TRUE(app.until([&] { return app.look("CommonHintWindow") && app.textOf("CommonHintWindow").find("重新启动") != std::string::npos; }));
    app.show("update-done");
    EXPECT_TRUE(app.app().files().readSaved("version.manifest"));
    app.app().touches().begin(*app.app().scene(), 1, {5, 5});  // a stray touch is no answer
    app.app().touches().end(1, {5, 5});
    app.step(0.1);
    app.tap("Button_QueDing");
    EXPECT_THAT(nativeCalls(), testing::Contains("restartGame"));
    app.step(2);
    EXPECT_FALSE(app.look("LoginView"));
}

TEST_F(UpdateTest, aStartThatEndsWithoutTheUpdateServerLeavesTheUpdate)
{
    server.publish("project.manifest", {{"res/publish/a.json", "[1]"}});
    app.start();
    app.wait("CommonHintWindow");
    server.files.clear();
    for (int start = 0; start < 2; ++start) {
        app.restart();
        app.wait("CommonHintWindow");
        EXPECT_EQ(app.app().files().read("publish/a.json"), "[1]");
    }
}

TEST_F(UpdateTest, tooLittleSpaceIsTold)
{
    stage::Manifest huge{"1.2", server.address(), {}};
    for (int i = 0; i < 20'000; ++i) huge.files["res/" + std::to_string(i)] = {256 << 20, stage::sha256(std::to_string(i))};
    server.publish("project.manifest", {});
    server.files["project.manifest"] = stage::writeJson(stage::jsonOf(huge));
    app.start();
    app.wait("CommonHintWindow");
    app.show("update-no-space");
    EXPECT_THAT(app.textOf("CommonHintWindow"), HasSubstr("存储空间不足，请清理后重试"));
}

struct SecondPackTest : UpdateTest {
    void open()
    {
        conf::getCurrent().split = 0;
        app.login("wu");
        app.wait("MainView3");
        splitPacket::offer();
        splitPacket::offer();
        app.wait("splitPacket");
        EXPECT_FALSE(app.look("splitPacket#2"));
    }
    stage::Preferences& preferences() { return *app.app().devices().preferences; }
};

TEST_F(SecondPackTest, theChestsLightUpAndTheRewardComes)
{
    std::map<std::string, std::string> contents;
    for (int i = 0; i < 40; ++i) contents["res/publish/part" + std::to_string(i) + ".json"] = "[" + std::to_string(100 + i) + "]";
    contents["res/settings.json"] = R"({"G_USESDK": true})";
    server.publish("packetProject.manifest", contents);
    const std::string damaged = stage::sha256("[107]");
    const std::string good = std::exchange(server.files[damaged], "[999]");
    open();
    app.show("pack-offered");
    EXPECT_TRUE(app.look("Btn_BaoXiang01")->grey());

    app.tap("Btn_KaiShi");
    app.wait("CommonHintWindow");
    app.show("pack-damaged");
    EXPECT_FALSE(preferences().getFlag("DOWNLOAD_SPILT_PACKET"));
    server.files[damaged] = good;
    app.tap("CommonHintWindow/Button_QueDing");
    app.wait("Panel_LingQu");
    EXPECT_THAT(app.textOf("Panel_LingQu"), HasSubstr("x 300"));
    app.show("pack-reward");
    EXPECT_FALSE(app.look("Btn_BaoXiang03")->grey());
    EXPECT_TRUE(preferences().getFlag("DOWNLOAD_SPILT_PACKET"));
    EXPECT_TRUE(Client::hasUpdateSplitPacket());
    EXPECT_EQ(app.app().files().read("publish/part7.json"), "[107]");
    conf::reset();
    EXPECT_FALSE(conf::G_USESDK());  // settings come with the app alone
    app.tap("Btn_LingQu");
    app.waitGone("splitPacket");
}

TEST_F(SecondPackTest, theRewardWaitsUntilThePlayerCanHaveIt)
{
    server.publish("packetProject.manifest", {{"res/publish/part.json", "[1]"}});
    open();
    app.login("wu");
    app.wait("MainView3");
    EXPECT_FALSE(app.look("splitPacket")) << "it would lie over the login view";

    splitPacket::offer();
    app.server().command("refuse player.downloadFinish 20013 0");  // the pack of heroes is full
    app.tap("Btn_KaiShi");
    app.wait("PackFullTipWindow");
    app.tap("PackFullTipWindow/Btn_GuanBi");
    EXPECT_FALSE(app.look("Panel_LingQu"));
    app.login("wu");
    app.wait("Panel_LingQu");
}

TEST_F(SecondPackTest, itClosesWhereNothingIsToBeHad)
{
    open();
    app.tap("Btn_KaiShi");
    app.wait("CommonHintWindow");  // the server has no manifest
    app.tap("CommonHintWindow/Button_QuXiao");
    app.waitGone("splitPacket");

    server.publish("packetProject.manifest", {{"res/publish/part.json", "[1]"}});
    app.server().command("refuse player.downloadFinish 1");
    splitPacket::offer();
    app.tap("Btn_KaiShi");
    app.waitGone("splitPacket");
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("下载更新包出错了"));
}

}  // namespace

TEST(Updates, ProveThemselvesWithALoadingScreen)
{
    const auto shows = [](const std::map<std::string, std::string>& brought) {
        TestApp app({}, brought);
        Client::prepare();
        return LoadingSceneFactory::canShow();
    };
    EXPECT_TRUE(shows({}));
    for (const char* useless : {"wen", "{}", R"({"screen": "", "has": []})"})
        for (const char* path : {"res/layouts/kit.json", "res/layouts/load.json"}) EXPECT_FALSE(shows({{path, useless}})) << path << ": " << useless;
}
