// The Grand Marshal, whom everybody fights together in the evening.
#include "protocol/services/qiu.h"

#include <algorithm>
#include <fmt/format.h>

#include "game/data/AdventureTables.h"
#include "game/data/ChallengeTables.h"
#include "game/data/CoreTables.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "server/fight/troops.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

// Used both as the id of his troops in MonsterData and as the place handed to fightOut().
constexpr int place = 8004;
constexpr int firstLevel = 30, guards = 3;
// At level 30 he has 30 * 100,000 = 3,000,000 life.
constexpr std::int64_t lifeByLevel = 100'000;
constexpr std::int64_t rest = 45'000;  // between two attacks, and two attempts to inspire with silver
constexpr int prestigeForAttack = 20;
constexpr int braveFrom = 25;  // the level at which the server's own people dare to come
constexpr std::size_t ranksShown = 50;

// Inspiring goes by steps.
constexpr double stepOfInspiration = 0.05;
// Gold adds two steps, 10% attack, for certain. Silver adds one step or none.
constexpr int goldSteps = 2;

// What one attacker has done this evening. An attack without damage is counted in attacks but
// gives no rank.
struct Attacker {
    static constexpr auto className = "Attacker";
    int attacks = 0;
    std::int64_t damage = 0;
};
// Boost.Describe knows just the members listed here, so a new field has to be added to the list as
// well.
BOOST_DESCRIBE_STRUCT(Attacker, (), (attacks, damage))

struct Boss {
    static constexpr auto className = "Boss";
    // Grows by one each time he is beaten, and stays when he leaves unbeaten.
    int level = firstLevel;
    std::int64_t life = 0;
    std::int64_t leavesAt = 0;  // 0 while he is away
    // Cleared when he arrives, not when he leaves, so the ranking of the last evening can still be
    // read until the next one.
    std::map<Id, Attacker> attackers;
    std::int64_t otherAttackAt = 0;
    std::vector<WrittenName> lastBest;
    // Empty when he left unbeaten, which ready() and state() rely on.
    std::string lastKiller;

    // lifeByLevel has 64 bits, so the product is reckoned in 64 bits too.
    std::int64_t lifeLimit() const { return level * lifeByLevel; }
};
BOOST_DESCRIBE_STRUCT(Boss, (), (level, life, leavesAt, attackers, otherAttackAt, lastBest, lastKiller))

/// What a player has of the evening.
struct BossFighter {
    static constexpr auto className = "BossFighter";
    // The leavesAt of the evening that the other fields belong to. It serves as the evening's
    // name.
    std::int64_t evening = 0;
    bool joined = false;
    std::int64_t restsUntil = 0, silverAt = 0;
    // The number of revivals sets the price of the next one. inspired counts steps, not a share.
    int revivals = 0, inspired = 0;
};
BOOST_DESCRIBE_STRUCT(BossFighter, (), (evening, joined, restsUntil, silverAt, revivals, inspired))

BossFighter& fighterOf(Player& player)
{
    auto& fighter = player.state<BossFighter>();
    const std::int64_t evening = player.game.state<Boss>().leavesAt;
    // The first call on a new evening starts everything afresh. Call this only while he is there:
    // with leavesAt at 0 it would wipe the fields of the evening just past.
    if (fighter.evening != evening) fighter = {evening};
    return fighter;
}

struct Visit {
    std::string begins, ends;
};
/// "21:15|15": when he comes, and for how many minutes.
Visit visit()
{
    const std::string& text = constant("qiu.start.time").strValue;
    const auto parts = numbersIn(text, '|', ':');
    // For "21:15|15" this gives 21 * 60 + 15 + 15 = 1290 minutes, which is 21:30. The hour wraps
    // at midnight, so "23:50|20" ends at "0:10".
    const int end = parts.at(0).at(0) * 60 + parts.at(0).at(1) + parts.at(1).at(0);
    return {text.substr(0, text.find('|')), fmt::format("{}:{:02}", end / 60 % 24, end % 60)};
}

// Clients that have not chosen a player are passed over. hears is a plain function pointer, so a
// lambda given here cannot capture.
template <class Notice> void tellAll(Game& game, const Notice& notice, bool (*hears)(const Player&))
{
    for (const ClientPtr& client : game.clients())
        if (client->player && hears(*client->player)) client->player->tell(notice);
}

bool hasJoined(const Player& player)
{
    // Reads the state without renewing it as fighterOf() does, so the evening has to be compared
    // as well: joined may still be true from an earlier one.
    const auto& fighter = player.state<BossFighter>();
    return fighter.joined && fighter.evening == player.game.state<Boss>().leavesAt;
}

void arrive(Game& game)
{
    auto& boss = game.state<Boss>();
    // The level may have risen since the last visit, so his life is filled to the new limit.
    // Setting leavesAt is what makes him present for all the other functions.
    boss.life = boss.lifeLimit();
    boss.leavesAt = Hours(visit().ends).next(game.now());
    boss.attackers.clear();
    tellAll(game, QiuStatusNotify{true, {}}, [](const Player&) { return true; });
}

using Ranking = std::vector<std::pair<Id, Attacker>>;
Ranking rankingOf(Game& game)
{
    Ranking ranking;
    // Players without damage, or whom the game no longer finds, are left out. leave() and
    // damages() depend on this when they use the result of find() unchecked.
    for (const auto& each : game.state<Boss>().attackers)
        if (each.second.damage > 0 && game.find(each.first)) ranking.push_back(each);
    // The stable sort keeps equal damage in the order of the ids, so ranks do not jump between two
    // requests.
    std::ranges::stable_sort(ranking, [](const auto& left, const auto& right) { return left.second.damage > right.second.damage; });
    return ranking;
}

/// 0 for who has done no damage.
int rankOf(const Ranking& ranking, const Id& id)
{
    const auto found = std::ranges::find_if(ranking, [&](const auto& each) { return each.first == id; });
    return found == ranking.end() ? 0 : int(found - ranking.begin()) + 1;
}

/// The row of the killer is that of rank 0.
void reward(Player& player, int type, int rank, QiuEndVo& summary)
{
    for (const QiuRewardData& row : DataCache::getDataList<QiuRewardData>()) {
        // The first row whose range holds the rank is paid out, and the function ends there. If no
        // row fits, nothing is given.
        if (rank < row.minRank || rank > row.maxRank) continue;
        std::vector<DropItemVo> items;
        for (std::size_t each = 0; each < row.awardItemIds.size(); ++each) {
            const int item = row.awardItemIds[each], count = row.awardItemCounts[each];
            // An item id of 0 marks an empty place in the row. Silver and prestige are also added
            // to the summary, so that a second call for the killer adds to the first.
            if (item) items.push_back({item, count});
            if (item == rules::silver) summary.silver += count;
            if (item == rules::prestige) summary.prestige += count;
        }
        return player.award(type, std::move(items));
    }
}

/// Everybody gets what he has earned, and is told how it ended.
void leave(Game& game, const Player* killer)
{
    auto& boss = game.state<Boss>();
    // Taken once and used for both the best three and the rewards, so that they agree.
    const Ranking ranking = rankingOf(game);
    boss.lastKiller = killer ? killer->info.name : "";
    boss.lastBest.clear();
    for (std::size_t best = 0; best < std::min<std::size_t>(3, ranking.size()); ++best)
        boss.lastBest.push_back(game.find(ranking[best].first)->info.name);
    for (const Player* each : game.everybody()) {
        const int rank = rankOf(ranking, each->info.id);
        // Those without a rank are just told that he has gone. game.change() is asked only for
        // players who get something.
        if (!rank) {
            each->tell(QiuStatusNotify{false, {}});
            continue;
        }
        Player& player = game.change(*each);
        QiuEndVo summary{.killer = boss.lastKiller, .damage = boss.attackers[player.info.id].damage, .ranking = rank};
        reward(player, Const::RewardVo_TYPE_QIU_RANKING, rank, summary);
        // The killer gets this on top of the reward for his rank.
        if (each == killer) reward(player, Const::RewardVo_TYPE_QIU_KILL, 0, summary);
        player.tell(QiuStatusNotify{false, summary});
    }
    // Ends the evening: from here on ready() refuses, and the closing hour finds nothing more to
    // do.
    boss.leavesAt = 0;
    if (killer) ++boss.level;  // he comes back stronger
}

/// He meets everybody on their own level, and alone with the strength of all his guards: each attack lasts a few rounds.
std::vector<fight::Fighter> bossFor(const Player& player, const Boss& boss)
{
    // This is a copy, so the changes below do not reach the shared table.
    MonsterData troops = *DataCache::getData<MonsterData>(place);
    troops.level = player.info.level;
    troops.attack[0] *= guards;
    auto fighters = fight::troopsOf(troops).back();
    std::erase_if(fighters, [](const fight::Fighter& fighter) { return !fighter.boss; });
    fighters.at(0).seat = 2;  // alone he stands in front, where every blow reaches him
    fighters.at(0).attributes.add(fight::of::life, double(boss.lifeLimit()));
    // He enters each fight with the life that earlier attacks left him: 1,500,000 of 3,000,000 is
    // a share of 0.5. Both numbers are made double first, as whole numbers would divide to 0.
    fighters.at(0).lifeShare = double(boss.life) / double(boss.lifeLimit());
    return fighters;
}

struct Attack {
    FightVo record;
    std::int64_t damage;
};
// One attack by a player or by one of the server's own people. He must be present, and the caller
// checks that. The fight is reckoned at once, its damage is taken from the shared life, and the
// blow that brings it to 0 ends the evening through leave().
Attack attack(Game& game, const Player& player, int inspired)
{
    auto& boss = game.state<Boss>();
    auto own = lineUpOf(player, true);
    for (fight::Fighter& fighter : own)
        for (int step = 0; step < inspired; ++step) fighter.attributes.add(fight::of::attack, stepOfInspiration);
    Duel duel = fightOut(game, {std::move(own), {bossFor(player, boss)}}, place);
    // Damage beyond his remaining life does not count: with 5,000 left, a fight that does 8,000
    // gives 5,000. His life thus ends at exactly 0, which the test below needs.
    const std::int64_t damage = std::min(boss.life, duel.battle.outcome().damage);
    boss.life -= damage;
    Attacker& attacker = boss.attackers[player.info.id];
    ++attacker.attacks;
    attacker.damage += damage;
    // Told before leave(), because hasJoined() compares with leavesAt, which leave() sets to 0.
    tellAll(game, QiuDamageNotiy{.name = player.info.name, .damage = damage, .hp = boss.life}, hasJoined);
    if (boss.life == 0) leave(game, &player);
    return {std::move(duel.record), damage};
}

QiuVo state(Player& player)
{
    const auto& boss = player.game.state<Boss>();
    QiuVo answer{.open = boss.leavesAt != 0,
        .level = boss.level,
        .topThree = boss.lastBest,
        .beginTime = "每日" + visit().begins,
        .startCd = Hours(visit().begins).next(player.now()) - player.now()};
    // After an evening on which he was not beaten, the answer names no killer.
    if (!boss.lastKiller.empty()) answer.killer = boss.lastKiller;
    return answer;
}

/// Without time left when he has gone.
PlayerQiuVo join(Player& player)
{
    auto& boss = player.game.state<Boss>();
    if (!boss.leavesAt) return {};
    BossFighter& fighter = fighterOf(player);
    fighter.joined = true;
    // Asks contains() first, since the brackets alone would enter everybody who merely looks on
    // into the map.
    const Attacker own = boss.attackers.contains(player.info.id) ? boss.attackers[player.info.id] : Attacker{};
    // Moments that have passed become 0 rather than a negative time.
    const auto until = [&](std::int64_t moment) { return std::max<std::int64_t>(0, moment - player.now()); };
    return {.hp = boss.life,
        .hpLimit = boss.lifeLimit(),
        .attackTimes = own.attacks,
        .damage = own.damage,
        .rank = rankOf(rankingOf(player.game), player.info.id),
        .qiuEndCd = until(boss.leavesAt),
        .reviveCd = until(fighter.restsUntil),
        .reviveGold = rules::bossRevivalPrice(fighter.revivals),
        .silverInspireCd = until(fighter.silverAt),
        .inspireAttackRate = fighter.inspired * stepOfInspiration};
}

/// Refuses when there is nobody to fight.
BossFighter& ready(Player& player)
{
    player.requireOpen(Const::ModuleOpenData_ID_QIU);
    const auto& boss = player.game.state<Boss>();
    // Life 0 together with a killer means that he was beaten. Before his very first visit his life
    // is 0 too, but nobody has killed him, so he is merely away.
    require(boss.leavesAt, boss.life == 0 && !boss.lastKiller.empty() ? bossBeaten : bossAway);
    return fighterOf(player);
}

QiuFightResultVo fightBoss(Player& player, bool automatic)
{
    BossFighter& fighter = ready(player);
    require(!automatic || player.info.vipLevel >= rules::automaticBossVip, vipTooLow);
    require(fighter.restsUntil <= player.now(), resting);
    // The rest begins, and the prestige is given, however little damage the attack does.
    fighter.restsUntil = player.now() + rest;
    player.did(Task::attackBoss);
    player.info.prestige += prestigeForAttack;
    Attack done = attack(player.game, player, fighter.inspired);
    QiuFightResultVo answer{.damage = done.damage, .prestige = prestigeForAttack};
    // An automatic attack counts in full but sends no fight to watch.
    if (!automatic) answer.fightVo = std::make_shared<FightVo>(std::move(done.record));
    return answer;
}

QiuInspireResultVo inspire(Player& player, int kind)
{
    BossFighter& fighter = ready(player);
    // Kept to tell whether the attempt worked, as silver can be spent for nothing.
    const int before = fighter.inspired;
    if (kind == Const::QiuInspireVo_TYPE_GOLD) {
        player.payGold(rules::inspirationPrice);
        fighter.inspired += goldSteps;
    } else {
        // Only silver has to wait between attempts. Gold can be paid again at once.
        require(fighter.silverAt <= player.now(), tooOften);
        player.pay(&PlayerInfo::silver, rules::inspirationSilver, notEnoughSilver);
        fighter.silverAt = player.now() + rest;
        // dice(2) gives 1 or 2, so this adds no step or one with even chances. Together with one
        // payment of gold that is at most 3 steps, or 0.15 attack.
        fighter.inspired += player.game.chance().dice(2) - 1;
    }
    return {.success = fighter.inspired > before,
        .cd = std::max<std::int64_t>(0, fighter.silverAt - player.now()),
        .attackRate = fighter.inspired * stepOfInspiration};
}

QiuReviveVo revive(Player& player)
{
    BossFighter& fighter = ready(player);
    // Whoever is not resting has nothing to buy here.
    require(fighter.restsUntil > player.now(), notPossible);
    // The price goes by the revivals before this one, the same number from which join() quotes it.
    player.payGold(rules::bossRevivalPrice(fighter.revivals++));
    fighter.restsUntil = 0;
    return {true};
}

std::vector<QiuRankVo> damages(Player& player)
{
    std::vector<QiuRankVo> answer;
    for (const auto& [id, attacker] : rankingOf(player.game)) {
        if (answer.size() == ranksShown) break;
        const Player& each = *player.game.find(id);
        answer.push_back({.playerId = id,
            .name = each.info.name,
            .heroDataId = each.heroes.lead().heroId,
            .level = each.info.level,
            .vipLevel = each.info.vipLevel,
            .damage = attacker.damage,
            .rank = int(answer.size()) + 1});
    }
    return answer;
}

/// As long as somebody plays, the server's own people attack too, each as often as players may.
void othersAttack(ServiceTable& table)
{
    table.inTime(
        [](const Player& player) {
            const auto& boss = player.game.state<Boss>();
            return boss.leavesAt && player.client() && boss.otherAttackAt <= player.now();
        },
        [](Player& player) {
            Game& game = player.game;
            std::vector<Id> others = game.people().neighbours();
            // Of the server's own people, those who are offline or below level 25 stay at home.
            std::erase_if(others, [&](const Id& each) { return !game.people().online(each) || game.find(each)->info.level < braveFrom; });
            auto& boss = game.state<Boss>();
            // The pause is shared among them: nine make one attack every 45,000 / 9 = 5,000
            // milliseconds, so each comes about every 45 seconds on average.
            const std::int64_t pause = rest / std::max<std::int64_t>(1, std::int64_t(others.size()));
            // After a long silence at most one rest is made up for. With nine people that is ten
            // attacks in a row, from 45 seconds ago up to now.
            boss.otherAttackAt = std::max(boss.otherAttackAt, player.now() - rest);
            // leavesAt is tested on each round because an attack may beat him. The time moves on
            // even when nobody is there to attack.
            for (; boss.leavesAt && boss.otherAttackAt <= player.now(); boss.otherAttackAt += pause)
                if (!others.empty()) attack(game, *game.find(others[std::size_t(game.chance().dice(int(others.size())) - 1)]), 0);
        });
}

const Service qiuService([](ServiceTable& table) {
    table.serve(QiuService::getQiuRequest, state);
    table.serve(QiuService::joinRequest, join);
    table.serve(QiuService::getHurtARankRequest, damages);
    table.serve(QiuService::fightRequest, fightBoss);
    table.serve(QiuService::inspireRequest, inspire);
    table.serve(QiuService::reviveRequest, revive);
    table.waits([](Player& player) -> std::vector<Wait> {
        auto& fighter = player.state<BossFighter>();
        return {{fighter.restsUntil, rest}, {fighter.silverAt, rest}, {player.game.state<Boss>().otherAttackAt, rest}};
    });
    othersAttack(table);

    // The hours are read once, when the table is filled, and the schedule keeps to them.
    const Visit hours = visit();
    table.at(std::string_view(hours.begins), arrive);
    table.at(std::string_view(hours.ends), [](Game& game) {
        // If he has been beaten, leave() has already run and must not reward everybody twice.
        if (game.state<Boss>().leavesAt) leave(game, nullptr);
    });
});

}  // namespace

}  // namespace server
