#include "stage/layout/keys.h"

#include <algorithm>
#include <array>
#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>

namespace stage::layout {
namespace {

constexpr std::array<const char*, 11> kinds = {"panel", "button", "image", "text", "number", "bar", "list", "scroll", "pager", "field", "check"};

/// "0:0.2 8:1.1 12:1"; places are written "0:0,200".
Track readTrack(const std::string& property, const std::string& text)
{
    static const std::map<std::string, Track::Property> properties = {
        {"move", Track::Property::Move}, {"scale", Track::Property::Scale}, {"turn", Track::Property::Turn}, {"opacity", Track::Property::Opacity}};
    Track track{properties.at(property), {}};
    std::istringstream words(text);
    for (std::string key; words >> key;) {
        const std::size_t colon = key.find(':'), comma = key.find(',');
        if (colon == std::string::npos) throw std::invalid_argument(key);
        const double y = comma == std::string::npos ? 0 : std::stod(key.substr(comma + 1));
        track.keys.push_back({std::stod(key.substr(0, colon)), std::stod(key.substr(colon + 1)), y});
    }
    if (track.keys.empty()) throw std::invalid_argument("no frames");
    return track;
}

void readTimelines(Widget& w, const Json& timelines)
{
    for (const auto& [name, tracks] : timelines.items())
        for (const auto& [property, keys] : tracks.items()) w.timelines[name].push_back(readTrack(property, keys));
}

void readPad(Widget& w, const Json& v)
{
    if (v.is_array()) w.padX = v.at(0), w.padY = v.at(1);
    else w.padX = w.padY = v.get<double>();
}

using Read = void (*)(Widget&, const Json&);
const std::map<std::string, Read> keys = {
    {"w", [](Widget& w, const Json& v) { w.w = v.get<double>(); }},
    {"h", [](Widget& w, const Json& v) { w.h = v.get<double>(); }},
    {"fit", [](Widget& w, const Json& v) { w.fit = v; }},
    {"grow", [](Widget& w, const Json& v) { w.grow = v.get<double>(); }},
    {"at", [](Widget& w, const Json& v) { w.at = v; }},
    {"on", [](Widget& w, const Json& v) { w.on = v; }},
    {"off", [](Widget& w, const Json& v) { w.offX = v.at(0), w.offY = v.at(1); }},
    {"anchor", [](Widget& w, const Json& v) { w.anchor = v; }},
    {"as", [](Widget& w, const Json& v) { w.flow = flowNamed(v).value(); }},
    {"gap", [](Widget& w, const Json& v) { w.gap = v; }},
    {"pad", readPad},
    {"cols", [](Widget& w, const Json& v) { w.cols = v; }},
    {"pack", [](Widget& w, const Json& v) { w.pack = v; }},
    {"together", [](Widget& w, const Json& v) { w.together = v.get<bool>(); }},
    {"align", [](Widget& w, const Json& v) { w.align = v; }},
    {"called", [](Widget& w, const Json& v) { w.name = v; }},
    {"pic", [](Widget& w, const Json& v) { w.pic = v; }},
    {"dull", [](Widget& w, const Json& v) { w.dull = v; }},
    {"idle", [](Widget& w, const Json& v) { w.idle = v; }},
    {"ticked", [](Widget& w, const Json& v) { w.ticked = v; }},
    {"style", [](Widget& w, const Json& v) { w.style = v; }},
    {"lines", [](Widget& w, const Json& v) { w.lines = v; }},
    {"fill", [](Widget& w, const Json& v) { w.fill = v; }},
    {"opacity", [](Widget& w, const Json& v) { w.opacity = v; }},
    {"scale", [](Widget& w, const Json& v) { w.scale = v; }},
    {"turn", [](Widget& w, const Json& v) { w.turn = v; }},
    {"share", [](Widget& w, const Json& v) { w.share = v; }},
    {"z", [](Widget& w, const Json& v) { w.z = v; }},
    {"tag", [](Widget& w, const Json& v) { w.tag = v; }},
    {"main", [](Widget& w, const Json& v) { w.main = v; }},
    {"back", [](Widget& w, const Json& v) { w.back = v; }},
    {"card", [](Widget& w, const Json& v) { w.card = v; }},
    {"limit", [](Widget& w, const Json& v) { w.limit = v; }},
    {"hidden", [](Widget& w, const Json& v) { w.hidden = v; }},
    {"tap", [](Widget& w, const Json& v) { w.tap = v; }},
    {"secret", [](Widget& w, const Json& v) { w.secret = v; }},
    {"sideways", [](Widget& w, const Json& v) { w.sideways = v; }},
    {"either", [](Widget& w, const Json& v) { w.either = v, w.choice = w.name; }},
    {"cover", [](Widget& w, const Json& v) { w.cover = v; }},
    {"play", readTimelines},
    {"tint", [](Widget& w, const Json& v) { w.tint = std::uint32_t(std::stoul(v.get<std::string>(), nullptr, 16)); }},
    {"enabled", [](Widget& w, const Json& v) { w.enabled = v; }},
    {"bright", [](Widget& w, const Json& v) { w.bright = v; }},
    {"pass", [](Widget& w, const Json& v) { w.pass = v; }},
    {"bounce", [](Widget& w, const Json& v) { w.bounce = v; }},
    {"clip", [](Widget& w, const Json& v) { w.clip = v; }},
};

}  // namespace

std::optional<Kind> kindNamed(const std::string& word)
{
    const auto found = std::find(kinds.begin(), kinds.end(), word);
    return found == kinds.end() ? std::nullopt : std::optional(Kind(found - kinds.begin()));
}

const char* wordFor(Kind kind) { return kinds[std::size_t(kind)]; }

std::optional<Flow> flowNamed(const std::string& word)
{
    static const std::map<std::string, Flow> flows = {
        {"stack", Flow::Stack}, {"row", Flow::Row}, {"column", Flow::Column}, {"grid", Flow::Grid}, {"either", Flow::Stack}};
    const auto found = flows.find(word);
    return found == flows.end() ? std::nullopt : std::optional(found->second);
}

bool readKey(Widget& widget, const std::string& key, const Json& value)
{
    const auto read = keys.find(key);
    if (read == keys.end()) return false;
    read->second(widget, value);
    return true;
}

std::pair<double, double> Track::at(double frame) const
{
    if (keys.empty()) return {0, 0};
    if (frame <= keys.front().frame) return {keys.front().x, keys.front().y};
    for (std::size_t i = 1; i < keys.size(); ++i) {
        const Key &from = keys[i - 1], &to = keys[i];
        if (frame > to.frame) continue;
        const double t = to.frame > from.frame ? (frame - from.frame) / (to.frame - from.frame) : 1;
        return {from.x + (to.x - from.x) * t, from.y + (to.y - from.y) * t};
    }
    return {keys.back().x, keys.back().y};
}

}  // namespace stage::layout
