#pragma once
#include "libs/Singleton.h"
#include "stage/node.h"

class LoadingScene;
class MainView3;

class mainViewController : public Singleton<mainViewController> {
public:
    /// To the main city, through the loading screen. Within it only the windows close.
    void showView();
    /// The player's own card, as a tap on the portrait opens it.
    void showRoleInfo();

    MainView3* view() const;  // nothing outside the city

private:
    void ready();

    stage::Weak<MainView3> view_;
    stage::Weak<LoadingScene> loading_;  // while the city is built behind it
};

struct mainCityFactory {
    static mainViewController& getMainViewController() { return mainViewController::getInstance(); }
};
