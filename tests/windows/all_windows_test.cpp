#include <gmock/gmock.h>

#include "protocol/game_model_const.h"
#include "samples.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/draw/fonts.h"
#include "stage/log.h"
#include "test_app.h"

namespace {

/// What is wrong with the texts that are seen.
void check(const stage::Node& node, std::vector<std::string>& faults)
{
    if (!node.visible()) return;
    const auto say = [&](const std::string& text, bool leaves) {
        if (leaves) faults.push_back(node.name() + ": \"" + text + "\" leaves its box");
        const std::string missing = stage::App::get().fonts().missing(text, "hei");
        if (!missing.empty()) faults.push_back(node.name() + ": no glyph for " + missing);
    };
    if (const auto* text = dynamic_cast<const stage::Text*>(&node)) say(text->text(), text->lines().leaves);
    else if (const auto* label = dynamic_cast<const stage::Label*>(&node)) say(label->text(), label->lines().leaves);
    else if (const auto* image = dynamic_cast<const stage::Image*>(&node)) say(image->text(), image->textLeaves());
    for (const auto& child : node.children()) check(*child, faults);
}

/// Opens every window, and fails on a missing widget, picture or glyph, and on a text that leaves its box.
struct AllWindows : testing::TestWithParam<int> {};

TEST_P(AllWindows, ShowTheirValues)
{
    TestApp app({GetParam(), 640});
    app.login("宋江", "rich");
    app.wait("MainView3");
    for (int activity = 1; activity <= 11; ++activity) app.server().command("activity " + std::to_string(activity) + " on");
    std::vector<std::string> faults;
    stage::setLogSink([&](std::string_view line) {
        for (const char* fault : {"missing", "error", "no figure", "no layout"})
            if (line.find(fault) != line.npos) faults.emplace_back(line);
    });
    for (const Sample& sample : windowSamples()) {
        SCOPED_TRACE(sample.window + " " + sample.values);
        sample.open();
        app.step(0.5);
        stage::Node* window = app.look(sample.window);
        ASSERT_TRUE(window);
        check(*window, faults);
        app.show(sample.window + "-" + sample.values + "-" + std::to_string(GetParam()));
        EXPECT_THAT(faults, testing::IsEmpty());
        faults.clear();
        SceneManager::removeAllUI();
        if (window = app.look(sample.window); window) window->dispose();  // above all windows
        app.frame();
    }
    stage::setLogSink({});
}

INSTANTIATE_TEST_SUITE_P(, AllWindows, testing::Values(853, 960, 1386));

}  // namespace
