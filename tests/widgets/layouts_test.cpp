/*
 * Checks how Layouts turns JSON files into trees of widgets, and how find, seek, lists and
 * timelines work on such a tree. A test writes its files into a temporary folder that is searched
 * together with the client's own resources, loads them by name and looks widgets up in what it
 * gets. A good file is kept after its first load until it is dropped, while a failed one is tried
 * again. Complaints gather in logged.
 */
#include <fstream>

#include "stage/files/files.h"
#include "stage/layout/layouts.h"
#include "stage/log.h"
#include "tests/widgets/widgets_test.h"

using namespace stage;

namespace {

/// The client's kit, with files written by the test beside its own.
class LayoutsTest : public WidgetsTest {
protected:
    // The members are built before this body runs, so what was said while layouts came to be is
    // not in logged, and files was indexed before this test wrote anything.
    LayoutsTest()
    {
        std::filesystem::create_directories(folder + "/res/layouts");
        setLogSink([this](std::string_view line) { logged += std::string(line) + "\n"; });
    }
    ~LayoutsTest() override
    {
        // The sink holds this fixture by its address and has to go before it does. The folder has
        // the same name for each test, so leftovers would be found by the next one.
        setLogSink({});
        std::filesystem::remove_all(folder);
    }
    void write(const std::string& name, const std::string& text)
    {
        // The stream is a temporary and closes at the end of this statement, so the file is
        // complete when the index is built. Assigning into files keeps the object that layouts was
        // given, which is how it comes to see the new file.
        std::ofstream(folder + "/res/layouts/" + name) << text;
        files = Files({folder, SOURCE_DIR}, folder);  // it keeps an index
    }

    // The order matters: files is built from folder, and layouts from files.
    std::string folder = testing::TempDir() + "layouts", logged;
    Files files{{folder, SOURCE_DIR}, folder};
    Layouts layouts{files, app.fonts(), {960}};
};

TEST_F(LayoutsTest, GivesAFreshTreeAtEachCall)
{
    // The first word of "text_a 甲" is the widget's name and the rest is what it says.
    write("Two.json", R"({"panel": "", "w": 300, "h": 200, "has": [{"text": "text_a 甲", "at": [10, 20], "w": 100}]})");
    const auto first = layouts.load("Two"), second = layouts.load("Two");
    find<Text>(*first, "text_a").setText("乙");
    EXPECT_EQ(find<Text>(*second, "text_a").text(), "甲");

    write("Two.json", R"({"panel": "", "w": 300, "h": 200})");
    EXPECT_NE(seek(*layouts.load("Two"), "text_a"), nullptr) << "read once";
    layouts.drop("Two");
    EXPECT_EQ(seek(*layouts.load("Two"), "text_a"), nullptr);
    EXPECT_EQ(find<Text>(*first, "text_a").text(), "乙") << "living copies stay";
}

TEST_F(LayoutsTest, APictureTakesThePlaceOfWords)
{
    write("Words.json", R"({"panel": "", "w": 300, "h": 200, "has": [{"stamp": "Txt_a 甲", "w": 200, "h": 90}, {"gold": "btn_a 乙"}]})");
    const auto layout = layouts.load("Words");
    auto &words = find<Image>(*layout, "Txt_a"), &button = find<Image>(*layout, "btn_a");
    const auto picture = std::make_shared<Picture>(Picture::Painter{}, Size{40, 30});
    // A stamp gives up its words and its 200 by 90 for the picture's 40 by 30. The gold button,
    // treated the same way, keeps its words.
    words.setPicture(picture);
    button.setPicture(picture);
    EXPECT_EQ(words.text(), "");
    EXPECT_EQ(words.size(), (Size{40, 30}));
    EXPECT_EQ(button.text(), "乙");
}

TEST_F(LayoutsTest, ARowInTheMiddleStaysThereWhateverItSays)
{
    write("Row.json", R"({"panel": "", "w": 300, "h": 40, "as": "column", "has": [{"row": "", "gap": 6, "pack": "centre", "has": [
        {"image": "ic_a", "pic": "ingot", "w": 30, "h": 30},
        {"row": [{"text": "text_a @silver"}, {"image": "ic_b", "pic": "ingot", "w": 30, "h": 30}], "gap": 6},
        {"row": [{"text": "text_b @silver"}], "called": "Panel_b"}]}]})");
    const auto window = scene->addChild(layouts.load("Row"));
    const auto box = [&](const char* name) { return find(*window, name).boxInScene(); };
    find<Text>(*window, "text_a").setText("7");
    find(*window, "Panel_b").setVisible(false);
    app.drawScene();
    // The margins can be equal only if the hidden Panel_b takes neither width nor gap. With a text
    // 20 wide the row measures 30 + 6 + 20 + 6 + 30 = 92, begins at 104 and ends at 196. The 12
    // below is the outer gap plus the inner one.
    EXPECT_NEAR(box("ic_a").x, 300 - box("ic_b").right(), 1);
    EXPECT_NEAR(box("ic_b").x - box("ic_a").right(), 12 + find<Text>(*window, "text_a").textWidth(), 1);

    find<Text>(*window, "text_a").setText("987654321");
    app.drawScene();
    EXPECT_NEAR(box("ic_a").x, 300 - box("ic_b").right(), 1);
    EXPECT_GT(box("text_a").width, 60);
}

TEST_F(LayoutsTest, GivesNothingForABrokenFileAndTriesAgain)
{
    EXPECT_EQ(layouts.load("None"), nullptr);
    EXPECT_NE(logged.find("None"), std::string::npos);
    write("Late.json", R"({"panel": )");
    EXPECT_EQ(layouts.load("Late"), nullptr);
    write("Late.json", R"({"panel": "Panel_da"})");
    EXPECT_NE(layouts.load("Late"), nullptr);
}

TEST_F(LayoutsTest, ShowsPlainWidgetsWithoutItsKit)
{
    // Written by hand because write would rebuild files and not bare. With the temporary folder
    // alone there is no kit to find, and the layout must load all the same.
    std::ofstream(folder + "/res/layouts/Plain.json") << R"({"panel": "", "w": 300, "h": 200, "has": [{"text": "text_a 甲"}]})";
    Files bare({folder}, folder);
    Layouts alone(bare, app.fonts(), {960});
    EXPECT_NE(logged.find("kit.json"), std::string::npos);
    EXPECT_EQ(find<Text>(*alone.load("Plain"), "text_a").text(), "甲");
}

TEST_F(LayoutsTest, FindsTheFirstInTheFileAndSaysWhatIsMissing)
{
    write("Find.json", R"({"panel": "", "w": 900, "h": 600, "has": [
        {"panel": "Panel_a", "z": 5, "w": 10, "h": 10, "has": [{"image": "ic", "tag": 1, "w": 5, "h": 5}]},
        {"panel": "Panel_b", "w": 10, "h": 10, "has": [{"button": "ic", "tag": 2, "w": 5, "h": 5}, {"text": "", "called": "name "}]}]})");
    const auto window = layouts.load("Find");
    EXPECT_EQ(find(*window, "ic").tag(), 1) << "a higher z does not move its line";
    EXPECT_EQ(&find<Button>(find(*window, "Panel_b"), "ic"), seek<Button>(*window, 2));
    // Names are compared to the letter: the trailing space belongs to this one, and without it
    // nothing is found.
    EXPECT_NE(seek(*window, "name "), nullptr);
    EXPECT_EQ(seek(*window, "name"), nullptr);
    EXPECT_EQ(seek<Text>(*window, "ic"), nullptr);

    // Gives the message of whatever look throws, or an empty text if it throws nothing, so that a
    // missing complaint fails the comparison.
    const auto complaint = [&](auto look) -> std::string {
        try {
            look();
        } catch (const std::exception& error) {
            return error.what();
        }
        return "";
    };
    EXPECT_EQ(complaint([&] { find<Button>(*window, "btn_ok"); }), "Find: no Button \"btn_ok\"");
    EXPECT_EQ(complaint([&] { find<Text>(find(*window, "Panel_b"), "ic"); }), "Find, below \"Panel_b\": \"ic\" is no Text but a Button");
}

TEST_F(LayoutsTest, ListsCopyTheRowThatTheCodeTakesOut)
{
    write("List.json", R"({"panel": "", "w": 300, "h": 400, "has": [
        {"list": "List", "fill": "Row", "w": 300, "h": 400, "gap": 10},
        {"panel": "Row", "h": 100, "has": [{"text": "text_name"}]}]})");
    const auto window = scene->addChild(layouts.load("List"));
    EXPECT_FALSE(find(*window, "Row").visible());
    auto& list = find<ListView>(*window, "List");
    // takeOut moves the row from the window into the list, which then copies it. That is why the
    // search for "Row" below meets the first copy, which is visible although its pattern was
    // hidden.
    list.setTemplate(takeOut(find(*window, "Row")));
    find<Text>(list.append(), "text_name").setText("林冲");
    find<Text>(list.append(), "text_name").setText("吴用");
    // y grows upwards: 400 less the first row's 100, the gap of 10 and its own 100 leaves 190.
    EXPECT_EQ(list.row(1)->boxInScene(), (Rect{0, 190, 300, 100}));
    EXPECT_EQ(seek(*window, "Row"), list.row(0));
    EXPECT_TRUE(list.row(0)->visible());
}

TEST_F(LayoutsTest, PlaysItsOwnTimelinesAndAlwaysTellsTheirEnd)
{
    write("Play.json", R"({"panel": "", "w": 300, "h": 400, "has": [{"panel": "hero", "at": [50, 60], "w": 10, "h": 10, "opacity": 9,
        "play": {"in": {"move": "0:90,0 6:0,0", "opacity": "0:0 3:255"}, "turn": {"turn": "0:0 30:360"}}}]})");
    const auto window = scene->addChild(layouts.load("Play")), other = scene->addChild(layouts.load("Play"));
    const auto &hero = find(*window, "hero"), &twin = find(*other, "hero");
    EXPECT_EQ(hero.opacity(), 9) << "as the file has it, until the first play";

    std::string ended;
    const auto end = [&](const char* name) { return [&, name] { ended += name; }; };
    window->timelines().play("in", end("in "));
    window->timelines().play("none", end("none "));
    // Playing sets the first key at once: 50 from the file plus 90 from the timeline. After three
    // of six frames half of the 90 is left, hence 95.
    EXPECT_EQ(hero.position(), (Vec2{140, 60}));
    frames(1);
    EXPECT_EQ(ended, "none ");
    frames(2);
    EXPECT_NEAR(hero.position().x, 95, 1e-6);
    // Starting it anew replaces the running play, whose end is not told: "in " does not turn up in
    // ended. A name without a timeline does get its end told.
    window->timelines().play("in", end("again "));
    EXPECT_EQ(hero.position(), (Vec2{140, 60})) << "moves count from its own place, not from where it happens to be";
    frames(8);
    EXPECT_EQ(ended, "none again ");
    EXPECT_EQ(hero.position(), (Vec2{50, 60}));
    EXPECT_EQ(hero.opacity(), 255);
    EXPECT_EQ(twin.opacity(), 9);

    window->timelines().setLoop("turn", true);
    window->timelines().play("turn", [&] { window->dispose(); });
    // 45 frames are one round of 30 and half of the next, so 180 degrees, and the end of the first
    // round was not told. With the loop off the round under way is finished: 15 + 16 frames pass
    // 30, and the handler closes the window from within its own timeline.
    frames(45);
    EXPECT_NEAR(hero.rotation(), 180, 1e-6);
    window->timelines().setLoop("turn", false);
    frames(16);
    EXPECT_TRUE(window->disposed());
}

}  // namespace
