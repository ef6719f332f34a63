#include <cmath>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <set>

#include "art/draw/alike.h"
#include "art/draw/draw.h"
#include "art/draw/tables.h"
#include "art/recipes.h"
#include "art/shape.h"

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

TEST(Pictures, BracesAreDealtOutTogether)
{
    EXPECT_THAT(dealt("a{08-10}.png star on={x|y z|}"), testing::ElementsAre("a08.png star on=x", "a09.png star on=y z", "a10.png star on="));
    EXPECT_THROW(dealt("a{1-3} b{1|2}"), std::runtime_error);
}

}  // namespace
}  // namespace art
