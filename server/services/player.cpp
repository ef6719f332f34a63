/*
 * Answers the requests around a player's account: entering the game, creating and naming a role,
 * looking at others, widening the hero pack, settings, lesson progress, the download gift and
 * commands. The handlers are plain functions, which the Service object at the end ties to their
 * requests. createRole() takes a Client that has no player yet, while most of the others take the
 * Player. Conditions are checked before anything is paid, given or marked, so the order of lines
 * within a handler matters.
 */
#include "protocol/services/player.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

#include "game/data/ActivityTables.h"
#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/names.h"
#include "server/ready_made.h"
#include "server/rules.h"
#include "server/story.h"
#include "server/switches.h"
#include "server/talk.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int longestName = 8;
constexpr int leastWidth = 4;  // a Chinese character is as wide as two letters

void checkName(Game& game, const std::string& name)
{
    // Bounds the bytes first, at four for each of the eight characters, which is the most UTF-8
    // needs.
    require(name.size() <= longestName * std::size_t{4}, nameLength);
    const int characters = int(lengthOf(name));
    // Bytes that begin with the bits 11 open a multi-byte character in UTF-8, so this counts the
    // wide characters. Two Chinese characters make 2 + 2 = 4 and are enough, while "abc" makes 3 +
    // 0 and is too short.
    const int wide = int(std::ranges::count_if(name, [](char byte) { return (byte & 0xc0) == 0xc0; }));
    require(characters <= longestName && characters + wide >= leastWidth, nameLength);
    requireReadable(name);
    require(!game.findName(name), nameTaken);
}

void createRole(Client& client, const std::string& name, int /*always 1*/, int sex)
{
    // The client must have entered with an account and must not have a player yet, since
    // makePlayer() would otherwise give the account a second one.
    require(!client.account.empty(), sessionExpired);
    require(!client.player, serverFault);
    checkName(client.game, name);
    // Whatever is not the female constant becomes male, so an odd number from the client is not
    // stored.
    Player& player =
        client.game.makePlayer(client.account, client.serverId, name, sex == Const::HeroData_HERO_FEMALE ? sex : Const::HeroData_HERO_MALE);
    fitOut(player);
    player.info.newbie = true;  // begins with a fight
    awaitScene(player, 1);
    client.game.play(client, player);
}

RandomNameVo randomName(Client& client, int sex)
{
    std::string name;
    // A taken name is drawn again, except that one time in a hundred the loop gives up and returns
    // it. The answer is therefore a proposal, and checkName() still decides in createRole().
    do name = nameAt(sex, client.game.chance().dice(nameCount()));
    while (client.game.findName(name) && client.game.chance().dice(100) > 1);  // with every name taken, somebody has to think of one
    return {name};
}

MetaRestoreVo restoreTimes(Player& player)
{
    const PlayerInfo& info = player.info;
    return {.staminaCd = player.role.stamina.untilNext(player.now(), info.stamina, info.staminaLimit),
        .staminaFullCd = player.role.stamina.untilFull(player.now(), info.stamina, info.staminaLimit),
        .energyCd = player.role.energy.untilNext(player.now(), info.energy, info.energyLimit),
        .energyFullCd = player.role.energy.untilFull(player.now(), info.energy, info.energyLimit)};
}

ShowPlayerVo show(Player& player, const Id& id)
{
    const Player* other = player.game.find(id);
    require(other, noSuchPlayer);
    ShowPlayerVo shown{.id = other->info.id,
        .name = other->info.name,
        .level = other->info.level,
        .vipLevel = other->info.vipLevel,
        .power = other->info.power,
        .online = other->online()};
    // Only heroes with a place in the line-up are shown, not the whole collection.
    for (const auto& hero : other->heroes.all())
        if (hero->lineup > 0) shown.heros.push_back(hero);
    return shown;
}

PackSizeVo expandHeroPack(Player& player)
{
    const HeroPackVo& pack = player.heroes.pack();
    Expansion terms = expansion(Const::GridPackVo_PACK_TYPE_HERO, pack.expandTimes);
    // An expansion without slots is refused, as is one that would pass the limit. Both are checked
    // before the gold is paid.
    require(terms.slots > 0 && pack.heroPackMaxSize + terms.slots <= terms.limit, packAtLimit);
    player.payGold(terms.gold);
    player.heroes.expand(terms.slots);
    return {pack.heroPackMaxSize, pack.expandTimes};
}

PlayerSettingsVo settings(Player& player)
{
    // This is a copy, so the progress added below goes into the answer and does not pile up in the
    // stored state with each request.
    PlayerSettingsVo answer = player.state<PlayerSettingsVo>();
    for (int type : {Const::GridPackVo_PACK_TYPE_EQUIP, Const::GridPackVo_PACK_TYPE_HERO, Const::GridPackVo_PACK_TYPE_PET}) {
        int got = 0, total = 0;
        for (const ItemData& row : DataCache::getDataList<ItemData>()) {
            if (!row.illustrated() || row.category() != type) continue;
            ++total;
            // Counts how often the id occurs in gotItems, so the list must hold each id once for
            // the progress to stay within the total.
            got += int(std::ranges::count(answer.gotItems, row.id()));
        }
        answer.illustrateProgress.push_back({type, got, total});
    }
    return answer;
}

void execute(Player& player, const std::string& command)
{
    if (!player.game.mayCommand(player)) throw Refusal{serverFault, {}, "此账号没有GM权限"};
    // A bad command is reported to the client with the text of its error. Exceptions of other
    // kinds pass through.
    try {
        changePlayer(player, command);
    } catch (const std::invalid_argument& error) {
        throw Refusal{serverFault, {}, error.what()};
    }
}

/// The gifts of all steps at once, each item in one heap.
std::vector<DropItemVo> finishDownload(Player& player)
{
    require(!player.info.downloadGift, serverFault);
    std::vector<DropItemVo> gifts;
    for (const DownloadGiftData& row : DataCache::getDataList<DownloadGiftData>()) {
        // Steps that give the same item share a heap: 100 in one step and 50 in another become one
        // entry of 150.
        const auto heap = std::ranges::find(gifts, row.giftItemDataId, &DropItemVo::itemDataId);
        if (heap == gifts.end()) gifts.push_back({row.giftItemDataId, row.giftCount});
        else heap->count += row.giftCount;
    }
    // Room is checked before the flag is set, because once downloadGift is true the gifts cannot
    // be asked for again.
    player.requireRoom(gifts);
    player.info.downloadGift = true;
    return player.give(std::move(gifts)).dropItems;
}

/// "<group>_<step>" of a lesson.
void saveGuide(Player& player, const std::string& progress)
{
    const auto parts = numbersIn(progress, '_', '_');
    // Writing the numbers out again and comparing refuses other spellings: "03_1" would come back
    // as "3_1" and does not match. The text can then be stored as it came.
    require(parts.size() == 2 && progress == fmt::format("{}_{}", parts[0][0], parts[1][0]), notPossible);
    player.info.guideId = progress;
}

const Service playerService([](ServiceTable& table) {
    // Logging in and logging in again are the same act here, and the last argument is ignored.
    auto enter = [](Client& client, const std::string& token, int serverId, const std::string&) {
        return client.game.enter(client, token, serverId);
    };
    table.serve(PlayerService::loginRequest, enter);
    table.serve(PlayerService::reloginRequest, enter);
    table.serve(PlayerService::createRoleRequest, createRole);
    table.serve(PlayerService::randomNameRequest, randomName);
    table.serve(PlayerService::showPlayerRequest, show);
    table.serve(PlayerService::expandHeroPackRequest, expandHeroPack);
    table.serve(PlayerService::getPlayerSettingsRequest, settings);
    table.serve(PlayerService::saveGuideRequest, saveGuide);
    table.serve(PlayerService::getMetaRestoreTimeRequest, restoreTimes);
    table.serve(PlayerService::downloadFinishRequest, finishDownload);
    table.serve(GmService::execRequest, execute);

    table.waits([](Player& player) -> std::vector<Wait> { return {{player.role.startedAt, 0}}; });
    table.eachDay([](Player& player) {
        // buy() in the shop raises these two counters with each pill, and they start again from
        // zero each day.
        player.info.staminaBuyTimes = player.info.energyBuyTimes = 0;
        player.info.chatFreeTimes = constant("chat.price").values[0];
        player.tell(PlayerMetaNotify{});
    });
});

}  // namespace

}  // namespace server
