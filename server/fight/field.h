#pragma once

#include "server/chance.h"
#include "server/fight/unit.h"

namespace fight {

/// Who stands there, and the luck of the day.
struct Field {
    explicit Field(unsigned seed) : luck(seed) {}

    std::array<std::vector<Unit>, 2> sides;  // by camp
    server::Chance luck;

    std::vector<Unit*> living(int camp);
    double between(double least, double most) { return least + (most - least) * luck.share(); }
    /// So many of them, in any order.
    template <class Entry> std::vector<Entry> some(std::vector<Entry> entries, std::size_t most)
    {
        most = std::min(most, entries.size());
        for (std::size_t place = 0; place < most; ++place) std::swap(entries[place], entries[place + luck.dice(int(entries.size() - place)) - 1]);
        entries.resize(most);
        return entries;
    }
};

/// Whom a skill meets; a heal or a help looks to its own side.
std::vector<Unit*> targetsOf(int targetType, const Unit& attacker, int camp, Field& field);

/// Carries the skill out and tells it, with what follows at once: an answering blow, cards of the fallen.
void attack(Unit& attacker, const SkillData& skill, Field& field, Insts& told);

}  // namespace fight
