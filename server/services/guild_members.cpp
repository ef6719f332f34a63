#include <algorithm>
#include <fmt/format.h>

#include "game/rules/Limits.h"
#include "protocol/services/guild.h"
#include "server/arena.h"
#include "server/game.h"
#include "server/guild_seats.h"
#include "server/rules.h"
#include "server/talk.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr std::size_t mostElites = 6;
using spans::hour;

/// The server's own people come by now and then, the neighbours more often.
std::int64_t seenAt(const Player& player)
{
    const People& people = player.game.people();
    const int place = people.placeOf(player.info.id);
    if (!place) return player.state<GuildLife>().seenAt;
    for (std::int64_t ago = 2 * hour; ago <= 6 * hour; ago += 2 * hour)
        if (people.onlineAt(player.info.id, player.now() - ago)) return player.now() - ago;
    return player.now() - (1 + place * 7 % 60) * hour;
}

std::string lastSeen(const Player& player, bool today)
{
    if (player.online()) return "在线";
    std::int64_t hours = (player.now() - seenAt(player)) / hour;
    if (today) hours = std::min<std::int64_t>(hours, localHour(player.now()));
    return hours < 1 ? "刚刚" : hours < 24 ? fmt::format("{}小时前", hours) : fmt::format("{}天前", std::min<std::int64_t>(hours / 24, 99));
}

void leave(Player& player, Guild& guild, int how)
{
    std::erase_if(guild.members, [&](const Member& each) { return each.id == player.info.id; });
    player.info.guildId = "";
    player.tell(ExamineVerifyNotify{how, {}});
}

std::vector<MemberListVo> members(Player& player)
{
    const auto [guild, own] = seatOf(player);
    std::vector<Member> order = guild.members;
    std::ranges::stable_sort(order, [&](const Member& left, const Member& right) {
        const auto key = [&](const Member& each) { return std::tuple(each.id != player.info.id, each.post, -each.total); };
        return key(left) < key(right);
    });
    std::vector<MemberListVo> list;
    for (const Member& member : order) {
        const Player& other = *player.game.find(member.id);
        const bool built = member.donatedOn == localDay(player.now());
        list.push_back({.id = member.id,
            .name = other.info.name,
            .post = member.post,
            .level = other.info.level,
            .power = other.info.power,
            .vipLevel = other.info.vipLevel,
            .playerHeroDataId = other.heroes.lead().heroId,
            .athleticsRank = arenaPlaceOf(other),
            .totalContribute = member.total,
            .surplusContribute = member.surplus,
            .onLineSituation = lastSeen(other, built),
            .constructionSituation = built ? "已建设" : "未建设"});
    }
    return list;
}

Member& memberOf(Guild& guild, const Player& player, const Id& id)
{
    Member* member = guild.find(id);
    require(member && id != player.info.id, notPossible);
    return *member;
}

/// Who gives his own post away takes the other's.
void setPost(Player& player, const Seat& seat, Member& other, int post)
{
    static constexpr const char* names[] = {"", "大当家", "二当家", "精英", "成员"};
    const int before = other.post;
    if (post == seat.member.post) {
        seat.member.post = before;
    } else {
        const std::size_t most = post == deputy ? 1 : post == elite ? mostElites : seat.guild.members.size();
        require(seat.guild.count(post) < most, postTaken);
    }
    other.post = post;
    seat.guild.note(player, seat.member.post, post < before ? 7 : 8,
        {{"playerName", player.info.name}, {"upPlayerName", player.game.find(other.id)->info.name}, {"beforePost", names[before]},
            {"afterPost", names[post]}});
}

void promote(Player& player, const Id& id)
{
    const Seat seat = seatOf(player);
    Member& other = memberOf(seat.guild, player, id);
    require(seat.member.post <= deputy && other.post > seat.member.post, postTooLow);
    setPost(player, seat, other, other.post - 1);
}

void demote(Player& player, const Id& id)
{
    const Seat seat = seatOf(player);
    Member& other = memberOf(seat.guild, player, id);
    require(seat.member.post <= deputy && other.post > seat.member.post && other.post < common, postTooLow);
    setPost(player, seat, other, other.post + 1);
}

void kick(Player& player, const Id& id)
{
    const Seat seat = seatOf(player);
    require(seat.member.post <= deputy && memberOf(seat.guild, player, id).post == common, postTooLow);
    Player& other = player.game.change(*player.game.find(id));
    seat.guild.note(player, seat.member.post, 4, {{"playerName", player.info.name}, {"outPlayerName", other.info.name}});
    leave(other, seat.guild, Const::ExamineVerifyNotify_KICK_OUT_GUILD);
}

void quit(Player& player)
{
    const auto [guild, member] = seatOf(player);
    require(member.post != captain, captainStays);
    guild.note(player, member.post, 6, {{"outPlayerName", player.info.name}});
    leave(player, guild, Const::ExamineVerifyNotify_ONESELF_QUIT_GUILD);
    player.state<GuildLife>().leftAt = player.now();
}

std::vector<GuildDynamicVo> events(Player& player)
{
    std::vector<GuildDynamicVo> list;
    for (const GuildEvent& event : seatOf(player).guild.events)
        if (const Player* by = player.game.find(event.by))
            list.push_back({.playerHeroDataId = by->heroes.lead().heroId,
                .post = event.post,
                .content = event.text,
                .dateTime = localDate(event.at),
                .playerLevel = by->info.level,
                .vipLevel = by->info.vipLevel});
    return list;
}

/// Who is in a guild, and what he has to say there.
const Service guildMembersService([](ServiceTable& table) {
    table.serve(GuildService::getMemberListRequest, members);
    table.serve(GuildService::promotionRequest, promote);
    table.serve(GuildService::demotionRequest, demote);
    table.serve(GuildService::kickMemberRequest, kick);
    table.serve(GuildService::quitGuildRequest, quit);
    table.serve(GuildService::modifyNoticeRequest,
        [](Player& player, const std::string& text) { managedBy(player).notice = wordsOf(text, rules::longestNotice); });
    table.serve(GuildService::guildDynamicRequest, events);

    table.whenSeen([](Player& player, bool online) {
        if (!online) player.game.change(player).state<GuildLife>().seenAt = player.now();
    });
});

}  // namespace

}  // namespace server
