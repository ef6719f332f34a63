#include "stage/puppets/puppet.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <numeric>
#include <stdexcept>

namespace stage {
namespace {

Puppet::Key readKey(const Json& json)
{
    const auto at = [&](std::size_t i, double standard) { return i < json.size() ? json[i].get<double>() : standard; };
    return {json.at(0), {at(1, 0), at(2, 0), at(3, 0), at(4, 1), at(5, 1), at(6, 255)}};
}

Puppet::Movement readMovement(const Json& json, const Puppet& puppet)
{
    Puppet::Movement movement{json.at("name"), std::max(1, json.at("length").get<int>()), json.value("loop", false), json.value("blend", 0), {}, {}};
    movement.keys.resize(puppet.bones.size());
    if (const auto bones = json.find("keys"); bones != json.end())
        for (const auto& [name, keys] : bones->items()) {
            const int bone = puppet.bone(name);
            if (bone < 0) throw std::runtime_error("keys for a bone \"" + name + "\" that is not there");
            for (const Json& key : keys) movement.keys[std::size_t(bone)].push_back(readKey(key));
        }
    for (const Json& event : json.value("events", Json::array())) movement.events.push_back({event.at(0), event.at(1), event.at(2)});
    std::stable_sort(movement.events.begin(), movement.events.end(), [](const auto& a, const auto& b) { return a.frame < b.frame; });
    if (!movement.events.empty() && movement.events.back().frame >= movement.length)
        throw std::runtime_error("movement \"" + movement.name + "\" ends before its last event");
    return movement;
}

/// A bone that a movement leaves out stands where another movement first puts it.
void fillGaps(Puppet& puppet)
{
    for (std::size_t bone = 0; bone < puppet.bones.size(); ++bone) {
        Puppet::Key rest;
        for (const auto& movement : puppet.movements)
            if (!movement.keys[bone].empty()) {
                rest = movement.keys[bone].front();
                break;
            }
        for (auto& movement : puppet.movements)
            if (movement.keys[bone].empty()) movement.keys[bone].push_back(rest);
    }
}

}  // namespace

BonePlace between(const BonePlace& from, const BonePlace& to, double share)
{
    const auto mix = [share](double a, double b) { return a + (b - a) * share; };
    return {mix(from.x, to.x), mix(from.y, to.y), mix(from.turn, to.turn), mix(from.scaleX, to.scaleX), mix(from.scaleY, to.scaleY),
        mix(from.opacity, to.opacity)};
}

BonePlace Puppet::Movement::place(std::size_t bone, double frame) const
{
    const std::vector<Key>& all = keys[bone];
    const auto next = std::find_if(all.begin(), all.end(), [&](const Key& key) { return key.frame > frame; });
    if (next == all.begin()) return all.front().place;
    const Key& last = *std::prev(next);
    if (next == all.end()) return last.place;
    return between(last.place, next->place, (frame - last.frame) / (next->frame - last.frame));
}

const Puppet::Movement* Puppet::movement(std::string_view name) const
{
    const auto found = std::find_if(movements.begin(), movements.end(), [&](const Movement& each) { return name.empty() || each.name == name; });
    return found == movements.end() ? nullptr : &*found;
}

int Puppet::bone(std::string_view name) const
{
    const auto found = std::find_if(bones.begin(), bones.end(), [&](const Bone& each) { return each.name == name; });
    return found == bones.end() ? -1 : int(found - bones.begin());
}

Puppet readPuppet(const Json& json)
{
    Puppet puppet;
    puppet.size = {json.at("size").at(0), json.at("size").at(1)};
    puppet.origin = {json.at("origin").at(0), json.at("origin").at(1)};
    const double density = json.value("density", 1.0);
    if (density <= 0) throw std::runtime_error("a point needs pixels");
    std::vector<int> z;
    for (const Json& bone : json.at("bones")) {
        Puppet::Bone made{bone.at("name"), bone.value("parent", -1), {}, {}, {}, bone.value("add", false)};
        if (made.parent >= int(puppet.bones.size())) throw std::runtime_error("bone \"" + made.name + "\" comes before its parent");
        if (bone.contains("piece")) {
            const Json& piece = json.at("pieces").at(bone["piece"].get<std::string>());
            made.source = {piece.at(0), piece.at(1), piece.at(2), piece.at(3)};
            made.size = {made.source.width / density, made.source.height / density};
            made.pivot = {piece.at(4).get<double>() / density, piece.at(5).get<double>() / density};
            puppet.drawn.push_back(puppet.bones.size());
        }
        z.push_back(bone.value("z", 0));
        puppet.bones.push_back(std::move(made));
    }
    std::stable_sort(puppet.drawn.begin(), puppet.drawn.end(), [&](std::size_t a, std::size_t b) { return z[a] < z[b]; });
    for (const Json& movement : json.at("movements")) puppet.movements.push_back(readMovement(movement, puppet));
    if (puppet.movements.empty()) throw std::runtime_error("no movements");
    fillGaps(puppet);
    return puppet;
}

}  // namespace stage
