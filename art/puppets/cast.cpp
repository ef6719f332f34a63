#include "art/puppets/cast.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <fstream>
#include <map>
#include <memory>
#include <set>
#include <sstream>
#include <stdexcept>

#include "art/puppets/actor.h"
#include "art/puppets/effect.h"
#include "art/puppets/text.h"
#include "art/recipes.h"
#include "modules/fight/config/ActorConfig.h"

namespace puppets {
namespace {

std::string contentOf(const std::string& file)
{
    std::ifstream in(file);
    return {std::istreambuf_iterator<char>(in), {}};
}

/// "<name> <move> [length] [loop] [blend=n] [rounds=n] [blink=frame]"; "-" is named like the figure.
Action readAction(const std::string& line, const std::string& figure)
{
    std::istringstream words(line);
    Action action;
    words >> action.name >> action.move;
    if (!words) throw std::runtime_error("an action is a name and a move: " + line);
    action.name = action.name == "-" ? figure : figure + "_" + action.name;
    for (std::string word; words >> word;)
        if (word == "loop") action.loop = true;
        else if (word.starts_with("blend=")) action.blend = std::stoi(word.substr(6));
        else if (word.starts_with("rounds=")) action.rounds = std::stoi(word.substr(7));
        else if (word.starts_with("blink=")) action.blink = std::stoi(word.substr(6));
        else action.length = std::stoi(word);
    return action;
}

using Fighters = std::map<int, ActorConfig>;

/// Lengths are told for those who breathe slowly.
void atPaceOf(const ActionConfig& fight, Action& action)
{
    constexpr int slow = 3;
    action.length = action.length * fight.frameInterval / slow;
    action.blink = action.blink * fight.frameInterval / slow;
}

/// The fight waits for the frames on which blows land and effects begin, also those of others who wear this figure.
/// Who has no blows strikes when his effects begin.
Action timed(Action action, int actionId, int avatar, const Fighters& fighters)
{
    std::set<int> events;
    for (const auto& [other, fighter] : fighters) {
        const ActionConfig* fight = fighter.figure == avatar ? fighter.action(actionId) : nullptr;
        if (!fight) continue;
        for (const FrameHitEvent& hit : fight->hits) events.insert(hit.frame * fight->frameInterval);
        for (const FrameNewEffectEvent& effect : fight->effects) events.insert(effect.frame * fight->frameInterval);
        if (other != avatar) continue;
        if (action.length == 1) action.length = fight->totalFrames * fight->frameInterval;
        if (actionId == ActionIDConst::STAND_BY) atPaceOf(*fight, action);
        for (const FrameHitEvent& hit : fight->hits) action.blows.push_back(hit.frame * fight->frameInterval);
    }
    action.events.assign(events.begin(), events.end());
    if (action.blows.empty()) action.blows = action.events;
    return action;
}

std::string told(const Action& action)
{
    return fmt::format("|{} {} {} {} {} {} {} {} @{} blows {}", action.name, action.move, action.length, action.loop, action.blend, action.rounds,
        action.blink, action.changed, fmt::join(action.events, ","), fmt::join(action.blows, ","));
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

/// "<family> [size and what it wears] : <names>", as told in actors.txt.
Role readRole(const std::string& head)
{
    std::istringstream words(head);
    Role role;
    std::string word;
    words >> role.family;
    while (words >> word && word != ":")
        if (word == "mark") role.wears.mark = true;
        else if (word.starts_with("size="))
            role.wears.width = std::stod(word.substr(5)), role.wears.height = std::stod(word.substr(word.find('x') + 1));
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

/// A fighter can do what his fights ask for; everybody else does what his family does.
std::vector<Action> actionsOf(const std::vector<std::string>& family, const std::string& figure, const ActorConfig* fighter, const Fighters& fighters)
{
    std::vector<Action> actions;
    for (const std::string& line : family) {
        const Action action = readAction(line, figure);
        const int id = fighter ? std::stoi(line) : 0;
        if (!fighter) actions.push_back(action);
        if (!fighter || !fighter->action(id)) continue;
        actions.push_back(timed(action, id, fighter->actorID, fighters));
        const std::string changed = fighter->movement(id, true);
        if (id == ActionIDConst::STAND_BY || !fighter->action(ActionIDConst::TRANSFORM) || changed == action.name) continue;
        actions.push_back(actions.back());
        actions.back().name = changed, actions.back().changed = true;
    }
    return actions;
}

void addActors(std::vector<Figure>& cast, const std::string& res)
{
    const std::string poses = res + "/art/puppets/poses.txt";
    const auto motions = std::make_shared<const Motions>(poses);
    const std::string moves = contentOf(poses);
    const auto looks = readLooks(res + "/art/heroes.txt");
    const Fighters fighters = readFighters(contentOf(res + "/fight/fighters.txt"));
    std::map<std::string, std::vector<std::string>> families;
    for (const Block& block : blocksOf(res + "/art/puppets/actors.txt")) {
        if (!block.lines.empty()) {
            families[block.head] = block.lines;
            continue;
        }
        Role role = readRole(block.head);
        if (role.names.empty())  // all fighters who keep their face
            for (const auto& [avatar, fighter] : fighters)
                if (fighter.figure == avatar && !fighter.action(ActionIDConst::TRANSFORM)) role.names.push_back(std::to_string(avatar));
        for (const std::string& number : role.names) {
            const ActorConfig* fighter = role.family == "fights" ? &fighters.at(std::stoi(number)) : nullptr;
            const std::vector<Action> actions = actionsOf(families.at(role.family), "actor_" + number, fighter, fighters);
            const auto add = [&](const std::string& who, const std::string& like) {
                if (!looks.contains(like)) throw std::runtime_error("art/heroes.txt has no line for " + like);
                const std::string& look = looks.at(like);
                const std::string name = "actor_" + who;
                ActorLook wears = role.wears;
                if (fighter) wears.width = fighter->width, wears.height = fighter->height;
                wears.scale *= art::sizeOf(look);
                std::string recipe = fmt::format("{}|{}|{} {}|{}", look, block.head, wears.width, wears.height, moves);
                for (const Action& action : actions) recipe += told(action);
                cast.push_back({"res/actor/" + name + "/" + name, recipe, [=] { return makeActor(look, actions, *motions, wears); }});
            };
            add(number, role.look.empty() ? number : role.look);
            if (!fighter) continue;
            std::set<std::string> others;
            for (const auto& [hero, own] : fighter->looks) others.insert(own.begin(), own.end());
            others.erase(number);
            for (const std::string& other : others) add(other, other);
        }
    }
}

/// "<kind> <name> <width>x<height> <length> [loop] [called=name] [heard=frame] [sharp=pixels to a point]"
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
        else if (word.starts_with("sharp=")) size.density = std::stod(word.substr(6));
        else if (word.starts_with("heard=")) size.events = {std::stoi(word.substr(6))};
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
