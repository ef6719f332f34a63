#include "modules/gift/GiftModule.h"

#include "manager/GiftBagManager.h"
#include "modules/gift/LevelGiftView.h"
#include "scenes/BusyScene.h"
#include "scenes/SceneManager.h"
#include "stage/log.h"

namespace {

/// With what the server says now.
template <class GiftView> void open()
{
    GiftBagManager::getInstance().getGiftBagVo(
        [busy = BusyScene::hold()](const GiftBagManager::GiftPtr&) { SceneManager::addUI(std::make_shared<GiftView>()); });
}

}  // namespace

void GiftModule::openRegistration() { stage::log("RegistrationView"); }
void GiftModule::openLevelGift() { open<LevelGiftView>(); }
void GiftModule::OpenSeiverView() { stage::log("OpenSeiverView"); }

void GiftModule::OpenOnlineView(stage::Widget& panel) { panel.setVisible(false); }
void GiftModule::setAwardIcon(stage::Widget& panel) { panel.setVisible(false); }
void GiftModule::updateAwardIcon(bool waiting) { stage::log(waiting ? "GiftModule: an award waits" : "GiftModule: no award waits"); }
