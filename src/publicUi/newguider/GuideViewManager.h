// Where the guide finds the windows and buttons that it points at.
#pragma once
#include <map>
#include <optional>
#include <utility>
#include <vector>

#include "libs/Singleton.h"
#include "publicUi/newguider/GuideParamsData.h"
#include "stage/counted.h"
#include "stage/widgets/widget.h"

/// Windows enter themselves and their buttons when they are built, by the numbers of GuideParamsData. What has closed is gone from here.
class GuideViewManager : public Singleton<GuideViewManager> {
public:
    void registWindow(int windowId, stage::Node& window);
    void unRegistWindow(int windowId);  // with its widgets
    void registWidget(int windowId, int widgetId, stage::Widget& widget) { widgets_[{windowId, widgetId}] = {&widget, &widget}; }
    void unRegistWidget(int windowId, int widgetId) { widgets_.erase({windowId, widgetId}); }  // the guide waits for it

    stage::Node* getWindow(int windowId);  // the first of that number
    stage::Widget* getWidget(int windowId, int widgetId);
    // The one opened last.
    std::optional<int> getTopWindowId();
    stage::Node* getTopWindow();

private:
    struct Entry {
        int id;
        stage::Node* window;
        stage::Owner life;
        [[no_unique_address]] stage::Counted<GuideViewManager> counted{};
    };
    struct Target {
        stage::Widget* widget = nullptr;
        stage::Owner life;
    };
    void dropGone();

    std::vector<Entry> windows_;  // in the order in which they were opened
    std::map<std::pair<int, int>, Target> widgets_;
};
