#include "band/hall.h"

#include <algorithm>
#include <array>
#include <map>
#include <stdexcept>

#include "band/figures.h"
#include "band/instruments.h"
#include "band/level.h"

namespace band {
namespace {

struct Seat {
    void (*play)(const std::string&, const std::vector<Note>&, Samples&, Chance&);
    double level, side, room;       // decibels; -1 left to 1 right; share that reaches the walls
    int lowest = 0, highest = 127;  // written notes
};

/// "flute+" is the flute with a second player beside it.
std::string playerOf(const std::string& instrument) { return instrument.substr(0, instrument.find('+')); }

const std::map<std::string, Seat>& seats()
{
    static const std::map<std::string, Seat> seats{
        {"guqin", {pluck, -4, -0.2, 0.36, 48, 93}},
        {"pipa", {pluck, 1, 0.5, 0.34, 45, 93}},
        {"ruan", {pluck, -1, -0.4, 0.28, 48, 86}},
        {"yangqin", {pluck, 0, -0.75, 0.36, 48, 93}},
        {"flute", {sing, -4, -0.5, 0.44, 60, 86}},
        {"dizi", {sing, -7, -0.5, 0.44, 62, 93}},
        {"suona", {sing, -11, 0.2, 0.5, 60, 88}},
        {"guan", {sing, -8, 0.3, 0.48, 57, 86}},
        {"erhu", {sing, -7, 0.6, 0.42, 62, 86}},
        {"drum", {strike, -2, 0, 0.35}},
        {"thud", {strike, 4, 0, 0.1}},
        {"tabor", {strike, 10, -0.75, 0.34}},
        {"wood", {strike, 16, 0.85, 0.45}},
        {"gong", {strike, -3, 0.25, 0.5}},
        {"luo", {strike, 0, -0.85, 0.5}},
        {"daluo", {strike, -5, -0.5, 0.5}},
        {"bo", {strike, -12, 0.6, 0.45}},
        {"bell", {strike, 0, 0.4, 0.6}},
        {"blade", {strike, 0, 0, 0.4}},
        {"air", {blow, 6, 0, 0.2}},
        {"fire", {blow, 0, 0, 0.2}},
        {"water", {blow, 0, 0, 0.3}},
    };
    return seats;
}

const Seat& seatOf(const std::string& instrument)
{
    if (const auto found = seats().find(playerOf(instrument)); found != seats().end()) return found->second;
    throw std::runtime_error("no instrument called " + instrument);
}

// A wooden hall: eight paths of different length whose ends feed each other.
class Room {
public:
    explicit Room(double seconds)
    {
        for (std::size_t i = 0; i < 8; ++i) paths_[i].resize(lengths[i]), fades_[i] = gain(-60.0 * lengths[i] / (seconds * rate));
        for (auto& side : walls_) side.fill(Samples(600));
    }

    std::pair<double, double> operator()(double left, double right)
    {
        left = scatter(0, left), right = scatter(1, right);
        std::array<double, 8> ends;
        double sum = 0, heard[2]{};
        for (std::size_t i = 0; i < 8; ++i) {
            sum += ends[i] = paths_[i][position_ % lengths[i]];
            const double early = paths_[i][(position_ + lengths[i] * (i + 3) / 12) % lengths[i]];  // from a wall on the way
            heard[i % 2] += (i & 2 ? -0.3 : 0.3) * (ends[i] + 0.8 * early);
        }
        for (std::size_t i = 0; i < 8; ++i) {
            dull_[i] += ((ends[i] - sum / 4) * fades_[i] - dull_[i]) * 0.7;
            paths_[i][position_ % lengths[i]] = dull_[i] + (i % 2 ? right : left);
        }
        ++position_;
        return {heard[0], heard[1]};
    }

private:
    // All-pass delays turn one sound into a dense group of reflections.
    double scatter(int side, double in)
    {
        for (std::size_t i = 0; i < spreads.size(); ++i) {
            float& cell = walls_[side][i][position_ % (spreads[i] + 17 * side)];
            const double out = cell - 0.65 * in;
            cell = in + 0.65 * out;
            in = out;
        }
        return in;
    }

    static constexpr std::array<std::size_t, 8> lengths{887, 1033, 1187, 1367, 1567, 1801, 2063, 2371};
    static constexpr std::array<std::size_t, 4> spreads{113, 191, 331, 541};
    std::array<Samples, 8> paths_;
    std::array<std::array<Samples, 4>, 2> walls_;
    std::array<double, 8> fades_, dull_{};
    std::size_t position_ = 0;
};

// Nobody listens to a build, so the program looks for what an ear would notice.
void findWrongNotes(const Score& score)
{
    auto fail = [](const Note& note, const std::string& what) {
        throw std::runtime_error(what + " at " + std::to_string(note.start).substr(0, 5) + " seconds");
    };
    for (const Part& part : score.parts) {
        const Seat& seat = seatOf(part.instrument);
        for (const Note& note : part.notes)
            if (note.pitch && (note.settled() < seat.lowest || note.settled() > seat.highest)) fail(note, part.instrument + " cannot reach its note");
        for (const Part& other : score.parts) {
            const bool sung = seat.play == sing && seatOf(other.instrument).play == sing;
            if (seat.play == blow || seatOf(other.instrument).play == blow) continue;
            for (const Note& a : part.notes)
                for (const Note& b : other.notes) {
                    const double together = std::min(a.start + a.length, b.start + b.length) - std::max(a.start, b.start);
                    const int apart = a.pitch && b.pitch ? int(std::abs(a.settled() - b.settled())) : 0;
                    if (together > 0.2 && (apart % 12 == 1 || apart % 12 == 11 || (sung && apart == 2 && together > 0.6)))
                        fail(a, part.instrument + " and " + other.instrument + " rub against each other");
                }
        }
    }
}

struct Late {
    double square = 1e-12, product = 0, notes = 1e-9;
};

// Who is late stays so for a while.
void drift(std::vector<Note>& notes, double usual, Chance& chance, Late& all)
{
    constexpr double keeps = 0.85;
    double late = 0, written = -1;
    for (Note& note : notes) {
        if (note.start - written > 0.003) {
            const double before = late;
            late = keeps * late + usual * std::sqrt(1 - keeps * keeps) * 2 * chance.around();
            all.square += late * late, all.product += late * before, ++all.notes;
        }
        written = note.start, note.start += late;
    }
}

// One finger after the other.
void spread(std::vector<Note>& notes, Chance& chance)
{
    double late = 0, written = -1;
    for (Note& note : notes) {
        const double start = note.start;
        late = std::abs(start - written) < 0.003 ? late + 0.008 + 0.007 * chance.even() : 0;
        written = start, note.start += late;
    }
}

// What rings on after the end of a loop is heard at its beginning.
void wrap(Stereo& sound, std::size_t size)
{
    for (Samples* side : {&sound.left, &sound.right}) {
        for (std::size_t i = size; i < side->size(); ++i) (*side)[i % size] += (*side)[i];
        side->resize(size);
    }
}

// An effect rings on for half a second after its written end, fading all the while; silence is cut off.
void trim(Stereo& sound, std::size_t size)
{
    size = std::min(sound.left.size(), size + rate / 2);
    while (size > 1 && std::max(std::abs(sound.left[size - 1]), std::abs(sound.right[size - 1])) < 0.002) --size;
    const std::size_t fade = std::min<std::size_t>(size / 2, rate / 2);
    for (Samples* side : {&sound.left, &sound.right}) {
        side->resize(size);
        for (std::size_t i = 0; i < fade; ++i) (*side)[size - 1 - i] *= smooth(double(i) / fade);
    }
}

}  // namespace

Stereo perform(const Score& score, std::uint32_t seed, Playing* playing)
{
    findWrongNotes(score);
    const double lead = score.loops ? 0.06 : 0.004;  // the seam of a loop lies just before its first note
    const std::size_t size = std::size_t(score.seconds * rate), tail = rate * 8;
    Stereo sound{Samples(size + tail), Samples(size + tail)}, walls = sound;
    Samples all(playing ? size : 0);
    std::map<std::string, Struck> struck{{"tabor", {all, {}}}, {"wood", {all, {}}}};
    Late late;
    for (Part part : score.parts) {
        for (char letter : part.instrument) seed = seed * 31 + letter;
        Chance chance(seed);
        const Seat& seat = seatOf(part.instrument);
        if (score.loops) drift(part.notes, seat.play == strike ? 0.005 : 0.01, chance, late);
        if (seat.play == pluck) spread(part.notes, chance);
        for (Note& note : part.notes) {
            note.start = std::max(0.0, note.start + lead + 0.001 * chance.around());
            note.strength = std::min(1.1, note.strength * (1 + 0.08 * chance.around()));
            if (const auto player = struck.find(part.instrument); player != struck.end()) player->second.strokes.push_back(note.start);
        }
        const auto take = [&](const std::vector<Note>& notes, double seatSide, double level) {
            Samples alone(size + tail);
            seat.play(playerOf(part.instrument), notes, alone, chance);
            const double angle = (seatSide + 1) * M_PI / 4;
            const double left = gain(level) * std::cos(angle), right = gain(level) * std::sin(angle);
            const auto player = struck.find(part.instrument);
            for (std::size_t i = 0; i < all.size(); ++i) {
                all[i] += float(gain(level)) * alone[i];
                if (player != struck.end()) player->second.sound[i] += float(gain(level)) * alone[i];
            }
            for (std::size_t i = 0; i < alone.size(); ++i) {
                sound.left[i] += left * alone[i], sound.right[i] += right * alone[i];
                walls.left[i] += seat.room * left * alone[i], walls.right[i] += seat.room * right * alone[i];
            }
        };
        take(part.notes, seat.side, seat.level);
        if (playerOf(part.instrument) == part.instrument) continue;
        for (Note& note : part.notes) {  // never quite together, never quite in tune
            note.start += 0.015, note.pitch += 0.06;
            for (Glide& glide : note.glides) glide.pitch += 0.06;
        }
        take(part.notes, -seat.side, seat.level - 2);
    }
    if (playing) {
        for (const auto& [instrument, player] : struck) playing->drowned = std::max(playing->drowned, drownedShare(player, all));
        playing->late = std::sqrt(late.square / late.notes), playing->lasts = late.product / late.square;
    }
    Room room(score.room);
    if (score.loops) {
        wrap(sound, size), wrap(walls, size);
        const std::size_t last = std::min<std::size_t>(size, 3 * rate);  // the room still holds the end
        for (std::size_t i = size - last; i < size; ++i) room(walls.left[i], walls.right[i]);
    }
    for (std::size_t i = 0; i < sound.left.size(); ++i) {
        const auto [left, right] = room(walls.left[i], walls.right[i]);
        sound.left[i] += left, sound.right[i] += right;
    }
    for (int pass = 0; pass < 3; ++pass) {  // limiting makes softer, so measure again
        amplify(sound, score.loudness - (score.loops ? loudnessOfAll(sound) : loudnessOfLoudest(sound)));
        limit(sound, score.loops ? -5 : -4);  // music and effects add up when they are mixed
    }
    if (!score.loops) trim(sound, size);
    return sound;
}

bool sings(const std::string& instrument) { return seatOf(instrument).play == sing; }

std::vector<std::pair<std::string, std::string>> phrases()
{
    std::vector<std::pair<std::string, std::string>> all;
    for (const auto& [instrument, seat] : seats())
        all.emplace_back(instrument,
            seat.play == strike     ? "x X oxxx X | ~x - X -"
                : seat.play == blow ? "5>5' - 2' - | 6>3''>5 - - ."
                                    : "6,123 562'3' 2'165 3 | %6 - !5 -");
    return all;
}

}  // namespace band
