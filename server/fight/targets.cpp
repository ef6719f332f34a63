/*
 * Picks whom a skill meets among the living of a camp. targetsOf starts from all of them and
 * narrows the list by column, by a best value or by lot, so it comes back empty only when nobody
 * is left.
 */
#include <algorithm>

#include "server/fight/field.h"

namespace fight {
namespace {

constexpr int rows = 3;  // seats 1 and 4 form the first

// Seats 2 and 5 share a row: 1 % 3 and 4 % 3 are both 1.
int row(const Unit& unit) { return (unit.seat - 1) % rows; }
bool inFront(const Unit& unit) { return unit.seat <= rows; }

}  // namespace

std::vector<Unit*> Field::living(int camp)
{
    std::vector<Unit*> units;
    for (Unit& unit : sides[camp])
        if (unit.alive()) units.push_back(&unit);
    return units;
}

std::vector<Unit*> targetsOf(int targetType, const Unit& attacker, int camp, Field& field)
{
    enum { one = 1, weakest = 2, all = 3, front = 4, back = 5, two = 6, three = 7, line = 9 };
    std::vector<Unit*> units = field.living(camp);
    const auto keepColumn = [&](bool wanted) {
        // An empty column is not insisted on, so a skill meant for the back reaches the front when
        // nobody stands behind.
        if (std::ranges::any_of(units, [&](Unit* unit) { return inFront(*unit) == wanted; }))
            std::erase_if(units, [&](Unit* unit) { return inFront(*unit) != wanted; });
    };
    const auto keepBest = [&](auto worth) {
        if (!units.empty()) units = {*std::ranges::min_element(units, [&](Unit* a, Unit* b) { return worth(*a) < worth(*b); })};
    };
    // The column in front covers the other one; in it, the nearest row is met first.
    const auto opposite = [&] {
        keepColumn(true);
        // From seat 2 the foes in 1 and 3 are equally near, and the lower seat is met.
        keepBest([&](const Unit& unit) { return std::pair(std::abs(row(unit) - row(attacker)), unit.seat); });
    };
    switch (targetType) {
    case all: break;
    case weakest: keepBest([](const Unit& unit) { return std::pair(unit.lifeShare(), unit.life); }); break;
    case front:
    case back: keepColumn(targetType == front); break;
    case two:
    case three: units = field.some(std::move(units), targetType == two ? 2 : 3); break;
    case line: {
        // Copied before opposite leaves only one, so that whoever shares his row in the other
        // column is hit too.
        std::vector<Unit*> everybody = units;
        opposite();
        if (units.empty()) break;
        const int met = row(*units.front());
        std::erase_if(everybody, [&](Unit* unit) { return row(*unit) != met; });
        units = everybody;
        break;
    }
    case one:
    default: opposite();
    }
    return units;
}

}  // namespace fight
