#include <arpa/inet.h>
#include <dlfcn.h>
#include <fcntl.h>
#include <gmock/gmock.h>
#include <ifaddrs.h>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include "stage/net/game_socket.h"
#include "tests/devices/wait.h"

using namespace stage;
using namespace std::chrono_literals;
using testing::ElementsAre;

namespace {

/// The other end of the line, as bytes. It never blocks: the test turns both ends.
class Listener {
public:
    Listener()
    {
        sockaddr_in any{};
        any.sin_family = AF_INET;
        socklen_t size = sizeof any;
        ::bind(listening_, reinterpret_cast<sockaddr*>(&any), size);
        ::listen(listening_, 4);
        ::getsockname(listening_, reinterpret_cast<sockaddr*>(&any), &size);
        ::fcntl(listening_, F_SETFL, O_NONBLOCK);
        port = ntohs(any.sin_port);
    }
    ~Listener()
    {
        hangUp();
        ::close(listening_);
    }
    void step()
    {
        if (const int next = ::accept(listening_, nullptr, nullptr); next >= 0) {
            hangUp();
            line_ = next;
            ::fcntl(line_, F_SETFL, O_NONBLOCK);
            received.clear();
        }
        char bytes[4096];
        for (ssize_t count; line_ >= 0 && (count = ::recv(line_, bytes, sizeof bytes, 0)) > 0;) received.append(bytes, std::size_t(count));
    }
    void send(std::string_view bytes) const { ASSERT_EQ(::send(line_, bytes.data(), bytes.size(), MSG_NOSIGNAL), ssize_t(bytes.size())); }
    void hangUp()
    {
        if (line_ >= 0) ::close(line_);
        line_ = -1;
    }

    int port = 0;
    std::string received;

private:
    int listening_ = ::socket(AF_INET, SOCK_STREAM, 0);
    int line_ = -1;
};

std::string frame(FrameKind kind, std::string_view body = {})
{
    std::string bytes;
    appendFrame(bytes, kind, body);
    return bytes;
}

struct GameSocketTest : testing::Test {
    GameSocketTest() { listen(); }
    void listen()
    {
        for (const GameSocketCode code :
            {GameSocketCode::open, GameSocketCode::message, GameSocketCode::close, GameSocketCode::services, GameSocketCode::leave})
            socket.setHandler(code, [this](const GameSocketEvent& event) {
                std::string line = std::to_string(int(event.code)) + event.text;
                for (const GatewayService& service : event.services) line += " " + std::to_string(service.id);
                events.push_back(line);
            });
    }
    void step()
    {
        socket.poll();
        gateway.step();
    }
    bool waitForEvents(std::size_t count)
    {
        return waitUntil([this] { step(); }, [&] { return events.size() >= count; });
    }
    void connect()
    {
        socket.connect("127.0.0.1", gateway.port);
        ASSERT_TRUE(waitForEvents(1));
        ASSERT_THAT(events, ElementsAre("10001"));
        step();
        events.clear();
    }

    Listener gateway;
    GameSocket socket{{500ms, 100ms, 400ms}};
    std::vector<std::string> events;
};

}  // namespace

/// In place of the system's own: for one name nobody answers.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found)
{
    if (name && std::string_view(name) == "silent.example") return ::sleep(5), EAI_AGAIN;
    static const auto system = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return system(name, service, hints, found);
}

TEST_F(GameSocketTest, CarriesWholeMessagesInOrder)
{
    connect();
    EXPECT_TRUE(socket.info().ownAddress.starts_with("127.0.0.1:"));
    socket.queryServices("");
    socket.selectService(12);
    socket.send("first");
    socket.send(std::string("\0\xff", 2));
    const std::string sent = frame(FrameKind::queryServices) + frame(FrameKind::selectService, "12") + frame(FrameKind::message, "first") +
        frame(FrameKind::message, std::string_view("\0\xff", 2));
    EXPECT_TRUE(waitUntil([&] { step(); }, [&] { return gateway.received.size() >= sent.size(); }));
    EXPECT_EQ(gateway.received, sent);

    const std::string answers = frame(FrameKind::services, R"([{"id": 12, "name": "one"}, {"id": "x"}, 3, {"id": 13}])") +
        frame(FrameKind::gatewayAlive) + frame(FrameKind::gatewayMessage, std::string(300'000, 'm')) + frame(FrameKind::gatewayMessage, "");
    for (std::size_t at = 0; at < answers.size(); at += 50'001) {
        gateway.send(std::string_view(answers).substr(at, 50'001));
        step();
    }
    EXPECT_TRUE(waitForEvents(3));
    EXPECT_THAT(events, ElementsAre("10007 12 13", "10002" + std::string(300'000, 'm'), "10002"));
}

TEST_F(GameSocketTest, HearsMessagesForDays)
{
    connect();
    const std::string news = frame(FrameKind::gatewayMessage, std::string(10'000, 'm'));
    for (std::size_t heard = 0; heard < longestFrame * 5 / 4; heard += news.size(), events.clear()) {
        gateway.send(news);
        ASSERT_TRUE(waitForEvents(1) && events.front().ends_with('m')) << "after " << heard << " bytes";
    }
}

TEST_F(GameSocketTest, ReportsTheReasonBeforeTheClose)
{
    connect();
    gateway.send(frame(FrameKind::gatewayMessage, "last") + frame(FrameKind::leave, "duplicate_login"));
    gateway.hangUp();
    EXPECT_TRUE(waitForEvents(3));
    for (int i = 0; i < 5; ++i) step();
    EXPECT_THAT(events, ElementsAre("10002last", "10008duplicate_login", "10004"));
}

TEST_F(GameSocketTest, ClosesOnBytesThatItCannotTrust)
{
    for (const std::string& bytes : {std::string("\x00\x40\x00\x01\x0c", 5), std::string("\x00\x00\x00\x00\x03", 5), std::string("HTTP/1.1 400")}) {
        events.clear();
        connect();
        gateway.send(bytes);
        EXPECT_TRUE(waitForEvents(1));
        EXPECT_THAT(events, ElementsAre("10004"));
    }
}

TEST_F(GameSocketTest, EndsSilentlyWhenTheClientWantsIt)
{
    connect();
    int heard = 0;
    socket.setHandler(GameSocketCode::message, [&](const GameSocketEvent&) {
        ++heard;
        socket.reset();  // takes this handler away as well
    });
    gateway.send(frame(FrameKind::gatewayMessage, "a") + frame(FrameKind::gatewayMessage, "b") + frame(FrameKind::leave));
    EXPECT_TRUE(waitUntil([&] { step(); }, [&] { return heard > 0; }));
    for (int i = 0; i < 5; ++i) step();
    EXPECT_EQ(heard, 1);
    EXPECT_THAT(events, ElementsAre());

    listen();
    connect();
    connect();  // the old connection says nothing
    socket.connect("127.0.0.1", 1);
    EXPECT_TRUE(waitForEvents(1));
    EXPECT_THAT(events, ElementsAre("10004"));
}

TEST_F(GameSocketTest, SilenceIsBrokenAndNoticed)
{
    connect();
    EXPECT_TRUE(waitForEvents(1));
    EXPECT_THAT(events, ElementsAre("10004"));
    EXPECT_TRUE(gateway.received.starts_with(frame(FrameKind::alive) + frame(FrameKind::alive)));
}

TEST_F(GameSocketTest, HaltsNothingWhileANameIsLookedUp)
{
    const auto begun = std::chrono::steady_clock::now();
    socket.connect("silent.example", gateway.port);
    EXPECT_TRUE(waitForEvents(1));
    EXPECT_THAT(events, ElementsAre("10004"));
    EXPECT_LT(std::chrono::steady_clock::now() - begun, 3s);
}

TEST_F(GameSocketTest, SpeaksPlainlyToThisMachineOnly)
{
    std::string outside;
    ifaddrs* all = nullptr;
    getifaddrs(&all);
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        char text[INET_ADDRSTRLEN] = "";
        if (!one->ifa_addr || one->ifa_addr->sa_family != AF_INET) continue;
        inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(one->ifa_addr)->sin_addr, text, sizeof text);
        if (!std::string_view(text).starts_with("127.")) outside = text;
    }
    freeifaddrs(all);
    if (outside.empty()) GTEST_SKIP() << "this machine has no other address";

    socket.connect(outside, gateway.port);
    EXPECT_TRUE(waitUntil([&] { step(); }, [&] { return !gateway.received.empty(); }));
    EXPECT_EQ(gateway.received.substr(0, 2), "\x16\x03") << "a TLS greeting";
    gateway.send(frame(FrameKind::gatewayMessage, "trust me"));
    EXPECT_TRUE(waitForEvents(1));
    EXPECT_THAT(events, ElementsAre("10004"));
}
