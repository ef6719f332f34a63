#pragma once

#include <map>
#include <set>

#include "game/rules/Limits.h"
#include "server/month/gamer.h"

namespace month {

using rules::mainSlots, rules::carrySlots;

// ------------------------------------------------------------ gifts.cpp

/// Whatever waits for him, and what is in the bags.
void takeGifts(Gamer& me);

// ------------------------------------------------------------ growing.cpp

/// Everything that makes him stronger.
void improve(Gamer& me);
/// Each of his cities makes everybody stronger.
void rule(Gamer& me);
/// Once each thing that the guide has shown him.
void improveAsShown(Gamer& me);
/// His heroes on other seats.
void rearrange(Gamer& me);
/// What the finger shows him at these levels.
void learn(Gamer& me);
/// What his heroes wear, and how far they are.
std::string gear(const Gamer& me);

// ------------------------------------------------------------ story.cpp

/// How he gets on in the story.
class Campaign {
public:
    explicit Campaign(Gamer& me) : me_(me) {}

    int tries = 0, firstWins = 0, noRoom = 0;  // fights that were refused for want of room

    /// The first section that he has not won; 0 when the story is over.
    int newest() const;
    void fightOn();

private:
    bool fight(int section, int difficulty);
    bool dares(int section) const;
    bool repeatBest();

    Gamer& me_;
    std::map<int, int> triedOn_;  // each section first
    std::set<std::pair<int, int>> hardTried_;
    int beatenAtLevel_ = 0, beatenOn_ = 0;
    int warnings_ = 0;  // in this visit
};

/// Watches the fight that has begun to its end: whether he has won.
bool settleFight(Gamer& me);

// ------------------------------------------------------------ elsewhere.cpp

/// The places besides the story that the guide has shown him.
void playWhereShown(Gamer& me);
/// All that there is besides the story.
void playElsewhere(Gamer& me);

}  // namespace month
