#include <SDL.h>

#include "stage/keys.h"
#include "tests/widgets/widgets_test.h"

using namespace stage;

namespace {

TEST_F(WidgetsTest, TellsEveryPhaseAndATapOnlyWhenReleasedInside)
{
    const auto button = put(std::make_shared<Button>(), {100, 100, 100, 50});
    std::string heard;
    int taps = 0;
    button->onTouch([&](Widget& sender, Phase phase, const Touch&) {
        EXPECT_EQ(&sender, button.get());
        heard += "bmec"[int(phase)];
    });
    button->onTap([&] { ++taps; });

    tap({101, 149});  // at the rim, which shrinks away under the finger
    EXPECT_EQ(heard, "be");
    EXPECT_EQ(taps, 1);
    drag({150, 120}, {300, 120}, 1);
    EXPECT_EQ(heard, "bebmc");
    tap({99, 120});
    EXPECT_EQ(heard, "bebmc");
    EXPECT_EQ(taps, 1);
}

TEST_F(WidgetsTest, SwitchesLetTouchesThroughToWhatLiesBelow)
{
    const auto below = put(std::make_shared<Button>(), {0, 0, 100, 100}), above = put(std::make_shared<Button>(), {0, 0, 100, 100});
    const auto inside = above->addChild(button(20, 20));
    std::string heard;
    below->onTap([&] { heard += 'b'; });
    above->onTap([&] { heard += 'a'; });
    inside->onTap([&] { heard += 'i'; });
    const auto taps = [&] {
        heard.clear();
        tap({50, 50});
        tap({5, 5});
        return heard;
    };

    EXPECT_EQ(taps(), "ai");
    above->setEnabled(false);
    EXPECT_EQ(taps(), "bi");
    above->setEnabled(true), above->setTouchable(false);
    EXPECT_EQ(taps(), "bi");
    above->setTouchable(true), above->setBright(false);
    EXPECT_EQ(taps(), "ai") << "the look is a switch of its own";
    above->setPassing(true);
    EXPECT_EQ(taps(), "abi");
}

TEST_F(WidgetsTest, WordsThatAreAPictureGoOutWithTheirButton)
{
    const auto button = put(std::make_shared<Button>(), {0, 0, 100, 50});
    const auto words = button->addChild(std::make_shared<Image>());
    button->setBright(false);
    EXPECT_FALSE(words->bright());
    button->setBright(true);
    EXPECT_TRUE(words->bright());
}

TEST_F(WidgetsTest, ACardAnswersForWhatLiesOnIt)
{
    const auto card = put(std::make_shared<Panel>(), {0, 0, 300, 100});
    card->setCard(true);
    std::string heard;
    const auto addPicture = [&](double x, char voice) {
        const auto picture = put(std::make_shared<Image>(), {x, 20, 50, 50});
        picture->onTap([&heard, voice] { heard += voice; });
        return picture;
    };
    const auto taps = [&] {
        heard.clear();
        tap({290, 90});
        return heard;
    };
    EXPECT_EQ(taps(), "");
    card->addChild(button(100, 20))->onTap([&] { heard += 'x'; });
    addPicture(0, 'p');
    EXPECT_EQ(taps(), "p") << "a button speaks only for itself";
    drag({290, 90}, {290, 300}, 1);
    EXPECT_EQ(heard, "p");
    addPicture(60, 'q');
    EXPECT_EQ(taps(), "") << "nobody knows which one was meant";
    const auto choose = card->addChild(button(100, 20));
    choose->onTap([&] { heard += 'c'; });
    choose->setForCard(true);
    EXPECT_EQ(taps(), "c") << "the button for which the card is there";
    choose->setVisible(false);
    const auto box = put(std::make_shared<CheckBox>(), {200, 20, 60, 60});
    box->onChange([&](bool) { heard += 'b'; });
    EXPECT_EQ(taps(), "b");
    card->onTap([&] { heard += 'c'; });
    EXPECT_EQ(taps(), "c");
}

TEST_F(WidgetsTest, ButtonShrinksUnderTheFingerAndLeavesOthersTheirScale)
{
    const auto button = put(std::make_shared<Button>(), {0, 0, 100, 100});
    button->setScale(-2, 2);
    button->setPosition(200, 0);
    app.touches().begin(*scene, 1, {100, 50});
    EXPECT_DOUBLE_EQ(button->scaleX(), -1.9);
    app.touches().end(1, {100, 50});
    EXPECT_DOUBLE_EQ(button->scaleX(), -2);

    app.touches().begin(*scene, 1, {100, 50});
    button->setScale(3);
    app.touches().end(1, {100, 50});
    EXPECT_DOUBLE_EQ(button->scaleX(), 3);
}

TEST_F(WidgetsTest, CopiesTheWholeLookButNoHandlers)
{
    const auto row = put(std::make_shared<Panel>(), {0, 0, 300, 100});
    row->setName("row ");
    const auto box = row->addChild(std::make_shared<CheckBox>());
    box->setName("tick");
    box->setTag(7);
    box->setTicked(true);
    const auto list = row->addChild(std::make_shared<ListView>(), 2);
    list->setSize({300, 50});
    list->append(std::make_shared<Text>("林冲"));
    bool called = false;
    row->onTap([&] { called = true; });

    const auto twin = put(copy(*row), {0, 200, 300, 100});
    tap({150, 290});
    EXPECT_FALSE(called);
    EXPECT_EQ(twin->name(), "row ");
    EXPECT_TRUE(find<CheckBox>(*twin, "tick").ticked());
    EXPECT_EQ(seek(*twin, 7), seek(*twin, "tick"));
    const auto& rows = dynamic_cast<ListView&>(*twin->children().back());
    EXPECT_EQ(dynamic_cast<Text&>(*const_cast<ListView&>(rows).row(0)).text(), "林冲");
    find<CheckBox>(*twin, "tick").setTicked(false);
    EXPECT_TRUE(box->ticked());
}

TEST_F(WidgetsTest, CheckBoxTellsOnlyWhatThePlayerDid)
{
    const auto box = put(std::make_shared<CheckBox>(), {0, 0, 60, 60});
    std::vector<bool> heard;
    box->onChange([&](bool ticked) {
        heard.push_back(ticked);
        box->setTicked(false);
    });
    box->setTicked(true);
    box->setTicked(false);
    tap({30, 30});
    tap({30, 30});
    EXPECT_EQ(heard, (std::vector{true, true}));
}

TEST_F(WidgetsTest, FieldTakesWhatIsTypedWhileItHasTheFocus)
{
    const auto name = put(std::make_shared<TextField>(), {0, 0, 300, 50}), other = put(std::make_shared<TextField>(), {0, 100, 300, 50});
    name->setLimit(3);
    other->setText("林冲");
    int changes = 0;
    name->onChange([&] { ++changes; });

    app.keys().type("早");
    EXPECT_EQ(name->text(), "") << "nobody has the focus";
    tap({10, 10});
    app.keys().compose("lin");
    EXPECT_EQ(name->text(), "");
    app.keys().type("林冲鲁智深");
    EXPECT_EQ(name->text(), "林冲鲁") << "characters count, not bytes";
    app.keys().erase();
    EXPECT_EQ(name->text(), "林冲");
    EXPECT_EQ(changes, 2);

    tap({10, 110});
    app.keys().erase();
    EXPECT_EQ(other->text(), "林");
    tap({500, 500});
    app.keys().type("x");
    EXPECT_EQ(name->text() + other->text(), "林冲林");
    tap({10, 10});
    name->dispose();
    app.keys().type("x");
}

/// What a keyboard sends; with the key that makes a command of it.
void press(SDL_Keycode key, Uint16 with = 0)
{
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = key, event.key.keysym.mod = with;
    App::get().keys().handle(event);
}

TEST_F(WidgetsTest, ArrowsMoveTheCaret)
{
    const auto name = put(std::make_shared<TextField>(), {0, 0, 300, 50});
    name->setLimit(4);
    tap({10, 10});
    app.keys().type("林冲");
    press(SDLK_LEFT);
    app.keys().type("教头来");
    EXPECT_EQ(name->text(), "林教头冲") << "what is there already stays";
    press(SDLK_HOME);
    press(SDLK_BACKSPACE);
    press(SDLK_DELETE);
    press(SDLK_RIGHT);
    press(SDLK_BACKSPACE);
    EXPECT_EQ(name->text(), "头冲");
    press(SDLK_END);
    press(SDLK_DELETE);
    app.keys().type("x");
    EXPECT_EQ(name->text(), "头冲x");
    press(SDLK_LEFT);
    press(SDLK_a, KMOD_LCTRL);
    press(SDLK_DELETE);
    EXPECT_EQ(name->text(), "");
}

TEST_F(WidgetsTest, ALongTextIsSeenAroundTheCaretWhichFollowsTheFinger)
{
    const auto words = put(std::make_shared<TextField>(), {0, 0, 102, 50});  // for five characters
    const auto seen = [&] { return words->Image::text(); };
    tap({10, 10});
    app.keys().type("一二三四五六七");
    EXPECT_EQ(seen(), "三四五六七");
    for (int step = 0; step < 4; ++step) press(SDLK_LEFT);
    EXPECT_EQ(seen(), "三四五六七") << "it stays while the caret has room";
    press(SDLK_BACKSPACE);
    EXPECT_EQ(words->text() + seen(), "一二四五六七二四五六七") << "what the next one would erase comes to light";
    tap({62, 25});
    app.keys().type("三");
    EXPECT_EQ(words->text(), "一二四五三六七");
    press(SDLK_a, KMOD_LCTRL);
    press(SDLK_LEFT);
    EXPECT_EQ(seen(), "一二四五三");
}

TEST_F(WidgetsTest, KeysCopyCutAndPasteWhatIsSelected)
{
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    const auto code = put(std::make_shared<TextField>(), {0, 0, 300, 50}), secret = put(std::make_shared<TextField>(), {0, 100, 300, 50});
    secret->setSecret(true);
    const auto clipboard = [] { return std::unique_ptr<char, void (*)(void*)>(SDL_GetClipboardText(), SDL_free); };

    SDL_SetClipboardText("LIANGSHAN-108\n");
    tap({10, 10});
    press(SDLK_v);
    EXPECT_EQ(code->text(), "") << "a plain letter comes as text";
    press(SDLK_v, KMOD_LCTRL);
    press(SDLK_v, KMOD_RCTRL);
    EXPECT_EQ(code->text(), "LIANGSHAN-108LIANGSHAN-108");
    press(SDLK_a, KMOD_LCTRL);
    app.keys().type("林冲");
    EXPECT_EQ(code->text(), "林冲") << "typed over what was selected";
    press(SDLK_x, KMOD_LCTRL);
    EXPECT_EQ(code->text(), "林冲") << "nothing is selected";
    press(SDLK_a, KMOD_LCTRL);
    press(SDLK_c, KMOD_LCTRL);
    EXPECT_EQ(code->text() + clipboard().get(), "林冲林冲");
    press(SDLK_x, KMOD_LCTRL);
    EXPECT_EQ(code->text(), "");

    tap({10, 110});
    press(SDLK_v, KMOD_LCTRL);
    press(SDLK_a, KMOD_LCTRL);
    SDL_SetClipboardText("before");
    press(SDLK_c, KMOD_LCTRL);
    EXPECT_STREQ(clipboard().get(), "before") << "a password stays where it is";
    press(SDLK_BACKSPACE);
    EXPECT_EQ(secret->text(), "");
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    unsetenv("SDL_VIDEODRIVER");
}

TEST_F(WidgetsTest, TabGoesRoundTheFieldsAndEnterTapsTheMainButtonBesideThem)
{
    const auto window = put(std::make_shared<Panel>(), {0, 0, 900, 600}), below = put(std::make_shared<Panel>(), {0, 0, 900, 600});
    const auto field = [](Panel& in, double y) {
        const auto made = in.addChild(std::make_shared<TextField>());
        made->setSize({300, 50});
        made->setPosition(150, y);
        return made;
    };
    const auto name = field(*window, 25), hidden = field(*window, 125), password = field(*window, 225), other = field(*below, 425);
    hidden->setVisible(false);
    const auto cancel = window->addChild(button(100, 50)), login = window->addChild(button(100, 50));
    cancel->setPosition(500, 25), login->setPosition(700, 25);
    login->setMain(true);
    int logins = 0;
    login->onTap([&] { ++logins; });
    cancel->onTap([] { FAIL(); });

    tap({10, 25});
    press(SDLK_TAB);
    app.keys().type("x");
    press(SDLK_TAB);
    app.keys().type("y");
    EXPECT_EQ(name->text() + "," + password->text() + "," + hidden->text() + other->text(), "y,x,");

    press(SDLK_RETURN);
    app.keys().type("z");
    EXPECT_EQ(logins, 1);
    EXPECT_EQ(name->text(), "yz") << "he can go on";
    app.keys().compose("lin");
    press(SDLK_RETURN);  // chooses among the characters that are offered
    EXPECT_EQ(logins, 1);
    app.keys().type("林");
    login->setEnabled(false);
    press(SDLK_RETURN);
    EXPECT_EQ(logins, 1);
}

TEST_F(WidgetsTest, KeysReachShownNodesAndMayCloseThem)
{
    const auto window = box(0, 0, 10, 10), hidden = box(0, 0, 10, 10);
    hidden->setVisible(false);
    std::vector<Key> heard;
    app.keys().listen(*hidden, [&](Key) { FAIL(); });
    app.keys().listen(*window, [&](Key key) {
        heard.push_back(key);
        if (key == Key::Back) window->dispose();
    });
    for (const Key key : {Key::Menu, Key::Back, Key::Back}) app.keys().release(key);
    EXPECT_EQ(heard, (std::vector{Key::Menu, Key::Back}));
}

}  // namespace
