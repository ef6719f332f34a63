#include "protocol/services/guild.h"

#include <algorithm>

#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "server/arena.h"
#include "server/game.h"
#include "server/guild_seats.h"
#include "server/rules.h"
#include "server/talk.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr std::size_t leastName = 2;
constexpr std::size_t mostApplications = 5;
constexpr std::size_t pageSize = 10, mostFound = 20;
using spans::second, spans::day;

enum Payment { byGold = 1, bySilver };

std::int64_t cooling(const Player& player)
{
    constexpr std::int64_t apart = rules::hoursOutsideGuilds * spans::hour;
    const std::int64_t leftAt = player.state<GuildLife>().leftAt;
    return leftAt ? std::clamp<std::int64_t>(leftAt + apart - player.now(), 0, apart) : 0;
}

void requireFree(const Player& player)
{
    require(player.info.level >= rules::guildLevel, onlyFromLevel, {rules::guildLevel});
    require(player.info.guildId.none(), alreadyInGuild);
    require(cooling(player) == 0, leftGuildToday, {rules::hoursOutsideGuilds});
}

void create(Player& player, int payment, const std::string& name)
{
    requireFree(player);
    require(name.size() <= 4 * rules::longestGuildName && lengthOf(name) >= leastName && lengthOf(name) <= rules::longestGuildName, guildNameLength,
        {int(leastName), rules::longestGuildName});
    requireReadable(name);
    auto& guilds = guildsOf(player.game);
    require(std::ranges::none_of(guilds, [&](const Guild& each) { return each.name == name; }), guildNameTaken);
    require(payment == byGold || payment == bySilver, notPossible);
    if (payment == byGold) player.payGold(rules::guildPrice);
    else player.pay(&PlayerInfo::silver, rules::guildSilver, notEnoughSilver);
    Guild& guild = addGuild(player.game, name);
    guild.nextApplicantAt = player.now() + 20 * second;
    takeSeat(player, guild, captain);
    player.tell(CreateSuccessNotify{guild.id});
}

GuildSummaryVo summaryOf(Player& player, const Guild& guild, int rank, std::int64_t power)
{
    const Player* first = player.game.find(guild.captain().id);
    const bool applied = std::ranges::count(guild.applicants, player.info.id) > 0;
    return {.id = guild.id,
        .rank = rank,
        .name = guild.name,
        .level = guild.saloon,
        .captainName = first->info.name,
        .captainLevel = first->info.level,
        .memberCount = int(guild.members.size()),
        .memberUpperLimit = guild.room(),
        .totalPower = power,
        .notice = guild.notice,
        .applyStatus = applied};
}

/// By level, then by power.
std::vector<GuildSummaryVo> ranked(Player& player)
{
    std::vector<std::pair<std::pair<int, std::int64_t>, const Guild*>> order;
    for (const Guild& guild : guildsOf(player.game)) {
        std::int64_t power = 0;
        for (const Member& member : guild.members) power += player.game.find(member.id)->info.power;
        order.push_back({{guild.saloon, power}, &guild});
    }
    std::ranges::stable_sort(order, std::ranges::greater{}, [](const auto& each) { return each.first; });
    std::vector<GuildSummaryVo> all;
    for (const auto& [strength, guild] : order) all.push_back(summaryOf(player, *guild, int(all.size()) + 1, strength.second));
    return all;
}

GuildListPageVo page(Player& player, int number)
{
    const auto all = ranked(player);
    const std::size_t from = (std::size_t(std::clamp(number, 1, 10'000)) - 1) * pageSize, to = std::min(all.size(), from + pageSize);
    require(number >= 1 && (number == 1 || from < all.size()), notPossible);
    return {.guildList = {all.begin() + std::ptrdiff_t(from), all.begin() + std::ptrdiff_t(to)},
        .page = number,
        .nextPageStatus = to == all.size(),
        .coolingCountDown = cooling(player)};
}

std::vector<GuildSummaryVo> find(Player& player, const std::string& text)
{
    const std::string name = wordsOf(text, rules::longestGuildName);
    auto found = ranked(player);
    std::erase_if(found, [&](const GuildSummaryVo& each) { return each.name.find(name) == std::string::npos; });
    if (found.size() > mostFound) found.resize(mostFound);
    return found;
}

Guild& guildNamed(Game& game, const Id& id)
{
    Guild* guild = findGuild(game, id);
    require(guild, noSuchGuild);
    return *guild;
}

void apply(Player& player, const Id& id)
{
    requireFree(player);
    Guild& guild = guildNamed(player.game, id);
    auto& all = guildsOf(player.game);
    const auto waits = [&](const Guild& each) { return std::ranges::count(each.applicants, player.info.id) > 0; };
    if (waits(guild)) return;
    require(std::ranges::count_if(all, waits) < std::ptrdiff_t(mostApplications), tooManyApplications);
    require(!guild.full(), guildFull);
    if (guild.manner == Guild::Manner::TakesAtOnce) return joinGuild(player, guild);
    guild.applicants.push_back(player.info.id);
    if (guild.manner != Guild::Manner::AsksItsCaptain) player.state<GuildLife>().thoughts.push_back({guild.id, player.now() + 15 * second});
}

void withdraw(Player& player, const Id& id) { std::erase(guildNamed(player.game, id).applicants, player.info.id); }

std::vector<ExamineVerifyVo> applicants(Player& player, int /*always 1*/)
{
    std::vector<ExamineVerifyVo> list;
    for (const Id& id : managedBy(player).applicants) {
        const Player& other = *player.game.find(id);
        list.push_back({.id = id,
            .name = other.info.name,
            .level = other.info.level,
            .power = other.info.power,
            .vipLevel = other.info.vipLevel,
            .playerHeroDataId = other.heroes.lead().heroId,
            .athleticsRank = arenaPlaceOf(other)});
    }
    return list;
}

void decide(Player& player, int answer, const Id& id)
{
    Guild& guild = managedBy(player);
    require(std::ranges::count(guild.applicants, id) > 0, notPossible);
    const Player& other = *player.game.find(id);
    if (answer == 1) {
        require(!guildAround(player.game, id), inOtherGuild);
        require(!guild.full(), guildFull);
        joinGuild(player.game.change(other), guild);
    }
    std::erase(guild.applicants, id);
}

/// How one comes into a guild: founding, the list of all, applications.
const Service guildService([](ServiceTable& table) {
    table.serve(GuildService::createGuildRequest, create);
    table.serve(GuildService::applyJoinGuildRequest, apply);
    table.serve(GuildService::cancelJoinGuildRequest, withdraw);
    table.serve(GuildService::getGuildListRequest, page);
    table.serve(GuildService::findGuildRequest, find);
    table.serve(GuildService::getExamineVerifyListRequest, applicants);
    table.serve(GuildService::joinGuildResultRequest, decide);

    table.redPoint(Const::RedPointNotify_ID_GUILD_EXAMINEVERIFY, [](const Player& player) {
        Guild* guild = player.info.guildId.none() ? nullptr : findGuild(player.game, player.info.guildId);
        const Member* member = guild ? guild->find(player.info.id) : nullptr;
        return member && member->post <= deputy ? int(guild->applicants.size()) : 0;
    });
});

}  // namespace

}  // namespace server
