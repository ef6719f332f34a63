#pragma once

#include "server/expected.h"
#include "server/month/habits.h"

namespace month {

inline constexpr std::array weeksWithout = {2, 4};  // that are lived once more without each feature: all of them are open then

/// What is known of somebody's life.
struct Life {
    static constexpr auto className = "Life";
    int noRoom = 0;  // fights that were refused
    int tries = 0, firstWins = 0;
    int storyDone = 0, dullDays = 0;                // a day; days of the first fortnight without anything new
    int halt = 0, haltedAt = 0;                     // the most days without a new section, and the one that he could not win
    std::vector<int> newest;                        // section, at the end of each day
    std::int64_t silverLeft = 0, silverIncome = 0;  // of the seventh day
    std::vector<std::vector<double>> lost;          // part of his strength, by the week and the feature that he left out
    int bossRank = 0, bossFighters = 0;
    std::vector<std::string> diary;
};
BOOST_DESCRIBE_STRUCT(
    Life, (), (noRoom, tries, firstWins, storyDone, dullDays, halt, haltedAt, newest, silverLeft, silverIncome, lost, bossRank, bossFighters, diary))

/// Day after day, three visits each.
class Month {
public:
    explicit Month(const Manner& manner) : me_(manner) {}

    Life live(int days);

private:
    void liveDay();
    void visitGame();
    void note(std::int64_t earnedToday);
    std::string entry();
    int opened() const;
    void liveWithout();
    std::vector<int> strikeBoss(int minutes = 3);
    void meetBoss();

    Gamer me_;
    Campaign story_{me_};
    server::ExpectedPlayers expected_;
    Life life_;
    int visit_ = 0;  // of today
    int lastSection_ = 0, lastStep_ = 1, opened_ = 0, lastNews_ = 1;
};

/// What it costs, and what it gives back up to the level of its last step.
struct Plan {
    std::int64_t price = 0, back = 0;
};
Plan growthPlan();

/// Heroes who melt into more jade than the black market asks for them.
std::vector<std::string> heroesToMelt();

}  // namespace month
