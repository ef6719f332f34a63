#include "modules/patchUpdate/patchView.h"

#include "modules/login/LoginFactory.h"
#include "modules/patchUpdate/patchUpdate.h"

void patchView::init() { patchUpdate::getInstance().start(LoginFactory::showLoginView); }
