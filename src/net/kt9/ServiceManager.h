// The link to the game server: requests go out with serial numbers, answers find their callers, and everything else is a notice.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "libs/Singleton.h"
#include "modules/login/model/ServerData.h"
#include "net/kt9/KT9Socket.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/message.h"
#include "stage/events.h"

class WaitingTip;

class ServiceManager : public Singleton<ServiceManager> {
public:
    ServiceManager();
    ~ServiceManager();

    /// Sent over the app's events when the connection closes; its payload is one of the reasons, a std::string.
    static constexpr const char* KT9CLOSE_EVENT = "__KT9_CLOSE_EVENT";
    static constexpr const char* DUPLICATE_LOGIN = "duplicate_login";
    static constexpr const char* SERVICE_NOT_EXIST = "__client_service_not_exist";
    static constexpr const char* UNKNOWN = "__client_unknown";

    /// Connects to the server's gateway and selects its service there. `ready` is told whether there is one.
    void start(const ServerData& server, std::function<void(bool found)> ready);
    /// Ends the connection, or the attempt to make one, without a close event. Requests under way end through their `onError`.
    void closeSocket();
    bool connected() const { return ready_; }             // requests reach the server
    bool started() const { return socket_.has_value(); }  // connected, or on the way there
    bool waiting() const { return !pending_.empty(); }

    stage::NamedEvents::Handle addDisconnectedEventListener(std::function<void(const std::string& reason)> listener);

private:
    friend class ServiceAction;
    struct Pending {
        protocol::ReadAnswer onSuccess;
        ServiceAction::OnError onError;
        std::unique_ptr<WaitingTip> waiting;
        int waited = 0;  // seconds, counted for the oldest one
    };

    void send(protocol::Amf3Request request, protocol::ReadAnswer onSuccess, ServiceAction::OnError onError);
    void hear(std::string_view message);
    static void fail(const Pending& request, const protocol::AppException& error);
    std::optional<Pending> take(int serial);
    void choose(const std::vector<stage::GatewayService>& services);
    void watch();
    void closed();
    void forget();

    std::optional<KT9Socket> socket_;
    bool ready_ = false;
    int serial_ = 0;
    int accessId_ = 0;
    std::string closeReason_;
    std::function<void(bool)> readyCallback_;
    std::map<int, Pending> pending_;
    stage::Scheduler::Id watch_ = 0;
    std::vector<stage::NamedEvents::Handle> listeners_;
    int silence_ = 0;  // seconds without a message while somebody waits for one
};
