#pragma once
#include <functional>
#include <string>
#include <vector>

#include "scenes/View.h"

/// Pages of a window, of which one is shown. Each page carries the buttons of all, and a tap opens that button's page.
class Tabs : public ViewPart {
public:
    struct Tab {
        std::string page, button;
    };
    /// `opened` gets the place of the page that is shown now, counted from 0: the moment to fill its list, or the one that all pages share.
    Tabs(stage::Widget& window, std::vector<Tab> tabs, std::function<void(int)> opened = {});

    void open(int tab);
    int current() const { return current_; }

private:
    const std::vector<Tab> tabs_;
    const std::function<void(int)> opened_;
    int current_ = -1;
};
