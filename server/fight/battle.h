#pragma once

#include "server/fight/field.h"

namespace fight {

/// What came of a fight, or has so far.
struct Outcome {
    bool over = false, won = false;
    int rounds = 0;
    int fallen = 0;           // of the own side
    double lifeLost = 0;      // the part of all that the own side has
    std::int64_t damage = 0;  // to all enemies
};
BOOST_DESCRIBE_STRUCT(Outcome, (), (over, won, rounds, fallen, lifeLost, damage))

/// A fight, played a round at a time. The same sides, seed and commands always give the same fight.
class Battle {
public:
    static constexpr int mostRounds = 30;  // of all waves together; then the attacker has lost

    struct Sides {
        std::vector<Fighter> own;
        std::vector<std::vector<Fighter>> waves;  // of enemies
    };
    /// As many hero cards fall as are given; a commanded leader uses a great skill only when told to.
    Battle(const Sides& sides, unsigned seed, int cards = 0, bool commanded = false);

    enum class Next { wave, round, nothing };
    Next next() const { return next_; }
    /// The next round, and before it those who enter.
    Insts play();
    /// All that is left. The leader now chooses for himself.
    Insts playOut();

    // The player's part. False when it can't be done now.
    bool command(std::size_t skill);   // 0 is the ordinary attack; stands until it is carried out, also into the next wave
    bool canRevive(int unitId) const;  // the fallen, between waves
    void revive(int unitId);
    bool arrange(const std::vector<int>& unitIds);

    Outcome outcome() const;
    /// As they stand now, by camp: what is left of them may have to fight again.
    const std::vector<Unit>& side(int camp) const { return field_.sides[camp]; }

private:
    bool betweenWaves() const { return next_ == Next::wave && round_ > 0; }
    void enter(Insts& told);
    void letStatesPass(Insts& told);
    void act(Unit& unit, Insts& told);
    const SkillData* choose(const Unit& unit);
    void transform(Insts& told);
    bool close(Insts& told);

    Field field_;
    std::vector<std::vector<Unit>> waves_;  // still to come
    std::vector<int> revived_;
    const SkillData* ordered_ = nullptr;
    bool commanded_;
    Next next_ = Next::wave;
    int round_ = 0;
    bool won_ = false;
    std::int64_t damageBefore_ = 0;  // in earlier waves
};

}  // namespace fight
