#include "art/puppets/effect.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <sstream>
#include <stdexcept>

#include "art/item.h"
#include "art/puppets/motion.h"
#include "art/scenery.h"
#include "art/skin.h"

namespace puppets {
namespace {

/// A line of an effect: what is drawn, how many of it, and its way.
struct Layer {
    std::string recipe;
    double width = 100, height = 0;  // in points; height 0: as wide as high
    double x = 0, y = 0;             // where its way begins
    int times = 1;
    double from = 0, by = 0, every = 0, wild = 0;  // degrees of the first copy, and to the next; frames to the next; how much they differ
    double spreadX = 0, spreadY = 0;
    double shoeX = 0, shoeY = 0, low = 1;  // half the width and depth of a horseshoe; how large its copies in front are
    bool light = false, upright = false, inward = false;
    double cycle = 0;                        // its way begins again after so many frames; 0: with the movement
    double joint = 0;                        // 1: turns about its upper edge; -1: about its lower one
    std::map<char, std::vector<Stop>> ways;  // x y r(turn) s(ize) w(idth) h(eight) a(lpha)
};

std::pair<double, double> two(const std::string& text)
{
    const std::size_t comma = text.find(',');
    return {std::stod(text), comma == std::string::npos ? 0 : std::stod(text.substr(comma + 1))};
}

void readKey(Layer& layer, const std::string& text)
{
    std::istringstream words(text);
    std::string word;
    words >> word;
    const char how = word.back() == '!' || word.back() == '.' ? word.back() : '~';
    const double at = std::stod(word);
    while (words >> word) {
        if (word.size() < 3 || word[1] != '=' || std::string("xyrswha").find(word[0]) == std::string::npos)
            throw std::runtime_error("a key is a frame and x= y= r= s= w= h= a=: " + word);
        layer.ways[word[0]].push_back({at, std::stod(word.substr(2)), how});
    }
}

Layer readLayer(const std::string& line)
{
    Layer layer;
    const std::size_t colon = line.find(" : ");
    std::istringstream words(line.substr(0, colon));
    for (std::string word; words >> word;) {
        const std::size_t eq = word.find('=');
        const std::string key = word.substr(0, eq), value = eq == std::string::npos ? "" : word.substr(eq + 1);
        if (key == "size") std::tie(layer.width, layer.height) = two(value);
        else if (key == "at") std::tie(layer.x, layer.y) = two(value);
        else if (key == "spread") std::tie(layer.spreadX, layer.spreadY) = two(value);
        else if (key == "shoe") std::tie(layer.shoeX, layer.shoeY) = two(value);
        else if (key == "low") layer.low = std::stod(value);
        else if (key == "times") layer.times = std::stoi(value);
        else if (key == "by") layer.by = std::stod(value);
        else if (key == "from") layer.from = std::stod(value);
        else if (key == "every") layer.every = std::stod(value);
        else if (key == "cycle") layer.cycle = std::stod(value);
        else if (key == "wild") layer.wild = std::stod(value);
        else if (word == "light") layer.light = true;
        else if (word == "upright") layer.upright = true;
        else if (word == "inward") layer.inward = true;
        else if (word == "hang") layer.joint = 1;
        else if (word == "stand") layer.joint = -1;
        else layer.recipe += (layer.recipe.empty() ? "" : " ") + word;
    }
    std::istringstream keys(colon == std::string::npos ? "" : line.substr(colon + 3));
    for (std::string key; std::getline(keys, key, '|');) readKey(layer, key);
    return layer;
}

/// A shape "fx/<kind>", a weapon pointing up, a thing of items.txt, or whatever else the pictures are made of: "medal dragon".
Piece pieceOf(const Layer& layer)
{
    const double w = layer.width, h = layer.height > 0 ? layer.height : w;
    const auto draw = [recipe = layer.recipe, w, h, joint = layer.joint](cairo_t* cr) {
        cairo_translate(cr, 0, joint * h / 2);
        const std::string kind = recipe.substr(0, recipe.find(' '));
        const art::Recipe look(recipe);
        const std::string light = "fx/" + kind, weapon = "weapon/" + kind;
        const bool alone = look.kind == kind;  // "hanging" is a lamp, "hanging pass" the picture of a scroll
        if (alone && (art::hasShape(light) || art::hasShape(weapon))) {
            const art::Dyes dyes{
                .slots = {{"main", look.tint("main", "gold")}, {"accent", look.tint("accent", "orange")}, {"core", look.tint("core", "lamp")}}};
            const double units = art::hasShape(light) ? 100 : 220;  // a weapon's grip stays where it is
            cairo_scale(cr, w / units, h / units);
            art::drawShape(cr, art::hasShape(light) ? light : weapon, dyes);
        } else if (alone && (art::hasShape("item/" + kind) || art::hasShape("effect/" + kind))) {
            cairo_scale(cr, w / 100, h / 100);
            art::drawItem(cr, look);
        } else {
            cairo_translate(cr, -w / 2, -h / 2);
            if (!art::paint(cr, recipe, w, h)) throw std::runtime_error("nothing is called " + kind);
        }
    };
    return {draw, std::max(w, h) * (layer.joint != 0 ? 1.1 : 0.62)};
}

struct Copy {
    double arm = 0, x = 0, y = 0, size = 1, turn = 0, far = 1, late = 0;
    double side = 1;  // -1: mirrored
};

/// Around who is struck, and not over him: open behind, from both ends to the front, so that the near ones are drawn last.
void putOnShoe(const Layer& layer, int number, Copy& copy)
{
    constexpr double behind = 15;  // degrees by which both ends reach to the back
    const int places = std::max(1, layer.times - 1), place = number % 2 ? places - number / 2 : number / 2;
    const double share = double(place) / places, end = std::abs(2 * share - 1);
    const double angle = (180 - behind + (180 + 2 * behind) * share) * M_PI / 180;
    copy.x += layer.shoeX * std::cos(angle), copy.y += layer.shoeY * std::sin(angle);
    const double tall = layer.low + (1 - layer.low) * std::pow(end, 1.6);
    copy.size *= tall, copy.far *= tall;
    copy.late /= 2;
    if (layer.inward && std::cos(angle) > 0) copy.side = -1;
}

Place placeAt(const Layer& layer, const Copy& copy, int frame, int length, bool loop)
{
    double at = frame - copy.late;
    const bool waits = !loop && at < 0;
    if (loop) at = std::fmod(at + length * 100.0, layer.cycle > 0 ? layer.cycle : length);
    const auto value = [&](char name, double usual) {
        const auto way = layer.ways.find(name);
        return way == layer.ways.end() ? usual : along(way->second, at, loop);
    };
    const double angle = copy.arm * M_PI / 180, x = value('x', 0) * copy.far * copy.side, y = value('y', 0) * copy.far,
                 size = value('s', 1) * copy.size;
    return {layer.x + copy.x + x * std::cos(angle) + y * std::sin(angle), layer.y + copy.y + y * std::cos(angle) - x * std::sin(angle),
        value('r', 0) * copy.side + copy.turn + (layer.upright ? 0 : copy.arm), size * value('w', 1) * copy.side, size * value('h', 1),
        waits ? 0 : value('a', 1)};
}

/// What leaves on one side and comes back on the other must not be seen on its way.
void hideLeaps(std::vector<Place>& places)
{
    std::vector<std::size_t> hidden;
    for (std::size_t i = 1; i < places.size(); ++i)
        if (std::hypot(places[i].x - places[i - 1].x, places[i].y - places[i - 1].y) > 200) hidden.insert(hidden.end(), {i - 1, i});
    for (const std::size_t i : hidden) places[i].opacity = 0;
    if (!hidden.empty() && hidden.back() + 1 == places.size()) places.front().opacity = 0;  // the last frame is the first again
}

}  // namespace

Puppet makeEffect(const std::string& name, const EffectSize& size, const std::vector<std::string>& layers)
{
    const double density = size.density > 0 ? size.density : size.width > 500 ? 1.25 : 2;
    Puppet puppet{"", size.width, size.height, size.width / 2, size.ground, density, {}, {}, {}};
    Movement movement{name, size.length, size.loop || size.repeats, 0, {}, size.events};
    std::map<std::string, std::string> pieces;  // layers that show the same share it
    art::Random random{7};
    for (const std::string& line : layers) {
        const Layer layer = readLayer(line);
        const auto [known, isNew] =
            pieces.try_emplace(fmt::format("{} {}x{} {}", layer.recipe, layer.width, layer.height, layer.joint), "p" + std::to_string(pieces.size()));
        const std::string& piece = known->second;
        if (isNew) puppet.pieces[piece] = pieceOf(layer);
        for (int i = 0; i < layer.times; ++i) {
            Copy copy{layer.from + i * layer.by, 0, 0, 1, 0, 1, i * layer.every};
            const auto differ = [&](double much) { return layer.wild * random(-much, much); };
            copy.arm += differ(layer.by / 2), copy.size += differ(0.45), copy.far += differ(0.4), copy.late += differ(layer.every);
            const auto strewn = [i](double step) { return std::fmod(0.5 + i * step, 1) - 0.5; };  // looks random, and leaves no gaps
            copy.x = strewn(0.618) * layer.spreadX, copy.y = strewn(0.755) * layer.spreadY;
            if (layer.spreadX > 0) copy.turn = differ(40);
            if (layer.shoeX > 0) putOnShoe(layer, i, copy);
            const int number = int(puppet.bones.size());
            puppet.bones.push_back({"b" + std::to_string(number), -1, piece, number, layer.light});
            std::vector<Place> places;
            for (int frame = 0; frame <= size.length; ++frame) places.push_back(placeAt(layer, copy, frame, size.length, size.loop));
            if (size.loop) hideLeaps(places);
            movement.places.push_back(places);
        }
    }
    puppet.movements.push_back(movement);
    return puppet;
}

}  // namespace puppets
