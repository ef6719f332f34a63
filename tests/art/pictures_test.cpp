#include <cmath>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <map>
#include <set>
#include <sstream>

#include "art/draw/alike.h"
#include "art/draw/draw.h"
#include "art/draw/tables.h"
#include "art/recipes.h"
#include "art/shape.h"
#include "stage/layout/kit.h"

namespace art {
namespace {

const std::string res = SOURCE_DIR "/res";

const Plan& plan()
{
    static const Plan all = [] {
        loadShapes(res + "/art/shapes.txt");
        return planPictures(res);
    }();
    return all;
}

/// As the client names them: "images/..." without "publish/".
const std::set<std::string>& drawn()
{
    static const std::set<std::string> names = [] {
        std::set<std::string> all;
        for (const Picture& picture : plan().pictures) {
            const std::string name = picture.file.substr(4);
            all.insert(name.starts_with("publish/") ? name.substr(8) : name);
        }
        return all;
    }();
    return names;
}

TEST(Pictures, EveryRecipeDraws)
{
    for (Picture small : plan().pictures) {
        small.density = 12 / std::max(small.w, small.h);
        const Canvas canvas(14, 14);
        EXPECT_NO_THROW(drawPicture(canvas, small)) << small.file << ": " << small.recipe;
    }
}

TEST(Pictures, WhatPlayersCollectIsKnownByItsOutline)
{
    for (const Collected kind : {Collected::heroes, Collected::things}) {
        const std::vector<Likeness> pairs = likenesses(plan().pictures, kind);
        ASSERT_FALSE(pairs.empty());
        EXPECT_GE(pairs.front().apart, 0.25) << pairs.front().one << " looks like " << pairs.front().other;
    }
}

/// A whole path of a picture; parts that code puts together with numbers are none.
bool isPicture(const std::string& text)
{
    const bool inside = text.starts_with("images/") || text.starts_with("main/") || text.starts_with("fightmap/");
    return inside && (text.ends_with(".png") || text.ends_with(".jpg")) && text.find_first_of("%{ ") == std::string::npos;
}

TEST(Pictures, CodeNamesOnlyWhatIsDrawn)
{
    std::vector<std::string> missing;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SOURCE_DIR "/src")) {
        if (!entry.is_regular_file()) continue;
        std::ifstream code(entry.path());
        for (std::string text; std::getline(code, text, '"');) {
            if (text.starts_with("publish/")) text.erase(0, 8);
            if (isPicture(text) && !drawn().contains(text)) missing.push_back(entry.path().filename().string() + " names " + text);
        }
    }
    EXPECT_THAT(missing, testing::IsEmpty());
}

TEST(Pictures, EveryIconOfTheTablesIsDrawn)
{
    std::set<std::string> missing;
    auto need = [&](const std::string& icon, std::initializer_list<std::string> folders) {  // the client tries them in this order
        for (const std::string& folder : folders)
            if (drawn().contains("images/" + folder + icon + ".png") || drawn().contains("images/" + folder + icon + ".jpg")) return;
        missing.insert(*folders.begin() + icon);
    };
    const auto valueOf = [](const Row& row, const char* column) { return row.contains(column) ? row.at(column) : ""; };
    eachRow(res + "/tables/ItemData.tsv", [&](const std::string& kind, const Row& row) {
        const std::string icon = valueOf(row, "icon");
        if (!icon.empty()) need(icon, {"item/small/", "hero/small/"});
        if (kind == "EquipData") need(icon, {"item/big/", "hero/big/"});
        if (kind == "PetData") need(valueOf(row, "avatar"), {"item/big/", "hero/big/"});
        if (kind == "HeroData") need(icon, {"hero/big/"});
    });
    eachRow(res + "/tables/SectionData.tsv", [&](const std::string&, const Row& row) {
        if (const std::string icon = valueOf(row, "icon"); !icon.empty()) need(icon, {"hero/small/"});
        if (const std::string map = valueOf(row, "resFightMap"); !map.empty() && !drawn().contains("fightmap/" + map + "/0.jpg")) missing.insert(map);
    });
    eachRow(res + "/tables/ChapterData.tsv", [&](const std::string&, const Row& row) {
        need(valueOf(row, "resIcon"), {"chapter/cbg/"});
        need(valueOf(row, "resMap"), {"chapter/sbg/"});
    });
    for (const char* talk : {"FightScenarioData", "QuestScenarioData"})
        eachRow(res + "/tables/" + talk + ".tsv", [&](const std::string&, const Row& row) {
            if (const std::string speaker = valueOf(row, "actorAvater"); !speaker.empty() && speaker != "0") need(speaker, {"hero/big/"});
        });
    EXPECT_THAT(missing, testing::IsEmpty());
}

/// The recipes of all things, by what they are called.
std::map<std::string, std::string> thingsByName()
{
    std::map<std::string, std::string> recipes, byName;
    std::ifstream list(res + "/art/items.txt");
    for (std::string icon, recipe; list >> icon && std::getline(list >> std::ws, recipe);) recipes[icon] = recipe;
    eachRow(res + "/tables/ItemData.tsv", [&](const std::string& kind, const Row& row) {
        if (kind == "PropsData") byName[row.at("name")] = "thing " + recipes[row.at("icon")];
    });
    return byName;
}

TEST(Pictures, BesideTheNameOfAThingStandsItsPicture)
{
    using stage::layout::Widget;
    const auto read = [](const std::filesystem::path& file) {
        std::ostringstream text;
        text << std::ifstream(file).rdbuf();
        return stage::layout::parse(text.str());
    };
    const std::map<std::string, std::string> things = thingsByName();
    const stage::layout::Kit kit = stage::layout::readKit(read(res + "/layouts/kit.json"));
    const auto check = [&](const std::string& file, const Widget& one, const Widget& other) {
        const Widget &text = one.words.empty() ? other : one, &image = one.words.empty() ? one : other;
        const auto thing = things.find(text.words.substr(0, text.words.find('x')));
        const stage::layout::Picture* picture = image.pic.empty() || !image.words.empty() ? nullptr : kit.picture(image.pic);
        const std::string drawn = !picture ? "" : kit.pictures.contains(image.pic) ? picture->draw : image.pic;
        if (thing == things.end() || !drawn.starts_with("thing ")) return;
        EXPECT_EQ(drawn, thing->second) << file << ": " << thing->first;
    };
    for (const auto& file : std::filesystem::directory_iterator(res + "/layouts")) {
        if (file.path().extension() != ".json" || file.path().filename() == "kit.json") continue;
        stage::layout::Problems problems;
        visit(readLayout(kit, read(file.path()), problems), [&](const Widget& home) {
            for (std::size_t i = 1; i < home.has.size(); ++i) check(file.path().filename().string(), home.has[i - 1], home.has[i]);
        });
    }
}

TEST(Pictures, BracesAreDealtOutTogether)
{
    EXPECT_THAT(dealt("a{08-10}.png star on={x|y z|}"), testing::ElementsAre("a08.png star on=x", "a09.png star on=y z", "a10.png star on="));
    EXPECT_THROW(dealt("a{1-3} b{1|2}"), std::runtime_error);
}

}  // namespace
}  // namespace art
