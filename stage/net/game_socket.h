// The link to the gateway of a game server. It lives as long as the app: a new connection ends the old one silently.
#pragma once
#include <chrono>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/clock.h"
#include "stage/net/frames.h"

namespace stage {

class Line;

struct GatewayService {
    int id = 0;
};

/// Codes that are not listed may have handlers too; nothing sends them.
enum class GameSocketCode {
    open = 10001,
    message = 10002,
    close = 10004,  // also after an attempt that failed
    services = 10007,
    leave = 10008,  // the gateway ends the connection; its close follows
};

struct GameSocketEvent {
    GameSocketCode code;
    std::string text = {};                      // the bytes of one message, or the reason to leave
    std::vector<GatewayService> services = {};  // what the gateway offers
};

/// In real time, as the gateway counts them.
struct GameSocketTimes {
    std::chrono::milliseconds connecting{10'000};
    std::chrono::milliseconds untilAlive{10'000};  // of our own silence
    std::chrono::milliseconds untilLost{30'000};   // of the gateway's silence
};

class GameSocket {
public:
    explicit GameSocket(GameSocketTimes times = {});
    ~GameSocket();
    GameSocket(const GameSocket&) = delete;
    GameSocket& operator=(const GameSocket&) = delete;

    /// One handler for each event code; a new one replaces it, an empty one takes it away.
    using Handler = std::function<void(const GameSocketEvent&)>;
    void setHandler(GameSocketCode code, Handler handler);

    void connect(const std::string& host, int port);
    void queryServices(std::string_view text);
    void selectService(int id);
    void send(std::string_view message);

    /// Reports nothing. No event of this connection comes any more, not even from within its own handler.
    void close();

    /// Closes, and forgets the handlers: the state of a new socket.
    void reset();

    /// The third is our own address as "ip:port", always in the IPv4 form.
    struct Info {
        std::string host, gatewayAddress, ownAddress;
    };
    const Info& info() const { return info_; }

    /// Once a frame: everything that happened since is reported from here.
    void poll();

private:
    using Clock = SteadyClock;

    void post(FrameKind kind, std::string_view body = {});
    void flush();
    void opened();
    void handle(const Frame& frame);
    void report(const GameSocketEvent& event);

    GameSocketTimes times_;
    std::map<GameSocketCode, std::shared_ptr<const Handler>> handlers_;
    std::shared_ptr<Line> line_;
    bool open_ = false;
    FrameReader received_;
    std::string toSend_;
    Clock::time_point lastSent_, lastHeard_;
    Info info_;
};

}  // namespace stage
