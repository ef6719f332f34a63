#pragma once
#include "protocol/services/adventure.h"

/// Offers new attempts in a section that has none left today.
struct RefreshTips {
    static void show(int sectionDataId);
};
