/*
 * Holds as tables what sets one channel apart from another, so that an Android channel is
 * described by a row and not by code of its own. A row pairs the keys that the channel expects
 * with small functions that draw their values from ChannelFacts, and lists the credentials of its
 * login. For iOS channels it is enough to know the order of the keys under which their login is
 * read.
 */
#include "game/sdk/channels.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <sstream>

#include "protocol/services/player.h"

namespace {

using Facts = const ChannelFacts&;
using stage::Json;

Json name(Facts facts) { return facts.player.name; }
Json playerId(Facts facts) { return facts.player.id.text(); }
Json level(Facts facts) { return facts.player.level; }
// Some channels take the level as text and others as a number, hence the two functions: 35 goes
// out as "35" here and as 35 from level().
Json levelText(Facts facts) { return std::to_string(facts.player.level); }
Json vipText(Facts facts) { return std::to_string(facts.player.vipLevel); }
Json goldText(Facts facts) { return std::to_string(facts.player.gold); }
Json guildId(Facts facts) { return facts.player.guildId.text(); }
// Comes from the player's record, whereas serverIdText() gives the server chosen on the login
// view.
Json playersServer(Facts facts) { return std::to_string(facts.player.serverId); }
Json serverId(Facts facts) { return facts.server.id; }
Json serverIdText(Facts facts) { return std::to_string(facts.server.id); }
Json serverName(Facts facts) { return facts.server.name; }
Json qhUserId(Facts facts) { return facts.qhUserId ? Json(facts.qhUserId.text()) : Json(); }

// Shared by several rows below. It has to stand above `channels`, which copies it while the file's
// variables are initialised in order.
const std::vector<ChannelField> account = {{"Accountname", name}, {"serverId", playersServer}, {"serverName", serverName}, {"level", level}};

// The lists in a row are payment, player and login, in that order. A credential with one name uses
// it on both sides, while {"session", "sid"} sends the callback's `sid` as `session`.
const std::vector<AndroidChannel> channels = {
    {"baidu", {{"name", name}}, account, {{"sid"}}},
    {"downjoy", {{"name", name}}, account, {{"sid"}, {"mid"}}},
    {"m4399", {{"name", name}}, {}, {{"uid"}, {"sid"}}},
    {"mi",
        {{"GAME_USER_BALANCE", goldText}, {"GAME_USER_GAMER_VIP", vipText}, {"GAME_USER_LV", levelText}, {"GAME_USER_PARTY_NAME", guildId},
            {"GAME_USER_ROLE_NAME", name}, {"GAME_USER_ROLEID", playerId}, {"GAME_USER_SERVER_NAME", serverName}},
        {}, {{"session", "sid"}, {"uid"}}},
    {"muzhigame", {{"name", name}, {"id", playerId}, {"serverName", serverName}, {"serverId", serverIdText}}, account,
        {{"userid"}, {"sign"}, {"username"}}},
    {"nduoa", {{"serverId", serverId}, {"serverName", serverName}}, {}, {{"username"}, {"userToken"}}},
    {"qh360", {{"appUserName", name}, {"appUserId", playerId}, {"qhUserId", qhUserId}}, {}, {{"sid"}}},
    {"shoumeng", {}, {}, {{"sid"}, {"userAccount"}, {"origin", "shoumengPacketId"}}},
    {"sina", {}, {}, {{"sid", "token"}, {"uid", "userId"}, {"machineid"}, {"ip"}}, true},
    {"uc", {{"level", levelText}, {"name", name}, {"id", playerId}},
        {{"roleName", name}, {"roleId", playerId}, {"zoneId", serverIdText}, {"zoneName", serverName}, {"roleLevel", level}}, {{"sid"}}},
    {"wandoujia", {{"name", name}}, {}, {{"uid"}, {"token"}}},
    {"yyh", {{"userName", name}, {"userId", playerId}}, {}, {{"sid"}, {"mid"}}},
};

}  // namespace

const AndroidChannel& androidChannel(const std::string& id)
{
    static const AndroidChannel unknown{"", {}, {}, {}};
    const auto found = std::ranges::find(channels, id, &AndroidChannel::id);
    return found == channels.end() ? unknown : *found;
}

stage::Fields iosLoginForm(const std::string& channel, const std::string& login)
{
    static const std::vector<const char*> usual = {"sid"};
    static const std::map<std::string, std::vector<const char*>> forms = {{"itools", {"sid", "uid"}}, {"tongbu", {"sid", "uid"}},
        {"xyzs", {"sid", "uid"}}, {"ios91", {"sid", "uid"}}, {"haima", {"username"}}, {"smios", {"sid", "userAccount", "origin"}}};
    const auto found = forms.find(channel);
    std::istringstream values(login);
    stage::Fields form;
    // Keys take the values in order: "abc,42" gives `sid` abc and `uid` 42 for "itools", but just
    // `sid` abc for a channel that is not listed. A key for which no value is left stays in the
    // form with empty text.
    for (const char* key : found == forms.end() ? usual : found->second) std::getline(values, form.emplace_back(key, "").second, ',');
    return form;
}
