#include "stage/layout/kit.h"

#include <cstdio>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>

namespace stage::layout {
namespace {

std::pair<double, double> pairOf(const Json& entry, const char* key)
{
    if (!entry.contains(key)) return {0, 0};
    const Json& v = entry[key];
    return v.is_array() ? std::pair{v.at(0).get<double>(), v.at(1).get<double>()} : std::pair{v.get<double>(), v.get<double>()};
}

std::uint32_t colour(const Json& entry, const char* key, std::uint32_t otherwise)
{
    return entry.contains(key) ? std::uint32_t(std::stoul(entry[key].get<std::string>(), nullptr, 16)) : otherwise;
}

TextStyle readStyle(const Json& entry)
{
    TextStyle style;
    style.font = entry.value("font", style.font), style.align = entry.value("align", style.align);
    style.size = entry.value("size", style.size), style.least = entry.value("least", style.least);
    style.fill = colour(entry, "fill", style.fill), style.lower = colour(entry, "lower", style.fill), style.edge = colour(entry, "edge", style.edge);
    style.line = entry.value("line", style.line), style.weight = entry.value("weight", style.weight);
    if (entry.contains("tab")) style.tab = colour(entry, "tab", 0);
    return style;
}

Picture readPicture(const std::string& name, const Json& entry)
{
    Picture picture{entry.value("draw", name), 0, 0, 0, 0, 0, 0, entry.value("ground", "")};
    std::tie(picture.w, picture.h) = pairOf(entry, "size");
    std::tie(picture.borderX, picture.borderY) = pairOf(entry, "border");
    std::tie(picture.bleedX, picture.bleedY) = pairOf(entry, "bleed");
    return picture;
}

}  // namespace

const TextStyle& Kit::style(const std::string& name) const
{
    static const TextStyle plain;
    for (const std::string& each : {name, std::string("body")})
        if (const auto found = styles.find(each); found != styles.end()) return found->second;
    return plain;
}

const Picture* Kit::picture(const std::string& pic) const
{
    auto found = pictures.find(pic);
    if (found == pictures.end()) found = pictures.find(pic.substr(0, pic.find(' ')));
    return found == pictures.end() ? nullptr : &found->second;
}

/// A plain name stands as it is. A recipe becomes its first word and a hash (FNV-1a, 32 bits) of the whole text.
std::string kitFile(std::string_view picture)
{
    const std::size_t blank = picture.find(' ');
    std::string name(picture.substr(0, blank));
    if (blank != std::string_view::npos) {
        std::uint32_t hash = 2166136261u;
        for (const char c : picture) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619u;
        char digits[10];
        std::snprintf(digits, sizeof digits, "-%08x", static_cast<unsigned>(hash));
        name += digits;
    }
    return "images/kit/" + name + ".png";
}

Json parse(const std::string& text)
{
    std::vector<std::set<std::string>> seen;  // a key given twice would win silently
    return Json::parse(
        text,
        [&](int, Json::parse_event_t event, Json& value) {
            if (event == Json::parse_event_t::object_start) seen.emplace_back();
            if (event == Json::parse_event_t::object_end) seen.pop_back();
            if (event == Json::parse_event_t::key && !seen.back().insert(value).second)
                throw std::runtime_error("key " + value.dump() + " twice in one line");
            return true;
        },
        true, true);
}

Kit readKit(const Json& all)
{
    Kit kit{all.at("pieces"), all.at("places"), all.at("samples"), {}, {}};
    for (const auto& [name, entry] : all.at("styles").items()) kit.styles.emplace(name, readStyle(entry));
    for (const auto& [name, entry] : all.at("pictures").items()) kit.pictures.emplace(name, readPicture(name, entry));
    return kit;
}

void visit(const Widget& widget, const std::function<void(const Widget&)>& see)
{
    see(widget);
    for (const Widget& child : widget.has) visit(child, see);
}

void clearSamples(Widget& root)
{
    if (root.sampleWords) root.words.clear();
    if (root.samplePic) root.like = std::exchange(root.pic, "");
    for (Widget& child : root.has) clearSamples(child);
}

}  // namespace stage::layout
