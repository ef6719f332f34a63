/*
 * Plays one life day by day and records what the table needs. A day is three visits, then the boss
 * for those who are ready, and at its end the notes, which compare it with the days before.
 * Experiments such as a week without a feature or a beginner's evening with the boss run as jobs
 * that hand back only a value, so they must not touch the life that goes on. At the end two small
 * trials with a fresh player work out what the growth plan and melted heroes bring.
 */
#include "server/month/month.h"

#include <fmt/format.h>

#include "game/data/ActivityTables.h"
#include "game/data/AdventureTables.h"
#include "game/data/CoreTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "protocol/game_model_const.h"
#include "protocol/services/decompose.h"
#include "protocol/services/gift_bag.h"
#include "protocol/services/qiu.h"
#include "server/jobs.h"
#include "server/payments.h"
#include "server/rules.h"
#include "server/story.h"

namespace month {

using namespace server;
using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int firstBoss = 3;  // the evening on which a beginner first meets him
constexpr int bossLevel = 15;

}  // namespace

Life Month::live(int days)
{
    // Counts in me_ itself, because waitUntil and the daily offers read the date there.
    for (me_.today = 1; me_.today <= days; ++me_.today) {
        // Day 8 begins week 2 and day 22 week 4. The trial comes before liveDay, so that it starts
        // from the same state as the real week.
        if (me_.manner.leavesOut && me_.today % 7 == 1 && std::ranges::count(weeksWithout, me_.today / 7 + 1)) liveWithout();
        if (me_.today == firstBoss && me_.manner.leavesOut) meetBoss();
        liveDay();
    }
    life_.noRoom = story_.noRoom, life_.tries = story_.tries, life_.firstWins = story_.firstWins;
    return life_;
}

void Month::liveDay()
{
    // Those who pay nothing have an empty name, whose first character is the closing zero. The
    // others pay on days 1, 8, 15 and so on.
    if (*me_.manner.pays && me_.today % 7 == 1) me_.act("pay", [&](Player& player) { credit(player, *goodsNamed(me_.manner.pays)); });
    const std::int64_t earnedBefore = me_.earned;
    visit_ = 0;
    for (const int time : {8, 12, 19}) {
        me_.waitUntil(time * hour);
        ++visit_;
        visitGame();
    }
    // After the last visit, since the boss comes in the evening and the clock is moved forward.
    // What he earns there still counts for the day.
    if (me_.manner.knows && me_.info().level >= bossLevel) strikeBoss();
    note(me_.earned - earnedBefore);
}

void Month::visitGame()
{
    // Each part of a visit has its own luck, the same in each week that he lives again: only what he leaves out makes the difference.
    int part = 0;
    const auto luckily = [&](auto does) {
        // Luck 1, day 5, visit 2 and part 3 give seed 10523. Visits and parts have one digit each
        // and days have two, so up to day 99 no two parts of a life share a seed.
        me_.game().seed(((me_.manner.luck * 100 + me_.today) * 10 + visit_) * 10 + ++part);
        does(me_);
    };
    luckily(takeGifts);
    if (me_.manner.knows) luckily(improve);
    luckily([this](Gamer&) { story_.fightOn(); });
    if (!me_.manner.knows) {
        luckily(playWhereShown);
        return luckily(improveAsShown);
    }
    luckily(playElsewhere);
    luckily(takeGifts);
    luckily(improve);
}

void Month::note(std::int64_t earnedToday)
{
    const int section = story_.newest(), today = me_.today;
    life_.newest.push_back(section);
    // The exchange always keeps today's section for tomorrow, whether it has changed or not.
    // Somebody who reaches section 30 on day 5 and is still there on day 9 has a halt of 4 days.
    if (section != std::exchange(lastSection_, section)) lastStep_ = today;
    if (section && today - lastStep_ > life_.halt) life_.halt = today - lastStep_, life_.haltedAt = section;
    if (!section && !life_.storyDone) life_.storyDone = today;
    // News is any change in the number of things opened. The second day in a row without one is
    // the first dull day.
    if (const int open = opened(); open != std::exchange(opened_, open)) lastNews_ = today;
    if (today <= 14 && today - lastNews_ >= 2) ++life_.dullDays;
    if (today == 7) life_.silverLeft = me_.info().silver, life_.silverIncome = earnedToday;
    if (today == 1 || today % 7 == 0) life_.diary.push_back(entry());
}

std::string Month::entry()
{
    const PlayerInfo& info = me_.info();
    return fmt::format(
        "day {:2}: level {:2}, section {:3}, power {:6} (expected {:6}), silver {:8}, star soul {:7}, prestige {:5}, gold {:5}, gear {}", me_.today,
        info.level, lastSection_, info.power, expected_.power(info.level), info.silver, info.spirit, info.prestige, info.gold, gear(me_));
}

/// Features, seats of the line-up, chapters of the story, elite places and grades of the activity dungeons.
int Month::opened() const
{
    // Levels of 0 and 1 do not count, as these things are there from the beginning. That is also
    // how ordinary sections drop out, for which the function below gives 0.
    const auto reached = [this](const auto& rows, auto level) {
        return int(std::ranges::count_if(rows, [&](const auto& row) { return level(row) > 1 && level(row) <= me_.info().level; }));
    };
    return reached(DataCache::getDataList<ModuleOpenData>(), [](const auto& row) { return row.openLevel; }) +
        reached(openLevels(Const::GameConstData_KEY_FORMATION_OPEN_LEVEL), [](const auto& seat) { return seat.second; }) +
        reached(DataCache::getDataList<SectionData>(),
            [](const SectionData& row) { return row.chapterDataId >= Const::ChapterData_FIRST_ELITE_CHAPTER_ID ? row.level : 0; }) +
        int(me_.player().state<Adventure>().chapters.size());
}

/// The week that begins today once more for each feature, without it.
void Month::liveWithout()
{
    // Fixed before the jobs, each of which moves me_.today on. Every job has to begin on the same
    // day with the same player, so this depends on a job's changes staying out of me_ here.
    const int nextWeek = me_.today + 7;
    Jobs jobs(1);
    for (int without = 0; without < int(features.size()); ++without)
        jobs.begin([&] {
            me_.without = Feature(without);
            for (; me_.today < nextWeek; ++me_.today) liveDay();
            return toValue(double(me_.info().power));
        });
    const auto powers = jobs.all<double>();
    auto& lost = life_.lost.emplace_back();
    // A power of 9,500 against 10,000 with everything is a loss of 0.05. The first entry is the
    // week with everything and so is 0.
    for (const double power : powers) lost.push_back(1 - power / powers[everything]);
}

/// He comes when the Grand Marshal does and strikes as often as he may, while others do the same.
std::vector<int> Month::strikeBoss(int minutes)
{
    // In milliseconds: 14 minutes make 168 blows, five seconds apart.
    constexpr int second = 1000, blow = 5 * second;
    const auto client = std::make_shared<Client>(me_.game());
    me_.waitUntil(21 * hour + hour / 4 + second);
    me_.act("come", [&](Player& player) { me_.game().play(*client, player); });
    me_.does(QiuService::joinRequest());
    for (int passed = 0; passed < minutes * 60 * second; passed += blow) {
        me_.game().skipTo(me_.game().now() + blow);
        if (!me_.does(QiuService::fightRequest(false))) me_.act("time", [](Player&) {});
        // Nobody reads these messages, so they are dropped before they pile up.
        client->unsent.clear();
    }
    // Joining once more gives his rank after the last blow. If the game refuses, the rank or the
    // number of fighters is 0.
    const auto own = me_.answerTo(QiuService::joinRequest());
    const auto ranks = me_.answerTo(QiuService::getHurtARankRequest());
    me_.game().change(me_.player()).leave();
    return {own ? own->rank : 0, ranks ? int(ranks->size()) : 0};
}

/// His first evening there, from the beginning to the end.
void Month::meetBoss()
{
    // In a job, so that the evening does not change the day he is about to live.
    Jobs jobs(1);
    jobs.begin([&] { return toValue(strikeBoss(14)); });
    const auto found = jobs.all<std::vector<int>>()[0];
    life_.bossRank = found[0], life_.bossFighters = found[1];
}

// The gold is read before the purchase, after it and after the last step, which keeps the price
// apart from what comes back. Level and gold are set high beforehand, so that neither should stand
// in the way.
Plan growthPlan()
{
    constexpr int plenty = 10'000, highest = 100;
    Gamer me({.name = "plans"});
    me.act("grow", [](Player& player) { player.info.level = highest, player.gainGold(plenty); });
    const std::int64_t before = me.info().gold;
    me.does(GiftBagService::buyGrowUpPlanRequest());
    const std::int64_t bought = me.info().gold;
    for (const GrowUpPlanData& step : DataCache::getDataList<GrowUpPlanData>()) me.does(GiftBagService::getGrowUpPlanRequest(step.id));
    return {before - bought, me.info().gold - bought};
}

std::vector<std::string> heroesToMelt()
{
    std::vector<std::string> found;
    Gamer me({.name = "melts"});
    me.act("grow", [](Player& player) { growUp(player, 60); });
    for (const BlackMarketData& offer : DataCache::getDataList<BlackMarketData>()) {
        const ItemData& goods = *DataCache::getItemData(offer.goodsId);
        // Goods are either a hero or debris of one; without a hero the id is 0 and the offer is
        // skipped.
        const int hero = goods.kind() == "HeroData" ? goods.id() : goods.debris().heroDataId;
        if (offer.exchangeType == Const::BlackMarketVo_EXCHANGE_BY_GOLD || !hero) continue;
        // The price of a whole hero: at 100 for 5 pieces, with 30 needed, it is 600. A needCount
        // of 0 counts as 1.
        const double price = double(offer.cost) / offer.exchangeNumber * std::max(1, goods.debris().needCount);
        const Id id = me.game().newId();
        // He is given the hero without paying, so the change in jade is what melting brings and
        // nothing else.
        me.act("buy", [&](Player& player) { player.heroes.add(id, hero); });
        const std::int64_t before = me.info().jade;
        if (me.does(DecomposeService::decomposeHerosRequest(id.text())) && double(me.info().jade - before) > price) found.push_back(goods.name());
    }
    return found;
}

}  // namespace month
