// The new player's guide, as the rest of the game sees it.
#pragma once
#include <optional>

#include "game/data/DataCache.h"
#include "libs/Singleton.h"
#include "publicUi/newguider/GuideController.h"
#include "stage/lifetime.h"

/// Keeps how far the player is, and starts the lesson that is due.
class GuiderManager : public Singleton<GuiderManager> {
public:
    /// Reads it from the player's record.
    GuiderManager();
    /// Ends the guide, wherever it is; the next getInstance() reads the record again.
    static void forceRest();

    /// Starts the lesson that is due for the player's level, or for the section just won.
    void checkActive(std::optional<int> sectionDataId = {});
    /// One that starts at exactly the player's level awaits him in the city.
    bool isLevelGuideDue() const;

    Found<GuideGroupData> getCurrentGroup() const;  // nothing when all lessons are over
    /// The player's progress is kept, also on the server.
    void saveStep(const GuideStepData& step);
    /// The next lesson begins after this step.
    void updateNextStep(int group, int step);

    /// The first step for a number below it; nothing after the last one.
    static Found<GuideStepData> getGroupStep(const GuideGroupData& group, int step);

private:
    void restore(const std::string& progress);
    bool due(const GuideGroupData& group, std::optional<int> sectionDataId) const;

    int group_ = 1, step_ = 1;  // where it goes on
    bool finished_ = false;
    stage::Lifetime life_;
};
