// month [DAYS [LIVES]]: three players live in the real game, three visits a day, and a table tells how they fare: who pays nothing, who pays a
// little, and who only does what the guide has taught him. Each lives several lives, with different luck. The first also lives one week without
// each feature in turn, and meets the Grand Marshal as a beginner.
#include <fmt/format.h>
#include <fstream>
#include <iostream>
#include <span>
#include <thread>

#include "server/jobs.h"
#include "server/month/month.h"
#include "server/month/steps.h"
#include "tests/tables/check/check.h"

using namespace month;

namespace {

constexpr int players = 3;
constexpr std::array<Manner, players> manners = {
    Manner{"pays nothing", true, "", true}, Manner{"pays a little", true, "gold_100"}, Manner{"follows the guide", false}};

/// Columns of what was found, and what is wanted; a star where it is not.
void printLine(const std::string& what, const std::vector<std::string>& found, const std::string& wanted, bool good)
{
    std::string line = fmt::format("{:50}", what);
    for (std::size_t column = 0; column < players; ++column) line += fmt::format("{:20}", column < found.size() ? found[column] : "");
    std::cout << line << (good ? "  " : "* ") << wanted << std::endl;
}

/// Of each player one after the other.
class Lives {
public:
    Lives(std::vector<Life> all, int ofEach) : all_(std::move(all)), ofEach_(std::size_t(ofEach)) {}

    std::span<const Life> of(int player) const { return std::span(all_).subspan(std::size_t(player) * ofEach_, ofEach_); }
    template <class Value> int sum(int player, Value value) const
    {
        int sum = 0;
        for (const Life& life : of(player)) sum += int(value(life));
        return sum;
    }
    /// Half of them have no more: luck, good or bad, does not count.
    template <class Value> int middle(int player, Value value) const
    {
        std::vector<int> values;
        for (const Life& life : of(player)) values.push_back(int(value(life)));
        const auto middle = values.begin() + std::ptrdiff_t((values.size() - 1) / 2);
        std::ranges::nth_element(values, middle);
        return *middle;
    }

private:
    std::vector<Life> all_;
    std::size_t ofEach_;
};

constexpr int never = 1000;

void printFound(const Lives& found, int lives)
{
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

    const auto wall = [&](int player) {
        std::pair<int, int> highest;
        for (std::size_t section = 0; section <= lastOfStory; ++section)
            highest = std::max(highest, {found.middle(player, [&](const Life& life) { return life.halts[section]; }), int(section)});
        return highest;
    };
    print(
        "longest halt before a section, in days", "up to 2 for who pays nothing",
        [&](int player) { return fmt::format("{} at {}", wall(player).first, wall(player).second); },
        [&](int player) { return player > 0 || wall(player).first <= 2; });

    const auto won = [&](int player) {
        return 100 * found.sum(player, std::mem_fn(&Life::firstWins)) / std::max(1, found.sum(player, std::mem_fn(&Life::tries)));
    };
    print(
        "first tries of a section won, of 100", "60 to 85; by the guide alone 35 to 60", [&](int player) { return std::to_string(won(player)); },
        [&](int player) {
            return manners[std::size_t(player)].knows ? won(player) >= 60 && won(player) <= 85 : won(player) >= 35 && won(player) <= 60;
        });

    const auto left = [&](int player) { return found.sum(player, std::mem_fn(&Life::silverLeft)) / lives; };
    const auto income = [&](int player) { return found.sum(player, std::mem_fn(&Life::silverIncome)) / lives; };
    print(
        "silver left on day 7 / income of that day", "less than a day's income",
        [&](int player) { return fmt::format("{} / {}", left(player), income(player)); }, [&](int player) { return left(player) < income(player); });

    const auto done = [&](int player) { return found.middle(player, [](const Life& life) { return life.storyDone ? life.storyDone : never; }); };
    print(
        "story complete on day", "not before 60", [&](int player) { return done(player) == never ? "-" : std::to_string(done(player)); },
        [&](int player) { return done(player) >= 60; });

    const auto dull = [&](int player) { return found.middle(player, std::mem_fn(&Life::dullDays)); };
    print(
        "of the first 14 days, without news for two days", "none", [&](int player) { return std::to_string(dull(player)); },
        [&](int player) { return !dull(player); });

    for (int without = 1; without < int(features.size()); ++without) {
        const double lost =
            found.sum(0, [&](const Life& life) { return life.lost.empty() ? 0 : 1e6 * life.lost[std::size_t(without)]; }) / 1e4 / lives;
        printLine(fmt::format("strength lost in a week without {}", features[std::size_t(without)]), {fmt::format("{:.1f} %", lost)}, "5 % or more",
            lost >= 5);
    }
    const int rank = found.sum(0, std::mem_fn(&Life::bossRank)) / lives, fighters = found.sum(0, std::mem_fn(&Life::bossFighters)) / lives;
    printLine("a beginner's place against the Grand Marshal", {fmt::format("{} of {}", rank, fighters)}, "in the lower half", rank * 2 > fighters);
}

void printBargains()
{
    std::string bargains;
    for (const ChestReturn& chest : buyChests())
        if (chest.back > chest.cost) bargains += " " + chest.name;
    for (const std::string& hero : heroesToMelt()) bargains += " " + hero;
    printLine("purchases that pay for themselves", {bargains.empty() ? "none" : bargains}, "none", bargains.empty());
}

void printSteps(const Steps& steps)
{
    constexpr std::size_t byGifts = 12;  // sections of the first hour, won by what everybody is given
    double most = 0;
    std::string steep;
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
    const int days = count > 1 ? std::atoi(words[1]) : 65, lives = count > 2 ? std::atoi(words[2]) : 6;
    setenv("TZ", "UTC", 1);  // the same days everywhere
    DataCache::setSource([](const std::string& name) {
        std::ifstream stream("res/tables/" + name + ".tsv", std::ios::binary);
        return std::string{std::istreambuf_iterator<char>(stream), {}};
    });
    server::Jobs measuring(1), living(std::max(1U, std::thread::hardware_concurrency()));
    measuring.begin([] { return protocol::toValue(measureSteps()); });
    // Those who live some weeks twice begin first.
    for (Manner manner : manners)
        for (manner.luck = 1; manner.luck <= lives; ++manner.luck) living.begin([&] { return protocol::toValue(Month(manner).live(days)); });
    const Lives found(living.all<Life>(), lives);

    for (int player = 0; player < players; ++player) {
        std::cout << manners[std::size_t(player)].name << "\n";
        for (const std::string& line : found.of(player).front().diary) std::cout << "  " << line << "\n";
    }
    const Steps steps = measuring.all<Steps>()[0];
    std::cout << "power needed for every second victory\n ";
    for (std::size_t place = 0; place < steps.sections.size(); ++place)
        std::cout << fmt::format(" {}:{:.0f}", steps.sections[place], steps.powers[place]);
    std::cout << "\n\n";
    printLine(fmt::format("in {} days, {} lives", days, lives), {manners[0].name, manners[1].name, manners[2].name}, "wanted", true);
    printFound(found, lives);
    printSteps(steps);
    printBargains();
}
