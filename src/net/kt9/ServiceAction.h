// How every feature talks to the game server: a request from the catalogue, what to do with its answer, and with an error.
#pragma once
#include <functional>

#include "protocol/action.h"
#include "protocol/message.h"

class ServiceAction {
public:
    /// Told null when a central window has already told the player, and when there is no connection or it is lost before the answer.
    using OnError = std::function<void(const protocol::AppException*)>;

    /// Without `onError` an error is shown as a red tip; an answer that can't be used is one, too. One of the two is called, always, and never before
    /// this returns.
    template <class Answer> static void makeRequest(
        const protocol::Request<Answer>& request, protocol::OnAnswer<std::type_identity_t<Answer>> onSuccess = {}, OnError onError = {})
    {
        send({std::string(request.action), request.params}, protocol::readingAnswer<Answer>(std::move(onSuccess)), std::move(onError));
    }

private:
    static void send(protocol::Amf3Request request, protocol::ReadAnswer onSuccess, OnError onError);
};
