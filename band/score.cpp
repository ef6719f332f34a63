#include "band/score.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>

namespace band {
namespace {

using Bar = std::vector<std::string>;  // one word for each beat

struct Line {
    std::string instrument;
    double from, to;  // loudness at its two ends
    std::vector<Bar> bars;
};

struct Section {
    double tempo = 80, hurry = 1, linger = 0;  // beats a minute; how much faster its end is; how much the last bar slows down, in percent
    int beats = 4, key = 65;
    std::vector<Line> lines;
};

int keyPitch(const std::string& name)
{
    const std::size_t steps = std::string_view("C.D.EF.G.A.B").find(name);
    return steps < 12 ? 60 + int(steps) : throw std::runtime_error("unknown key " + name);
}

double loudnessOf(const std::string& mark)
{
    static const std::map<std::string, double> marks{{"pp", 0.3}, {"p", 0.4}, {"mp", 0.5}, {"mf", 0.62}, {"f", 0.76}, {"ff", 0.92}};
    if (auto found = marks.find(mark); found != marks.end()) return found->second;
    throw std::runtime_error("unknown loudness " + mark);
}

Line readLine(const std::string& text)
{
    std::istringstream words(text);
    Line line;
    std::string loudness;
    words >> line.instrument >> loudness;
    const std::size_t change = loudness.find_first_of("<>");
    line.from = loudnessOf(loudness.substr(0, change));
    line.to = change == std::string::npos ? line.from : loudnessOf(loudness.substr(change + 1));
    for (std::string word; words >> word;) {
        if (word == "|") line.bars.emplace_back();
        else if (line.bars.empty()) throw std::runtime_error("the first bar starts with |");
        else line.bars.back().push_back(word);
    }
    if (line.bars.back().empty()) line.bars.pop_back();
    return line;
}

// Writes the words of one instrument down as notes.
class Writer {
public:
    std::vector<Note> notes;
    int key = 0;

    void word(const std::string& text, double time, double length, double strength)
    {
        const double slot = length / slots(text);
        bool chord = false;
        std::string ornaments;
        for (std::size_t i = 0; i < text.size(); ++i) {
            const char sign = text[i];
            if (std::string_view("/^~*>%!").find(sign) != std::string_view::npos) {
                ornaments += sign;
                continue;
            }
            if (sign == '(') chord = true, sounding_ = notes.size();
            else if (sign == ')') chord = false, time += slot;
            else if (sign == '.') sounding_ = notes.size(), time += slot;
            else if (sign == '-') hold(slot), time += slot;
            else {
                int octave = 0;
                for (; i + 1 < text.size() && (text[i + 1] == '\'' || text[i + 1] == ','); ++i) octave += text[i + 1] == '\'' ? 1 : -1;
                if (!chord && ornaments.find('>') == std::string::npos) sounding_ = notes.size();
                tone(sign, octave, ornaments, time, slot, strength);
                if (!chord) time += slot;
            }
            ornaments.clear();
        }
    }

private:
    // How many parts share the beat; a chord is one part.
    static int slots(const std::string& text)
    {
        int count = 0;
        bool chord = false;
        for (char sign : text) {
            if (sign == ')') chord = false;
            else if (!chord && std::string_view("(1234567xXo-.").find(sign) != std::string_view::npos) ++count;
            if (sign == '(') chord = true;
        }
        return count ? count : throw std::runtime_error("no notes in " + text);
    }

    void hold(double seconds)
    {
        for (std::size_t i = sounding_; i < notes.size(); ++i) notes[i].length += seconds;
    }

    void tone(char sign, int octave, const std::string& ornaments, double time, double slot, double strength)
    {
        auto has = [&](char ornament) { return ornaments.find(ornament) != std::string::npos; };
        Note note{.start = time, .length = slot, .pitch = 0, .above = 0, .below = 0, .strength = strength};
        if (sign == 'X') note.strength *= 1.25;
        else if (sign == 'o') note.strength *= 0.6;
        else if (sign >= '1' && sign <= '7') {
            static constexpr int steps[]{0, 2, 4, 5, 7, 9, 11}, next[]{2, 4, 7, 7, 9, 12, 12}, before[]{-3, 0, 2, 2, 4, 7, 9};
            note.pitch = key + 12 * octave + steps[sign - '1'];
            note.above = key + 12 * octave + next[sign - '1'];
            note.below = key + 12 * octave + before[sign - '1'];
        } else if (sign != 'x') throw std::runtime_error(std::string("unknown sign ") + sign);

        if (has('>')) {
            if (sounding_ == notes.size()) throw std::runtime_error("no note to slide from");
            notes.back().glides.push_back({time - notes.back().start, slot, note.pitch});
            return hold(slot);
        }
        const double pitch = note.pitch;
        if (has('/')) note.pitch -= 2, note.glides = {{0.03, 0.11, pitch}};
        if (has('^')) note.pitch = note.above, note.glides = {{0.06, 0.015, pitch}};
        note.roll = has('~'), note.harmonic = has('*'), note.turn = has('%'), note.fall = has('!');
        notes.push_back(note);
    }

    std::size_t sounding_ = 0;  // first of the notes that a hold makes longer
};

class Reader {
public:
    Reader(std::istream& in, int recording)
    {
        int number = 1;
        for (std::string text; std::getline(in, text); ++number) try {
                if (number == 1 && text.starts_with("# ")) score.use = text.substr(2);
                take(text.substr(0, text.find('#')));
            } catch (const std::exception& error) {
                throw std::runtime_error("line " + std::to_string(number) + ": " + error.what());
            }
        for (const std::string& name : order_) {
            if (!sections_.count(name)) throw std::runtime_error("no section called " + name);
            score.begins.try_emplace(name, score.seconds);
            score.passages.push_back({name, score.seconds, 0});
            const auto other = sections_.find(name + "-" + std::to_string(recording));
            play(other == sections_.end() ? sections_[name] : other->second);
            score.passages.back().end = score.seconds;
        }
        for (auto& [instrument, writer] : writers_)
            if (!writer.notes.empty()) score.parts.push_back({instrument, std::move(writer.notes)});
        if (score.parts.empty()) throw std::runtime_error("no notes");
    }

    Score score;

private:
    void take(const std::string& text)
    {
        std::istringstream words(text);
        std::string first, rest;
        if (!(words >> first)) return;
        std::getline(words >> std::ws, rest);
        Section& here = current_.empty() ? common_ : sections_[current_];
        auto number = [&, value = 0.0]() mutable {
            return std::istringstream(rest) >> value ? value : throw std::runtime_error("not a number: " + rest);
        };
        if (first.front() == '[') {
            current_ = first.substr(1, first.size() - 2);
            sections_[current_] = common_;
            if (!ordered_ && current_.find('-') == std::string::npos) order_.push_back(current_);
        } else if (text.find('|') != std::string::npos) here.lines.push_back(readLine(text));
        else if (first == "title") score.title = rest;
        else if (first == "loops") score.loops = true;
        else if (first == "loudness") score.loudness = number();
        else if (first == "room") score.room = number();
        else if (first == "takes") score.takes = int(number());
        else if (first == "tempo") {
            const std::size_t change = rest.find('>');
            here.tempo = number(), here.hurry = change == std::string::npos ? 1 : std::stod(rest.substr(change + 1)) / here.tempo;
        } else if (first == "linger") here.linger = number();
        else if (first == "beats") here.beats = int(number());
        else if (first == "key") here.key = keyPitch(rest);
        else if (first == "play") {
            std::istringstream names(rest);
            for (std::string name; names >> name;) order_.push_back(name);
            ordered_ = true;
        } else throw std::runtime_error("unknown word " + first);
    }

    void play(const Section& section)
    {
        std::map<std::string, std::size_t> bars, done;
        for (const Line& line : section.lines) bars[line.instrument] += line.bars.size();
        std::size_t length = 0;
        for (const auto& [instrument, count] : bars) length = std::max(length, count);

        const std::size_t phrase = 4 * std::size_t(section.beats);  // players breathe with it
        const auto over = [&](std::size_t beat) { return (double(beat % phrase) + 0.5) / double(std::min(phrase, length * section.beats)); };
        std::vector<double> times{score.seconds};  // of every beat
        for (std::size_t beat = 1; beat <= length * section.beats; ++beat) {
            const double late = std::max(0.0, double(beat) / section.beats - (length - 1.0));  // in the last bar: up to 1
            const double pace = std::pow(section.hurry, double(beat - 1) / double(std::max<std::size_t>(1, length * section.beats - 1)));
            const double breath = score.loops ? 1 + 0.025 * std::cos(2 * M_PI * over(beat - 1)) : 1;
            if (score.loops) score.beats.push_back({times.back(), over(beat - 1)});
            times.push_back(times.back() + 60 / section.tempo / pace * breath * (1 + section.linger / 100 * late));
        }
        for (const Line& line : section.lines) {
            const bool alone = bars[line.instrument] == line.bars.size();  // a single short line starts again
            const std::size_t count = alone ? length : line.bars.size();
            if (alone ? length % line.bars.size() : bars[line.instrument] != length)
                throw std::runtime_error(
                    line.instrument + " has " + std::to_string(bars[line.instrument]) + " bars where others have " + std::to_string(length));
            Writer& writer = writers_[line.instrument];
            writer.key = section.key;
            for (std::size_t i = 0; i < count; ++i) {
                const Bar& bar = line.bars[i % line.bars.size()];
                if (int(bar.size()) != section.beats)
                    throw std::runtime_error(line.instrument + ": a bar has " + std::to_string(bar.size()) + " beats");
                for (int beat = 0; beat < section.beats; ++beat) {
                    const std::size_t now = (done[line.instrument] + i) * section.beats + beat;
                    const double strength = line.from + (line.to - line.from) * (i + double(beat) / section.beats) / count;
                    const double arch = score.loops ? 0.9 + 0.16 * std::sin(M_PI * over(now)) : 1;
                    writer.word(bar[beat], times[now], times[now + 1] - times[now], strength * arch * (beat == 0 ? 1.06 : beat % 2 ? 0.95 : 1));
                }
            }
            done[line.instrument] += count;
        }
        score.seconds = times.back();
    }

    Section common_;  // what stands before the first section holds for all
    std::map<std::string, Section> sections_;
    std::vector<std::string> order_;
    std::string current_;
    bool ordered_ = false;
    std::map<std::string, Writer> writers_;
};

/// Nobody plays a thing twice the same way: the other takes are heavier and lighter in turn, ever further from the first.
void vary(Score& score, int take)
{
    const double light = (take % 2 ? 1 : -1) * (take / 2), pace = 1 - 0.075 * light;
    for (Part& part : score.parts)
        for (Note& note : part.notes) note.off = 0.35 * light;
    if (score.begins.contains("blow")) return;  // it lands when it has to
    Note* longest = nullptr;
    for (std::size_t i = 0; i < score.parts.size(); ++i)
        for (Note& note : score.parts[i].notes) {
            note.start *= pace, note.length *= pace;
            for (Glide& glide : note.glides) glide.start *= pace, glide.seconds *= pace;
            note.strength *= i % 2 == std::size_t(light > 0) ? 1.15 : 0.85;
            const bool plain = note.pitch && note.glides.empty() && !note.roll && !note.harmonic;
            if (plain && (!longest || note.length > longest->length)) longest = &note;
        }
    if (longest) {
        const double pitch = longest->pitch;
        longest->pitch = light > 0 ? longest->above : longest->below, longest->glides = {{0.06, 0.05, pitch}};
    }
    score.seconds *= pace;
}

}  // namespace

Score readScore(std::istream& text, int take)
{
    Score score = Reader(text, take).score;
    if (take > 1) vary(score, take);
    return score;
}

std::vector<std::string> recordingsOf(const std::string& id, const Score& score)
{
    std::vector<std::string> names{id};
    for (int take = 2; take <= score.takes; ++take) names.push_back(id + "-" + std::to_string(take));
    return names;
}

Score readScore(const std::string& file, int take)
{
    std::ifstream text(file);
    return text ? readScore(text, take) : throw std::runtime_error(file + " cannot be read");
}

}  // namespace band
