/*
 * Opens the gift windows and looks after the gift widgets of the main city. A window is built only
 * when the gift record has been answered, because the constructors read it. The award icon is
 * remembered weakly, so updates do nothing once the city has gone.
 */
#include "modules/gift/GiftModule.h"

#include "manager/GiftBagManager.h"
#include "modules/gift/LevelGiftView.h"
#include "modules/gift/OpenSeiverView.h"
#include "modules/gift/RegistrationView.h"
#include "modules/gift/cityGifts.h"
#include "scenes/BusyScene.h"
#include "scenes/SceneManager.h"

namespace {

stage::Weak<AwardCenterIcon> awardIcon;  // the city's

/// With what the server says now.
template <class GiftView> void open()
{
    // The callback holds the busy sign, which therefore lasts as long as the callback does.
    GiftBagManager::getInstance().getGiftBagVo(
        [busy = BusyScene::hold()](const GiftBagManager::GiftPtr&) { SceneManager::addUI(std::make_shared<GiftView>()); });
}

}  // namespace

void GiftModule::openRegistration() { open<RegistrationView>(); }
void GiftModule::openLevelGift() { open<LevelGiftView>(); }
// The leading :: picks the window class, since this method has the same name.
void GiftModule::OpenSeiverView() { open<::OpenSeiverView>(); }

void GiftModule::OpenOnlineView(stage::Widget& panel) { panel.addChild(std::make_shared<OnlineView>(panel)); }
void GiftModule::setAwardIcon(stage::Widget& panel) { awardIcon = panel.addChild(std::make_shared<AwardCenterIcon>(panel)); }

void GiftModule::updateAwardIcon(bool waiting)
{
    if (const auto icon = awardIcon.lock()) icon->updateIcon(waiting);
}

void GiftModule::checkAwards()
{
    if (const auto icon = awardIcon.lock()) icon->check();
}
