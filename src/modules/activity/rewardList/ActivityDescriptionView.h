// Activities that the server applies by itself: the player reads what they bring.
#pragma once
#include "modules/activity/ActivityPages.h"

ActivityPage makeDoubleDungeonsPage();
ActivityPage makeDoubleArenaPage();
ActivityPage makeAllDungeonsPage();

/// The rules in an area that scrolls.
void showActivityDocs(stage::ScrollView& area, int activity);
