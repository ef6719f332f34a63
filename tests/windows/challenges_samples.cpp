#include "modules/trialTower/TrialTower.h"
#include "samples.h"

namespace {

const Samples challenges([] { return std::vector<Sample>{{"TrialTower", "", TrialTower::show}}; });

}  // namespace
