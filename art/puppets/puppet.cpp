#include "art/puppets/puppet.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

#include "art/file.h"
#include "art/puppets/keys.h"
#include "art/puppets/sheet.h"

namespace puppets {
namespace {

/// As short as it can be: "3.5", not "3.50".
std::string number(double value, int digits = 1)
{
    std::string text = fmt::format("{:.{}f}", value, digits);
    if (text.find('.') != std::string::npos) text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    return text == "-0" ? "0" : text;
}

/// [frame, x, y, turn, scale x, scale y, opacity] without the usual values at the end.
std::string keyText(int frame, const Place& place)
{
    const std::string values[] = {
        number(place.x), number(place.y), number(place.turn), number(place.scaleX, 3), number(place.scaleY, 3), number(place.opacity * 255, 0)};
    const std::string usual[] = {"0", "0", "0", "1", "1", "255"};
    std::size_t count = std::size(values);
    while (count > 0 && values[count - 1] == usual[count - 1]) --count;
    std::string text = fmt::format("[{}", frame);
    for (std::size_t i = 0; i < count; ++i) text += "," + values[i];
    return text + "]";
}

std::string joined(const std::vector<std::string>& parts, const char* between)
{
    std::string all;
    for (const std::string& part : parts) all += (all.empty() ? "" : between) + part;
    return all;
}

std::string boneText(const Bone& bone)
{
    std::string text = fmt::format(R"({{"name":"{}")", bone.name);
    if (bone.parent >= 0) text += fmt::format(R"(,"parent":{})", bone.parent);
    if (!bone.piece.empty()) text += fmt::format(R"(,"piece":"{}","z":{})", bone.piece, bone.z);
    return text + (bone.light ? R"(,"add":true})" : "}");
}

std::string movementText(const Movement& movement, const Puppet& puppet)
{
    std::vector<std::string> bones, events;
    for (std::size_t bone = 0; bone < puppet.bones.size(); ++bone) {
        const bool carries = std::any_of(puppet.bones.begin(), puppet.bones.end(), [&](const Bone& other) { return other.parent == int(bone); });
        if (puppet.bones[bone].piece.empty() && !carries) continue;
        const std::vector<Place>& places = movement.places.at(bone);
        if (int(places.size()) != movement.length + 1) throw std::logic_error(movement.name + ": a bone has not as many frames as the movement");
        std::vector<std::string> keys;
        for (const int frame : keysOf(places)) keys.push_back(keyText(frame, places[std::size_t(frame)]));
        bones.push_back(fmt::format(R"("{}":[{}])", puppet.bones[bone].name, joined(keys, ",")));
    }
    for (const int frame : movement.events) events.push_back(fmt::format(R"([{},"{}","act"])", frame, puppet.bones[0].name));
    return fmt::format(R"({{"name":"{}","length":{},"loop":{},"blend":{},"events":[{}],"keys":{{)"
                       "\n{}}}}}",
        movement.name, movement.length, movement.loop, movement.blend, joined(events, ","), joined(bones, ",\n"));
}

std::string textOf(const Puppet& puppet, const std::map<std::string, Box>& boxes)
{
    std::vector<std::string> pieces, bones, movements;
    for (const auto& [name, box] : boxes)
        pieces.push_back(fmt::format(
            R"("{}":[{},{},{},{},{},{}])", name, box.x, box.y, box.width, box.height, number(box.jointX), number(box.height - box.jointY)));
    for (const Bone& bone : puppet.bones) bones.push_back(boneText(bone));
    for (const Movement& movement : puppet.movements) movements.push_back(movementText(movement, puppet));
    const std::string name = puppet.name.empty() ? "" : fmt::format(R"("name":"{}",)", puppet.name);
    return fmt::format(R"({{{}"size":[{},{}],"origin":[{},{}],"density":{},)"
                       "\n\"pieces\":{{{}}},\n\"bones\":[{}],\n\"movements\":[\n{}]}}\n",
        name, number(puppet.width), number(puppet.height), number(puppet.originX), number(puppet.originY), number(puppet.density, 3),
        joined(pieces, ",\n"), joined(bones, ",\n"), joined(movements, ",\n"));
}

}  // namespace

void write(const Puppet& puppet, const std::string& path)
{
    Sheet sheet(puppet.density);
    for (const auto& [name, piece] : puppet.pieces) sheet.add(name, piece.draw, piece.reach);
    const auto canvas = sheet.pack();
    art::save(*canvas, path + ".png");
    art::saveText(textOf(puppet, sheet.boxes()), path + ".puppet");
}

}  // namespace puppets
