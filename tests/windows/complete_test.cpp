/*
 * Holds the client's source text and layout files against each other with regular expressions, so
 * that a forgotten sample, an unused layout or a risky type fails a test. `readAll` joins a folder
 * into one string, `findAll` turns it into a set of names, `without` takes away the known ones,
 * and each test expects nothing left. Only the first test starts the client. The paths are
 * relative, so the tests have to run from the folder that holds `src` and `res`.
 */
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <regex>
#include <set>
#include <sstream>

#include "samples.h"
#include "test_app.h"

namespace {

namespace fs = std::filesystem;

// A file that is empty or cannot be opened gives an empty string.
std::string read(const fs::path& file)
{
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}
std::string readAll(const fs::path& folder)
{
    std::string all;
    for (const auto& file : fs::recursive_directory_iterator(folder))
        if (file.is_regular_file()) all += read(file.path());
    return all;
}

/// What the first group of the pattern takes in.
std::set<std::string> findAll(const std::string& text, const std::string& pattern)
{
    std::set<std::string> found;
    const std::regex regex(pattern);
    // Group 1 is what is kept, so each pattern needs one; a name found twice counts once.
    for (std::sregex_iterator at(text.begin(), text.end(), regex), end; at != end; ++at) found.insert((*at)[1]);
    return found;
}

std::set<std::string> without(std::set<std::string> names, const std::set<std::string>& known)
{
    for (const std::string& name : known) names.erase(name);
    return names;
}

}  // namespace

/// A window is a class that gives its name to `Window`, or to a class that is one.
TEST(Windows, EachHasASample)
{
    const std::string code = readAll("src");
    // With `class Foo : public Window` in the code this becomes `Window|Foo`, and `: Foo("Bar"`
    // then counts Bar as a window.
    std::string bases = "Window";
    for (const std::string& base : findAll(code, R"(class (\w+) : public Window\b)")) bases += "|" + base;

    TestApp app;
    app.login("wu");
    app.wait("MainView3");
    std::set<std::string> samples;
    for (const Sample& sample : windowSamples()) samples.insert(sample.window);
    EXPECT_THAT(without(findAll(code, "[:,]\\s*(?:" + bases + ")\\(\"(\\w+)\""), samples), testing::IsEmpty())
        << "these windows need a sample: see tests/windows/samples.h";
}

TEST(Windows, EachLayoutIsShownBySomething)
{
    std::set<std::string> layouts;
    for (const auto& file : fs::directory_iterator("res/layouts"))
        if (file.path().extension() == ".json" && file.path().stem() != "kit") layouts.insert(file.path().stem());
    // Folder and extension may be there or not: "a/b/Foo.json" and "Foo" both name the layout Foo.
    const std::set<std::string> named = findAll(readAll("src"), R"re("(?:[\w/]*/)?([\w-]+)(?:\.\w+)?")re");
    const std::set<std::string> rows = findAll(readAll("res/layouts"), R"re("fill": "(\w+)")re");
    EXPECT_THAT(without(without(layouts, named), rows), testing::IsEmpty()) << "no code opens these layouts";
}

/// Used unasked, anything else ends the game.
TEST(Windows, WhatTheServerMayNotHaveToldIsOptional)
{
    EXPECT_THAT(findAll(readAll("src"), R"((std::optional<protocol::\w+|protocol::\w+(?:Vo|Info)\* \w+\())"), testing::IsEmpty())
        << "protocol::Optional is an error that the player is told";
}
