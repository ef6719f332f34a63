// When activities run.
#include "server/activities.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <fmt/format.h>
#include <sstream>

#include "game/data/ActivityTables.h"
#include "game/data/DataCache.h"
#include "server/rules.h"

namespace server {

namespace {

/// Runs that a switch has begun or ended.
struct Switched {
    // Both maps go from the id of a table row to the moment, in milliseconds, when it was last
    // switched.
    static constexpr auto className = "Switched";
    std::map<int, std::int64_t> begun, ended;
};
BOOST_DESCRIBE_STRUCT(Switched, (), (begun, ended))

using Date = std::chrono::year_month_day;

Date dateOf(std::int64_t day) { return Date(std::chrono::sys_days(std::chrono::days(day))); }

// In local time. Parts that the hour lacks stay 0, so "20:00" is read as 20:00:00, and the
// negative tm_isdst leaves it to mktime whether summer time holds on that day.
std::int64_t momentOn(std::int64_t day, const std::string& hour)
{
    const Date date = dateOf(day);
    std::tm time{};
    time.tm_year = int(date.year()) - 1900;
    time.tm_mon = int(unsigned(date.month())) - 1;
    time.tm_mday = int(unsigned(date.day()));
    time.tm_isdst = -1;
    std::sscanf(hour.c_str(), "%d:%d:%d", &time.tm_hour, &time.tm_min, &time.tm_sec);
    return std::mktime(&time) * std::int64_t{1000};
}

/// One of "Fri", "11", "02-14" and "2027-02-06".
bool names(const std::string& word, std::int64_t day)
{
    if (weekdayNamed(word) >= 0) return weekdayNamed(word) == weekdayOf(day);
    const Date date = dateOf(day);
    // A day of the month has no leading zero here: "5" fits the fifth, "05" does not.
    if (word.size() <= 2) return word == std::to_string(unsigned(date.day()));
    // The end of the full date decides: "02-14" fits in each year, "2027-02-06" on a single day.
    return fmt::format("{:04}-{:02}-{:02}", int(date.year()), unsigned(date.month()), unsigned(date.day())).ends_with(word);
}

bool beginsOn(const std::string& days, std::int64_t day)
{
    std::istringstream words(days);
    for (std::string word; std::getline(words, word, ',');)
        if (names(word, day)) return true;
    return false;
}

}  // namespace

std::optional<Run> runOf(Game& game, Activity activity)
{
    const auto row = DataCache::getActiviteData(int(activity));
    if (!row) return {};
    const std::int64_t now = game.now(), today = localDay(now);
    // The first day counts too: with an openTime of 3, a run from Friday ends on Sunday at endAt.
    const auto lastMoment = [&](std::int64_t firstDay) { return momentOn(firstDay + row->openTime - 1, row->endAt); };
    const Switched& switched = game.state<Switched>();
    // A run begun by a switch goes before those of the table. Once its last moment is past, the
    // entry stays but no longer matters.
    if (const auto begun = switched.begun.find(row->id); begun != switched.begun.end())
        if (const Run run{begun->second, lastMoment(localDay(begun->second))}; now <= run.ends) return run;
    // A run may have begun on an earlier day and still go on: with an openTime of 3 this looks at
    // today and the two days before. The latest first day found decides alone.
    for (std::int64_t day = today; day > today - row->openTime; --day) {
        if (!beginsOn(row->begins, day)) continue;
        const Run run{momentOn(day, row->startAt), lastMoment(day)};
        const auto ended = switched.ended.find(row->id);
        // A switch cuts just the run that had begun by then; a run that begins after that moment
        // is not touched.
        const bool cut = ended != switched.ended.end() && ended->second >= run.begins;
        if (now < run.begins || now > run.ends || cut) return {};
        return run;
    }
    return {};
}

Run requireRun(const Player& player, Activity activity)
{
    const auto run = runOf(player.game, activity);
    require(run.has_value(), activityOver);
    return *run;
}

std::string dateText(std::int64_t moment)
{
    const std::tm time = localTime(moment);
    return fmt::format("{}月{}日 {:02}:{:02}", time.tm_mon + 1, time.tm_mday, time.tm_hour, time.tm_min);
}

void switchActivity(Game& game, Activity activity, bool on)
{
    Switched& switched = game.state<Switched>();
    // Erased in both cases, since runOf asks begun first and would otherwise still find the run
    // after it was switched off.
    switched.begun.erase(int(activity));
    if (on) switched.begun[int(activity)] = game.now();
    else switched.ended[int(activity)] = game.now();
}

}  // namespace server
