// Goes through the windows of all samples as a player would who presses every button.
#pragma once
#include <gmock/gmock.h>
#include <set>

#include "net/kt9/ServiceManager.h"
#include "samples.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/log.h"
#include "stage/widgets/text_field.h"
#include "test_app.h"

/// A button of a window: the `place`th of that name.
struct Button {
    std::string window, name;
    int place = 0;
    bool operator==(const Button&) const = default;
};

/// The parameter says which part of the samples it is: the parts run beside each other.
class Explorer : public testing::TestWithParam<int> {
public:
    static constexpr int parts = 8;

protected:
    void enter()
    {
        for (int activity = 1; activity <= 11; ++activity) app.server().command("activity " + std::to_string(activity) + " on");
        app.login("wu" + std::to_string(++logins_), likeness);
        app.wait("MainView3");
        stage::setErrorHandler([this](const std::string& error) { fail("error: " + error); });
        settle();
    }

    std::vector<Sample> samples() const
    {
        const std::set<std::string> ofTheLine{"ReconnectHintUI", "ReconnectUI"};  // they are what helps
        std::vector<Sample> own;
        int number = 0;
        for (Sample& sample : windowSamples())
            if (!ofTheLine.contains(sample.window) && number++ % parts == GetParam()) own.push_back(std::move(sample));
        return own;
    }

    /// Until nobody waits for the server any more.
    void settle()
    {
        app.frame(0.1);
        for (int i = 0; i < 2000 && ServiceManager::getInstance().waiting(); ++i) app.frame(i < 100 ? 0.001 : 0.1);
        app.frame(0.1);
    }

    template <class T> static void gather(stage::Node& node, std::vector<T*>& found)
    {
        if (!node.visible()) return;
        if (auto* wanted = dynamic_cast<T*>(&node)) found.push_back(wanted);
        for (const auto& child : node.children()) gather(*child, found);
    }

    /// Of rows that are alike the first two.
    std::vector<Button> buttonsOf(const std::string& window)
    {
        std::vector<Button> buttons;
        std::vector<stage::Widget*> widgets;
        if (stage::Node* node = app.look(window)) gather(*node, widgets);
        std::map<std::string, int> places;
        for (const stage::Widget* each : widgets)
            if (const int place = places[each->name()]++; each->touchable() && each->enabled() && place < 2)
                buttons.push_back({window, each->name(), place});
        return buttons;
    }

    /// Not when it is gone, and not when another window or a box of its own one lies over it.
    bool inReach(const Button& button)
    {
        stage::Node* window = app.look(button.window);
        if (!window || std::ranges::count(buttonsOf(button.window), button) == 0) return false;
        std::vector<stage::Widget*> widgets;
        gather(*window, widgets);
        std::erase_if(widgets, [&](const stage::Widget* each) { return each->name() != button.name; });
        const stage::Widget& widget = *widgets[std::size_t(button.place)];
        app.app().touches().begin(*app.app().scene(), 1, widget.boxInScene().centre());
        const auto holders = app.app().touches().holders(1);
        app.app().touches().cancelAll();
        return std::ranges::any_of(holders, [&](const stage::Node* holder) { return holder && (holder == &widget || widget.isAncestorOf(*holder)); });
    }

    /// Null when it is not there any more.
    stage::Widget* find(const Button& button)
    {
        stage::Node* window = app.look(button.window);
        if (!window) return nullptr;
        std::vector<stage::Widget*> widgets;
        gather(*window, widgets);
        std::erase_if(widgets, [&](const stage::Widget* each) { return each->name() != button.name; });
        return std::size_t(button.place) < widgets.size() ? widgets[std::size_t(button.place)] : nullptr;
    }

    /// It is on, and nothing lies over it.
    bool takesTouches(const stage::Widget* widget)
    {
        if (!widget || !widget->touchable() || !widget->enabled()) return false;
        app.app().touches().begin(*app.app().scene(), 1, widget->boxInScene().centre());
        const auto holders = app.app().touches().holders(1);
        app.app().touches().cancelAll();
        return std::ranges::count(holders, widget) > 0;
    }

    /// False when it is not there any more. `since` the last press, in milliseconds: a double tap comes within 350.
    bool press(const Button& button, int since = 1000)
    {
        stage::Widget* widget = find(button);
        if (!widget) return false;
        std::vector<stage::TextField*> fields;
        gather(*app.look(button.window), fields);
        for (stage::TextField* field : fields)
            if (field->text().empty()) field->setText("12");
        const stage::Vec2 at = widget->boxInScene().centre();
        app.app().touches().press(*app.app().scene(), 1, at, pressed_ += since);
        app.app().touches().end(1, at);
        SceneManager::setLoadFinish(true);  // whoever leaves a battle has no city to wait for here
        return true;
    }

    void showBox(const Sample& sample)
    {
        if (!sample.box.empty() && press({sample.window, sample.box})) settle();
    }

    void closeAll()
    {
        for (int i = 0; i < 12 && BusyScene::shown(); ++i) app.step(0.1);  // who is being led elsewhere arrives first
        if (SceneManager::getCurrentSceneName() != "MainView3") enter();
        SceneManager::setLoadFinish(true);  // the samples' battles lead nowhere, and windows would wait for the next view
        SceneManager::removeAllUI();
        for (const char* above : {"CommonHintWindow", "splitPacket"})
            while (stage::Node* window = app.look(above)) window->dispose();
        app.frame(0.1);
    }
    /// A window opens many times over: what it shows stays in memory until the next one stands.
    void keepPictures()
    {
        std::vector<stage::Image*> images;
        gather(*app.app().scene(), images);
        pictures_.clear();
        for (const stage::Image* image : images) pictures_.push_back(image->picture());
    }
    void open(const Sample& sample)
    {
        closeAll();
        sample.open();
        settle();
        app.frame(0.25);  // some samples go on once their window has its data
        settle();
        showBox(sample);
        keepPictures();
    }

    void fail(const std::string& what) { ADD_FAILURE() << where << ": " << what; }

    int logins() const { return logins_; }

    TestApp app;
    std::string where = "login", likeness = "rich";

private:
    int logins_ = 0;
    std::int64_t pressed_ = 0;
    std::vector<stage::PictureRef> pictures_;
};
