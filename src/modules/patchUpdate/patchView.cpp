#include "modules/patchUpdate/patchView.h"

#include "modules/login/LoginFactory.h"

void patchView::init() { LoginFactory::showLoginView(); }
