#include "net/kt9/ServiceManager.h"

#include <fmt/format.h>

#include "game/rules/Errors.h"
#include "game/services/service_notify_listeners.h"
#include "manager/ErrorMessageManager.h"
#include "net/kt9/central_errors.h"
#include "protocol/amf3.h"
#include "stage/log.h"

/// Tells the player that the client waits, once a request has taken a second.
class WaitingTip {
public:
    WaitingTip()
    {
        timer_ = stage::App::get().scheduler().once(1, [this] { tip_ = ErrorMessageManager::showLongTip("正在连接中", ErrorMessageManager::pale); });
    }
    ~WaitingTip()
    {
        if (stage::App* app = stage::App::current()) app->scheduler().remove(timer_);
    }
    WaitingTip(const WaitingTip&) = delete;
    WaitingTip& operator=(const WaitingTip&) = delete;

private:
    stage::Scheduler::Id timer_;
    std::shared_ptr<LongTip> tip_;
};

namespace {

/// Told later, since no caller expects it before the call returns.
void endUnanswered(ServiceAction::OnError onError)
{
    if (onError) stage::App::get().scheduler().once(0, [onError = std::move(onError)] { onError(nullptr); });
}

}  // namespace

void ServiceAction::send(protocol::Amf3Request request, protocol::ReadAnswer onSuccess, OnError onError)
{
    ServiceManager::getInstance().send(std::move(request), std::move(onSuccess), std::move(onError));
}

ServiceManager::ServiceManager() = default;

ServiceManager::~ServiceManager()
{
    pending_.clear();
    if (stage::App::current()) closeSocket();
}

void ServiceManager::start(const ServerData& server, std::function<void(bool)> ready)
{
    closeSocket();
    accessId_ = server.accessId;
    readyCallback_ = std::move(ready);
    socket_.emplace();
    socket_->addMessageListener([this](const stage::GameSocketEvent& event) { hear(event.text); });
    socket_->addConnectedListener([this](const stage::GameSocketEvent&) { socket_->queryServices(""); });
    socket_->addAppServicesListener([this](const stage::GameSocketEvent& event) { choose(event.services); });
    socket_->addLeaveEventListener([this](const stage::GameSocketEvent& event) { closeReason_ = event.text; });
    socket_->addCloseListener([this](const stage::GameSocketEvent&) { closed(); });
    socket_->connect(server.host, server.port);
    silence_ = 0;
    watch_ = stage::App::get().scheduler().every(1, [this] { watch(); });
}

/// A line can be dead without closing, and an answer can be lost on one that lives.
void ServiceManager::watch()
{
    constexpr int longestSilence = 30, longestWait = 90;
    silence_ = pending_.empty() ? 0 : silence_ + 1;
    if (silence_ >= longestSilence || (!pending_.empty() && ++pending_.begin()->second.waited >= longestWait)) closed();
}

void ServiceManager::send(protocol::Amf3Request request, protocol::ReadAnswer onSuccess, ServiceAction::OnError onError)
{
    if (!ready_) return endUnanswered(std::move(onError));
    request.serial = ++serial_;
    socket_->send(protocol::encodeAmf3(protocol::toValue(request)));
    pending_[request.serial] = {std::move(onSuccess), std::move(onError), std::make_unique<WaitingTip>()};
}

std::optional<ServiceManager::Pending> ServiceManager::take(int serial)
{
    auto found = pending_.extract(serial);
    if (!found) return {};
    found.mapped().waiting.reset();
    return std::move(found.mapped());
}

void ServiceManager::hear(std::string_view message)
{
    silence_ = 0;
    const protocol::Optional<protocol::Value> content = protocol::decodeAmf3(message);
    const protocol::Record* record = content ? content->record() : nullptr;
    if (!record) return;

    if (record->className() == protocol::Amf3Response::className) {
        const auto answer = protocol::fromValue<protocol::Amf3Response>(*content);
        const auto request = take(answer.serial);
        if (!request || !request->onSuccess || request->onSuccess(answer.result)) return;
        stage::log(fmt::format("answer {} lacks what it must have", answer.serial));
        fail(*request, {answer.serial, rules::serverFault, {}, {}});
    } else if (record->className() == protocol::AppException::className || record->className() == protocol::AppException::otherClassName) {
        const auto error = protocol::fromValue<protocol::AppException>(*content);
        if (const auto request = take(error.serial)) fail(*request, error);
    } else {
        handleNotice(*content);
    }
}

void ServiceManager::fail(const Pending& request, const protocol::AppException& error)
{
    const protocol::AppException* left = openCentralWindow(error) ? nullptr : &error;
    if (request.onError) request.onError(left);
    else ErrorMessageManager::showError(left);
}

void ServiceManager::choose(const std::vector<stage::GatewayService>& services)
{
    ready_ = std::ranges::any_of(services, [this](const stage::GatewayService& service) { return service.id == accessId_; });
    socket_->selectService(accessId_);
    const bool found = ready_;
    if (const auto callback = readyCallback_) callback(found);
    if (found) return;
    closeReason_ = SERVICE_NOT_EXIST;
    closed();
    forget();
}

void ServiceManager::closeSocket()
{
    ready_ = false;
    closeReason_.clear();
    stage::App::get().scheduler().remove(watch_);
    if (socket_) socket_->close();
    socket_.reset();
    for (auto& [serial, request] : std::exchange(pending_, {})) endUnanswered(std::move(request.onError));
}

void ServiceManager::closed()
{
    const std::string reason = closeReason_.empty() ? UNKNOWN : closeReason_;
    closeSocket();
    stage::App::get().events().send(KT9CLOSE_EVENT, reason);
}

void ServiceManager::forget()
{
    for (const auto listener : std::exchange(listeners_, {})) stage::App::get().events().remove(listener);
    readyCallback_ = nullptr;
    serial_ = accessId_ = 0;
}

stage::NamedEvents::Handle ServiceManager::addDisconnectedEventListener(std::function<void(const std::string&)> listener)
{
    const auto tell = [listener = std::move(listener)](const std::any& reason) { listener(std::any_cast<const std::string&>(reason)); };
    return listeners_.emplace_back(stage::App::get().events().listen(KT9CLOSE_EVENT, tell, {}, 1));
}
