#include "art/draw/plan.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>

#include "art/draw/fonts.h"
#include "art/draw/kit_pictures.h"
#include "art/draw/tables.h"
#include "art/figure.h"
#include "art/words.h"

namespace art {
namespace {

/// "<file> <width>x<height> <recipe>"; "96x96-6" keeps 6 points free on every side for a shadow. Words need no size, their own is taken.
Picture readPicture(const std::string& folder, const std::string& line)
{
    std::istringstream words(line);
    std::string name, size;
    words >> name >> size;
    Picture picture{.file = "res/" + folder + name, .recipe = line.substr(line.find(size, name.size()))};
    if (const std::size_t by = size.find('x'); std::isdigit(static_cast<unsigned char>(size[0])) && by != std::string::npos) {
        const std::size_t less = size.find('-');
        if (less != std::string::npos) picture.bleedX = picture.bleedY = std::stod(size.substr(less + 1));
        picture.w = std::stod(size) - 2 * picture.bleedX, picture.h = std::stod(size.substr(by + 1)) - 2 * picture.bleedY;
        picture.recipe = picture.recipe.substr(std::min(size.size() + 1, picture.recipe.size()));
    } else if (size == "word") std::tie(picture.w, picture.h) = wordSize(Recipe(picture.recipe.substr(5)));
    else throw std::runtime_error("a picture needs a size: " + line);
    return picture;
}

void addList(Plan& plan, const std::string& file)
{
    std::string folder;
    std::size_t last = 0;  // the first picture of the last line: what is indented belongs to it
    eachLine(file, [&](const std::string& line) {
        if (line.back() == '/') folder = line;
        else if (line[0] == ' ') {
            const std::vector<std::string> each = dealt(line);
            for (std::size_t i = last; i < plan.pictures.size(); ++i) plan.pictures[i].recipe += '\n' + each[(i - last) % each.size()];
        } else {
            last = plan.pictures.size();
            for (const std::string& one : dealt(line)) plan.pictures.push_back(readPicture(folder, one));
        }
    });
}

constexpr char images[] = "res/publish/images/";

/// The colour of the rarity comes from the tables: nobody has to repeat it in a recipe.
class Ranks {
public:
    explicit Ranks(const std::string& tables)
    {
        eachRow(tables + "/ItemData.tsv", [&](const std::string& kind, const Row& row) {
            const auto icon = row.find("icon"), rarity = row.find("rarity");
            if (icon == row.end() || rarity == row.end() || icon->second.empty() || rarity->second.empty()) return;
            ranks_[(kind == "HeroData" ? "hero " : "item ") + icon->second].insert(std::clamp(std::stoi(rarity->second) - lowest, 0, 3));
        });
    }
    std::string of(const std::string& kind, int icon) const
    {
        const auto it = ranks_.find(kind + " " + std::to_string(icon));
        return it == ranks_.end() ? "" : " rank=" + std::to_string(*it->second.rbegin());
    }
    /// Through which a hero rises until he has the colour that his portrait usually shows, by the end of the file's name.
    std::map<std::string, std::string> before(int hero) const
    {
        std::map<std::string, std::string> lower;
        const auto it = ranks_.find("hero " + std::to_string(hero));
        if (it == ranks_.end()) return lower;
        for (const int rank : it->second)
            if (rank < *it->second.rbegin()) lower["_" + std::to_string(rank + lowest)] = " rank=" + std::to_string(rank);
        return lower;
    }

private:
    static constexpr int lowest = 2;  // rarity
    std::map<std::string, std::set<int>> ranks_;
};

Picture smallPicture(const std::string& name, const std::string& recipe)
{
    constexpr double side = 92, bleed = 4;  // the contour of its frame lies around it
    return {images + name + ".jpg", recipe, side - 2 * bleed, side - 2 * bleed, bleed, bleed};
}

void addThings(Plan& plan, const std::string& res)
{
    const Ranks ranks(res + "/tables");
    std::ostringstream necks;
    eachNumbered(res + "/art/heroes.txt", [&](int n, const std::string& recipe) {
        const std::string name = std::to_string(n);
        constexpr double wide = 512, high = 560;
        plan.pictures.push_back({.file = images + ("hero/big/" + name) + ".png", .recipe = "figure " + recipe, .w = wide, .h = high});
        const Neck neck = neckInCard(recipe, wide, high);
        necks << name << '\t' << std::lround(neck.x) << '\t' << std::lround(neck.y) << '\t' << neck.scale << '\n';
        plan.pictures.push_back(smallPicture("hero/small/" + name, "bust " + recipe + ranks.of("hero", n)));
        for (const auto& [suffix, rank] : ranks.before(n))
            plan.pictures.push_back(smallPicture("hero/small/" + name + suffix, "bust " + recipe + rank));
    });
    plan.texts["res/necks.tsv"] = necks.str();  // cards show heroes from the belt upwards
    eachNumbered(res + "/art/items.txt", [&](int n, const std::string& recipe) {
        const std::string name = std::to_string(n);
        plan.pictures.push_back(smallPicture("item/small/" + name, "tile " + recipe + ranks.of("item", n)));
        if (n >= 2000 && n < 4000)  // equipment and treasures are also shown large
            plan.pictures.push_back({.file = images + ("item/big/" + name) + ".png", .recipe = "piece " + recipe, .w = 512, .h = 560});
    });
    eachNumbered(res + "/art/chapters.txt", [&](int n, const std::string& recipe) {
        const std::string name = std::to_string(n);
        const bool walked = recipe.starts_with("stops=");  // the others only have a map because the tables name one
        const std::string map = walked ? name : "wild";
        plan.pictures.push_back({.file = images + ("chapter/cbg/" + name) + ".png",
            .recipe = "map " + recipe + " pieces=strip of=" + map + " below=-460",
            .w = 900,
            .h = 150});
        plan.pictures.push_back({.file = images + ("chapter/sbg/" + name) + ".png",
            .recipe = "map " + recipe + " pieces=" + map,
            .w = 1920,
            .h = 640,
            .density = walked ? 1.5 : 0.5});
    });
}

std::string namesIn(const std::string& table)
{
    std::string all;
    eachRow(table, [&](const std::string&, const Row& row) {
        if (const auto name = row.find("name"); name != row.end()) all += name->second;
    });
    return all;
}

/// Where the parts of a "grid" are, as the client reads sheets: "<name> <x> <y> <width> <height>" behind a tab.
std::string framesOf(const Picture& sheet)
{
    const double cell = std::stod(sheet.recipe.substr(5));
    const std::size_t slash = sheet.file.rfind('/') + 1;
    const std::string name = sheet.file.substr(slash, sheet.file.rfind('.') - slash);
    std::ostringstream frames;
    double x = 0, y = 0;
    for (std::ptrdiff_t i = 0; i <= std::count(sheet.recipe.begin(), sheet.recipe.end(), ';'); ++i, x += cell) {
        if (x + cell > sheet.w) x = 0, y += cell;
        frames << name << '_' << i + 1 << ".png\t" << x << ' ' << y << ' ' << cell << ' ' << cell << '\n';
    }
    return frames.str();
}

}  // namespace

Plan planPictures(const std::string& res)
{
    Plan plan{.pictures = kitPictures(res + "/layouts"), .texts = {}};
    for (const auto& entry : std::filesystem::directory_iterator(res + "/art/pictures")) addList(plan, entry.path());
    addThings(plan, res);
    addFont(plan, "res/fonts/skill_name", namesIn(res + "/tables/SkillData.tsv"), "style=shout size=40");
    addFont(plan, "res/fonts/chapter_name", namesIn(res + "/tables/ChapterData.tsv"), "style=title size=30");

    const People people(res + "/art/heroes.txt");
    std::map<std::string, int> seen;
    std::ostringstream sizes;  // the client learns from it how many points a picture takes
    for (Picture& picture : plan.pictures) {
        people.invite(picture.recipe);
        if (seen[picture.file]++) throw std::runtime_error("two recipes for " + picture.file);
        if (picture.recipe.starts_with("grid ")) plan.texts[picture.file.substr(0, picture.file.rfind('.')) + ".frames"] = framesOf(picture);
        if (picture.density == 0) picture.density = picture.w * picture.h > 200000 ? 1.5 : 2;  // small ones are looked at more closely
        sizes << picture.file.substr(4) << '\t' << picture.w + 2 * picture.bleedX << '\t' << picture.h + 2 * picture.bleedY << '\n';
    }
    plan.texts["res/pictures.tsv"] = sizes.str();
    return plan;
}

}  // namespace art
