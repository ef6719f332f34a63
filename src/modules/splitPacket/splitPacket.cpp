#include "modules/splitPacket/splitPacket.h"

#include <cmath>
#include <fmt/format.h>

#include "client.h"
#include "conf.h"
#include "game/base/GameScreen.h"
#include "game/data/ActivityTables.h"
#include "game/data/ItemData.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "protocol/services/player.h"
#include "publicUi/CommonHintWindow.h"
#include "scenes/MainScene.h"
#include "scenes/View.h"
#include "stage/devices.h"
#include "stage/log.h"
#include "stage/update/update_manager.h"
#include "utils/DisplayObjectUtils.h"
#include "utils/ItemUtils.h"

namespace {

using Rewards = std::vector<protocol::DropItemVo>;

/// Each chest lights up at its percentage.
constexpr std::pair<int, const char*> chests[] = {
    {15, "Btn_BaoXiang01"}, {30, "Btn_BaoXiang01a"}, {45, "Btn_BaoXiang01b"}, {65, "Btn_BaoXiang02"}, {85, "Btn_BaoXiang03"}};

class SplitPacketWindow : public View {
public:
    SplitPacketWindow() : View("splitPacket", "FenBao")
    {
        setVisibleOf("veil", true);  // it is no window of SceneManager, which darkens the view for those
        setText("Text_MiaoShu", "恭喜您获得隐藏任务！！！海量元宝和极品紫将——李逵等你拿哦！");
        updateProgress(0);
        for (const auto& [percent, chest] : chests) DisplayObjectUtils::setDisplayGray(&find(chest), chest);
        onTap("Btn_KaiShi", [this] {
            setVisibleOf("Btn_KaiShi", false);
            every(15, [this] { showStory(); });
            beginDownLoad();
        });
        onTap("Btn_LingQu", [this] { dispose(); });
        PlayerHeroManager& heroes = PlayerHeroManager::getInstance();
        listen(heroes, PlayerHeroManager::HERO_LIST_UPDATE, [this, &heroes] {
            if (awaitsGift_ && heroes.getUseSize() < heroes.getHeroPackMaxSize()) getGift();
        });
    }

private:
    void showStory()
    {
        const auto& tips = DataCache::getDataList<DownloadTextData>();
        if (!tips.empty()) setText("Text_MiaoShu", tips[std::size_t(stage::App::get().random(0, int(tips.size()) - 1))].tip);
    }

    void updateProgress(double percent)
    {
        const int whole = int(std::ceil(percent));
        find<stage::ProgressBar>("Pb_Loading").setPercent(percent);
        setText("Text_JiaZai", whole < 100 ? fmt::format("{}%", whole) : "正在解压文件...");
        for (const auto& [mark, chest] : chests)
            if (whole >= mark) DisplayObjectUtils::cancelDisplayGray(&find(chest), chest);
    }

    void beginDownLoad()
    {
        store(false, true);
        stage::App& app = stage::App::get();
        manager_.emplace(app.files(), *app.devices().http, app.queue(), "packet/packetProject.manifest", true);
        manager_->setListener([this](const stage::UpdateEvent& event) { hear(event); });
        manager_->start();
    }

    void hear(const stage::UpdateEvent& event)
    {
        using enum stage::UpdateCode;
        switch (event.code) {
        case UPDATE_PROGRESSION:
            if (event.assetId != event.VERSION_ID && event.assetId != event.MANIFEST_ID) updateProgress(event.percent);
            return;
        case ALREADY_UP_TO_DATE:
        case UPDATE_FINISHED:
            store(true, false);
            Client::setUpdateSplitPacket();
            return getGift();
        case ERROR_NO_LOCAL_MANIFEST:
        case ERROR_DOWNLOAD_MANIFEST:
        case ERROR_PARSE_MANIFEST:
        case ERROR_UPDATING: return askForRetry(event);
        case NEW_VERSION_FOUND:
        case ASSET_UPDATED: return;
        }
    }

    void askForRetry(const stage::UpdateEvent& event)
    {
        stage::log(fmt::format("second pack: error {}", int(event.code)));
        store(false, false);
        CommonHintWindow::showWindow(guarded([this] { beginDownLoad(); }), guarded([this] { dispose(); }),
            event.lacksSpace ? "存储空间不足，请清理后重试" : "下载更新包失败，请重试");
    }

    static void store(bool done, bool underWay)
    {
        stage::Preferences& preferences = *stage::App::get().devices().preferences;
        preferences.setFlag("DOWNLOAD_SPILT_PACKET", done);
        preferences.setFlag("DOWNLOADING_SPILT_PACKET", underWay);
        preferences.flush();
    }

    void getGift()
    {
        const auto player = PlayerManager::getInstance().getPlayerInfo();
        if (!player || player->downloadGift) return dispose();
        awaitsGift_ = false;
        ask(
            protocol::PlayerService::downloadFinishRequest(), [this](const Rewards& rewards) { showReward(rewards); },
            [this](const protocol::AppException* error) {
                if (!error) return keepGift();
                ErrorMessageManager::showError("下载更新包出错了！");
                dispose();
            });
    }

    /// The line was lost, or the pack of heroes is full. The player plays on until he is back, or has made room.
    void keepGift()
    {
        awaitsGift_ = true;
        setVisible(false);
    }

    void showReward(const Rewards& rewards)
    {
        setVisible(true);
        constexpr const char* places[][2] = {{"Icon_YuanBao", "Text_YuanBao"}, {"Item_124", "Text_124"}};
        for (std::size_t i = 0; i < std::min(rewards.size(), std::size(places)); ++i) {
            const auto item = DataCache::getItemData(rewards[i].itemDataId);
            if (item) find<stage::Image>(places[i][0]).setPicture(ItemUtils::getItemSmallIcon(item->icon()));
            setText(places[i][1], fmt::format("x {}", rewards[i].count));
        }
        setVisibleOf("Panel_LingQu", true);
    }

    std::optional<stage::UpdateManager> manager_;
    bool awaitsGift_ = false;
};

}  // namespace

void splitPacket::offer()
{
    static stage::Weak<SplitPacketWindow> one;
    if (one || Client::hasUpdateSplitPacket() || !conf::isShowPatchView() || conf::getCurrent().split != 0) return;
    const auto window = std::make_shared<SplitPacketWindow>();
    window->setPosition(GameScreen::centre());
    MainScene::getSysMsgLayer().addChild(window);
    one = window;
}
