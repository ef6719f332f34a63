#pragma once
#include "game/data/DataCache.h"

/// Plays one lesson of the guide, step by step. A step whose window is not there yet waits for it, and the player is free meanwhile.
struct GuideController {
    static void startPlay(const GuideGroupData& group, int step);
    static bool isPlaying();
    /// What the player is to do now; nothing between lessons.
    static const GuideStepData* getCurrentStep();
    /// He has done it.
    static void passStep();

    /// A window has opened, or shows something new: the guide may find there what it has been waiting for, and points again.
    static void reGuide();
    /// What it points at does nothing: it leaves the player alone until `reGuide`, or until another window is on top.
    static void rest();

    static void reset();
};
