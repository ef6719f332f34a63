// layout draw <layout.json> <out.png> [show=Panel_a,Panel_b] [hide=...] [longest] [play=hero01 frame=8] [width=1386] [back="scene marsh"]
// layout lint <layouts...>     what a player would stumble over
// layout names <layouts...>    widgets that the code looks up and the layouts lack
// layout tree <layout.json>    every widget with its place, as the client gets it
// layout tidy <layouts...>     writes the files anew, a widget to a line where it fits
#include <algorithm>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <sstream>

#include "art/layout/draw.h"
#include "art/layout/lint.h"
#include "art/layout/names.h"
#include "art/layout/tidy.h"
#include "art/shape.h"
#include "art/skin.h"

using namespace tool;

namespace {

std::vector<std::string> listOf(const std::string& text)
{
    std::vector<std::string> list;
    std::istringstream in(text);
    for (std::string one; std::getline(in, one, ',');) list.push_back(one);
    return list;
}

void draw(const Folder& folder, const std::string& name, const std::vector<std::string>& arguments)
{
    View view;
    Problems ignored;
    std::string back = folder.open(name, ignored).box.h < 640 ? "paper" : "scene palace mood=dusk seed=4";
    for (std::size_t i = 2; i < arguments.size(); ++i) {
        const std::string& option = arguments[i];
        const std::string value = option.substr(std::min(option.size(), option.find('=') + 1));
        if (option == "longest") view.longest = true;
        else if (option.starts_with("show=")) view.show = listOf(value);
        else if (option.starts_with("hide=")) view.hide = listOf(value);
        else if (option.starts_with("play=")) view.play = listOf(value);
        else if (option.starts_with("frame=")) view.frame = std::stod(value);
        else if (option.starts_with("width=")) view.width = std::stod(value);
        else if (option.starts_with("back=")) back = value;
        else throw std::runtime_error("unknown option " + option);
    }
    art::Canvas canvas(int(view.width), 640);
    if (!back.empty()) art::paint(canvas, back, view.width, 640);
    drawLayout(canvas, folder, name, view);
    if (cairo_surface_write_to_png(cairo_get_target(canvas), arguments.at(1).c_str())) throw std::runtime_error("cannot write " + arguments[1]);
}

void tree(const Folder& folder, const std::string& name)
{
    Problems problems;
    const std::function<void(const Widget&, int)> print = [&](const Widget& w, int depth) {
        const std::string words = w.words.empty() ? "" : " \"" + w.words + "\"";
        std::printf("%*s%s %s%s at %g,%g size %gx%g%s\n", depth * 2, "", wordFor(w.kind), w.name.c_str(), words.c_str(), w.x, w.y, w.box.w, w.box.h,
            w.hidden ? " hidden" : "");
        for (const Widget& child : w.has) print(child, depth + 1);
    };
    Widget root = folder.open(name, problems);
    clearSamples(root);
    print(root, 0);
}

/// Prints what `check` finds in each layout.
template <class Check> int report(const std::vector<std::string>& names, Check check)
{
    int count = 0;
    for (const std::string& name : names) {
        Problems problems;
        try {
            problems = check(name);
        } catch (const std::exception& e) {
            problems = {e.what()};
        }
        for (const std::string& problem : problems) ++count, std::printf("%s: %s\n", name.c_str(), problem.c_str());
    }
    return count > 0;
}

}  // namespace

int main(int argc, char** argv)
try {
    const std::vector<std::string> arguments(argv + std::min(argc, 2), argv + argc);
    const std::string command = argc > 1 ? argv[1] : "";
    if (arguments.empty()) throw std::runtime_error("usage: layout draw|lint|names|tree|tidy <layout.json> ...");
    if (command == "tidy") {
        for (const std::string& file : arguments) {
            const std::string text = tidy(readJson(file));
            std::ofstream(file) << text;
        }
        return 0;
    }
    const std::filesystem::path place = std::filesystem::absolute(arguments[0]).parent_path();
    const Folder folder(place);
    std::vector<std::string> names;
    for (const std::string& file : arguments)
        if (const auto name = std::filesystem::path(file).stem(); name != "kit") names.push_back(name);
    art::loadShapes((place / "../art/shapes.txt").string());
    if (command == "draw") return draw(folder, names[0], arguments), 0;
    if (command == "tree") return tree(folder, names[0]), 0;
    if (command == "lint") return report(names, [&](const std::string& name) { return lint(folder, name); });
    if (command != "names") throw std::runtime_error("unknown command " + command);
    std::ifstream in(place / "names.md");
    const std::string list(std::istreambuf_iterator<char>(in), {});
    return report(names, [&](const std::string& name) { return missingNames(folder, list, name); });
} catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 2;
}
