#include "protocol/services/guild.h"

#include <algorithm>
#include <ctime>
#include <fmt/format.h>

#include "game/data/GuildTables.h"
#include "game/data/ShopTables.h"
#include "protocol/game_model_const.h"
#include "server/arena.h"
#include "server/game.h"
#include "server/guilds.h"
#include "server/rules.h"
#include "server/talk.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int firstLevel = 20;
constexpr int goldPrice = 500, silverPrice = 500'000;
constexpr std::size_t leastName = 2, longestName = 8, longestNotice = 30;
constexpr std::size_t mostApplications = 5, mostElites = 6;
constexpr std::size_t pageSize = 10, mostFound = 20;
constexpr std::int64_t second = 1000, hour = 3600 * second, day = 24 * hour;
constexpr const char* twiceADay = "0:00 12:00";

enum Payment { byGold = 1, bySilver };
enum Post {
    captain = Const::MemberListVo_CAPTAIN,
    deputy = Const::MemberListVo_DEPUTYCAPTAIN,
    elite = Const::MemberListVo_ELITE,
    common = Const::MemberListVo_MEMBER
};

struct GuildToday {
    static constexpr auto className = "GuildToday";
    static constexpr bool daily = true;
    bool donated = false;
    int kowtows = 0;
    std::vector<std::vector<int>> exchanges;  // [GuildPropsData id, times]
};
BOOST_DESCRIBE_STRUCT(GuildToday, (), (donated, kowtows, exchanges))

/// A guild of the server's own people that still thinks about the player.
struct Thought {
    int guild = 0;
    std::int64_t until = 0;
};
BOOST_DESCRIBE_STRUCT(Thought, (), (guild, until))

struct GuildLife {
    static constexpr auto className = "GuildLife";
    std::int64_t leftAt = 0;  // the last guild, by his own will
    std::int64_t seenAt = 0;  // in the game
    std::vector<Thought> thoughts;
};
BOOST_DESCRIBE_STRUCT(GuildLife, (), (leftAt, seenAt, thoughts))

std::string dateOf(std::int64_t moment)
{
    const std::time_t time = moment / second;
    char text[32];
    return {text, std::strftime(text, sizeof text, "%Y-%m-%d", std::localtime(&time))};
}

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

std::string lastSeen(const Player& player)
{
    if (player.online()) return "在线";
    const std::int64_t hours = (player.now() - seenAt(player)) / hour;
    return hours < 1 ? "刚刚" : hours < 24 ? fmt::format("{}小时前", hours) : fmt::format("{}天前", std::min<std::int64_t>(hours / 24, 99));
}

std::int64_t cooling(const Player& player)
{
    const std::int64_t leftAt = player.state<GuildLife>().leftAt;
    return leftAt ? std::clamp<std::int64_t>(leftAt + day - player.now(), 0, day) : 0;
}

/// The guild and the member whom the action at hand is about.
struct Seat {
    Guild& guild;
    Member& member;
};
Seat seatOf(Player& player)
{
    Guild* guild = findGuild(player.game, player.info.guildId);
    Member* member = guild ? guild->find(player.info.id) : nullptr;
    require(member, inNoGuild);
    return {*guild, *member};
}
Guild& managedBy(Player& player)
{
    const Seat seat = seatOf(player);
    require(seat.member.post <= deputy, postTooLow);
    return seat.guild;
}

struct Building {
    int Guild::*level;
    int GuildUpgradeData::*price;
    const char* name;
};
constexpr Building buildings[] = {{&Guild::saloon, &GuildUpgradeData::saloon, "聚义堂"}, {&Guild::shop, &GuildUpgradeData::shop, "客栈"},
    {&Guild::temple, &GuildUpgradeData::temple, "关公庙"}};

/// In points of the next level; 0 when there is none.
int priceOf(const Guild& guild, const Building& building)
{
    const auto row = DataCache::getGuildUpgradeData(guild.*building.level + 1);
    return row ? (*row).*building.price : 0;
}
/// Nothing rises above the saloon.
bool mayRise(const Guild& guild, const Building& building) { return building.level == &Guild::saloon || guild.*building.level < guild.saloon; }

GuildUpgradeStatusVo statusOf(const Guild& guild)
{
    const auto ready = [&](const Building& building) {
        const int price = priceOf(guild, building);
        return int(price > 0 && guild.points >= price && mayRise(guild, building));
    };
    const auto& [saloon, shop, temple] = buildings;
    return {guild.saloon, ready(saloon), priceOf(guild, saloon), guild.shop, ready(shop), priceOf(guild, shop), guild.temple, ready(temple),
        priceOf(guild, temple), 0, 0, 0, guild.points};
}

PlayerGuildVo guildOf(Player& player)
{
    const auto [guild, member] = seatOf(player);
    const GuildToday& today = player.state<GuildToday>();
    return {guild.name, guild.saloon, static_cast<int>(guild.members.size()), guild.room(), member.surplus, member.total, guild.notice, member.post,
        statusOf(guild), today.donated, Hours(twiceADay).next(player.now()) - player.now(), guild.treasures, today.exchanges};
}

// Who is in.

void enter(Player& player, Guild& guild, int post)
{
    for (Guild& other : guildsOf(player.game)) std::erase(other.applicants, player.info.id);
    player.state<GuildLife>().thoughts.clear();
    player.info.guildId = guild.id;
    guild.members.push_back({player.info.id, post, 0, 0, 0});
}

void join(Player& player, Guild& guild)
{
    enter(player, guild, common);
    guild.note(player, common, 5, {{"inPlayerName", player.info.name}});
    player.tell(ExamineVerifyNotify{Const::ExamineVerifyNotify_AGREE_JOIN_GUILD, guild.id});
}

void leave(Player& player, Guild& guild, int how)
{
    std::erase_if(guild.members, [&](const Member& each) { return each.id == player.info.id; });
    player.info.guildId = "";
    player.tell(ExamineVerifyNotify{how, {}});
}

void requireFree(const Player& player)
{
    require(player.info.level >= firstLevel, onlyFromLevel, {firstLevel});
    require(player.info.guildId.none(), alreadyInGuild);
    require(cooling(player) == 0, leftGuildToday);
}

void create(Player& player, int payment, const std::string& name)
{
    requireFree(player);
    require(name.size() <= 4 * longestName && lengthOf(name) >= leastName && lengthOf(name) <= longestName, guildNameLength);
    requireReadable(name);
    auto& guilds = guildsOf(player.game);
    require(std::none_of(guilds.begin(), guilds.end(), [&](const Guild& each) { return each.name == name; }), guildNameTaken);
    require(payment == byGold || payment == bySilver, notPossible);
    if (payment == byGold) player.payGold(goldPrice);
    else player.pay(&PlayerInfo::silver, silverPrice, notEnoughSilver);
    Guild& guild = addGuild(player.game, name);
    guild.nextApplicantAt = player.now() + 20 * second;
    enter(player, guild, captain);
    player.tell(CreateSuccessNotify{guild.id});
}

// The list of all guilds.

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
    const std::string name = wordsOf(text, longestName);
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
    if (guild.manner == Guild::Manner::TakesAtOnce) return join(player, guild);
    guild.applicants.push_back(player.info.id);
    if (guild.manner != Guild::Manner::AsksItsCaptain) player.state<GuildLife>().thoughts.push_back({guild.id, player.now() + 15 * second});
}

void withdraw(Player& player, const Id& id) { std::erase(guildNamed(player.game, id).applicants, player.info.id); }

/// The guilds of the server's own people have made up their minds.
void hearAnswers(Player& player)
{
    auto thoughts = player.state<GuildLife>().thoughts;
    for (const Thought& thought : thoughts) {
        if (thought.until > player.now()) continue;
        std::erase_if(player.state<GuildLife>().thoughts, [&](const Thought& each) { return each.guild == thought.guild; });
        Guild* guild = findGuild(player.game, thought.guild);
        if (!guild || !std::erase(guild->applicants, player.info.id)) continue;  // withdrawn
        if (guild->manner == Guild::Manner::TakesLater && !guild->full()) return join(player, *guild);
    }
}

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
        join(player.game.change(other), guild);
    }
    std::erase(guild.applicants, id);
}

// Members and their posts.

std::vector<MemberListVo> members(Player& player)
{
    const auto [guild, own] = seatOf(player);
    std::vector<Member> order = guild.members;
    std::stable_sort(order.begin(), order.end(), [&](const Member& left, const Member& right) {
        const auto key = [&](const Member& each) { return std::tuple(each.id != player.info.id, each.post, -each.total); };
        return key(left) < key(right);
    });
    std::vector<MemberListVo> list;
    for (const Member& member : order) {
        const Player& other = *player.game.find(member.id);
        list.push_back({member.id, other.info.name, member.post, other.info.level, other.info.power, other.info.vipLevel, other.heroes.lead().heroId,
            arenaPlaceOf(other), member.total, member.surplus, lastSeen(other), member.donatedOn == localDay(player.now()) ? "已建设" : "未建设", 0});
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

// What members do.

std::vector<GuildDynamicVo> events(Player& player)
{
    std::vector<GuildDynamicVo> list;
    for (const GuildEvent& event : seatOf(player).guild.events)
        if (const Player* by = player.game.find(event.by))
            list.push_back({by->heroes.lead().heroId, event.post, event.text, dateOf(event.at), by->info.level, by->info.vipLevel});
    return list;
}

struct Donation {
    int gold, silver, points;
};
constexpr Donation donations[] = {{200, 0, 1500}, {50, 0, 600}, {0, 10'000, 300}};  // by tier, from 1

void give(Guild& guild, Member& member, const Player& player, const Donation& donation)
{
    guild.points += donation.points;
    member.total += donation.points;
    member.surplus += donation.points;
    member.donatedOn = localDay(player.now());
    const std::string points = std::to_string(donation.points);
    const std::string money = donation.gold ? fmt::format("{}元宝", donation.gold) : fmt::format("{}银两", donation.silver);
    guild.noteDonation({{"playerName", player.info.name}, {"money", money}, {"construction", points}, {"contribute", points}});
}

void donate(Player& player, int tier)
{
    const auto [guild, member] = seatOf(player);
    require(tier >= 1 && tier <= static_cast<int>(std::size(donations)), notPossible);
    require(!std::exchange(player.state<GuildToday>().donated, true), alreadyDonated);
    const Donation& donation = donations[tier - 1];
    player.payGold(donation.gold);
    player.pay(&PlayerInfo::silver, donation.silver, notEnoughSilver);
    give(guild, member, player, donation);
}

void upgrade(Player& player, int number)
{
    Guild& guild = managedBy(player);
    require(number >= 1 && number <= static_cast<int>(std::size(buildings)), notPossible);
    const Building& building = buildings[number - 1];
    const int price = priceOf(guild, building);
    require(price > 0, notPossible);
    require(mayRise(guild, building), saloonTooLow);
    require(guild.points >= price, notEnoughConstruction);
    guild.points -= price;
    const int before = guild.*building.level;
    guild.*building.level = before + 1;
    guild.note(player, guild.find(player.info.id)->post, 3,
        {{"playerName", player.info.name}, {"construction", std::to_string(price)}, {"building", building.name},
            {"beforeLevel", std::to_string(before)}, {"afterLevel", std::to_string(before + 1)}});
}

void payContribution(Member& member, int price)
{
    require(member.surplus >= price, notEnoughContribution);
    member.surplus -= price;
}

/// So many for the whole guild.
void exchangeTreasure(Player& player, int rowId)
{
    const auto [guild, member] = seatOf(player);
    const auto row = DataCache::getGuildTreasureData(rowId);
    const auto offer = std::find_if(guild.treasures.begin(), guild.treasures.end(), [&](const auto& each) { return each[0] == rowId; });
    require(row && offer != guild.treasures.end(), noSuchGoods);
    require((*offer)[1]-- > 0, buyLimit);
    payContribution(member, row->contribute);
    player.requireRoom({{row->itemId, row->amount}});
    player.give(row->itemId, row->amount);
}

/// So many a day for each member.
void exchangeProps(Player& player, int rowId)
{
    const auto [guild, member] = seatOf(player);
    const auto row = DataCache::getGuildPropsData(rowId);
    require(row, noSuchGoods);
    require(guild.shop >= row->openLevel, innTooLow);
    auto& exchanges = player.state<GuildToday>().exchanges;
    auto used = std::find_if(exchanges.begin(), exchanges.end(), [&](const auto& each) { return each[0] == rowId; });
    if (used == exchanges.end()) used = exchanges.insert(used, {rowId, 0});
    require((*used)[1]++ < row->times, buyLimit);
    payContribution(member, row->contribute);
    player.requireRoom({{row->itemId, row->amount}});
    player.give(row->itemId, row->amount);
}

void kowtow(Player& player)
{
    const auto [guild, member] = seatOf(player);
    int& times = player.state<GuildToday>().kowtows;
    const auto vip = DataCache::getVipData(player.info.vipLevel);
    require(times < 1 + (vip ? vip->kowtowTimes : 0), alreadyKowtowed);
    if (times > 0) player.payGold(20 + 10 * times);
    ++times;
    const auto reward = DataCache::getTempleRewardsData(guild.temple);
    if (!reward) return;
    player.info.prestige += reward->prestige;
    player.info.silver += reward->silver;
    player.info.stamina += reward->stamina;
    guild.note(player, member.post, 2,
        {{"playerName", player.info.name}, {"silver", std::to_string(reward->silver)}, {"stamina", std::to_string(reward->stamina)},
            {"prestige", std::to_string(reward->prestige)}});
}

// What the server's own people do.

/// Some of them donate.
void liveOn(Game& game)
{
    for (Guild& guild : guildsOf(game))
        for (Member& member : guild.members)
            if (game.people().placeOf(member.id) && member.donatedOn != localDay(game.now()) && game.chance().hit(0.15))
                give(guild, member, *game.find(member.id), donations[2]);
}

Guild* lookingForMembers(const Player& player)
{
    Guild* guild = player.info.guildId.none() ? nullptr : findGuild(player.game, player.info.guildId);
    return guild && guild->captain().id == player.info.id && guild->applicants.size() < 4 && guild->nextApplicantAt <= player.now() ? guild : nullptr;
}

void sendApplicant(Player& player)
{
    Guild* guild = lookingForMembers(player);
    if (!guild) return;
    guild->nextApplicantAt = player.now() + (60 + player.game.chance().dice(120)) * second;
    const Id id = freePerson(player.game);
    if (!id.none()) guild->applicants.push_back(id);
}

void forget(Player& player)
{
    dropMember(player.game, player.info.id);
    player.info.guildId = "";
}

/// A captain with people of every post, applications, and a building that can rise.
void foundExample(Player& player)
{
    forget(player);
    Game& game = player.game;
    std::string name = "替天行道";
    for (int number = 2; std::any_of(guildsOf(game).begin(), guildsOf(game).end(), [&](const Guild& each) { return each.name == name; }); ++number)
        name = "替天行道" + std::to_string(number);
    Guild& guild = addGuild(game, name);
    guild.notice = "替天行道，忠义双全，每天记得送活力！";
    guild.saloon = 6, guild.shop = 4, guild.temple = 5, guild.points = 36'000;
    guild.nextApplicantAt = player.now() + hour;
    enter(player, guild, captain);
    guild.members[0].total = 36'000, guild.members[0].surplus = 12'500;
    for (int place = 0; place < 14; ++place) {
        const Id id = freePerson(game);
        if (id.none()) break;
        guild.members.push_back({id, place == 0 ? deputy : place < 5 ? elite : common, 9000 - 600 * place, 3000 - 200 * place, 0});
        const Player& other = *game.find(id);
        if (place % 3 == 0) guild.note(other, guild.members.back().post, 5, {{"inPlayerName", other.info.name}});
        if (place % 2 == 0) give(guild, guild.members.back(), other, donations[place % 3]);
    }
    for (int i = 0; i < 3; ++i)
        if (const Id id = freePerson(game); !id.none()) guild.applicants.push_back(id);
}

const Service guild([](ServiceTable& table) {
    table.serve(GuildService::getPlayerGuildRequest, guildOf);
    table.serve(GuildService::createGuildRequest, create);
    table.serve(GuildService::applyJoinGuildRequest, apply);
    table.serve(GuildService::cancelJoinGuildRequest, withdraw);
    table.serve(GuildService::getGuildListRequest, page);
    table.serve(GuildService::findGuildRequest, find);
    table.serve(GuildService::getExamineVerifyListRequest, applicants);
    table.serve(GuildService::joinGuildResultRequest, decide);
    table.serve(GuildService::getMemberListRequest, members);
    table.serve(GuildService::promotionRequest, promote);
    table.serve(GuildService::demotionRequest, demote);
    table.serve(GuildService::kickMemberRequest, kick);
    table.serve(GuildService::quitGuildRequest, quit);
    table.serve(
        GuildService::modifyNoticeRequest, [](Player& player, const std::string& text) { managedBy(player).notice = wordsOf(text, longestNotice); });
    table.serve(GuildService::guildDynamicRequest, events);
    table.serve(GuildService::saloonDynamicRequest, [](Player& player) {
        const auto& donated = seatOf(player).guild.donations;
        return std::vector<WrittenLine<100>>(donated.begin(), donated.end());
    });
    table.serve(GuildService::saloonConstructionRequest, donate);
    table.serve(GuildService::guildUpgradeRequest, upgrade);
    table.serve(GuildService::treasureExchangeRequest, exchangeTreasure);
    table.serve(GuildService::propsExchangeRequest, exchangeProps);
    table.serve(GuildService::preTempleKowtowRequest, [](Player& player) {
        seatOf(player);
        return TempleKowtowVo{1, player.state<GuildToday>().kowtows};
    });
    table.serve(GuildService::templeKowtowRequest, kowtow);

    table.redPoint(Const::RedPointNotify_ID_GUILD_EXAMINEVERIFY, [](const Player& player) {
        Guild* guild = player.info.guildId.none() ? nullptr : findGuild(player.game, player.info.guildId);
        const Member* member = guild ? guild->find(player.info.id) : nullptr;
        return member && member->post <= deputy ? static_cast<int>(guild->applicants.size()) : 0;
    });
    table.redPoint(Const::RedPointNotify_ID_TEMPLEKOWTOW,
        [](const Player& player) { return int(!player.info.guildId.none() && player.state<GuildToday>().kowtows == 0); });

    table.whenSeen([](Player& player, bool online) {
        if (!online) player.game.change(player).state<GuildLife>().seenAt = player.now();
    });

    table.at(twiceADay, [](Game& game) {
        for (Guild& guild : guildsOf(game)) guild.drawTreasures(game);
    });
    table.at("1:00 3:00 5:00 7:00 9:00 11:00 13:00 15:00 17:00 19:00 21:00 23:00", liveOn);
    table.inTime(
        [](const Player& player) {
            const auto& thoughts = player.state<GuildLife>().thoughts;
            return std::any_of(thoughts.begin(), thoughts.end(), [&](const Thought& thought) { return thought.until <= player.now(); });
        },
        hearAnswers);
    table.inTime([](const Player& player) { return lookingForMembers(player) != nullptr; }, sendApplicant);

    for (const char* name : {"new", "middle"}) table.example(name, forget);
    table.example("rich", foundExample);
});

}  // namespace

}  // namespace server
