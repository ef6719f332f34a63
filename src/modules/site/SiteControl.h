#pragma once
#include <functional>

#include "libs/Singleton.h"
#include "net/kt9/OneRequest.h"

/// What the territory asks the server. Fights and rewards are shown when the window that asked for them has closed, so no window does it
/// itself. The answers reach whoever listens to the SiteModel.
class SiteControl : public Singleton<SiteControl> {
public:
    static void getSiteVO();

    static void cleanUpdgradeTimeRequest(int siteId);  // each tap spends a hammer
    // One at a time.
    static void upgradeSiteRequest(int siteId, std::function<void()> done);
    static void buyHammerRequest();
    static void harvestRequest(int siteId);
    static void attackRequest(int siteId);
    static void impressRequest(int siteId, std::function<void()> done);

private:
    OneRequest upgrade_, purchase_, harvest_, attack_, exaction_;
};
