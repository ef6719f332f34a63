#include "client.h"

#include "conf.h"
#include "game/base/GameScreen.h"
#include "game/data/DataCache.h"
#include "game/sdk/MySDK.h"
#include "manager/FightEntryManager.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "modules/buyVip/Payments.h"
#include "modules/login/LoginFactory.h"
#include "modules/mainCity/mainCityFactory.h"
#include "modules/patchUpdate/patchView.h"
#include "modules/reconnect/ReconnectModule.h"
#include "modules/test/NewTest.h"
#include "protocol/services/player.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/BusyScene.h"
#include "scenes/MainScene.h"
#include "scenes/SceneManager.h"
#include "stage/app.h"
#include "stage/devices.h"
#include "stage/files/files.h"
#include "stage/log.h"
#include "stage/trace.h"
#include "utils/CommonUtils.h"
#include "utils/DelayCall.h"

namespace {

struct Run : Singleton<Run> {
    bool splitPacket = stage::App::get().devices().preferences->getFlag("DOWNLOAD_SPILT_PACKET");
    int logins = 0;
    bool showNotice = false;
};

void reportError(const std::string& text)
{
    const std::string line(40, '-');
    stage::log(line);
    stage::log("SCRIPT ERROR: " + text);
    const std::string trace = conf::G_USESDK() ? " " : stage::traceOfError();
    if (!conf::G_USESDK()) stage::log(trace);
    stage::log(line);
    if (conf::isTest()) SceneManager::addUI(std::make_shared<NewTest>(text + "\n" + trace));
}

/// Without heroes there is no game: the player may sign in again.
void refuseEntry() { ReconnectModule::getInstance().openLoginUI(); }

/// The hero list has come.
void enterGame()
{
    if (!PlayerManager::getInstance().getPlayerInfo()) return refuseEntry();
    GuiderManager::forceRest();
    GuiderManager::getInstance();
    if (PlayerManager::getInstance().getPlayerInfo()->newbie) return FightEntryManager::getInstance().requestScriptFight(1);
    Client::setShowGmaeNotice(true);
    mainCityFactory::getMainViewController().showView();
}

/// The resource update where this build has one, otherwise the login.
void showFirstView()
{
    const int split = conf::getCurrent().split;
    if (conf::isShowPatchView() && (split == 1 || (split == 0 && Client::hasUpdateSplitPacket()))) patchView::init();
    else LoginFactory::showLoginView();
}

}  // namespace

void Client::openTables()
{
    DataCache::setSource([](const std::string& name) { return stage::App::get().files().read("tables/" + name + ".tsv"); });
    DataCache::setLog([](const std::string& line) { stage::log(line); });
}

void Client::prepare()
{
    stage::App& app = stage::App::get();
    stage::setErrorHandler(reportError);
    stage::traceErrors(!conf::G_USESDK());
    openTables();
    app.showFigures(conf::isTest());
    GameScreen::init(app.designSize());
    if (conf::usesStore()) Payments::getInstance();  // receipts may come at any time
    app.start(std::make_shared<MainScene>());
}

void Client::start()
{
    prepare();
    DelayCall::delay(CommonUtils::logMemory, 5, true);
    if (!conf::G_USESDK()) return showFirstView();
    MySDK::getInstance().initSDK();
    DelayCall::delay(showFirstView, 1);
}

void Client::loginComplete()
{
    BusyScene::show();  // until the first loading screen stands
    const bool again = loginNumber() > 0;
    PlayerAdventureManager::getInstance();
    PlayerHeroManager::getInstance().init(enterGame, refuseEntry);
    if (again) {
        PackageManager::getInstance().reload();
        PlayerAdventureManager::reset();
        PlayerAdventureManager::getInstance();
    }
    PackageManager::getInstance();
    ++Run::getInstance().logins;
}

int Client::loginNumber() { return Run::getInstance().logins; }
bool Client::hasUpdateSplitPacket() { return Run::getInstance().splitPacket; }
void Client::setUpdateSplitPacket() { Run::getInstance().splitPacket = true; }
bool Client::isShowGmaeNotice() { return Run::getInstance().showNotice; }
void Client::setShowGmaeNotice(bool show) { Run::getInstance().showNotice = show; }
