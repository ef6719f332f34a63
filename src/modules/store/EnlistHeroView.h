#pragma once
#include "publicUi/CountDown.h"
#include "scenes/View.h"

/// The shop's page on which heroes are recruited. It shows when that is free, and follows the StoreModel.
class EnlistHeroView : ViewPart {
public:
    explicit EnlistHeroView(stage::Widget& page);

private:
    struct Wait {
        int kind;
        stage::Text& text;
        CountDown countDown;
    };

    void showData();
    void show(Wait& wait);
    void recruit(std::string_view button, int kind, int guideWidget);

    Wait hero_, star_;
};
