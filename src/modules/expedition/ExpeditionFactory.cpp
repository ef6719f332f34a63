#include "modules/expedition/ExpeditionFactory.h"

#include "modules/expedition/model/ExpeditionModel.h"

void ExpeditionFactory::refresh() { ExpeditionModel::getInstance().fetch(); }
