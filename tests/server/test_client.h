/*
 * Runs a server inside the test and talks to it over a real socket on the loopback address. A
 * request is framed and sent with a serial number; then the client steps the server, reads until
 * all is quiet and files each message by its class, answers and refusals also by serial. Clock and
 * log belong to the fixture, so a test sets the one and reads the other.
 */
#pragma once

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include "game/data/DataCache.h"
#include "protocol/amf3.h"
#include "protocol/frame.h"
#include "protocol/json.h"
#include "protocol/message.h"
#include "protocol/notifications.h"
#include "server/game.h"
#include "server/local_server.h"
#include "tests/shipped_tables.h"

/// A clock to set, and the tables of the game.
class ClockTest : public testing::Test {
protected:
    static void SetUpTestSuite() { readShippedTables(); }

    static constexpr std::int64_t minute = 60'000, hour = 60 * minute, day = 24 * hour;
    /// An hour of the test's first day, wherever it runs.
    static std::int64_t at(int dayHour)
    {
        std::tm time{};
        // Years count from 1900, so this is 2027, and the month left at 0 is January. mktime takes
        // the hour as local time, which makes at(8) eight in the morning in each time zone.
        time.tm_year = 127;
        time.tm_mday = 1;
        time.tm_hour = dayHour;
        return std::mktime(&time) * std::int64_t{1000};
    }
    std::int64_t now = at(8);
    std::vector<std::string> log;
    // The functions hold this and not a value, so the server sees a change of now the next time it
    // asks.
    server::Settings settings{
        .gmAccounts = {"master"}, .clock = [this] { return now; }, .log = [this](const std::string& line) { log.push_back(line); }};
};

class ServerTest : public ClockTest {
protected:
    /// Where nobody of the server's own lives, months pass quickly.
    explicit ServerTest(int people = 1000) : server((settings.people = people, settings)) {}

    // The comma expression puts people into settings before the server is built from them; the
    // body of the constructor would be too late.
    server::LocalServer server;
};

/// The least that can talk to the gateway.
class TestClient {
public:
    explicit TestClient(server::LocalServer& server, bool selectsService = true) : server_(server), handle_(::socket(AF_INET, SOCK_STREAM, 0))
    {
        sockaddr_in name{};
        name.sin_family = AF_INET;
        name.sin_port = htons(static_cast<std::uint16_t>(server.port()));
        name.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        if (::connect(handle_, reinterpret_cast<sockaddr*>(&name), sizeof name) != 0) throw std::runtime_error("no connection");
        // Small frames leave at once and are not held back to be joined, so the next step of the
        // server can find them.
        int yes = 1;
        ::setsockopt(handle_, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
        if (selectsService) send(protocol::FrameKind::selectService, "1");
    }
    ~TestClient() { ::close(handle_); }
    TestClient(const TestClient&) = delete;

    void sendBytes(std::string_view bytes)
    {
        // Without MSG_NOSIGNAL, writing to a closed connection would end the whole test program by
        // a signal. A failed ASSERT leaves just this function; the caller goes on.
        ASSERT_EQ(::send(handle_, bytes.data(), bytes.size(), MSG_NOSIGNAL), static_cast<ssize_t>(bytes.size()));
    }
    void send(protocol::FrameKind kind, std::string_view body) { sendBytes(protocol::frameBytes(kind, body)); }
    template <class Answer> int post(const protocol::Request<Answer>& request)
    {
        protocol::Amf3Request message{std::string(request.action), request.params, ++serial_};
        send(protocol::FrameKind::request, protocol::encodeAmf3(protocol::toValue(message)));
        return serial_;
    }

    /// Steps the server until nothing comes any more.
    void listen()
    {
        // At the start three silent rounds end it. Bytes set quiet to 0, which the loop then
        // raises to 1, so two more silent rounds are needed after them.
        for (int quiet = 0; quiet < 3 && !closed; ++quiet) {
            server_.step();
            char bytes[65536];
            // Nothing waiting gives -1 and ends the reading; 0 means that the server has closed
            // the connection. A frame cut in two stays with the reader until the rest comes.
            for (ssize_t count; !closed && (count = ::recv(handle_, bytes, sizeof bytes, MSG_DONTWAIT)) >= 0; quiet = 0) {
                reader_.add({bytes, static_cast<std::size_t>(count)});
                closed = count == 0;
            }
            while (auto frame = reader_.next()) hear(*frame);
        }
    }

    /// The answer, or a failed test.
    template <class Answer> Answer ask(const protocol::Request<Answer>& request)
    {
        int serial = post(request);
        listen();
        EXPECT_FALSE(refusals.contains(serial)) << request.action << " was refused with " << refusals[serial];
        EXPECT_TRUE(answers.contains(serial)) << request.action << " got no answer";
        // After a failed check the entry is created empty and the test goes on, since ASSERT
        // cannot be used in a function with a result.
        if constexpr (!std::is_void_v<Answer>) return protocol::fromValue<Answer>(answers[serial]);
    }
    /// The number of the error, 0 when there was none.
    template <class Answer> int refusal(const protocol::Request<Answer>& request)
    {
        int serial = post(request);
        listen();
        EXPECT_TRUE(answers.contains(serial) || refusals.contains(serial)) << request.action << " got no answer";
        return refusals.contains(serial) ? refusals[serial] : 0;
    }
    bool login(const std::string& token) { return ask(protocol::PlayerService::loginRequest(token, 1, "127.0.0.1_1.0")); }

    /// Everything heard since the last call, by class.
    std::vector<std::string> heard() { return std::exchange(heard_, {}); }
    // The newest notice of the class, however old: heard does not clear these, so one from before
    // an event can be mistaken for its result.
    template <class Notice> Notice last()
    {
        EXPECT_TRUE(notices_.contains(Notice::className)) << "no " << Notice::className;
        return protocol::fromValue<Notice>(notices_[Notice::className]);
    }

    std::map<int, protocol::Value> answers;
    std::map<int, int> refusals;
    std::string services, leaveReason;
    bool closed = false;

private:
    void hear(const protocol::Frame& frame)
    {
        if (frame.kind == protocol::FrameKind::services) services = frame.body;
        if (frame.kind == protocol::FrameKind::leave) leaveReason = frame.body;
        if (frame.kind != protocol::FrameKind::message) return;
        protocol::Value value = protocol::decodeAmf3(frame.body).value();
        const std::string& name = value.record()->className();
        heard_.push_back(name);
        notices_[name] = value;
        if (name == protocol::Amf3Response::className) {
            auto response = protocol::fromValue<protocol::Amf3Response>(value);
            answers[response.serial] = response.result;
        }
        if (name == protocol::AppException::className) {
            auto error = protocol::fromValue<protocol::AppException>(value);
            refusals[error.serial] = error.sn;
        }
    }

    server::LocalServer& server_;
    int handle_;
    int serial_ = 0;
    protocol::FrameReader reader_;
    std::vector<std::string> heard_;
    std::map<std::string, protocol::Value> notices_;
};
