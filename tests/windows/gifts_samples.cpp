#include "modules/gift/GiftModule.h"
#include "samples.h"

namespace {

const Samples gifts([] {
    return std::vector<Sample>{
        {"LevelGiftView", "", GiftModule::openLevelGift},
    };
});

}  // namespace
