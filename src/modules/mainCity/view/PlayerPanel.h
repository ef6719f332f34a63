#pragma once
#include "scenes/View.h"

/// The player's name, level and riches in the corners of the main city.
class PlayerPanel : public ViewPart {
public:
    explicit PlayerPanel(stage::Widget& city);

private:
    void showAll();
    void showExp();
    void showVip();
};
