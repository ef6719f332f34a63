#include "band/composition.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <functional>
#include <map>
#include <set>

#include "band/hall.h"

namespace band {
namespace {

int nameOf(const Note& note) { return int(std::lround(note.settled())) % 12; }  // whatever the octave
bool sounds(const Note& note, double time) { return note.start < time + 0.01 && note.start + note.length > time + 0.01; }

/// What is sung at a moment; where nobody sings, the pipa has the tune.
std::set<int> tuneAt(const Score& score, double time)
{
    std::set<int> sung, plucked;
    for (const Part& part : score.parts)
        if (const bool singer = sings(part.instrument); singer || part.instrument == "pipa")
            for (const Note& note : part.notes)
                if (sounds(note, time)) (singer ? sung : plucked).insert(nameOf(note));
    return sung.empty() ? plucked : sung;
}

double doubledShare(const Score& score)
{
    double strokes = 1e-9, doubled = 0;
    for (const Part& part : score.parts)
        if (part.instrument == "ruan")
            for (const Note& note : part.notes)
                if (const std::set<int> tune = tuneAt(score, note.start); !tune.empty()) ++strokes, doubled += tune.contains(nameOf(note));
    return doubled / strokes;
}

/// When a beat is struck, and where its notes return: "5565" and "2232" are the same.
std::string patternOf(const std::vector<const Note*>& notes, double start, double end)
{
    std::string pattern;
    std::vector<double> known;
    for (const Note* note : notes) {
        const auto place = std::ranges::find(known, note->settled());
        pattern += fmt::format(
            "{}{}{}", std::lround(12 * (note->start - start) / (end - start)), char('a' + (place - known.begin())), note->roll ? "~" : "");
        if (place == known.end()) known.push_back(note->settled());
    }
    return pattern;
}

void studyPipa(const Score& score, Composition& found)
{
    const auto pipa = std::ranges::find(score.parts, "pipa", &Part::instrument);
    if (pipa == score.parts.end()) return;
    std::map<std::string, int> patterns;
    double beats = 1e-9, trembling = 0;
    for (std::size_t i = 0; i < score.beats.size(); ++i) {
        const double start = score.beats[i].start, end = i + 1 < score.beats.size() ? score.beats[i + 1].start : score.seconds;
        std::vector<const Note*> struck;
        for (const Note& note : pipa->notes) {
            if (note.start > start - 0.001 && note.start < end - 0.001) struck.push_back(&note);
            if (note.roll && sounds(note, start)) ++trembling, ++beats;
        }
        if (struck.size() > 1) ++patterns[patternOf(struck, start, end)], ++beats;
    }
    std::vector<int> often{0, 0};
    for (const auto& [pattern, count] : patterns) often.push_back(count);
    std::ranges::sort(often, std::greater());
    found.patterns = (often[0] + often[1]) / beats, found.tremolo = trembling / beats;
}

/// The notes of a section's tune from its last one upwards.
Composition::Tune tuneOf(const Score& score, const std::string& section)
{
    static constexpr std::array names{"C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"};
    const auto passage = std::ranges::find(score.passages, section, &Score::Passage::section);
    Composition::Tune tune;
    if (passage == score.passages.end()) return tune;
    const auto inside = [&](const Note& note) { return note.start > passage->start - 0.01 && note.start < passage->end - 0.01; };
    const bool sung =
        std::ranges::any_of(score.parts, [&](const Part& part) { return sings(part.instrument) && std::ranges::any_of(part.notes, inside); });
    std::set<int> notes;
    const Note* last = nullptr;
    for (const Part& part : score.parts) {
        if (sung ? !sings(part.instrument) : part.instrument != "pipa") continue;
        bool plays = false;
        for (const Note& note : part.notes)
            if (inside(note)) {
                plays = true, notes.insert(nameOf(note));
                if (!last || note.start > last->start) last = &note;
            }
        if (plays) tune.players.push_back(part.instrument);
    }
    for (int step = 0; last && step < 12; ++step)
        if (const int name = (nameOf(*last) + step) % 12; notes.contains(name)) tune.notes.push_back(names[std::size_t(name)]);
    return tune;
}

}  // namespace

bool Composition::turns() const
{
    return std::ranges::any_of(best.notes, [this](const std::string& note) { return std::ranges::find(theme.notes, note) == theme.notes.end(); });
}

Composition study(const Score& score)
{
    Composition found{.doubled = doubledShare(score)};
    studyPipa(score, found);
    std::map<std::string, char> letters;
    for (const Score::Passage& passage : score.passages) found.form += letters.try_emplace(passage.section, char('A' + letters.size())).first->second;
    found.theme = tuneOf(score, "theme"), found.best = tuneOf(score, "peak");
    return found;
}

std::vector<std::string> ofOneMould(const std::vector<std::pair<std::string, Composition>>& fights)
{
    std::vector<std::string> pairs;
    for (auto one = fights.begin(); one != fights.end(); ++one)
        for (auto other = fights.begin(); other != one; ++other) {
            const Composition &a = one->second, &b = other->second;
            if (a.form == b.form) pairs.push_back(fmt::format("{} and {} have the same form: {}", other->first, one->first, a.form));
            if (a.theme.notes == b.theme.notes && a.best.players == b.best.players)
                pairs.push_back(
                    fmt::format("{} and {} have the same notes and players: {}", other->first, one->first, fmt::join(a.theme.notes, " ")));
        }
    return pairs;
}

}  // namespace band
