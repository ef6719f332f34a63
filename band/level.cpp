#include "band/level.h"

#include <algorithm>
#include <deque>

namespace band {
namespace {

// Energy of every 0.4 seconds, in steps of 0.1, weighted as the ear does.
std::vector<double> energies(const Stereo& sound)
{
    const std::size_t step = rate / 10;
    std::vector<double> steps(sound.left.size() / step + 4);
    for (const Samples* side : {&sound.left, &sound.right}) {
        Filter head = Filter::highShelf(1681.97, 0.7072, 4), ear = Filter::highPass(38.135, 0.5003);
        for (std::size_t i = 0; i < side->size(); ++i) {
            const double heard = ear(head((*side)[i]));
            steps[i / step] += heard * heard / (4 * step);
        }
    }
    for (std::size_t i = 0; i + 3 < steps.size(); ++i) steps[i] += steps[i + 1] + steps[i + 2] + steps[i + 3];
    steps.resize(steps.size() - 3);
    return steps;
}

/// The highest point of the wave that runs through the samples next to this one.
double crest(const Samples& side, std::size_t at)
{
    constexpr int reach = 8;
    double highest = std::abs(side[at]);
    for (const double part : {0.25, 0.5, 0.75}) {
        double sum = 0;
        for (int k = 1 - reach; k <= reach; ++k) {
            const std::size_t i = at + std::size_t(k);  // before the beginning: beyond the end
            const double x = M_PI * (part - k);
            if (i < side.size()) sum += side[i] * std::sin(x) / x * std::pow(std::cos(x / (2 * reach)), 2);
        }
        highest = std::max(highest, std::abs(sum));
    }
    return highest;
}

double lufs(double energy) { return -0.691 + 10 * std::log10(energy + 1e-12); }

double mean(const std::vector<double>& energies, double floor)
{
    double sum = 0, count = 1e-9;
    for (double energy : energies)
        if (lufs(energy) > floor) sum += energy, ++count;
    return sum / count;
}

}  // namespace

double loudnessOfAll(const Stereo& sound)
{
    const std::vector<double> all = energies(sound);
    return lufs(mean(all, lufs(mean(all, -70)) - 10));
}

double loudnessOfLoudest(const Stereo& sound)
{
    const std::vector<double> all = energies(sound);
    return lufs(*std::max_element(all.begin(), all.end()));
}

double peak(const Stereo& sound)
{
    double highest = 1e-9;
    for (const Samples* side : {&sound.left, &sound.right})
        for (std::size_t i = 0; i < side->size(); ++i)
            if (std::abs((*side)[i]) > 0.7 * highest) highest = std::max(highest, crest(*side, i));
    return 20 * std::log10(highest);
}

double phoneLoss(const Stereo& sound)
{
    double all = 1e-9, kept = 1e-9;
    for (const Samples* side : {&sound.left, &sound.right}) {
        Filter low = Filter::highPass(500), high = Filter::lowPass(8000);
        for (float sample : *side) all += sample * sample, kept += std::pow(high(low(sample)), 2);
    }
    return 10 * std::log10(all / kept);
}

void amplify(Stereo& sound, double decibels)
{
    for (Samples* side : {&sound.left, &sound.right})
        for (float& sample : *side) sample *= gain(decibels);
}

// Turns the sound down smoothly around every place that would pass the ceiling. The end meets the beginning, as in a loop.
void limit(Stereo& sound, double ceiling)
{
    const std::size_t size = sound.left.size(), reach = rate / 200;
    auto wanted = [&](std::size_t i) {
        return std::min(1.0, gain(ceiling) / std::max({std::abs(sound.left[i % size]), std::abs(sound.right[i % size]), 1e-9f}));
    };
    std::vector<double> lowest(size);                // of all places within reach
    std::deque<std::pair<std::size_t, double>> low;  // candidates, rising
    for (std::size_t i = 0; i < size + 2 * reach; ++i) {
        const double now = wanted(i);
        while (!low.empty() && low.back().second >= now) low.pop_back();
        low.emplace_back(i, now);
        if (low.front().first + 2 * reach < i) low.pop_front();
        lowest[(i + size - reach) % size] = low.front().second;
    }
    double sum = 0;  // the mean over the same reach takes the corners off
    for (std::size_t i = 0; i < 2 * reach; ++i) sum += lowest[(i + size - reach) % size];
    for (std::size_t i = 0; i < size; ++i) {
        sound.left[i] *= sum / (2 * reach), sound.right[i] *= sum / (2 * reach);
        sum += lowest[(i + reach) % size] - lowest[(i + size - reach) % size];
    }
}

}  // namespace band
