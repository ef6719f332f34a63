#include <fmt/format.h>

#include "game/rules/Limits.h"
#include "modules/friends/FriendsModule.h"
#include "publicUi/CentralErrorWindows.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

class FriendFull : public Window {
public:
    FriendFull() : Window("FriendFullTipWindow", "HaoYouMan")
    {
        setText("txt_haoyoumantishi", fmt::format("您的好友已经达到{}人上限，建议您去“我的好友”里整理一下！", rules::mostFriends));
        closeOn("btn_guanbi");
        onTap("btn_qianwanghaoyouliebiao ", [this] {
            close();
            FriendsModule::openFriendsView();
        });
    }
};

}  // namespace

void FriendFullTipWindow::showWindow()
{
    SceneManager::removeAllUI();
    SceneManager::addUI(std::make_shared<FriendFull>());
}
