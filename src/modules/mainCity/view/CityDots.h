#pragma once
#include "scenes/View.h"

/// What the city's buttons tell before they are tapped: red dots where something waits, marks on full bags, gifts that are used up.
class CityDots : public ViewPart {
public:
    explicit CityDots(stage::Widget& city);
    void mailRead();

private:
    stage::Widget& dot(std::string_view button) { return find(find(button), "icon_tishi"); }
    bool dotShown(std::string_view button);
    void hideCount(std::string_view button) { find(dot(button), "Label_tishino").setVisible(false); }

    void checkGifts();
    void removeGift(std::string_view button);
    void showGiftDrawer();
    void showSettingsDrawer();
    void showLineUp();
    void showFullPacks();
    void showStoryChests();
};
