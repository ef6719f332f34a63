#include "art/puppets/motion.h"

#include <cmath>
#include <functional>
#include <sstream>
#include <stdexcept>

#include "art/recipes.h"

namespace puppets {
namespace {

/// Every number of a stance by the name that the text gives it.
using Field = double& (*)(Stance&);
const std::map<std::string, std::vector<Field>, std::less<>> fields = {{"torso", {[](Stance& s) -> double& { return s.pose.torso; }}},
    {"head", {[](Stance& s) -> double& { return s.pose.head; }}},
    {"arm", {[](Stance& s) -> double& { return s.pose.nearArm; }, [](Stance& s) -> double& { return s.pose.nearFore; }}},
    {"off", {[](Stance& s) -> double& { return s.pose.farArm; }, [](Stance& s) -> double& { return s.pose.farFore; }}},
    {"leg", {[](Stance& s) -> double& { return s.pose.nearThigh; }, [](Stance& s) -> double& { return s.pose.nearShank; }}},
    {"back", {[](Stance& s) -> double& { return s.pose.farThigh; }, [](Stance& s) -> double& { return s.pose.farShank; }}},
    {"weapon", {[](Stance& s) -> double& { return s.pose.weapon; }}}, {"rise", {[](Stance& s) -> double& { return s.pose.rise; }}},
    {"x", {[](Stance& s) -> double& { return s.forward; }}}, {"sink", {[](Stance& s) -> double& { return s.sink; }}},
    {"hold", {[](Stance& s) -> double& { return s.hold; }}}, {"toss", {[](Stance& s) -> double& { return s.toss; }}},
    {"spark", {[](Stance& s) -> double& { return s.spark; }}}, {"mask", {[](Stance& s) -> double& { return s.mask; }}},
    {"shut", {[](Stance& s) -> double& { return s.shut; }}}, {"flash", {[](Stance& s) -> double& { return s.flash; }}},
    {"size", {[](Stance& s) -> double& { return s.size; }}}};

/// "arm=34,96" sets, "arm+=2,0" adds.
void change(Stance& stance, const std::string& word)
{
    const std::size_t eq = word.find('=');
    if (eq == std::string::npos || eq == 0) throw std::runtime_error("not a part of a pose: " + word);
    const bool adds = word[eq - 1] == '+';
    const std::string name = word.substr(0, eq - adds);
    if (name == "hands") {
        stance.pose.bothHands = std::stoi(word.substr(eq + 1)) > 1;
        return;
    }
    const auto field = fields.find(name);
    if (field == fields.end()) throw std::runtime_error("no part of a pose is called " + name);
    std::istringstream numbers(word.substr(eq + 1));
    std::string number;
    for (const Field part : field->second) {
        if (!std::getline(numbers, number, ',')) throw std::runtime_error("a number is missing: " + word);
        double& value = part(stance);
        value = std::stod(number) + (adds ? value : 0);
    }
}

}  // namespace

double along(const std::vector<Stop>& stops, double at, bool loop)
{
    const std::size_t count = stops.size();
    if (count == 1 || at <= stops.front().at) return stops.front().value;
    if (at >= stops.back().at) return stops.back().value;
    std::size_t next = 1;
    while (stops[next].at < at) ++next;
    const Stop &a = stops[next - 1], &b = stops[next];
    const auto slope = [&](std::size_t i) { return (stops[i + 1].value - stops[i].value) / std::max(1e-9, stops[i + 1].at - stops[i].at); };
    // Smooth where the way goes on, at rest where it turns back: nothing swings beyond what was asked for.
    const auto through = [&](std::size_t i) {
        const bool end = i == 0 || i + 1 == count;
        if (stops[i].how == '.' || (end && !loop)) return 0.0;
        const double before = slope(i == 0 ? count - 2 : i - 1), after = slope(i + 1 == count ? 0 : i);
        return before * after <= 0 ? 0.0 : 2 * before * after / (before + after);
    };
    const double out = a.how == '!' ? 0 : through(next - 1), in = b.how == '!' ? slope(next - 1) * 2.2 : through(next);
    const double span = b.at - a.at, t = (at - a.at) / span, u = 1 - t;
    return a.value * (1 + 2 * t) * u * u + out * span * t * u * u + b.value * t * t * (3 - 2 * t) - in * span * t * t * u;
}

Stance Move::stance(double at, bool loop) const
{
    Stance result = keys.front().stance;
    for (const auto& [name, parts] : fields)
        for (const Field part : parts) {
            std::vector<Stop> stops;
            for (const Key& key : keys) {
                Stance stance = key.stance;
                stops.push_back({key.at, part(stance), key.how});
            }
            part(result) = along(stops, at, loop);
        }
    return result;
}

Motions::Motions(const std::string& file)
{
    art::eachLine(file, [this](const std::string& line) { read(line); });
}

const Stance& Motions::stance(const std::string& name) const
{
    const auto found = stances_.find(name);
    if (found == stances_.end()) throw std::runtime_error("no pose is called " + name);
    return found->second;
}

void Motions::read(const std::string& line)
{
    std::istringstream words(line);
    std::string kind, name, word;
    words >> kind >> name;
    if (kind == "pose") {
        Stance made;
        while (words >> word)
            if (word == "like") words >> word, made = stance(word);
            else change(made, word);
        stances_[name] = made;
    } else if (kind == "move") {
        Move move;
        while (words >> word)
            if (word == "planted") move.planted = true;
            else if (word.starts_with("wind=")) move.wind = std::stod(word.substr(5));
            else {
                Move::Key key{std::stod(word), {}, '~'};
                words >> word;
                if (word.back() == '!' || word.back() == '.') key.how = word.back(), word.pop_back();
                key.stance = stance(word);
                move.keys.push_back(key);
            }
        if (move.keys.size() < 2) throw std::runtime_error("a move needs two poses");
        moves_[name] = move;
    } else if (kind == "blows") {
        while (words >> word) {
            const std::size_t to = word.find('>');
            if (to == std::string::npos) throw std::runtime_error("a blow is two poses, \"wind>impact\": " + word);
            styles_[name].push_back({stance(word.substr(0, to)), stance(word.substr(to + 1))});
        }
    } else throw std::runtime_error("neither pose, move nor blows: " + kind);
}

const Move& Motions::move(const std::string& name, const std::string& weapon) const
{
    if (const auto own = moves_.find(name + "-" + weapon); own != moves_.end()) return own->second;
    const auto found = moves_.find(name);
    if (found == moves_.end()) throw std::runtime_error("no move is called " + name);
    return found->second;
}

Move Motions::blows(const std::string& style, const std::string& own, const std::string& weapon, int length, const std::vector<int>& frames) const
{
    const auto known = styles_.find(style + (styles_.contains(style + own) ? own : weapon));
    if (known == styles_.end()) throw std::runtime_error("no blows for " + style + weapon);
    const Stance ready = move("idle", weapon).keys.front().stance;
    Move move{{{0, ready, '~'}}, false, 0};
    int before = 0;
    std::size_t turn = 0;
    for (const int frame : frames) {
        if (frame < 2) continue;  // an effect at the very start, no blow
        const Blow& blow = known->second[turn++ % known->second.size()];
        if (frame - before >= 4) move.keys.push_back({before + std::round((frame - before) * 0.6), blow.wind, '.'});
        move.keys.push_back({double(frame), blow.impact, '!'});
        before = frame;
    }
    if (length - before > 3) move.keys.push_back({before + 2.0, move.keys.back().stance, '.'});
    if (length > before) move.keys.push_back({double(length), length - before > 3 ? ready : move.keys.back().stance, '.'});
    return move;
}

}  // namespace puppets
