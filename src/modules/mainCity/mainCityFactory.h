#pragma once
#include "libs/Singleton.h"

class mainViewController : public Singleton<mainViewController> {
public:
    /// To the main city, through the loading screen. Within it only the windows close.
    void showView();
};

struct mainCityFactory {
    static mainViewController& getMainViewController() { return mainViewController::getInstance(); }
};
