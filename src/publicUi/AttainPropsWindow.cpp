#include "publicUi/AttainPropsWindow.h"

#include "libs/Array.h"
#include "modules/dailyTask/DailyTaskModel.h"
#include "modules/playerUpdate/PlayerLevelUpgradeManager.h"
#include "publicUi/Rewards.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/DelayCall.h"
#include "utils/SpareRoom.h"

using protocol::DropItemVo;

namespace {

constexpr const char* titles[] = {"huodejiangli", "lianhuahuode", "chongshengfanhuan", "zaixianlibao", "qiandaojiangli", "kaifulibao", "dengjilibao",
    "huodejiangli", "meirirenwu1"};

class RewardList : public Window {
public:
    RewardList(const std::vector<DropItemVo>& rewards, AttainPropsWindow::Title title, std::function<void()> confirm, AttainPropsWindow::State state)
        : Window("AttainPropsWindow", "ZaiXianLiBao")
    {
        find<stage::Image>("Txt_ZaiXianLiBao").setPicture(std::string("images/NewUi/Text/text_b") + titles[title] + ".png");
        list(rewards);
        showState(state);
        if (title == AttainPropsWindow::TITLE_TYPE_DAILYTASK)
            listen(DailyTaskModel::getInstance(), DailyTaskModel::NOTIFY_GET_DAILYTASK_AWARD_DONE,
                [this] { showState(AttainPropsWindow::AWARD_STATE_GOT); });
        enterGuide(title);
        onTap("Btn_QueDing", [this, title, confirm = std::move(confirm)] {
            if (confirm) confirm();
            if (windowId_) GuideMaskLayer::getInstance().guideClickSucces(windowId_, confirmWidget);
            if (title != AttainPropsWindow::TITLE_TYPE_DAILYTASK) close();
        });
        closeOn("Btn_GuanBi");
    }

private:
    void list(const Rewards::Items& rewards)
    {
        auto& list = find<stage::ListView>("ListView_LieBiao");
        list.setTemplate(takeOut(find("Panel_LieBiao")));
        constexpr int inRow = 4;
        for (const Rewards::Items& items : Array::toArray(rewards, inRow)) Rewards::fillRow(list.append(), items, inRow);
        if (stage::Widget* only = list.row(0); only && list.count() == 1)  // in the middle
            only->setSize({only->size().width * double(rewards.size()) / inRow, only->size().height});
        giveUpRoom(layout(), list);
    }

    void showState(AttainPropsWindow::State state)
    {
        if (state == AttainPropsWindow::AWARD_STATE_NONE) return;
        const bool got = state == AttainPropsWindow::AWARD_STATE_GOT;
        find<stage::Image>("Txt_QueDing").setPicture(got ? "images/NewUi/Text/text_ayilingqu.png" : "images/NewUi/Text/text_alingqu.png");
        setVisibleOf("Image_30", got);
        setUsable("Btn_QueDing", state == AttainPropsWindow::AWARD_STATE_CANGET);
    }

    void enterGuide(AttainPropsWindow::Title title)
    {
        const bool level = title == AttainPropsWindow::TITLE_TYPE_LEVEL;
        if (!level && title != AttainPropsWindow::TITLE_TYPE_REGISTRATION) return;
        windowId_ = level ? GuideParamsData::getLevelGiftView::windowId : GuideParamsData::rewardConfirm::windowId;
        GuideViewManager::getInstance().registWindow(*windowId_, *this);
        GuideViewManager::getInstance().registWidget(*windowId_, confirmWidget, find("Btn_QueDing"));
        after(0.01, GuideController::reGuide);
    }
    void onDispose() override
    {
        PlayerLevelUpgradeManager::checkUpgradeView();
        DelayCall::delay([] { GuiderManager::getInstance().checkActive(), GuideController::reGuide(); }, 0.02);
    }

    static constexpr int confirmWidget = GuideParamsData::rewardConfirm::widget_confirm;
    std::optional<int> windowId_;
};

}  // namespace

void AttainPropsWindow::showWindow(const std::vector<DropItemVo>& rewards, Title title, std::function<void()> confirm, State state)
{
    SceneManager::addUI(std::make_shared<RewardList>(rewards, title, std::move(confirm), state));
}
