#include "modules/login/model/LoginModel.h"

#include <algorithm>

#include "stage/app.h"
#include "stage/devices.h"

namespace {

// The misspelt key is the one under which players' passwords lie.
constexpr auto serverKey = "serverId", nameKey = "name", passwordKey = "passworld";

}  // namespace

LoginModel::LoginModel()
{
    const stage::Devices& devices = stage::App::get().devices();
    name_ = devices.preferences->getText(nameKey);
    // Older versions kept it in the open.
    if (const std::string open = devices.preferences->getText(passwordKey); !open.empty()) {
        devices.credentials->store(passwordKey, open);
        devices.preferences->remove(passwordKey);
        devices.preferences->flush();
    }
    password_ = devices.credentials->read(passwordKey).value_or("");
}

void LoginModel::setServerList(std::vector<ServerData> servers)
{
    const auto rank = [](const ServerData& server) { return server.newest * 100 + server.hot.value_or(false) * 10 + server.serial; };
    std::ranges::stable_sort(servers, std::greater(), rank);
    const auto newest = std::ranges::find(servers, true, &ServerData::newest);
    const int newestId = newest == servers.end() ? 0 : newest->id;

    std::ranges::stable_sort(servers, std::greater(), &ServerData::serial);
    servers_ = std::move(servers);
    if (servers_.empty()) return;
    const auto byId = [&](int id) { return std::ranges::find(servers_, id, &ServerData::id); };
    auto chosen = byId(stage::App::get().devices().preferences->getNumber(serverKey));
    if (chosen == servers_.end()) chosen = byId(newestId);
    setCurrentServerData(chosen == servers_.end() ? servers_.front() : *chosen);
}

void LoginModel::setCurrentServerData(const ServerData& server)
{
    server_ = server;
    stage::Preferences& preferences = *stage::App::get().devices().preferences;
    preferences.setNumber(serverKey, server.id);
    preferences.flush();
    stage::App::get().events().send(LOGIN_SERVER_SELECT_EVENT);
}

void LoginModel::loginSuccess()
{
    const stage::Devices& devices = stage::App::get().devices();
    devices.preferences->setText(nameKey, name_);
    devices.preferences->flush();
    devices.credentials->store(passwordKey, password_);
    stage::App::get().events().send(LOGIN_LOGIN_SUCCESS);
}

void LoginModel::createPlayer() { stage::App::get().events().send(LOGIN_CREATE_PLAYER); }

std::string LoginModel::getServerStateIcon(const ServerData& server)
{
    if (server.hot.value_or(false)) return "images/NewUi/denglu/ic_hot.png";
    return server.newest ? "images/NewUi/denglu/ic_new.png" : "";
}

std::pair<std::string, std::string> LoginModel::getServerBtnStateIcon(std::optional<bool> hot)
{
    if (hot == false) return {"images/NewUi/denglu/btn_fuwuqi_x_nor.png", "images/NewUi/denglu/btn_fuwuqi_x_press.png"};
    return {"images/NewUi/denglu/btn_fuwuqi_r_nor.png", "images/NewUi/denglu/btn_fuwuqi_r_press.png"};
}
