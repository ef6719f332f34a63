#include <gmock/gmock.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>
#include <sstream>

#include "art/draw/draw.h"
#include "art/draw/tables.h"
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

TEST(Pictures, CodeNamesOnlyWhatIsDrawn)
{
    const std::regex name("\"(?:publish/)?((?:images|main|fightmap|fonts)/[A-Za-z0-9_/]+\\.(?:png|jpg))\"");
    std::vector<std::string> missing;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SOURCE_DIR "/src")) {
        if (!entry.is_regular_file()) continue;
        std::ostringstream text;
        text << std::ifstream(entry.path()).rdbuf();
        const std::string code = text.str();
        for (std::sregex_iterator it(code.begin(), code.end(), name), end; it != end; ++it)
            if (!drawn().contains((*it)[1])) missing.push_back(entry.path().filename().string() + " names " + (*it)[1].str());
    }
    EXPECT_THAT(missing, testing::IsEmpty());
}

TEST(Pictures, EveryIconOfTheTablesIsDrawn)
{
    std::set<std::string> missing;
    auto need = [&](const std::string& icon, std::initializer_list<const char*> places) {  // the client tries them in this order
        for (const char* place : places)
            if (drawn().contains(std::regex_replace(std::string(place), std::regex("#"), icon))) return;
        missing.insert(*places.begin() + (" with " + icon));
    };
    const auto valueOf = [](const Row& row, const char* column) { return row.contains(column) ? row.at(column) : ""; };
    eachRow(res + "/tables/ItemData.tsv", [&](const std::string& kind, const Row& row) {
        const std::string icon = valueOf(row, "icon");
        if (!icon.empty()) need(icon, {"images/item/small/#.jpg", "images/hero/small/#.jpg"});
        if (kind == "EquipData") need(icon, {"images/item/big/#.png", "images/hero/big/#.png"});
        if (kind == "PetData") need(valueOf(row, "avatar"), {"images/item/big/#.png", "images/hero/big/#.png"});
        if (kind == "HeroData") need(valueOf(row, "resAvatar"), {"images/hero/big/#.png"});
    });
    eachRow(res + "/tables/SectionData.tsv", [&](const std::string&, const Row& row) {
        if (const std::string icon = valueOf(row, "icon"); !icon.empty()) need(icon, {"images/hero/small/#.jpg"});
    });
    eachRow(res + "/tables/ChapterData.tsv", [&](const std::string&, const Row& row) {
        need(valueOf(row, "resIcon"), {"images/chapter/cbg/#.png"});
        need(valueOf(row, "resMap"), {"images/chapter/sbg/#.png"});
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
