// Activities in which the player reaches steps, and claims a gift for each.
#pragma once
#include "modules/activity/ActivityPages.h"

ActivityPage makeAccumulatePage();       // gold paid for in all
ActivityPage makeOnceRechargePage();     // at once
ActivityPage makeConsumptionPage();      // gold spent
ActivityPage makeAccumulateLoginPage();  // days
ActivityPage makeNewYearPage();
