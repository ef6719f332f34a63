#include "art/puppets/cast.h"

#include <fstream>
#include <map>
#include <memory>
#include <sstream>
#include <stdexcept>

#include "art/puppets/actor.h"
#include "art/puppets/text.h"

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
    eachLine(file, [&](const std::string& line) {
        const std::size_t blank = line.find(' ');
        looks[line.substr(0, blank)] = line.substr(blank + 1);
    });
    return looks;
}

struct Role {
    std::string family, look;
    ActorSize size;
    std::vector<std::string> names;
};

/// "<family> <width>x<height> [scale=n] [look=hero] [mask=changes] [mark] : <names>"
Role readRole(const std::string& head)
{
    std::istringstream words(head);
    Role role;
    std::string word;
    words >> role.family >> role.size.width >> word;
    role.size.height = std::stod(word.substr(1));
    while (words >> word && word != ":")
        if (word == "mark") role.size.mark = true;
        else if (word.starts_with("scale=")) role.size.scale = std::stod(word.substr(6));
        else if (word.starts_with("look=")) role.look = word.substr(5);
        else if (word.starts_with("mask=")) role.size.mask += word.substr(5) + " ";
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
            cast.push_back({"res/actor/" + name + "/" + name, recipe, [=, size = role.size] { return makeActor(look, actions, *motions, size); }});
        }
    }
}

}  // namespace

std::vector<Figure> readCast(const std::string& res)
{
    std::vector<Figure> cast;
    addActors(cast, res);
    return cast;
}

}  // namespace puppets
