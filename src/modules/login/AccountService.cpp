#include "modules/login/AccountService.h"

#include <cstdlib>

#include "conf.h"
#include "manager/ErrorMessageManager.h"
#include "stage/app.h"
#include "stage/devices.h"
#include "stage/files/disk.h"

namespace {

/// The service's own words when it refuses, also on an error page.
struct Refusal {
    int code = 0;
    std::string msg;
};
BOOST_DESCRIBE_STRUCT(Refusal, (), (code, msg))

/// A game that brings its own server leaves word when that could not start: see desktop/with-server. A full disk has no room for the word.
std::string whyUnreachable()
{
    const char* world = std::getenv("SHANSHUI_WORLD");
    const auto reason = world ? stage::readFile(std::string(world) + "/server-failed") : std::nullopt;
    if (!reason) return AccountService::unreachable;
    return "本机的游戏服务器没有启动：" + (reason->empty() ? "磁盘已满" : reason->substr(0, reason->find('\n')));
}

}  // namespace

void AccountService::showFailure(const std::string& message) { ErrorMessageManager::showError(message); }

void AccountService::send(const std::string& path, stage::Fields query, std::optional<stage::Fields> form, OnJson onSuccess, bool wantsRecord,
    OnFailure onFailure, stage::Owner owner)
{
    const auto done = [onSuccess = std::move(onSuccess), wantsRecord, onFailure = std::move(onFailure)](const stage::JsonAnswer& answer) {
        const auto refusal = protocol::fromJson<Refusal>(answer.json);
        const bool understood = answer.json.is_object() || (answer.json.is_array() && !wantsRecord);
        if (answer.error == stage::HttpError::none && understood && refusal.code == 0) onSuccess(answer.json);
        else onFailure(refusal.msg.empty() ? whyUnreachable() : refusal.msg);
    };
    stage::Http& http = *stage::App::get().devices().http;
    const std::string address = conf::getCurrent().sso_url + path;
    if (form) http.post(address, std::move(*form), done, std::move(owner));
    else http.get(address, std::move(query), done, std::move(owner));
}
