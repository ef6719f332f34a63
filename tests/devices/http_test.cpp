#include <gmock/gmock.h>
#include <httplib.h>
#include <nlohmann/json.hpp>
#include <thread>

#include "stage/net/http.h"
#include "tests/devices/wait.h"

using namespace stage;

namespace {

struct HttpTest : testing::Test {
    HttpTest()
    {
        server.Get("/echo", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content(writeJson({{"name", request.get_param_value("name")}, {"a&b", request.get_param_value("a&b")}}), "text/json");
        });
        server.Post("/form",
            [](const httplib::Request& request, httplib::Response& response) { response.set_content(writeJson({request.body}), "text/json"); });
        server.Get("/refused", [](const httplib::Request&, httplib::Response& response) {
            response.status = 503;
            response.set_content(R"({"code": 7})", "text/json");
        });
        server.Get("/page", [](const httplib::Request&, httplib::Response& response) { response.set_content("<html>", "text/html"); });
        server.Get("/long",
            [](const httplib::Request&, httplib::Response& response) { response.set_content(std::string(5 << 20, ' ') + "[]", "text/json"); });
        server.Get("/slow", [this](const httplib::Request&, httplib::Response& response) {
            waitUntil([] {}, [&] { return ending.load(); });
            response.set_content("[]", "text/json");
        });
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        waitUntil([] {}, [this] { return server.is_running(); });
    }
    ~HttpTest() override
    {
        ending = true;
        http.reset();
        server.stop();
        thread.join();
    }

    std::string at(const std::string& path, const std::string& host = "127.0.0.1") const
    {
        return "http://" + host + ":" + std::to_string(port) + path;
    }

    JsonAnswer get(const std::string& address, Fields query = {})
    {
        std::optional<JsonAnswer> got;
        http->get(address, std::move(query), [&](const JsonAnswer& answer) { got = answer; });
        EXPECT_FALSE(got) << "answered inside the call";
        EXPECT_TRUE(waitUntil([&] { queue.deliver(); }, [&] { return got.has_value(); }));
        return got.value_or(JsonAnswer{});
    }

    httplib::Server server;
    int port = 0;
    std::atomic<bool> ending = false;
    std::thread thread;
    MainQueue queue;
    std::unique_ptr<Http> http = makeHttp(queue, {{"127.0.0.1"}});
};

}  // namespace

TEST_F(HttpTest, EncodesWhatItSends)
{
    const Json echo = get(at("/echo"), {{"name", "宋江 & co=100%"}, {"a&b", "+"}}).json;
    EXPECT_EQ(echo, Json({{"name", "宋江 & co=100%"}, {"a&b", "+"}}));

    Json form;
    http->post(at("/form"), {{"token", "a b&c"}, {"token", ""}}, [&](const JsonAnswer& answer) { form = answer.json; });
    EXPECT_TRUE(waitUntil([&] { queue.deliver(); }, [&] { return !form.is_null(); }));
    EXPECT_EQ(form, Json({"token=a%20b%26c&token="}));
}

TEST_F(HttpTest, TellsFailuresApart)
{
    const JsonAnswer refused = get(at("/refused"));
    EXPECT_EQ(refused.error, HttpError::status);
    EXPECT_EQ(refused.status, 503);
    EXPECT_EQ(refused.json, Json({{"code", 7}}));

    EXPECT_EQ(get(at("/page")).error, HttpError::unreadable);
    EXPECT_EQ(get(at("/long")).error, HttpError::unreadable);
    EXPECT_EQ(get("http://127.0.0.1:1/").error, HttpError::noConnection);
    EXPECT_EQ(get("not an address").error, HttpError::noConnection);
    EXPECT_EQ(get(at("/echo", "localhost")).error, HttpError::noConnection) << "plain requests are for named hosts only";

    HttpRequest slow;
    slow.address = at("/slow");
    slow.timeLimit = std::chrono::seconds(1);
    std::optional<HttpError> error;
    http->send(slow, [&](const HttpAnswer& answer) { error = answer.error; });
    EXPECT_TRUE(waitUntil([&] { queue.deliver(); }, [&] { return error.has_value(); }));
    EXPECT_EQ(error, HttpError::timeout);
}

TEST_F(HttpTest, DropsTheAnswerOfAnOwnerThatIsGone)
{
    int answers = 0;
    Lifetime window;
    http->get(
        at("/echo"), {}, [&](const JsonAnswer&) { answers += 100; }, window);
    http->get(
        at("/slow"), {}, [&](const JsonAnswer&) { answers += 100; }, window);
    http->get(at("/echo"), {}, [&](const JsonAnswer&) { ++answers; });
    window.end();
    EXPECT_TRUE(waitUntil([&] { queue.deliver(); }, [&] { return answers > 0; }));
    get(at("/echo"));
    EXPECT_EQ(answers, 1);
}

TEST(ScriptedHttpTest, AnswersThroughTheQueue)
{
    MainQueue queue;
    ScriptedHttp http(queue, [](const HttpRequest& request) { return HttpAnswer{HttpError::none, 200, "[\"" + request.address + "\"]"}; });
    Json answered;
    http.get("https://service/list", {{"id", "1"}}, [&](const JsonAnswer& answer) { answered = answer.json; });
    EXPECT_TRUE(answered.is_null());
    queue.deliver();
    EXPECT_EQ(answered, Json({"https://service/list"}));
    EXPECT_EQ(http.requests.at(0).query, Fields({{"id", "1"}}));
}
