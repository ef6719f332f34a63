// The new player's guide, as the rest of the game sees it.
#pragma once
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

    /// Starts the lesson that is due for the player's level, or for a section that he has won.
    void checkActive();
    /// One is to begin, or to go on, in the city.
    bool awaitsHim() const;

    Found<GuideGroupData> getCurrentGroup() const;  // nothing when all lessons are over
    /// The player's progress is kept, also on the server.
    void saveStep(const GuideStepData& step);
    /// The next lesson begins after this step.
    void updateNextStep(int group, int step);

    /// The first step for a number below it; nothing after the last one.
    static Found<GuideStepData> getGroupStep(const GuideGroupData& group, int step);

private:
    void restore(const std::string& progress);
    void leaveOut();

    int group_ = 1, step_ = 1;  // where it goes on
    bool finished_ = false;
    stage::Lifetime life_;
};
