// month [DAYS [LIVES [SEED [AT ONCE]]]]: three players live in the real game, three visits a day, and a table tells how they fare: who pays nothing,
// who pays a little, and who only does what the guide has taught him. Each lives several lives, with different luck. The first also lives some weeks
// without each feature in turn, and meets the Grand Marshal as a beginner.
#include <fmt/format.h>
#include <fstream>
#include <iostream>
#include <numeric>
#include <span>
#include <thread>

#include "server/check/check.h"
#include "server/jobs.h"
#include "server/month/month.h"
#include "server/month/steps.h"

using namespace month;

namespace {

// Also the number of columns in the table, and the number of groups into which Lives divides its
// list.
constexpr int players = 3;
// Only the first has leavesOut set, so only his lives have weeks lived without a feature and a
// first evening with the boss. That is why those results are read from player 0.
constexpr std::array<Manner, players> manners = {
    Manner{"pays nothing", true, "", true}, Manner{"pays a little", true, "gold_100"}, Manner{"follows the guide", false}};

/// Columns of what was found, and what is wanted; a star where it is not.
void printLine(const std::string& what, const std::vector<std::string>& found, const std::string& wanted, bool good)
{
    // The first column is 56 wide and the others 20. Missing columns are filled with blanks, so
    // that a line with a single result still has its wanted value in the same place.
    std::string line = fmt::format("{:56}", what);
    for (std::size_t column = 0; column < players; ++column) line += fmt::format("{:20}", column < found.size() ? found[column] : "");
    std::cout << line << (good ? "  " : "* ") << wanted << std::endl;
}

/// Of each player one after the other.
class Lives {
public:
    // Expects the lives of the first player, then those of the second and so on, with ofEach for
    // each of them.
    Lives(std::vector<Life> all, int ofEach) : all_(std::move(all)), ofEach_(std::size_t(ofEach)) {}

    // With 6 lives each, player 1 has the entries 6 to 11. The span points into all_, so it may be
    // used as long as this object lives.
    std::span<const Life> of(int player) const { return std::span(all_).subspan(std::size_t(player) * ofEach_, ofEach_); }
    template <class Value> int sum(int player, Value value) const
    {
        // Each value is cut to a whole number before it is added, so fractions have to be scaled
        // up by the caller, as printLost does.
        int sum = 0;
        for (const Life& life : of(player)) sum += int(value(life));
        return sum;
    }
    /// Half of them have no more: luck, good or bad, does not count.
    template <class Value> int middle(int player, Value value) const
    {
        std::vector<int> values;
        for (const Life& life : of(player)) values.push_back(int(value(life)));
        // The lower of the two middle ones when their number is even: of 6 values the third
        // smallest. There must be at least one life, or size() - 1 wraps round. The sorting works
        // on a copy and leaves the order of the lives alone.
        const auto middle = values.begin() + std::ptrdiff_t((values.size() - 1) / 2);
        std::ranges::nth_element(values, middle);
        return *middle;
    }

private:
    std::vector<Life> all_;
    std::size_t ofEach_;
};

// Takes the place of day 0, which means that the story was not finished. As a large number it
// counts as late in the median; 0 would count as the earliest day. It has to be greater than the
// days that are lived.
constexpr int never = 1000;

/// Where they stay for more than a day, most of them or some for long.
void printStays(std::span<const Life> lives)
{
    std::map<int, std::vector<int>> days;
    // The resize gives a section a zero for each life and changes nothing when it is there
    // already, so lives that never ended a day at the section still count in the average.
    for (std::size_t life = 0; life < lives.size(); ++life)
        for (const int section : lives[life].newest) days[section].resize(lives.size()), ++days[section][life];
    std::cout << "  days at a section, on average and at most:";
    for (const auto& [section, each] : days) {
        const double average = std::accumulate(each.begin(), each.end(), 0.0) / double(lives.size());
        const int most = std::ranges::max(each);
        // Six lives with 3, 1, 0, 4, 2 and 2 days at section 30 give an average of 2.0 and a most
        // of 4, printed as 30:2.0/4. Section 0 stands for a finished story and is left out.
        if (section && (average >= 2 || most >= 4)) std::cout << fmt::format(" {}:{:.1f}/{}", section, average, most);
    }
    std::cout << "\n";
}

/// In each of the weeks that somebody has lived without it. The last one counts: in the second there is so much that is new that each part of it
/// weighs less.
void printLost(const Lives& found, int lives)
{
    constexpr int leastLost = 4;
    // The first life tells how many weeks there are for them all. Without such weeks no line is
    // printed.
    const std::size_t weeks = found.of(0).front().lost.size();
    // Starts at 1, because 0 is the week with everything, to which the others are compared.
    for (std::size_t without = 1; without < features.size(); ++without) {
        std::string lost;
        bool good = true;
        for (std::size_t week = 0; week < weeks; ++week) {
            // Losses are parts of 1, which sum would cut to 0, so they are counted in millionths.
            // Losses of 0.05 and 0.03 in two lives make 80,000, then 8 and, divided by the lives,
            // 4.0 %.
            const double part = found.sum(0, [&](const Life& life) { return 1e6 * life.lost[week][without]; }) / 1e4 / lives;
            lost += fmt::format("{}{:.1f} %", week ? ", " : "", part);
            good = part >= leastLost;
        }
        if (weeks)
            printLine(fmt::format("strength lost in weeks 2, 4 without {}", features[without]), {lost},
                fmt::format("{} % or more in week 4", leastLost), good);
    }
}

void printFound(const Lives& found, int lives)
{
    // Takes two functions of a player: the text for his column and whether it is as wanted. One
    // player who misses his range is enough for a star on the line.
    const auto print = [&](const std::string& what, const std::string& wanted, auto value, auto good) {
        std::vector<std::string> values;
        bool all = true;
        for (int player = 0; player < players; ++player) values.push_back(value(player)), all &= good(player);
        printLine(what, values, wanted, all);
    };
    const auto noRoom = [&](int player) { return found.sum(player, std::mem_fn(&Life::noRoom)); };
    print(
        "fights refused for want of room", "none", [&](int player) { return std::to_string(noRoom(player)); },
        [&](int player) { return !noRoom(player); });

    // Returns an iterator to the life, not a copy. It outlasts the temporary span because it
    // points into found. Of equally long halts the first is taken.
    const auto longest = [&](int player) { return std::ranges::max_element(found.of(player), {}, &Life::halt); };
    constexpr int mostHalted = 4, mostHaltedByGuide = 7;
    print(
        "longest halt of a life, in days: half of them, worst", fmt::format("up to {}; by the guide alone {}", mostHalted, mostHaltedByGuide),
        [&](int player) {
            // The median is there to be read; the star depends on the worst life alone.
            return fmt::format("{}, {} at {}", found.middle(player, std::mem_fn(&Life::halt)), longest(player)->halt, longest(player)->haltedAt);
        },
        [&](int player) { return longest(player)->halt <= (manners[std::size_t(player)].knows ? mostHalted : mostHaltedByGuide); });

    const auto won = [&](int player) {
        // Counted over all tries of all lives together, in whole percent rounded down: 13 of 20
        // make 65. The max keeps the division from failing when nobody has tried anything.
        return 100 * found.sum(player, std::mem_fn(&Life::firstWins)) / std::max(1, found.sum(player, std::mem_fn(&Life::tries)));
    };
    print(
        "first tries of a section won, of 100", "60 to 85; by the guide alone 35 to 60", [&](int player) { return std::to_string(won(player)); },
        [&](int player) {
            return manners[std::size_t(player)].knows ? won(player) >= 60 && won(player) <= 85 : won(player) >= 35 && won(player) <= 60;
        });

    // Averages over the lives, rounded down. Both belong to day 7, so a shorter run leaves them as
    // they were at the start.
    const auto left = [&](int player) { return found.sum(player, std::mem_fn(&Life::silverLeft)) / lives; };
    const auto income = [&](int player) { return found.sum(player, std::mem_fn(&Life::silverIncome)) / lives; };
    print(
        "silver left on day 7 / income of that day", "less than a day's income",
        [&](int player) { return fmt::format("{} / {}", left(player), income(player)); }, [&](int player) { return left(player) < income(player); });

    // The median life decides. If it has not finished, it counts as day 1000 and prints as a dash;
    // that is too late for those who know the game, but passes as later for the one who follows
    // the guide.
    const auto done = [&](int player) { return found.middle(player, [](const Life& life) { return life.storyDone ? life.storyDone : never; }); };
    print(
        "story complete on day", "55 to 75; by the guide alone later",
        [&](int player) { return done(player) == never ? "-" : std::to_string(done(player)); },
        [&](int player) { return done(player) >= 55 && (done(player) <= 75 || !manners[std::size_t(player)].knows); });

    const auto dull = [&](int player) { return found.middle(player, std::mem_fn(&Life::dullDays)); };
    print(
        "of the first 14 days, without news for two days", "none", [&](int player) { return std::to_string(dull(player)); },
        [&](int player) { return !dull(player); });

    printLost(found, lives);
    // Averages again. Of 30 fighters, place 16 is in the lower half and place 15 is not.
    const int rank = found.sum(0, std::mem_fn(&Life::bossRank)) / lives, fighters = found.sum(0, std::mem_fn(&Life::bossFighters)) / lives;
    printLine("a beginner's place against the Grand Marshal", {fmt::format("{} of {}", rank, fighters)}, "in the lower half", rank * 2 > fighters);
}

void printBargains()
{
    std::string bargains;
    // Getting back exactly the cost is no bargain; it has to be more.
    for (const ChestReturn& chest : buyChests())
        if (chest.back > chest.cost) bargains += " " + chest.name;
    for (const std::string& hero : heroesToMelt()) bargains += " " + hero;
    printLine("purchases that pay for themselves", {bargains.empty() ? "none" : bargains}, "none", bargains.empty());
    // For information only: the line never gets a star.
    const auto [price, back] = growthPlan();
    printLine("the growth plan, once for everybody", {fmt::format("{} gold for {}", back, price)}, "known", true);
}

void printSteps(const Steps& steps)
{
    constexpr std::size_t byGifts = 12;  // sections of the first hour, won by what everybody is given
    double most = 0;
    std::string steep;
    // Each section is compared to the one before it, so powers must run parallel to sections. A
    // power of 1,000 followed by 1,250 is a rise of 0.25 and gets named. With twelve sections or
    // fewer nothing is compared and the rise stays 0.
    for (std::size_t place = byGifts; place < steps.sections.size(); ++place) {
        const double rise = steps.powers[place] / steps.powers[place - 1] - 1;
        most = std::max(most, rise);
        if (rise >= 0.2) steep += fmt::format(" {}", steps.sections[place]);
    }
    printLine(
        "steepest rise of the power needed", {fmt::format("{:.0f} %{}{}", most * 100, steep.empty() ? "" : " at", steep)}, "under 20 %", most < 0.2);
}

}  // namespace

int main(int count, char** words)
{
    // The program's own name is words[0], so the arguments count from 1, and one that is left out
    // takes its default.
    const auto number = [&](int place, int otherwise) { return count > place ? std::atoi(words[place]) : otherwise; };
    const int days = number(1, 77), lives = number(2, 6), seed = number(3, 1), atOnce = number(4, int(std::thread::hardware_concurrency()));
    setenv("TZ", "UTC", 1);  // the same days everywhere
    // The source has to be set before the first job needs a table. The path is relative, so the
    // program must be started where res/tables can be found.
    DataCache::setSource([](const std::string& name) {
        std::ifstream stream("res/tables/" + name + ".tsv", std::ios::binary);
        return std::string{std::istreambuf_iterator<char>(stream), {}};
    });
    // At least one at a time, since hardware_concurrency may return 0 when it does not know. The
    // measuring has a job of its own and runs beside the lives.
    server::Jobs measuring(1), living(std::size_t(std::max(1, atOnce)));
    measuring.begin([] { return protocol::toValue(measureSteps()); });
    // Those who live some weeks twice begin first.
    constexpr int apart = 1000;
    for (Manner manner : manners)
        for (int life = 1; life <= lives; ++life) {
            // Seed 2 and life 3 give luck 1003. Up to 1000 lives, no two seeds share a luck, and
            // the three players get the same ones, so that they can be compared.
            manner.luck = (seed - 1) * apart + life;
            // The job refers to manner, which changes with the next life, so it depends on begin
            // fixing what the job sees before it returns.
            living.begin([&] { return protocol::toValue(Month(manner).live(days)); });
        }
    // Lives divides by position, so the results have to come in the order in which the jobs were
    // begun.
    const Lives found(living.all<Life>(), lives);

    for (int player = 0; player < players; ++player) {
        std::cout << manners[std::size_t(player)].name << "\n";
        // The diary is that of the first life alone, while the stays below it count all of them.
        for (const std::string& line : found.of(player).front().diary) std::cout << "  " << line << "\n";
        printStays(found.of(player));
    }
    const Steps steps = measuring.all<Steps>()[0];
    std::cout << "power needed for every second victory\n ";
    for (std::size_t place = 0; place < steps.sections.size(); ++place)
        std::cout << fmt::format(" {}:{:.0f}", steps.sections[place], steps.powers[place]);
    std::cout << "\n\n";
    printLine(fmt::format("in {} days, {} lives, seed {}", days, lives, seed), {manners[0].name, manners[1].name, manners[2].name}, "wanted", true);
    printFound(found, lives);
    printSteps(steps);
    printBargains();
}
