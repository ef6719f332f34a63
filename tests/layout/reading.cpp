// Lines and pieces become widgets with plain numbers. A letter is 10 points wide here.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "stage/layout/fit.h"
#include "stage/layout/kit.h"

namespace {

using namespace stage::layout;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

const char* const kit = R"({
    "styles": {"body": {"size": 20, "least": 10}}, "places": {"foot": {"right": 10, "bottom": 5, "h": 60, "align": "right"}},
    "samples": {"level": {"longest": "100", "usual": ["48", "7"]}, "face": ["icon a", "icon b"]},
    "pictures": {"icon": {"size": [50, 40]}, "paper": {"size": [100, 100], "border": 10}},
    "pieces": {"pair": {"row": [{"text": "$label"}, {"text": "$it"}], "gap": 5}, "answer": {"let": {"w": 80}, "button": "$it", "w": "$w", "h": 60}}})";

// Scales with the size that is tried: four letters of a style of size 20 are 40 wide at 20 and 20
// wide at 10.
double tenALetter(const TextStyle& style, double size, const std::string& text) { return double(text.size()) * 10 * size / style.size; }

struct Opened {
    Widget root;
    Problems problems;

    // Gives the first widget of that name in the order of the visit; later ones do not replace it.
    // The reference points into root, so the Opened must outlive it. An unknown name throws, which
    // ends the test with the name in the message.
    const Widget& operator[](const std::string& name) const
    {
        const Widget* found = nullptr;
        visit(root, [&](const Widget& w) { found = !found && w.name == name ? &w : found; });
        return found ? *found : throw std::runtime_error("no " + name);
    }
};

Opened open(const std::string& text, const Display& display = {})
{
    static const Kit shared = readKit(parse(kit));
    Opened opened;
    // Reading and resolving add to the same list of problems. The samples go last because resolve
    // still measures with them; the boxes keep those sizes afterwards.
    opened.root = readLayout(shared, parse(text), opened.problems);
    resolve(shared, tenALetter, opened.root, opened.problems, display);
    clearSamples(opened.root);
    return opened;
}

TEST(Reading, CornersOfTheDisplayLieAroundAWindowAndKeepClearOfTheNotch)
{
    // The button's centre is 30 + 10 inside the top right corner, so 920, 600 in a window that
    // fills the display. A display 1386 wide adds (1386 - 960) / 2 = 213 on the right, and a notch
    // of 44 takes 44 away again. At 720 wide the window shrinks to 0.75, the height becomes 640 /
    // 0.75 = 853, and about 106.7 of the surplus lies above the window.
    const struct {
        Display display;
        double x, y;
    } cases[] = {{{960, 640}, 920, 600}, {{1386, 640}, 1133, 600}, {{1386, 640, 44}, 1089, 600}, {{720, 640}, 920, 706.5}};
    for (const auto& [display, x, y] : cases) {
        const Opened layout = open(
            R"({"panel": "", "w": 960, "h": 640, "has": [{"button": "btn_a", "w": 60, "h": 60, "on": "display", "at": "top right", "off": [-10, -10]}]})",
            display);
        EXPECT_NEAR(layout["btn_a"].x, x, 0.6) << display.width;
        EXPECT_NEAR(layout["btn_a"].y, y, 0.6) << display.width;
    }
}

TEST(Reading, WorksOutPlacesInTheParentThatStays)
{
    const Opened layout = open(R"({"panel": "", "w": 400, "h": 300, "has": [
        {"panel": "Panel_a", "at": "top right", "w": 200, "h": 100, "has": [
          {"row": [{"image": "ic_a", "pic": "@face"}, {"space": 0}, {"pair": "text_a @level", "label": "lv"}]} ]},
        {"row": [{"answer": "btn_no no|btn_yes yes", "w": 60}], "gap": 10, "fit": true, "at": "foot"} ]})");
    const Widget &panel = layout["Panel_a"], &text = layout["text_a"], &yes = layout["btn_yes"];
    // A panel's place is its lower left corner: 400 - 200 and 300 - 100. Boxes are measured in the
    // whole layout, but x and y in the parent that is left, here Panel_a.
    EXPECT_EQ(std::pair(panel.x, panel.y), std::pair(200.0, 200.0));
    EXPECT_EQ(text.box.right(), 400);
    EXPECT_EQ(text.x, 200 - text.box.w / 2);  // the row between them is gone
    // The row ends 10 from the right edge, at 390, and the button is 60 wide, so its centre is at
    // 360. Its height of 60 over a bottom of 5 gives 35.
    EXPECT_EQ(std::pair(yes.x, yes.y), std::pair(360.0, 35.0));
    EXPECT_EQ(text.words, "");  // what the code writes
    EXPECT_EQ(layout["ic_a"].pic, "");
    // The width is that of the sample icon, although the picture itself has been cleared.
    EXPECT_EQ(layout["ic_a"].box.w, 50);
}

TEST(Reading, FaultsAreNamed)
{
    // Broken JSON and a key given twice throw at once. Faults in the pieces are collected instead,
    // so one reading reports all four below.
    EXPECT_THROW(parse("{"), std::exception);
    EXPECT_THROW(parse(R"({"panel": "", "w": 1, "w": 2})"), std::exception);
    const Opened layout = open(R"({"panel": "", "w": 9, "h": 9, "has": [{"text": "text_a @nobody", "colour": 3, "w": "wide"}, {"sofa": ""}]})");
    for (const char* fault : {"unknown sample \"@nobody\"", "unknown key \"colour\"", "bad value for \"w\"", "unknown piece \"sofa\""})
        EXPECT_THAT(layout.problems, Contains(HasSubstr(fault)));
}

TEST(Reading, TimelinesAndScrollsGetTheirNumbers)
{
    const Opened layout = open(R"({"panel": "", "w": 200, "h": 100, "has": [
        {"image": "ic_a", "pic": "icon", "play": {"Guang": {"move": "0:0,-100 10:0,0", "opacity": "4:0 8:200"}}},
        {"scroll": "ScrollView", "has": [{"column": [{"panel": "Panel_{1-3}", "h": 60}], "at": "top left", "w": 200}]} ]})");
    const std::vector<Track>& tracks = layout["ic_a"].timelines.at("Guang");
    // Halfway between frame 0 at -100 and frame 10 at 0. The opacity track holds its first value
    // before frame 4 and its last one after frame 8.
    EXPECT_EQ(tracks.at(0).at(5), std::pair(0.0, -50.0));
    EXPECT_EQ(tracks.at(1).at(0).first, 0);
    EXPECT_EQ(tracks.at(1).at(6).first, 100);
    EXPECT_EQ(tracks.at(1).at(99).first, 200);
    // Panel_{1-3} makes three panels of 60, so 180 in all, and the first one at the top starts at
    // 180 - 60 = 120.
    EXPECT_EQ(layout["ScrollView"].innerH, 180);
    EXPECT_EQ(layout["Panel_1"].y, 120);
}

TEST(Fit, ShrinksFirstThenWrapsAndNeverCuts)
{
    TextStyle style;
    style.size = 20, style.least = 10;
    // Six letters are 60 wide at size 20, so the room of 48 allows 20 * 48 / 60 = 16.
    EXPECT_EQ(fitText(tenALetter, style, "abcdef", 48, 20, 1).size, 16);
    const stage::TextLines lines = fitText(tenALetter, style, "one two,", 45, 80, 2);
    // With two lines allowed the words are parted at the space: "one" takes 30 and "two," 40 of
    // the 45.
    EXPECT_THAT(lines.lines, ElementsAre("one", "two,"));
    // Even at the least size of 10 the 33 letters need 165, so the text is reported as leaving its
    // box.
    EXPECT_TRUE(fitText(tenALetter, style, "a very long word that has no room", 20, 20, 1).leaves);
}

}  // namespace
