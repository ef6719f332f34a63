/*
 * Lints the shipped layouts and compares their widget names with the list in names.md. The folder
 * and the list are each read once and shared by the tests. Each layout name from the folder
 * becomes its own case of the two parameterized tests, while the last test loops over the names
 * itself, so the source tree is searched just once.
 */
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <iterator>
#include <regex>
#include <set>

#include "art/layout/lint.h"
#include "art/layout/names.h"
#include "art/shape.h"

namespace {

using testing::IsEmpty;

const tool::Folder& shipped()
{
    // The shapes are loaded in the same initializer, ahead of the folder, so no caller can get the
    // folder without them.
    static const tool::Folder folder = [] {
        art::loadShapes(SOURCE_DIR "/res/art/shapes.txt");
        return tool::Folder(SOURCE_DIR "/res/layouts");
    }();
    return folder;
}

const std::string& listOfNames()
{
    static const std::string list = [] {
        std::ifstream in(SOURCE_DIR "/res/layouts/names.md");
        return std::string(std::istreambuf_iterator<char>(in), {});
    }();
    return list;
}

/// Every word that the code has in quotes.
std::set<std::string> quotedInCode()
{
    std::set<std::string> words;
    // A string counts only if it is one whole word: "btn_a" is taken, "Panel_a/btn_a" is not,
    // because of the slash.
    const std::regex quoted(R"re("(\w+)")re");
    for (const auto& file : std::filesystem::recursive_directory_iterator(SOURCE_DIR "/src")) {
        if (!file.is_regular_file()) continue;
        std::ifstream in(file.path());
        const std::string code(std::istreambuf_iterator<char>(in), {});
        for (std::sregex_iterator at(code.begin(), code.end(), quoted), end; at != end; ++at) words.insert((*at)[1]);
    }
    return words;
}

class Layouts : public testing::TestWithParam<std::string> {};

TEST_P(Layouts, LookRightWithTheLongestTexts) { EXPECT_THAT(tool::lint(shipped(), GetParam()), IsEmpty()); }

TEST_P(Layouts, HaveEveryWidgetThatTheCodeLooksUp) { EXPECT_THAT(tool::missingNames(shipped(), listOfNames(), GetParam()), IsEmpty()); }

TEST(LayoutNames, AreAllOnTheList)
{
    const auto quoted = quotedInCode();
    for (const std::string& name : shipped().names())
        EXPECT_THAT(tool::unlistedNames(shipped(), listOfNames(), quoted, name), IsEmpty()) << name << " in res/layouts/names.md";
}

// Layout names double as test names, so they must be unique and made of letters, digits and
// underscores, as GoogleTest demands.
INSTANTIATE_TEST_SUITE_P(All, Layouts, testing::ValuesIn(shipped().names()), [](const auto& test) { return test.param; });

}  // namespace
