#include "modules/gift/GiftModule.h"

#include "stage/log.h"

void GiftModule::openRegistration() { stage::log("RegistrationView"); }
void GiftModule::openLevelGift() { stage::log("LevelGiftView"); }
void GiftModule::OpenSeiverView() { stage::log("OpenSeiverView"); }

void GiftModule::OpenOnlineView(stage::Widget& panel) { panel.setVisible(false); }
void GiftModule::setAwardIcon(stage::Widget& panel) { panel.setVisible(false); }
void GiftModule::updateAwardIcon(bool waiting) { stage::log(waiting ? "GiftModule: an award waits" : "GiftModule: no award waits"); }
