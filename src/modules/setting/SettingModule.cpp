#include "modules/setting/SettingModule.h"

#include "manager/PlayerManager.h"
#include "modules/login/AccountService.h"
#include "modules/login/LoginFactory.h"
#include "modules/login/model/LoginModel.h"
#include "modules/setting/NoticeView.h"
#include "protocol/services/player.h"
#include "scenes/SceneManager.h"

namespace {

struct News {
    std::vector<Notice> infos;
};
BOOST_DESCRIBE_STRUCT(News, (), (infos))

/// The makers may have different news for each server and channel.
stage::Fields whoAsks()
{
    if (const auto player = PlayerManager::getInstance().getPlayerInfo())
        return {{"serverId", std::to_string(player->serverId)}, {"comefrom", player->comeFrom}};
    const int serverId = LoginFactory::getLoginModel().getCurrentServerData().id;
    return serverId ? stage::Fields{{"serverId", std::to_string(serverId)}} : stage::Fields{};
}

}  // namespace

void SettingModule::openNoticeView()
{
    const auto opened = std::make_shared<NoticeView>(std::vector<Notice>{});
    SceneManager::addUI(opened);
    const stage::Weak<NoticeView> board(opened);
    AccountService::get<News>(
        "/ssoc/notice/list", whoAsks(),
        [board](const News& news) {
            if (const auto open = board.lock()) open->updateNotice(news.infos);
        },
        [board](const std::string& message) {
            if (const auto open = board.lock()) open->close();
            AccountService::showFailure(message);
        });
}

void SettingModule::openNoticeView(const std::vector<Notice>& notices) { SceneManager::addUI(std::make_shared<NoticeView>(notices)); }
