#include "publicUi/newguider/GuiderManager.h"

#include "stage/log.h"

void GuiderManager::forceRest() { reset(); }
void GuiderManager::checkActive(std::optional<int>) { stage::log("GuiderManager: checkActive"); }

bool GuideController::isPlaying() { return false; }
