#pragma once
#include "game/data/DataCache.h"

/// How the guide plays one kind of step.
struct GuideStepExcutor {
    bool (*ready)(const GuideStepData& step);
    void (*start)(const GuideStepData& step);
    bool repeats = true;  // it points at something, and does so again whenever that may have changed

    /// By the step's type. Throws std::out_of_range for one that does not exist.
    static const GuideStepExcutor& of(const GuideStepData& step);
};
