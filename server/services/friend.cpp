#include "protocol/services/friend.h"

#include <algorithm>
#include <cstdlib>

#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/ready_made.h"
#include "server/talk.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr std::size_t mostGifts = 100;
constexpr int claimsADay = 60;
constexpr std::size_t recommended = 10, mostFound = 20;
using spans::second;
enum Answer { accept = 1, refuse };

struct Gift : EnergyRecordVo {
    static constexpr auto className = "Gift";
    Id from;
};
BOOST_DESCRIBE_STRUCT(Gift, (EnergyRecordVo), (from))

struct Friends {
    static constexpr auto className = "Friends";
    std::vector<Id> ids;
    std::vector<Gift> gifts;  // that wait
    int lastGift = 0;
};
BOOST_DESCRIBE_STRUCT(Friends, (), (ids, gifts, lastGift))

struct FriendsToday {
    static constexpr auto className = "FriendsToday";
    static constexpr bool daily = true;
    std::vector<Id> given;  // energy, to these
    int claims = 0;
};
BOOST_DESCRIBE_STRUCT(FriendsToday, (), (given, claims))

/// What a neighbour will do for the player: answer his application, or give energy back.
struct Favour {
    Id from;
    std::int64_t at = 0;
    bool answers = false;
};
BOOST_DESCRIBE_STRUCT(Favour, (), (from, at, answers))

struct Favours {
    static constexpr auto className = "Favours";
    std::vector<Favour> toCome;
};
BOOST_DESCRIBE_STRUCT(Favours, (), (toCome))

bool holds(const std::vector<Id>& ids, const Id& id) { return std::ranges::count(ids, id) > 0; }

bool hasRoom(const Player& player) { return player.state<Friends>().ids.size() < rules::mostFriends; }

const Player& playerOf(Player& player, const Id& id)
{
    const Player* other = player.game.find(id);
    require(other, noSuchPlayer);
    return *other;
}

Player& friendOf(Player& player, const Id& id)
{
    const Player& other = playerOf(player, id);
    require(areFriends(player, other), notFriends);
    return player.game.change(other);
}

FriendVo shown(const Player& player, const Player& other)
{
    const bool given = holds(player.state<FriendsToday>().given, other.info.id);
    return {.friendPlayerId = other.info.id,
        .name = other.info.name,
        .level = other.info.level,
        .power = other.info.power,
        .online = other.online(),
        .heroDataId = other.heroes.lead().heroId,
        .giveEnergy = given};
}

/// Both have each other from now on, or no longer.
void befriend(Player& one, Player& other)
{
    if (!areFriends(one, other)) one.state<Friends>().ids.push_back(other.info.id);
    if (!areFriends(other, one)) other.state<Friends>().ids.push_back(one.info.id);
}

void part(Player& one, Player& other)
{
    std::erase(one.state<Friends>().ids, other.info.id);
    std::erase(other.state<Friends>().ids, one.info.id);
}

FriendsVo friendsOf(Player& player)
{
    FriendsVo answer{.timesLeft = claimsADay - player.state<FriendsToday>().claims};
    const Friends& own = player.state<Friends>();
    for (const Id& id : own.ids)
        if (const Player* other = player.game.find(id)) answer.friends.push_back(shown(player, *other));
    answer.energyRecords.assign(own.gifts.begin(), own.gifts.end());
    return answer;
}

/// An application that waits in the other's mail.
bool hasAsked(const Player& player, const Player& other)
{
    const auto& mails = other.state<Mails>().mails;
    return std::ranges::any_of(mails,
        [&](const Mail& mail) { return mail.optType == Const::MailVo_OPT_TYPE_APPLAY_FRIEND && mail.optStatus == 0 && mail.from == player.info.id; });
}

/// Some of those whose levels are nearest to the player's.
FriendListVo recommend(Player& player)
{
    Game& game = player.game;
    std::vector<std::pair<int, Id>> candidates;
    const auto apart = [&](int level) { return std::abs(level - player.info.level); };
    for (const Player* other : game.everybody()) candidates.emplace_back(apart(other->info.level), other->info.id);
    for (const Id& id : game.people().neighbours()) candidates.emplace_back(apart(game.people().levelOf(game.people().placeOf(id))), id);
    std::ranges::sort(candidates);

    std::vector<const Player*> fit;
    for (const auto& [distance, id] : candidates) {
        const Player* other = game.find(id);
        if (fit.size() < 2 * recommended && other != &player && !areFriends(player, *other) && !hasAsked(player, *other)) fit.push_back(other);
        if (fit.size() == 2 * recommended) break;
    }
    FriendListVo answer;
    while (!fit.empty() && answer.friends.size() < recommended) {
        const auto drawn = fit.begin() + (game.chance().dice(int(fit.size())) - 1);
        answer.friends.push_back(shown(player, **drawn));
        fit.erase(drawn);
    }
    return answer;
}

FriendListVo seek(Player& player, const std::string& text)
{
    const std::string name = wordsOf(text, rules::longestNameSought);
    std::vector<const Player*> found;
    const auto add = [&](const Player* other) {
        if (other && other != &player && found.size() < mostFound && std::ranges::count(found, other) == 0) found.push_back(other);
    };
    add(player.game.findName(name));
    for (const Player* other : player.game.everybody())
        if (other->info.name.find(name) != std::string::npos) add(other);
    for (const Id& id : player.game.people().named(name, mostFound)) add(player.game.find(id));
    FriendListVo answer;
    for (const Player* other : found) answer.friends.push_back(shown(player, *other));
    return answer;
}

void apply(Player& player, const Id& id)
{
    const Player& other = playerOf(player, id);
    require(&other != &player, ownFriend);
    require(!areFriends(player, other), alreadyFriends);
    require(!hasAsked(player, other), alreadyAsked);
    require(hasRoom(player), friendsFull);
    require(hasRoom(other), friendsFullThere);
    countTalk(player);
    player.game.change(other).mail("好友申请", player.info.name + "想和您结为好友。", Const::MailVo_OPT_TYPE_APPLAY_FRIEND, player.info.id);
    if (player.game.people().placeOf(id))
        player.state<Favours>().toCome.push_back({.from = id, .at = player.now() + (5 + player.game.chance().dice(10)) * second, .answers = true});
}

/// Of an application in the player's own mail.
void decide(Player& player, Mail& mail, int answer)
{
    require(answer == accept || answer == refuse, notPossible);
    mail.optStatus = answer;
    if (answer == refuse) return;
    const Player& other = playerOf(player, mail.from);
    if (areFriends(player, other)) return;
    require(hasRoom(player), friendsFull);
    require(hasRoom(other), friendsFullThere);
    Player& applicant = player.game.change(other);
    befriend(player, applicant);
    applicant.mail("好友申请", player.info.name + "接受了您的好友申请。", 0, player.info.id);
    applicant.tell(FriendOnlineNotify{player.info.id, player.online()});
}

void answerApplication(Player& player, int mailId, int answer)
{
    auto& mails = player.state<Mails>().mails;
    const auto mail = std::ranges::find(mails, mailId, &Mail::id);
    const bool open = mail != mails.end() && mail->optType == Const::MailVo_OPT_TYPE_APPLAY_FRIEND && mail->optStatus == 0;
    require(open, mailAnswered);
    decide(player, *mail, answer);
}

void deleteFriend(Player& player, const Id& id)
{
    Player& other = friendOf(player, id);
    part(player, other);
    other.tell(FriendOnlineNotify{player.info.id, false});
}

void leaveWords(Player& player, const Id& id, const std::string& text)
{
    Player& other = friendOf(player, id);
    std::string words = wordsOf(text, rules::longestLetter);
    countTalk(player);
    other.mail(player.info.name + "的留言", std::move(words), 0, player.info.id);
}

/// False when the other has had his for today.
bool giveTo(Player& player, Player& other)
{
    auto& given = player.state<FriendsToday>().given;
    if (holds(given, other.info.id)) return false;
    given.push_back(other.info.id);
    auto& [ids, gifts, lastGift] = other.state<Friends>();
    gifts.push_back({{.id = ++lastGift,
                         .friendLevel = player.info.level,
                         .friendName = player.info.name,
                         .friendPower = player.info.power,
                         .heroDataId = player.heroes.lead().heroId},
        player.info.id});
    if (gifts.size() > mostGifts) gifts.erase(gifts.begin());
    player.did(Task::giveEnergy);
    if (player.game.people().placeOf(other.info.id))
        player.state<Favours>().toCome.push_back({.from = other.info.id, .at = player.now() + (5 + player.game.chance().dice(10)) * second});
    return true;
}

void giveEnergy(Player& player, const Id& id) { require(giveTo(player, friendOf(player, id)), energyGiven); }

void claim(Player& player, std::vector<Gift>::iterator gift)
{
    ++player.state<FriendsToday>().claims;
    ++player.info.energy;
    player.state<Friends>().gifts.erase(gift);
}

void getEnergy(Player& player, int giftId)
{
    auto& gifts = player.state<Friends>().gifts;
    const auto gift = std::ranges::find(gifts, giftId, &Gift::id);
    require(gift != gifts.end(), energyClaimed);
    require(player.state<FriendsToday>().claims < claimsADay, noClaimsLeft);
    claim(player, gift);
}

GotEnergysVo getAllAndGive(Player& player)
{
    GotEnergysVo answer;
    auto& gifts = player.state<Friends>().gifts;
    while (!gifts.empty() && player.state<FriendsToday>().claims < claimsADay) {
        const Gift gift = gifts.front();
        claim(player, gifts.begin());
        answer.gotEnergyIds.push_back(gift.id);
        const Player* giver = player.game.find(gift.from);
        if (giver && areFriends(player, *giver)) giveTo(player, player.game.change(*giver));
    }
    return answer;
}

/// Most neighbours like everybody, the others those of about their own level.
bool likes(const Player& neighbour, const Player& player)
{
    return neighbour.game.people().placeOf(neighbour.info.id) % 3 != 0 || std::abs(neighbour.info.level - player.info.level) <= 10;
}

void doFavour(Player& player, Player& neighbour, bool answers)
{
    if (!answers) {
        if (areFriends(player, neighbour)) giveTo(neighbour, player);
        return;
    }
    for (Mail& mail : neighbour.state<Mails>().mails) {
        if (mail.from != player.info.id || mail.optType != Const::MailVo_OPT_TYPE_APPLAY_FRIEND || mail.optStatus != 0) continue;
        const bool accepts = likes(neighbour, player) && hasRoom(neighbour) && hasRoom(player);
        decide(neighbour, mail, accepts ? accept : refuse);
        if (accepts) giveTo(neighbour, player);
        return;
    }
}

bool isDue(const Player& player)
{
    const auto& toCome = player.state<Favours>().toCome;
    return std::ranges::any_of(toCome, [&](const Favour& favour) { return favour.at <= player.now(); });
}

void doFavours(Player& player)
{
    auto& toCome = player.state<Favours>().toCome;
    const auto due = std::stable_partition(toCome.begin(), toCome.end(), [&](const Favour& favour) { return favour.at > player.now(); });
    const std::vector<Favour> done(due, toCome.end());
    toCome.erase(due, toCome.end());
    for (const Favour& favour : done)
        if (const Player* neighbour = player.game.find(favour.from)) doFavour(player, player.game.change(*neighbour), favour.answers);
}

/// Those among the friends who have just come give their energy for the day.
void changeNeighbours(Game& game)
{
    const People& people = game.people();
    for (const Player* player : game.everybody())
        for (const Id& id : std::vector(player->state<Friends>().ids)) {
            const bool online = people.online(id);
            if (online == people.onlineAt(id, game.now() - 1)) continue;
            player->tell(FriendOnlineNotify{id, online});
            if (online) giveTo(game.change(*game.find(id)), game.change(*player));
        }
}

void befriendReadyMade(Player& player)
{
    for (const Player* other : player.game.everybody())  // from an earlier life of the server
        if (areFriends(*other, player)) befriend(player, player.game.change(*other));
    for (const char* name : readyMadePlayers) {
        const Player* other = player.game.role(name, 1);
        if (other && other != &player) befriend(player, player.game.change(*other));
    }
}

/// Friends with gifts, letters, and applications of every state.
void befriendNeighbours(Player& player)
{
    const std::vector<Id> neighbours = player.game.people().neighbours();
    for (std::size_t place = 0; place < neighbours.size() && place < 24; ++place) {
        Player& neighbour = player.game.change(*player.game.find(neighbours[place]));
        if (place < 18) befriend(player, neighbour);
        if (place < 17) giveTo(neighbour, player);
        if (place == 17) player.mail(neighbour.info.name + "的留言", "兄弟，明晚八点聚义厅见，别忘了带酒！", 0, neighbour.info.id);
        if (place < 18 || areFriends(player, neighbour)) continue;
        player.mail("好友申请", neighbour.info.name + "想和您结为好友。", Const::MailVo_OPT_TYPE_APPLAY_FRIEND, neighbour.info.id);
        if (place < 20) player.state<Mails>().mails.front().optStatus = place == 18 ? accept : refuse;
    }
}

const Service friendsService([](ServiceTable& table) {
    table.serve(FriendService::getFriendsRequest, friendsOf);
    table.serve(FriendService::recommendFriendsRequest, recommend);
    table.serve(FriendService::seekFriendRequest, seek);
    table.serve(FriendService::applyFriendRequest, apply);
    table.serve(FriendService::handleApplicationRequest, answerApplication);
    table.serve(FriendService::deleteFriendRequest, deleteFriend);
    table.serve(FriendService::leaveWordsRequest, leaveWords);
    table.serve(FriendService::giveEnergyRequest, giveEnergy);
    table.serve(FriendService::getEnergyRequest, getEnergy);
    table.serve(FriendService::getEnergysAndGiveRequest, getAllAndGive);

    table.redPoint(Const::RedPointNotify_ID_FRIEND, [](const Player& player) {
        const int left = claimsADay - player.state<FriendsToday>().claims;
        return std::min(left, int(player.state<Friends>().gifts.size()));
    });
    table.whenSeen([](Player& player, bool online) {
        for (const Id& id : player.state<Friends>().ids)
            if (const Player* other = player.game.find(id)) other->tell(FriendOnlineNotify{player.info.id, online});
    });
    table.waits([](Player& player) {
        constexpr std::int64_t longest = 15 * second;
        std::vector<Wait> all;
        for (Favour& favour : player.state<Favours>().toCome) all.push_back({favour.at, longest});
        return all;
    });
    table.inTime(isDue, doFavours);
    table.at("0:00 2:00 4:00 6:00 8:00 10:00 12:00 14:00 16:00 18:00 20:00 22:00", changeNeighbours);

    for (const char* name : readyMadePlayers) table.example(name, befriendReadyMade);
    table.example("rich", befriendNeighbours);
});

}  // namespace

bool areFriends(const Player& player, const Player& other) { return holds(player.state<Friends>().ids, other.info.id); }

}  // namespace server
