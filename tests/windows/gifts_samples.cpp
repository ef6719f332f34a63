#include "modules/gift/AwardCenterView.h"
#include "modules/gift/GiftModule.h"
#include "samples.h"

namespace {

const Samples gifts([] {
    return std::vector<Sample>{
        {"LevelGiftView", "", GiftModule::openLevelGift},
        {"OpenSeiverView", "", GiftModule::OpenSeiverView},
        {"RegistrationView", "", GiftModule::openRegistration},
        {"AwardCenterView", "", AwardCenterView::open},
    };
});

}  // namespace
