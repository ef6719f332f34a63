#include <gmock/gmock.h>
#include <set>

#include "protocol/game_model_const.h"
#include "protocol/value.h"
#include "samples.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/draw/fonts.h"
#include "stage/log.h"
#include "test_app.h"

namespace {

/// Whether a part of it lies beside the list, where no scrolling brings it into sight.
bool isCut(const stage::Node& text, stage::ScrollArea& list)
{
    const stage::Rect box = text.boxInScene(), room = list.boxInScene();
    const bool across = box.x < room.x - 1 || box.right() > room.right() + 1, along = box.y < room.y - 1 || box.top() > room.top() + 1;
    const bool scrolls = list.range() > 0;
    return (across && !(scrolls && list.sideways())) || (along && !(scrolls && !list.sideways()));
}

/// What is wrong with the texts that are seen.
void check(stage::Node& node, std::vector<std::string>& faults, stage::ScrollArea* list = nullptr)
{
    if (!node.visible()) return;
    if (auto* area = dynamic_cast<stage::ScrollArea*>(&node)) list = area;
    const auto say = [&](const std::string& text, bool leaves) {
        if (leaves) faults.push_back(node.name() + ": \"" + text + "\" leaves its box");
        if (list && !text.empty() && isCut(node, *list)) faults.push_back(node.name() + ": \"" + text + "\" is cut by its list");
        const std::string missing = stage::App::get().fonts().missing(text, "hei");
        if (!missing.empty()) faults.push_back(node.name() + ": no glyph for " + missing);
    };
    if (auto* text = dynamic_cast<stage::Text*>(&node)) say(text->text(), text->lines().leaves);
    else if (const auto* label = dynamic_cast<const stage::Label*>(&node)) say(label->text(), label->lines().leaves);
    else if (const auto* image = dynamic_cast<const stage::Image*>(&node)) say(image->text(), image->textLeaves());
    for (const auto& child : node.children()) check(*child, faults, list);
}

/// Whether a touch beside everything that stands in a window reaches what lies below it.
bool leaks(TestApp& app, const stage::Widget& below)
{
    app.app().touches().begin(*app.app().scene(), 1, {5, 5});
    const auto holders = app.app().touches().holders(1);
    app.app().touches().cancelAll();
    return std::ranges::count(holders, &below) > 0;
}

/// Opens every window, and fails on a missing widget, picture or glyph, on a text that leaves its box, and on a touch that gets past the window.
struct AllWindows : testing::TestWithParam<int> {};

TEST_P(AllWindows, ShowTheirValues)
{
    TestApp app({GetParam(), 640});
    for (int activity = 1; activity <= 11; ++activity) app.server().command("activity " + std::to_string(activity) + " on");
    app.login("行者武松打虎英雄", "rich");  // as long as a name can be
    app.wait("MainView3");
    std::vector<std::string> faults;
    stage::setLogSink([&](std::string_view line) {
        for (const char* fault : {"missing", "error", "no figure", "no layout"})
            if (line.find(fault) != line.npos) faults.emplace_back(line);
    });
    const auto lookAt = [&](const Sample& sample) {
        SCOPED_TRACE(sample.window + " " + sample.values);
        const auto below = MainScene::getLayerByType(MainScene::Layer::UI_LAYER).addChild(std::make_shared<stage::Panel>());
        below->setSize(app.app().designSize());
        below->setTouchable(true);
        sample.open();
        app.step(0.5);
        EXPECT_FALSE(leaks(app, *below));
        below->dispose();
        stage::Node* window = app.look(sample.window);
        ASSERT_TRUE(window);
        if (!sample.box.empty()) app.tap(sample.window + "/" + sample.box), app.step(0.3);
        check(*window, faults);
        app.show(sample.window + "-" + sample.values + "-" + std::to_string(GetParam()));
        EXPECT_THAT(faults, testing::IsEmpty());
        faults.clear();
        SceneManager::removeAllUI();
        if (window = app.look(sample.window); window) window->dispose();  // above all windows
        app.frame();
    };
    for (const Sample& sample : windowSamples()) lookAt(sample);

    for (int activity = 1; activity <= 11; ++activity) app.server().command("activity " + std::to_string(activity) + " off");
    lookAt({"ActivityView", "nothing special", [] { openSample("ActivityView", "first recharge"); }});
    stage::setLogSink({});
}

/// Every name and text that players may have written, as a server could send it that lets everything through.
protocol::Value spoilt(const protocol::Value& value)
{
    static const std::set<std::string> written{"name", "friendName", "captainName", "guildName", "toName", "title", "content", "notice"};
    static const protocol::Value hostile = "\n\n\n\u202e囧里白条%s{}${name}\u200b<b>" + std::string(3000, 'W');
    if (const protocol::List* list = value.list()) {
        protocol::List all;
        for (const protocol::Value& entry : *list) all.push_back(spoilt(entry));
        return all;
    }
    const protocol::Record* record = value.record();
    if (!record) return value;
    protocol::Record all = *record;
    for (std::size_t i = 0; i < all.values.size(); ++i) all.values[i] = written.contains(all.shape->names[i]) ? hostile : spoilt(all.values[i]);
    return all;
}

TEST(HostileTexts, StayInTheirPlaces)
{
    TestApp app;
    app.tells = [](protocol::Value& message) { message = spoilt(message); };
    app.login("宋江", "rich");
    app.wait("MainView3");
    std::vector<std::string> faults;
    check(*app.look("MainView3"), faults);
    const std::set<std::string> social{"ChatView", "FriendsView", "MailView", "GuildView", "GuildApplyView", "GuildMemberView", "GuildDynamicView"};
    for (const Sample& sample : windowSamples()) {
        if (!social.contains(sample.window)) continue;
        SCOPED_TRACE(sample.window + " " + sample.values);
        sample.open();
        app.step(0.5);
        check(*app.look(sample.window), faults);
        app.show("hostile-" + sample.window + "-" + sample.values);
        EXPECT_THAT(faults, testing::IsEmpty());
        faults.clear();
        SceneManager::removeAllUI();
        app.frame();
    }
}

INSTANTIATE_TEST_SUITE_P(, AllWindows, testing::Values(853, 960, 1386));

}  // namespace
