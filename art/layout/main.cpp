// layout draw <out.png> <layout.json> [show=Panel_a,Panel_b] [hide=...] [longest] [play=hero01 frame=8] [width=1386] [back="scene marsh"]
//                              more layouts with their options give a sheet of pictures; "all" adds every page and box of a window
// layout sheets <folder> <layouts...>  a picture for each layout, with all its pages and boxes
// layout lint <layouts...>     what a player would stumble over
// layout names <layouts...>    widgets that the code looks up and the layouts lack
// layout tree <layout.json>    every widget with its place, as the client gets it
// layout tidy <layouts...>     writes the files anew, a widget to a line where it fits
#include <algorithm>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>
#include <set>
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

struct Shot {
    std::string name, back;  // back: the recipe of what lies behind
    View view;
};

/// What a window shows in turn: every page but the first, every box over it, each with the pages and boxes around it.
void addViews(const Widget& w, std::vector<std::string> around, std::vector<std::vector<std::string>>& views)
{
    std::map<std::string, std::set<std::string>> seen;
    for (const Widget& child : w.has) {
        std::vector<std::string> shown = around;
        const bool other = !child.either.empty() && seen[child.either].insert(child.choice).second && seen[child.either].size() > 1;
        if (!child.name.empty() && ((other && child.kind == Kind::Panel) || (child.hidden && child.cover)))
            shown.push_back(child.name), views.push_back(shown);
        addViews(child, shown, views);
    }
}

/// "ZhenRong.json show=Panel_houyuan longest YingXiong.json all"
std::vector<Shot> shotsOf(const Folder& folder, const std::vector<std::string>& words)
{
    std::vector<Shot> shots;
    for (const std::string& word : words) {
        const std::string value = word.substr(std::min(word.size(), word.find('=') + 1));
        if (word.ends_with(".json")) {
            shots.push_back({std::filesystem::path(word).stem(), "", {}});
            continue;
        }
        if (shots.empty()) throw std::runtime_error("options follow their layout");
        View& view = shots.back().view;
        if (word == "all") {
            Problems ignored;
            Shot shot = shots.back();
            std::vector<std::vector<std::string>> views;
            addViews(folder.open(shot.name, ignored), {}, views);
            for (const std::vector<std::string>& names : views) shot.view.show = names, shots.push_back(shot);
        } else if (word == "longest") view.longest = true;
        else if (word.starts_with("show=")) view.show = listOf(value);
        else if (word.starts_with("hide=")) view.hide = listOf(value);
        else if (word.starts_with("play=")) view.play = listOf(value);
        else if (word.starts_with("frame=")) view.frame = std::stod(value);
        else if (word.starts_with("width=")) view.width = std::stod(value);
        else if (word.starts_with("back=")) shots.back().back = value;
        else throw std::runtime_error("unknown option " + word);
    }
    return shots;
}

/// One picture as the player sees it; several side by side, smaller.
void draw(const Folder& folder, const std::string& file, const std::vector<Shot>& shots)
{
    constexpr double gap = 8;
    const double scale = shots.size() > 1 ? 0.8 : 1;
    const int columns = std::min<int>(2, int(shots.size()));
    double width = 0;
    for (const Shot& shot : shots) width = std::max(width, shot.view.width);
    const double stepX = width * scale + gap, stepY = 640 * scale + gap;
    const int rows = (int(shots.size()) + columns - 1) / columns;
    art::Canvas canvas(int(columns * stepX - gap), int(rows * stepY - gap));
    for (std::size_t i = 0; i < shots.size(); ++i) {
        const Shot& shot = shots[i];
        Problems ignored;
        const bool row = folder.open(shot.name, ignored).box.h < 640;
        art::Scope place(canvas, double(i % std::size_t(columns)) * stepX, double(i / std::size_t(columns)) * stepY, scale);
        cairo_rectangle(canvas, 0, 0, shot.view.width, 640), cairo_clip(canvas);
        art::paint(canvas, !shot.back.empty() ? shot.back : row ? "paper" : "scene palace mood=dusk seed=4", shot.view.width, 640);
        drawLayout(canvas, folder, shot.name, shot.view);
    }
    if (cairo_surface_write_to_png(cairo_get_target(canvas), file.c_str())) throw std::runtime_error("cannot write " + file);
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
            if (std::filesystem::path(file).stem() == "kit") continue;  // written by hand
            const std::string text = tidy(readJson(file));
            std::ofstream(file) << text;
        }
        return 0;
    }
    const std::size_t first = (command == "draw" || command == "sheets") && arguments.size() > 1;  // the first layout
    const std::filesystem::path place = std::filesystem::absolute(arguments[first]).parent_path();
    const Folder folder(place);
    std::vector<std::string> names;
    for (const std::string& file : arguments)
        if (const auto name = std::filesystem::path(file).stem(); name != "kit") names.push_back(name);
    art::loadShapes((place / "../art/shapes.txt").string());
    if (command == "draw") return draw(folder, arguments[0], shotsOf(folder, {arguments.begin() + 1, arguments.end()})), 0;
    if (command == "sheets") {
        std::filesystem::create_directories(arguments[0]);
        for (std::size_t i = 1; i < names.size(); ++i)
            draw(folder, arguments[0] + "/" + names[i] + ".png", shotsOf(folder, {names[i] + ".json", "all"}));
        return 0;
    }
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
