#pragma once
#include "scenes/View.h"

/// A window in which the player chooses a number, in steps of 1 and 10, and confirms it.
class QuantityWindow : public Window {
protected:
    QuantityWindow(std::string cname, const std::string& layoutPath);

    /// `confirm` gets the number before the window closes; without one the button does nothing.
    void start(int maximum, std::function<void(int count)> confirm);
    /// Shows what follows from the number.
    virtual void showCount(int /*count*/) {}
    /// The player wanted more than there is, or there is nothing to choose from.
    virtual void tellLimit() = 0;

private:
    void setCount(int count);

    int count_ = 0, maximum_ = 0;
    std::function<void(int)> confirm_;
};
