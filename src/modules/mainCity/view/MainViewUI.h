// The buttons and the player's values over the street of the main city.
#pragma once
#include <functional>
#include <memory>

#include "modules/mainCity/view/CityDots.h"
#include "modules/mainCity/view/CityNews.h"
#include "modules/mainCity/view/PlayerPanel.h"
#include "modules/mainCity/view/RoleInfoView.h"
#include "scenes/View.h"

class MainViewUI : public View {
public:
    MainViewUI();

    void openSetPanel(bool open) { openDrawer(settings_, open); }
    void openGiftPanel(bool open) { openDrawer(gifts_, open); }
    void showRoleInfo();
    void unfold();

private:
    struct Drawer {
        const char *corner, *panel, *dimmer;
        bool open = false;
    };
    void placeCorners();
    void wireDrawer(Drawer& drawer, std::string_view button, int guideWidget = 0);
    void openDrawer(Drawer& drawer, bool open);

    void wireButtons();
    struct Rule {
        int feature = 0;      // that must be open
        int guideWidget = 0;  // its number for the guide, which hears of every tap
    };
    void button(std::string_view widget, Rule rule, std::function<void()> open);
    void greyUntilOpen(std::string_view widget, int feature);

    void showStoryGlow();
    void slide();

    Drawer settings_{"Panel_zhujiemian02", "Panel_shezhizhankai", "Panel_heidi2"};
    Drawer gifts_{"Panel_zhujiemian03", "Panel_libaozhankai", "Panel_heidi1"};
    bool hidden_ = false, sliding_ = false;  // the buttons at the bottom
    std::shared_ptr<stage::Node> storyGlow_;
    PlayerPanel player_;
    CityDots dots_;
    CityNews news_;
    std::unique_ptr<RoleInfoView> card_;
};
