#pragma once

#include <functional>

#include "protocol/convert.h"

namespace protocol {

/// What a caller gives to be told the answer; an action that answers nothing calls back without an argument.
template <class Answer> struct Callback {
    using type = std::function<void(const Answer&)>;
};
template <> struct Callback<void> {
    using type = std::function<void()>;
};
template <class Answer> using OnAnswer = typename Callback<Answer>::type;

/// A request that waits to be sent. The link gives it its serial number.
template <class Answer> struct Request {
    std::string_view action;
    List params;
};

/// One thing that can be asked of the server. The client builds its request from it and the server registers its handler on
/// it, so neither end can drift.
template <class Signature> struct Action;
template <class Answer, class... Params> struct Action<Answer(Params...)> {
    std::string_view name;
    Request<Answer> operator()(const std::type_identity_t<Params>&... params) const { return {name, {toValue<Params>(params)...}}; }
};

/// The callback for whoever has the answer as it came: gives it on as what it is, or says false when it is of no use.
using ReadAnswer = std::function<bool(const Value&)>;
template <class Answer> ReadAnswer readingAnswer(OnAnswer<Answer> onSuccess)
{
    if (!onSuccess) return nullptr;
    return [onSuccess = std::move(onSuccess)](const Value& result) {
        if constexpr (std::is_void_v<Answer>) {
            onSuccess();
            return true;
        } else {
            const std::optional<Answer> answer = usable<Answer>(result);
            if (answer) onSuccess(*answer);
            return answer.has_value();
        }
    };
}

}  // namespace protocol
