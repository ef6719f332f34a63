#pragma once

#include <cstdint>
#include <vector>

namespace server {

/// Everything that is left to chance: the same numbers for the same seed, on every machine.
class Chance {
public:
    explicit Chance(std::uint64_t seed) : state_(seed) {}

    std::uint32_t number()
    {
        state_ += 0x9e3779b97f4a7c15;
        std::uint64_t mixed = (state_ ^ (state_ >> 30)) * 0xbf58476d1ce4e5b9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
        return std::uint32_t(mixed >> 32);
    }
    /// From 1 to `sides`.
    int dice(int sides) { return 1 + int(std::uint64_t{number()} * std::uint64_t(sides) >> 32); }
    /// From 0 to 1, which it never is.
    double share() { return number() / 4294967296.0; }
    /// True so many times of 1.
    bool hit(double part) { return share() < part; }

    /// One of the rows by what `weight` says of each; a row without weight is never drawn. Null when no row has any.
    template <class Row, class Weight> const Row* draw(const std::vector<Row>& rows, Weight weight)
    {
        double sum = 0;
        for (const Row& row : rows) sum += weight(row);
        double left = sum * share();
        const Row* drawn = nullptr;
        for (const Row& row : rows) {
            if (double own = weight(row); own > 0) {
                drawn = &row;
                if ((left -= own) < 0) break;
            }
        }
        return drawn;
    }

private:
    std::uint64_t state_;
};

}  // namespace server
