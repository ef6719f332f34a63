#include "modules/patchUpdate/patchUpdate.h"

#include <cmath>

#include "game/base/GameSystem.h"
#include "game/sdk/AndroidSdk.h"
#include "game/sdk/IOSSdk.h"
#include "publicUi/CommonHintWindow.h"
#include "scenes/LoadingScene.h"
#include "stage/app.h"
#include "stage/devices.h"
#include "stage/update/installed.h"
#include "utils/DelayCall.h"

void patchUpdate::start(std::function<void()> updateCallback)
{
    updateCallback_ = std::move(updateCallback);
    LoadingSceneFactory::show([this] {
        stage::pauseTrials(stage::App::get().files());
        update();
    });
}

void patchUpdate::update()
{
    stage::App& app = stage::App::get();
    manager_.emplace(app.files(), *app.devices().http, app.queue(), "patch/project.manifest", false);
    manager_->setListener([this](const stage::UpdateEvent& event) { hear(event); });
    manager_->start();
}

void patchUpdate::hear(const stage::UpdateEvent& event)
{
    using enum stage::UpdateCode;
    switch (event.code) {
    case UPDATE_PROGRESSION: return showProgress(event);
    case ERROR_DOWNLOAD_MANIFEST:
    case ERROR_PARSE_MANIFEST: LoadingScene::setTipString("检查资源出错..."); return askForRetry("检查资源失败，请重试");
    case ERROR_UPDATING: return askForRetry(event.lacksSpace ? "存储空间不足，请清理后重试" : "检查资源失败，请重试");
    case ERROR_NO_LOCAL_MANIFEST:
    case ALREADY_UP_TO_DATE: hadPacket_ = false; return end();
    case UPDATE_FINISHED: return end();
    case NEW_VERSION_FOUND:
    case ASSET_UPDATED: return;
    }
}

void patchUpdate::showProgress(const stage::UpdateEvent& event)
{
    if (event.assetId == event.VERSION_ID || event.assetId == event.MANIFEST_ID) return LoadingScene::setTipString("正在检查资源...");
    hadPacket_ = true;
    LoadingScene::setTipString("正在检查资源，请耐心等候...");
    LoadingSceneFactory::progress(std::ceil(event.percent));
}

void patchUpdate::askForRetry(const std::string& reason)
{
    CommonHintWindow::showWindow([this] { update(); }, {}, reason);
}

void patchUpdate::end()
{
    if (!hadPacket_) {
        LoadingScene::setTipString("检查资源完成，正在进入游戏...");
        const auto goOn = [this] {
            stage::resumeTrials(stage::App::get().files());
            updateCallback_();
        };
        DelayCall::delay(goOn, 0.5);
        return;
    }
    LoadingScene::setTipString("正在解压资源......");
    DelayCall::delay(
        [] {
            LoadingScene::setTipString("解压资源完成......");
            CommonHintWindow::showNotice("检查资源完成，需要重新启动才能进行游戏！", [] {
                if (GameSystem::isAndroid()) AndroidSdk::callHost("restartGame");
                else IOSSdk::getInstance().closeGame();
            });
        },
        3);
}
