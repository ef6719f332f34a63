// The activities in which players reach steps and claim a gift for each.
#include <algorithm>

#include "game/data/ActivityTables.h"
#include "game/data/DataCache.h"
#include "game/data/ShopTables.h"
#include "protocol/game_model_const.h"
#include "protocol/services/activite.h"
#include "server/activities.h"
#include "server/rules.h"

namespace server {

using namespace protocol;

namespace {

constexpr int pointsForTask = 5;

/// What a player has in one run.
struct Taking {
    std::int64_t run = 0;       // when it began
    std::int64_t from = 0;      // what he had paid or spent before
    std::int64_t progress = 0;  // days, points, or the largest payment
    std::int64_t day = 0;       // counted last
    std::vector<int> taken;     // steps; a gift that can be taken again, as often as it was
};
BOOST_DESCRIBE_STRUCT(Taking, (), (run, from, progress, day, taken))

struct Takings {
    static constexpr auto className = "Takings";
    std::map<int, Taking> of;  // by activity
};
BOOST_DESCRIBE_STRUCT(Takings, (), (of))

struct Step {
    int goal, giftBagId;
};
template <class Row> std::vector<Step> stepsOf()
{
    std::vector<Step> steps;
    for (const Row& row : DataCache::getDataList<Row>()) steps.push_back({row.id, row.propId});
    return steps;
}
std::vector<Step> steps(Activity activity)
{
    switch (activity) {
    case Activity::accumulate: return stepsOf<AccumulateData>();
    case Activity::consumption: return stepsOf<ConsumptionData>();
    case Activity::onceRecharge: return stepsOf<OnceRechargeData>();
    case Activity::accumulateLogin: return stepsOf<AccumulateLoginData>();
    case Activity::newYear: return stepsOf<NewYearData>();
    default: return {};
    }
}
constexpr Activity counted[] = {
    Activity::accumulate, Activity::consumption, Activity::onceRecharge, Activity::valentine, Activity::newYear, Activity::accumulateLogin};

bool countsDays(Activity activity) { return activity == Activity::newYear || activity == Activity::accumulateLogin; }

/// What he has paid or spent ever, for the activities that go by this.
std::int64_t total(const Player& player, Activity activity)
{
    return activity == Activity::accumulate ? player.info.totalPayGold : activity == Activity::consumption ? player.role.goldSpent : 0;
}
std::int64_t reached(const Player& player, Activity activity, const Taking& taking)
{
    return taking.progress + total(player, activity) - taking.from;
}

/// What was reached but not claimed.
void finish(Player& player, Activity activity, const Taking& taking)
{
    for (const Step& step : steps(activity))
        if (step.goal <= reached(player, activity, taking) && std::ranges::count(taking.taken, step.goal) == 0)
            player.award(GameModelConst::RewardVo_TYPE_SYSTEM, giftContents(step.giftBagId), DataCache::getActiviteData(int(activity))->activiteName);
}

/// Ends what is over, and begins what has begun.
void keepUp(Player& player)
{
    auto& all = player.state<Takings>().of;
    for (const Activity activity : counted) {
        const auto run = runOf(player.game, activity);
        auto taking = all.find(int(activity));
        if (taking != all.end() && (!run || taking->second.run != run->begins)) {
            finish(player, activity, taking->second);
            all.erase(taking);
            taking = all.end();
        }
        if (run && taking == all.end()) all[int(activity)] = {.run = run->begins, .from = total(player, activity)};
    }
    awardDraws(player);
}

Taking& takingOf(Player& player, Activity activity)
{
    requireRun(player, activity);
    keepUp(player);
    return player.state<Takings>().of.at(int(activity));
}

/// Days count while he plays.
bool behind(const Player& player)
{
    const auto& all = player.state<Takings>().of;
    return std::ranges::any_of(counted, [&](Activity activity) {
        const auto run = runOf(player.game, activity);
        const auto taking = all.find(int(activity));
        if (!run) return taking != all.end();
        return taking == all.end() || taking->second.run != run->begins || (countsDays(activity) && taking->second.day != player.game.today());
    });
}
void countDay(Player& player)
{
    keepUp(player);
    if (!player.client()) return;  // midnight and friends change who is away, too
    for (auto& [id, taking] : player.state<Takings>().of)
        if (countsDays(Activity(id)) && std::exchange(taking.day, player.game.today()) != taking.day) ++taking.progress;
}

/// Shows how far he is; with a step he claims it first.
template <class Answer, class Number> auto serving(Activity activity, Number Answer::*progress)
{
    return [activity, progress](Player& player, int goal) {
        Taking& taking = takingOf(player, activity);
        if (goal != 0) {
            const auto all = steps(activity);
            const auto step = std::ranges::find(all, goal, &Step::goal);
            require(step != all.end() && goal <= reached(player, activity, taking), notDueYet);
            require(std::ranges::count(taking.taken, goal) == 0, alreadyClaimed);
            player.stow(giftContents(step->giftBagId));
            taking.taken.push_back(goal);
        }
        const Run run = requireRun(player, activity);
        Answer answer;
        answer.startAt = dateText(run.begins), answer.endAt = dateText(run.ends);
        answer.takeAwards = taking.taken;
        answer.*progress = static_cast<Number>(reached(player, activity, taking));
        return answer;
    };
}

ValentineVo valentine(Player& player, int giftId)
{
    Taking& taking = takingOf(player, Activity::valentine);
    const auto times = [&](int id) { return int(std::ranges::count(taking.taken, id)); };
    if (giftId != 0) {
        const auto gift = DataCache::getValentineData(giftId);
        require(gift, noSuchGoods);
        require(times(giftId) < gift->totalTimes, alreadyClaimed);
        require(taking.progress >= gift->needIntegral, tooFewPoints);
        player.stow(giftContents(gift->propId));
        taking.progress -= gift->needIntegral;
        taking.taken.push_back(giftId);
    }
    const Run run = requireRun(player, Activity::valentine);
    ValentineVo answer{.startAt = dateText(run.begins), .endAt = dateText(run.ends), .integral = int(taking.progress)};
    for (const ValentineData& gift : DataCache::getDataList<ValentineData>())
        answer.itemList.push_back({.id = gift.id, .takeTimes = times(gift.id), .totalTimes = gift.totalTimes, .needIntegral = gift.needIntegral});
    return answer;
}

auto periodOf(Activity activity)
{
    return [activity](Player& player) {
        const Run run = requireRun(player, activity);
        return ActivityPeriodVo{dateText(run.begins), dateText(run.ends)};
    };
}

ActivitesVo running(Player& player)
{
    ActivitesVo answer;
    for (const ActiviteData& row : DataCache::getDataList<ActiviteData>())
        if (runOf(player.game, Activity(row.id))) answer.activites.push_back(row.id);
    return answer;
}

/// How far a ready-made player has come in what runs now.
struct Progress {
    std::size_t reached, left;  // steps; the first ones still wait
    int points;                 // for Valentine
    std::vector<int> gifts;
};
auto hasCome(const Progress& progress)
{
    return [progress](Player& player) {
        keepUp(player);
        for (auto& [id, taking] : player.state<Takings>().of) {
            const auto all = steps(Activity(id));
            const std::size_t reached = std::min(progress.reached, all.size());
            if (reached > 0) taking.progress += all[reached - 1].goal;
            for (std::size_t step = progress.left; step < reached; ++step) taking.taken.push_back(all[step].goal);
            if (Activity(id) == Activity::valentine) taking.progress = progress.points, taking.taken = progress.gifts;
            taking.day = player.game.today();
        }
    };
}

const Service activityService([](ServiceTable& table) {
    using Asked = PlayerActiviteService;
    table.serve(ActiviteService::getActivitesRequest, running);
    table.serve(Asked::doubleIntervalRequest, periodOf(Activity::doubleDungeons));
    table.serve(Asked::doubleAthleticsRequest, periodOf(Activity::doubleArena));
    table.serve(Asked::allIntervalRequest, periodOf(Activity::allDungeons));
    table.serve(Asked::accumulateInfoRequest, serving(Activity::accumulate, &AccumulateVo::totalRecharge));
    table.serve(Asked::consumptionInfoRequest, serving(Activity::consumption, &ConsumptionVo::totalConsumption));
    table.serve(Asked::onceRechargeInfoRequest, serving(Activity::onceRecharge, &OnceRechargeVo::maxOnceRecharge));
    table.serve(Asked::accumulateLoginInfoRequest, serving(Activity::accumulateLogin, &AccumulateLoginVo::loginDays));
    table.serve(Asked::newYearInfoRequest, serving(Activity::newYear, &NewYearVo::loginDays));
    table.serve(Asked::valentineInfoRequest, valentine);
    table.inTime(behind, countDay);
    table.eachDay(keepUp);
    table.example("middle", hasCome({3, 2, 60, {4}}));
    table.example("rich", hasCome({5, 1, 60, {2, 3, 3, 4, 4, 4, 4, 4}}));
});

}  // namespace

void recharged(Player& player, int gold)
{
    keepUp(player);
    auto& all = player.state<Takings>().of;
    if (const auto once = all.find(int(Activity::onceRecharge)); once != all.end())
        once->second.progress = std::max<std::int64_t>(once->second.progress, gold);
}

void taskFinished(Player& player)
{
    keepUp(player);
    auto& all = player.state<Takings>().of;
    if (const auto valentine = all.find(int(Activity::valentine)); valentine != all.end()) valentine->second.progress += pointsForTask;
}

}  // namespace server
