// The short scenes before some sections: a few lines, then the fight.
#pragma once
#include <memory>

#include "libs/Singleton.h"

class ScenarioStepController;

class ScenarioManager : public Singleton<ScenarioManager> {
public:
    /// A section has its scene until it is won.
    static bool checkNeedScenario(int sectionDataId);
    /// One at a time.
    void playerScenario(int sectionDataId);

private:
    std::weak_ptr<ScenarioStepController> playing_;  // whoever shows its line holds it
};
