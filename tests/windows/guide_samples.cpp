#include "game/data/DataCache.h"
#include "game/data/GuideTables.h"
#include "publicUi/newguider/NewSystemView.h"
#include "samples.h"

namespace {

const Samples guide([] {
    return std::vector<Sample>{
        {"NewSystemView", "", [] { NewSystemView::showView(*DataCache::getGuideStepData(108)); }},
    };
});

}  // namespace
