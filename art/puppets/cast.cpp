#include "art/puppets/cast.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <memory>
#include <sstream>
#include <stdexcept>

#include "art/puppets/actor.h"
#include "art/puppets/effect.h"
#include "art/puppets/text.h"
#include "art/recipes.h"

namespace puppets {
namespace {

std::string contentOf(const std::string& file)
{
    std::ifstream in(file);
    return {std::istreambuf_iterator<char>(in), {}};
}

/// "<name> <move> <length> [loop] [blend=n] [@frame,frame]"; "-" is named like the figure.
Action readAction(const std::string& line, const std::string& figure)
{
    std::istringstream words(line);
    Action action;
    words >> action.name >> action.move >> action.length;
    if (!words) throw std::runtime_error("an action is a name, a move and a length: " + line);
    action.name = action.name == "-" ? figure : figure + "_" + action.name;
    for (std::string word; words >> word;)
        if (word == "loop") action.loop = true;
        else if (word.starts_with("blend=")) action.blend = std::stoi(word.substr(6));
        else if (word[0] == '@') {
            std::istringstream frames(word.substr(1));
            for (std::string frame; std::getline(frames, frame, ',');) action.events.push_back(std::stoi(frame));
        } else throw std::runtime_error("unknown word " + word);
    return action;
}

std::map<std::string, std::string> readLooks(const std::string& file)
{
    std::map<std::string, std::string> looks;
    art::eachLine(file, [&](const std::string& line) {
        const std::size_t blank = line.find(' ');
        looks[line.substr(0, blank)] = line.substr(blank + 1);
    });
    return looks;
}

struct Role {
    std::string family, look;
    ActorLook wears;
    std::vector<std::string> names;
};

std::string spaced(std::string text)
{
    std::replace(text.begin(), text.end(), ',', ' ');
    return text;
}

/// "anvil,main=iron@60,20,90": the thing, then its middle and its size in points.
Prop readProp(const std::string& text)
{
    const std::size_t at = text.find('@');
    Prop prop{spaced(text.substr(0, at))};
    std::istringstream numbers(spaced(text.substr(at + 1)));
    if (at == std::string::npos || !(numbers >> prop.x >> prop.y >> prop.size)) throw std::runtime_error("a prop needs its place and size: " + text);
    return prop;
}

/// "<family> <width>x<height> [what it wears] : <names>", as told in actors.txt.
Role readRole(const std::string& head)
{
    std::istringstream words(head);
    Role role;
    std::string word;
    words >> role.family >> role.wears.width >> word;
    role.wears.height = std::stod(word.substr(1));
    while (words >> word && word != ":")
        if (word == "mark") role.wears.mark = true;
        else if (word.starts_with("scale=")) role.wears.scale = std::stod(word.substr(6));
        else if (word.starts_with("look=")) role.look = word.substr(5);
        else if (word.starts_with("mask=")) role.wears.mask += word.substr(5) + " ";
        else if (word.starts_with("held=")) role.wears.held = spaced(word.substr(5));
        else if (word.starts_with("prop=")) role.wears.props.push_back(readProp(word.substr(5)));
        else if (word.starts_with("behind=")) role.wears.props.push_back(readProp(word.substr(7))), role.wears.props.back().behind = true;
        else if (word.starts_with("spark=")) role.wears.props.push_back(readProp(word.substr(6))), role.wears.props.back().spark = true;
        else throw std::runtime_error("unknown word " + word);
    while (words >> word) role.names.push_back(word);
    return role;
}

void addActors(std::vector<Figure>& cast, const std::string& res)
{
    const std::string poses = res + "/art/puppets/poses.txt";
    const auto motions = std::make_shared<const Motions>(poses);
    const std::string moves = contentOf(poses);
    const auto looks = readLooks(res + "/art/heroes.txt");
    std::map<std::string, std::vector<std::string>> families;
    for (const Block& block : blocksOf(res + "/art/puppets/actors.txt")) {
        if (!block.lines.empty()) {
            families[block.head] = block.lines;
            continue;
        }
        const Role role = readRole(block.head);
        for (const std::string& number : role.names) {
            const std::string name = "actor_" + number, look = looks.at(role.look.empty() ? number : role.look);
            std::vector<Action> actions;
            std::string recipe = look + '|' + block.head + '|' + moves;
            for (const std::string& line : families.at(role.family)) actions.push_back(readAction(line, name)), recipe += '|' + line;
            cast.push_back({"res/actor/" + name + "/" + name, recipe, [=, wears = role.wears] { return makeActor(look, actions, *motions, wears); }});
        }
    }
}

/// "<kind> <name> <width>x<height> <length> [loop] [called=name]"
Figure readEffect(const Block& block)
{
    std::istringstream words(block.head);
    std::string kind, name, box, called;
    EffectSize size;
    words >> kind >> name >> box >> size.length;
    if (!words) throw std::runtime_error("an effect has a kind, a name, a size and a length: " + block.head);
    for (std::string word; words >> word;)
        if (word == "loop") size.loop = true;
        else if (word.starts_with("called=")) called = word.substr(7);
        else throw std::runtime_error("unknown word " + word);
    size.width = std::stod(box), size.height = std::stod(box.substr(box.find('x') + 1)), size.ground = size.height / 2;
    std::string path = name, movement = called.empty() ? name.substr(name.rfind('/') + 1) : called;
    if (kind == "battle") {  // stands on the ground beside the fighters, and the fight waits for the end of its loop
        size.ground = 100, size.repeats = true;
        path = "effs/effs_" + name + "/effs_" + name;
    } else if (kind == "window") path = "publish/uieffs/" + name;
    else if (kind != "scene") throw std::runtime_error("unknown kind of effect: " + kind);
    std::string recipe = block.head;
    for (const std::string& line : block.lines) recipe += '|' + line;
    return {"res/" + path, recipe, [=, layers = block.lines] {
                Puppet made = makeEffect(movement, size, layers);
                made.name = called;
                return made;
            }};
}

void addEffects(std::vector<Figure>& cast, const std::string& file)
{
    for (const Block& block : blocksOf(file))
        for (const Block& one : dealt(block)) cast.push_back(readEffect(one));
}

}  // namespace

std::vector<Figure> readCast(const std::string& res)
{
    std::vector<Figure> cast;
    addActors(cast, res);
    for (const char* list : {"battle", "windows", "places"}) addEffects(cast, res + "/art/puppets/" + list + ".txt");
    return cast;
}

}  // namespace puppets
