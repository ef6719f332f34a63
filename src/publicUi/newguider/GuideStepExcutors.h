#pragma once
#include "game/data/DataCache.h"

/// How the guide plays one kind of step.
struct GuideStepExcutor {
    bool (*ready)(const GuideStepData& step);
    void (*start)(const GuideStepData& step);
    bool repeats = true;  // it points at something, and does so again whenever that may have changed

    /// The player has done already what it would show him, before he left or on his own.
    static bool done(const GuideStepData& step);

    /// By the step's type. Throws std::out_of_range for one that does not exist.
    static const GuideStepExcutor& of(const GuideStepData& step);
};
