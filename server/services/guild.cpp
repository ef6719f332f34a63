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
constexpr std::int64_t second = 1000, day = 24 * 3600 * second;

enum Payment { byGold = 1, bySilver };

std::int64_t cooling(const Player& player)
{
    const std::int64_t leftAt = player.state<GuildLife>().leftAt;
    return leftAt ? std::clamp<std::int64_t>(leftAt + day - player.now(), 0, day) : 0;
}

void requireFree(const Player& player)
{
    require(player.info.level >= rules::guildLevel, onlyFromLevel, {rules::guildLevel});
    require(player.info.guildId.none(), alreadyInGuild);
    require(cooling(player) == 0, leftGuildToday);
}

void create(Player& player, int payment, const std::string& name)
{
    requireFree(player);
    require(name.size() <= 4 * rules::longestGuildName && lengthOf(name) >= leastName && lengthOf(name) <= rules::longestGuildName, guildNameLength);
    requireReadable(name);
    auto& guilds = guildsOf(player.game);
    require(std::none_of(guilds.begin(), guilds.end(), [&](const Guild& each) { return each.name == name; }), guildNameTaken);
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
    const bool applied = std::find(guild.applicants.begin(), guild.applicants.end(), player.info.id) != guild.applicants.end();
    return {guild.id, rank, guild.name, guild.saloon, first->info.name, first->info.level, static_cast<int>(guild.members.size()), guild.room(),
        power, guild.notice, applied};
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
    std::stable_sort(order.begin(), order.end(), [](const auto& left, const auto& right) { return left.first > right.first; });
    std::vector<GuildSummaryVo> all;
    for (const auto& [strength, guild] : order) all.push_back(summaryOf(player, *guild, static_cast<int>(all.size()) + 1, strength.second));
    return all;
}

GuildListPageVo page(Player& player, int number)
{
    const auto all = ranked(player);
    const std::size_t from = (static_cast<std::size_t>(std::clamp(number, 1, 10'000)) - 1) * pageSize, to = std::min(all.size(), from + pageSize);
    require(number >= 1 && (number == 1 || from < all.size()), notPossible);
    return {
        {all.begin() + static_cast<std::ptrdiff_t>(from), all.begin() + static_cast<std::ptrdiff_t>(to)}, number, to == all.size(), cooling(player)};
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
    const auto waits = [&](const Guild& each) { return std::count(each.applicants.begin(), each.applicants.end(), player.info.id) > 0; };
    if (waits(guild)) return;
    require(std::count_if(all.begin(), all.end(), waits) < static_cast<std::ptrdiff_t>(mostApplications), tooManyApplications);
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
        list.push_back(
            {id, other.info.name, other.info.level, other.info.power, other.info.vipLevel, other.heroes.lead().heroId, arenaPlaceOf(other)});
    }
    return list;
}

void decide(Player& player, int answer, const Id& id)
{
    Guild& guild = managedBy(player);
    require(std::count(guild.applicants.begin(), guild.applicants.end(), id) > 0, notPossible);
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
        return member && member->post <= deputy ? static_cast<int>(guild->applicants.size()) : 0;
    });
});

}  // namespace

}  // namespace server
