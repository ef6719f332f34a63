#pragma once
#include <optional>
#include <string>

struct GuideStepData;

/// What a step needs, as the tables name it: the guide leads nobody to what he has done, or no longer has. What has not come from the server yet
/// is taken to be there; the step is looked at again until it has passed.
struct GuideNeeds {
    /// Nothing when it does not fit; else whom it is about, or "".
    static std::optional<std::string> look(const GuideStepData& step);
    /// With the name of whom it is about in the place of "{}".
    static std::string wordsOf(const GuideStepData& step);
};
