// The draw in which star heroes can be won, and the ranking of those who draw most.
#include <algorithm>
#include <sstream>

#include "game/data/ActivityTables.h"
#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/rules/Items.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "protocol/notifications.h"
#include "protocol/services/activite.h"
#include "server/activities.h"
#include "server/payments.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr std::int64_t freeEvery = spans::day;
// Every twentieth draw of a run is certain to bring one of the star heroes.
constexpr int drawsToSureHero = 20;
constexpr int rivals = 60, shownRanks = 20, bestHeroQuality = 12;

struct Draws {
    static constexpr auto className = "Draws";
    // A run is known by the time at which it begins, and 0 means that the player has taken part in
    // none that is still to be settled. With freeAt at 0 the free draw is due at once.
    std::int64_t run = 0, freeAt = 0;
    int points = 0, count = 0, extraFree = 0;
};
BOOST_DESCRIBE_STRUCT(Draws, (), (run, freeAt, points, count, extraFree))

/// Everybody's points in the run that went on last.
struct DrawRanking {
    static constexpr auto className = "DrawRanking";
    // Both ends are kept so that the ranking can still be worked out when the run is over.
    std::int64_t run = 0, ends = 0;
    std::map<std::string, int> points;  // by player
};
BOOST_DESCRIBE_STRUCT(DrawRanking, (), (run, ends, points))

struct Ranked {
    int points;
    std::string player;  // empty for one of the server's own people
    int place;           // of those
};

/// The server's own people draw too, evenly over the run.
std::vector<Ranked> rankingOf(Game& game)
{
    const DrawRanking& ranking = game.state<DrawRanking>();
    std::vector<Ranked> all;
    for (const auto& [player, points] : ranking.points) all.push_back({points, player, 0});
    // The part of the run that has passed, from 0 to 1. A run without length counts as 0, which
    // avoids a division by zero, and after the end it stays at 1.
    const double share =
        ranking.ends <= ranking.run ? 0 : std::clamp(double(game.now() - ranking.run) / double(ranking.ends - ranking.run), 0.0, 1.0);
    // The lower the place, the more draws. Halfway through, place 1 has (61 - 1) * 0.5 = 30 draws,
    // while place 60 has 0.5, which is cut to 0 and keeps it off the list.
    for (int place = 1; place <= std::min(rivals, game.people().count()); ++place)
        if (const int draws = int((rivals + 1 - place) * share); draws > 0) all.push_back({draws * rules::pointsForDraw, "", place});
    // Players were added first, and the stable sort keeps them ahead of the server's own people
    // with equal points.
    std::ranges::stable_sort(all, std::ranges::greater{}, &Ranked::points);
    return all;
}

int rankOf(const std::vector<Ranked>& ranking, const Player& player)
{
    // The server's own people have an empty id and so are not mistaken for the player. A result of
    // 0 means unranked; equal points do not share a rank.
    const auto own = std::ranges::find(ranking, player.info.id.text(), &Ranked::player);
    return own == ranking.end() ? 0 : int(own - ranking.begin()) + 1;
}

const TimeLimitHeroData& prizesOf(std::int64_t run)
{
    const auto& all = DataCache::getDataList<TimeLimitHeroData>();
    // The day on which the run begins picks the row, so the same run leads to the same prizes even
    // after it has ended. With 7 rows, day 100 takes row 100 % 7 = 2. The table needs at least one
    // row.
    return all.at(std::size_t(localDay(run)) % all.size());
}

Draws& drawsOf(Player& player)
{
    const Run run = requireRun(player, Activity::limitHero);
    // Has to come before the reset below, which would otherwise wipe the points of the last run
    // before they are rewarded.
    awardDraws(player);
    auto& draws = player.state<Draws>();
    if (draws.run != run.begins) draws = {.run = run.begins};
    // The ranking is shared by all players and holds one run at a time; whoever comes first in a
    // new run starts it afresh.
    if (auto& ranking = player.game.state<DrawRanking>(); ranking.run != run.begins) ranking = {.run = run.begins, .ends = run.ends};
    return draws;
}

LimitHeroVo stateOf(Player& player)
{
    const Draws& draws = drawsOf(player);
    const Run run = requireRun(player, Activity::limitHero);
    const auto ranking = rankingOf(player.game);
    LimitHeroVo answer;
    answer.startAt = dateText(run.begins), answer.endAt = dateText(run.ends);
    answer.nextGetTimes = std::max<std::int64_t>(0, draws.freeAt - player.now());
    // The daily free draw adds to those earned with points.
    answer.freeGetNumber = draws.extraFree + (draws.freeAt <= player.now() ? 1 : 0);
    answer.activiteStopTimes = run.ends - player.now();
    for (std::size_t place = 0; place < std::min<std::size_t>(shownRanks, ranking.size()); ++place) {
        // The server's own people are looked up by place, players by id. Someone who cannot be
        // found is skipped, and the ranks of the others stay as they are.
        const Player* other = ranking[place].place ? player.game.people().at(ranking[place].place) : player.game.find(Id(ranking[place].player));
        if (other) answer.rankList_50.push_back({.ranking = int(place) + 1, .name = other->info.name, .integral = ranking[place].points});
    }
    // Draws that come before the sure one. It is 19 at the start, 12 after 27 draws (20 - 1 - 7),
    // and 0 when the next draw is the sure one.
    answer.times = drawsToSureHero - 1 - draws.count % drawsToSureHero;
    answer.ownRank = rankOf(ranking, player);
    answer.integral = draws.points;
    answer.awardId = prizesOf(run.begins).id;
    return answer;
}

int drawnHero(Player& player, const Draws& draws)
{
    const TimeLimitHeroData& prizes = prizesOf(draws.run);
    std::vector<int> stars;
    // The groups are split at the first sign and their numbers at the second; the first number of
    // a group is the hero.
    for (const auto& hero : numbersIn(prizes.starHero, '|', ';')) stars.push_back(hero[0]);
    // count holds the draws made before this one, so 19, 39 and so on stand for the twentieth, the
    // fortieth and so on. The dice start at 1, the index at 0.
    if (draws.count % drawsToSureHero == drawsToSureHero - 1) return stars.at(std::size_t(player.game.chance().dice(int(stars.size())) - 1));
    std::istringstream odds(prizes.odds);
    std::size_t star = 0;
    // The chances are tried in the order of the stars, and a later star gets its turn only if all
    // before it have missed. If every one misses, the ordinary star draw below decides.
    for (std::string chance; std::getline(odds, chance, '|') && star < stars.size(); ++star)
        if (player.game.chance().hit(std::stod(chance))) return stars[star];
    return drawHero(player, Const::PlayerShopVo_CONSTSTAR, 0);
}

LimitHeroVo draw(Player& player, int kind)
{
    enum { free, forGold };
    Draws& draws = drawsOf(player);
    require(kind == free || kind == forGold, notPossible);
    // Checked before anything is paid or a free draw is used.
    require(player.heroes.room() > 0, packFull, {Const::GridPackVo_PACK_TYPE_HERO});
    if (kind == forGold) player.payGold(rules::limitedHeroPrice);
    else if (draws.freeAt <= player.now()) draws.freeAt = player.now() + freeEvery;
    else require(draws.extraFree-- > 0, notDueYet);

    // Must come before count rises, because drawnHero goes by the number of earlier draws.
    const int hero = drawnHero(player, draws);
    player.give(hero, 1);
    ++draws.count;
    draws.points += rules::pointsForDraw;
    if (draws.points % rules::pointsForFreeDraw == 0) ++draws.extraFree;
    // The ranking has its own copy of the points, and it must be up to date before stateOf works
    // out the player's rank for the answer.
    player.game.state<DrawRanking>().points[player.info.id.text()] = draws.points;
    const LimitHeroVo answer = stateOf(player);
    player.tell(GetHeroNotify{hero, answer.times});
    return answer;
}

int freeDraws(const Player& player)
{
    const auto run = runOf(player.game, Activity::limitHero);
    const Draws& draws = player.state<Draws>();
    // Draws that belong to another run count as a free one, because drawsOf will reset them and
    // make the daily draw due.
    return run && (draws.run != run->begins || draws.extraFree > 0 || draws.freeAt <= player.now());
}

const Service limitHeroService([](ServiceTable& table) {
    table.serve(ActiviteService::getTimiLimitHeroRequest, stateOf);
    table.serve(ActiviteService::extractHeroRequest, draw);
    table.waits([](Player& player) -> std::vector<Wait> { return {{player.state<Draws>().freeAt, freeEvery}}; });
    table.redPoint(Const::RedPointNotify_ID_TIMELIMIT_HERO, freeDraws);

    table.example("rich", [](Player& player) {  // he has drawn for today, and one free draw for his points is left
        if (!runOf(player.game, Activity::limitHero)) return;
        // 27 draws are one sure hero and 7 more, which leaves 12 before the next sure one.
        constexpr int drawn = 27;
        Draws& draws = drawsOf(player);
        draws = {.run = draws.run, .freeAt = player.now() + freeEvery, .points = drawn * rules::pointsForDraw, .count = drawn, .extraFree = 1};
        player.game.state<DrawRanking>().points[player.info.id.text()] = draws.points;
    });
});

}  // namespace

// Settles a run that is over: a present for enough points, and heroes for a good rank. It does
// nothing for a player without draws or while his run still goes on. The reset at the end sets run
// to 0, so a second call returns early and no reward is given twice.
void awardDraws(Player& player)
{
    auto& draws = player.state<Draws>();
    const auto run = runOf(player.game, Activity::limitHero);
    if (draws.run == 0 || (run && run->begins == draws.run)) return;
    const std::string& name = DataCache::getActiviteData(int(Activity::limitHero))->activiteName;
    constexpr auto present = rules::drawPresent;
    if (draws.points >= rules::pointsForPresent)
        player.award(Const::RewardVo_TYPE_TIMELIMIT_HERO, {{211, present.generals}, {rules::silver, present.silver}, {1003, present.pills}}, name);
    // If the ranking already belongs to another run, the player counts as unranked and can get no
    // more than the present for his points.
    const int rank = player.game.state<DrawRanking>().run == draws.run ? rankOf(rankingOf(player.game), player) : 0;
    // Finds the first bound that is not below the rank. With bounds 1, 3 and 10, rank 2 gives
    // index 1. Rank 0 would give index 0, which is why both branches below ask for rank > 0.
    const auto prize = std::size_t(std::ranges::lower_bound(rules::prizeRanks, rank) - rules::prizeRanks.begin());
    const auto& awards = prizesOf(draws.run).award;
    std::vector<DropItemVo> heroes;
    if (rank > 0 && prize < awards.size()) {
        for (const auto& hero : numbersIn(awards[prize], '|', ';')) heroes.push_back({hero[0], 1});
    } else if (rank > 0 && prize < rules::prizeRanks.size()) {
        // Ranks that the row names no heroes for, but that still lie within the bounds, get one
        // random hero. All that qualify weigh the same.
        const ItemData* hero = player.game.chance().draw(DataCache::getDataList<ItemData>(), [](const ItemData& row) {
            return row.kind() == "HeroData" && !row.hero().player && row.rarity() == 5 && row.quality() == bestHeroQuality ? 1 : 0;
        });
        if (hero) heroes.push_back({hero->id(), 1});
    }
    if (!heroes.empty()) player.award(Const::RewardVo_TYPE_TIMELIMIT_HERO, std::move(heroes), name);
    draws = {};
}

}  // namespace server
