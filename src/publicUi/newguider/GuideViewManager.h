// Where the guide finds the windows and buttons that it points at.
#pragma once
#include <map>
#include <optional>
#include <utility>
#include <vector>

#include "libs/Singleton.h"
#include "publicUi/newguider/GuideParamsData.h"
#include "stage/widgets/widget.h"

/// Windows enter themselves and their buttons when they are built, by the numbers of GuideParamsData. What has closed is gone from here.
class GuideViewManager : public Singleton<GuideViewManager> {
public:
    void registWindow(int windowId, stage::Node& window);
    void unRegistWindow(int windowId);  // with its widgets
    /// `Done`: the player has already what the guide would show him there, such as the gift.
    enum class State { Open, Done };
    void registWidget(int windowId, int widgetId, stage::Widget& widget, State state = State::Open)
    {
        widgets_[{windowId, widgetId}] = {&widget, &widget, state};
    }

    stage::Node* getWindow(int windowId);  // the first of that number
    stage::Widget* getWidget(int windowId, int widgetId);
    bool isDone(int windowId, int widgetId) { return getWidget(windowId, widgetId) && widgets_.at({windowId, widgetId}).state == State::Done; }
    // The one opened last.
    std::optional<int> getTopWindowId();
    stage::Node* getTopWindow();

private:
    struct Entry {
        int id;
        stage::Node* window;
        stage::Owner life;
    };
    struct Target {
        stage::Widget* widget = nullptr;
        stage::Owner life;
        State state = State::Open;
    };
    const std::vector<Entry>& open();

    std::vector<Entry> windows_;  // in the order in which they were opened
    std::map<std::pair<int, int>, Target> widgets_;
};
