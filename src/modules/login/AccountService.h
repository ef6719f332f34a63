// The account web service: it signs players in, lists the game servers and takes orders.
#pragma once
#include <functional>
#include <string>

#include "protocol/json.h"
#include "stage/net/http.h"

class AccountService {
public:
    using OnFailure = std::function<void(const std::string& message)>;

    /// Exactly one of the two is called. Without `onFailure` a red tip shows the message.
    template <class Answer> static void get(const std::string& path, stage::Fields query,
        std::type_identity_t<std::function<void(const Answer&)>> onSuccess, OnFailure onFailure = showFailure, stage::Owner owner = {})
    {
        send(path, std::move(query), {}, reading<Answer>(std::move(onSuccess)), protocol::Described<Answer>, std::move(onFailure), std::move(owner));
    }
    template <class Answer> static void post(const std::string& path, stage::Fields form,
        std::type_identity_t<std::function<void(const Answer&)>> onSuccess, OnFailure onFailure = showFailure, stage::Owner owner = {})
    {
        send(path, {}, std::move(form), reading<Answer>(std::move(onSuccess)), protocol::Described<Answer>, std::move(onFailure), std::move(owner));
    }

    static void showFailure(const std::string& message);
    /// What the player is told when there is no answer, or none that makes sense.
    static constexpr auto unreachable = "无法连接账号服务，请检查网络后重试！";

private:
    using OnJson = std::function<void(const stage::Json&)>;
    template <class Answer> static OnJson reading(std::function<void(const Answer&)> onSuccess)
    {
        return [onSuccess = std::move(onSuccess)](const stage::Json& json) { onSuccess(protocol::fromJson<Answer>(json)); };
    }
    /// A list in place of a record is as good as no answer.
    static void send(const std::string& path, stage::Fields query, std::optional<stage::Fields> form, OnJson onSuccess, bool wantsRecord,
        OnFailure onFailure, stage::Owner owner);
};

/// Answers to a login.
struct SsoAccount {
    std::string token, accountName;
    protocol::Id qhUserId;  // of one channel only
};
BOOST_DESCRIBE_STRUCT(SsoAccount, (), (token, accountName, qhUserId))

struct SsoLogin {
    SsoAccount infos;
};
BOOST_DESCRIBE_STRUCT(SsoLogin, (), (infos))
