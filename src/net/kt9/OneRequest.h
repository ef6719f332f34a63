#pragma once
#include "net/kt9/ServiceAction.h"
#include "stage/lifetime.h"

/// For whoever asks on a tap: one request at a time. Windows have theirs in `askOnce` and `askBusy`; a model holds one as a member.
class OneRequest {
public:
    /// What waits with the request, such as `BusyScene::hold()`: let go before the callbacks run.
    using Held = std::shared_ptr<void>;

    bool underWay() const { return underWay_; }

    /// Ignored while another one is under way. `onError` is told as by ServiceAction.
    template <class Answer> void ask(const protocol::Request<Answer>& request, protocol::OnAnswer<std::type_identity_t<Answer>> onSuccess = {},
        ServiceAction::OnError onError = {}, Held held = {})
    {
        if (std::exchange(underWay_, true)) return;
        held_ = std::move(held);
        const auto answered = [end = ending(), onSuccess = std::move(onSuccess)](const auto&... answer) {
            end();
            if (onSuccess) onSuccess(answer...);
        };
        ServiceAction::makeRequest(request, answered, failing(std::move(onError)));
    }

private:
    std::function<void()> ending();
    ServiceAction::OnError failing(ServiceAction::OnError onError);

    bool underWay_ = false;
    Held held_;
    stage::Lifetime life_;
};
