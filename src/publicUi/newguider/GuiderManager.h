// The new player's guide, as the rest of the game sees it.
#pragma once
#include <optional>

#include "libs/Singleton.h"

class GuiderManager : public Singleton<GuiderManager> {
public:
    /// Forgets how far the guide is; the next getInstance() reads it from the player again.
    static void forceRest() { reset(); }
    /// Starts the guide that is due for the player's level, or for the section just won.
    void checkActive(std::optional<int> /*sectionDataId*/ = {}) {}
    /// One that starts at exactly the player's level awaits him in the city.
    bool isLevelGuideDue() const { return false; }
};

struct GuideController {
    static bool isPlaying() { return false; }
    /// A window has opened, or shows something new: the guide may find there what it has been waiting for.
    static void reGuide() {}
};
