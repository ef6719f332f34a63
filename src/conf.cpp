#include "conf.h"

#include <cstdlib>
#include <nlohmann/json.hpp>

#include "game/base/GameSystem.h"
#include "stage/app.h"
#include "stage/files/files.h"
#include "stage/log.h"

conf::conf()
{
    const auto text = stage::App::get().files().readShipped("settings.json");
    json_ = stage::parseJson(text.value_or("")).value_or(stage::Json::object());
    if (json_.empty()) stage::log("no settings.json: the client has no account service");
    current_ = json_.value("current", current_);
    usesSdk_ = json_.value("G_USESDK", usesSdk_);
    appStore_ = json_.value("G_APPSTORE", appStore_);
    const stage::Json environments = json_.value("environments", stage::Json::object());
    for (const auto& [id, values] : environments.items())
        environments_[id] = {.id = id,
            .packetVersion = values.value("packetVersion", ""),
            .split = values.value("split", 1),
            .sso_url = values.value("sso_url", ""),
            .version = values.value("version", "")};
    // Where desktop/with-server has its server; a game that is set to another one plays there.
    std::string& accounts = environments_[current_].sso_url;
    if (const char* own = std::getenv("SHANSHUI_ACCOUNTS"); own && accounts.starts_with("http://127.0.0.1")) accounts = own;
}

bool conf::isShowPatchView() { return GameSystem::isAndroid() || GameSystem::isIOS() || GameSystem::platform() == "mac"; }
