/*
 * Shows the sign-in gifts, one row for each day, with the due day brought into view. Each Day
 * derives its button and mark from the shared gift record, whose signInTimes names the day that is
 * due. The record must be there before the window is built, because both constructors read it.
 * When the data is outdated, the record is fetched again and only the states of the rows are
 * renewed.
 */
#include "modules/gift/RegistrationView.h"

#include <fmt/format.h>

#include "game/data/ActivityTables.h"
#include "game/rules/Rules.h"
#include "manager/GiftBagManager.h"
#include "protocol/game_model_const.h"
#include "publicUi/Rewards.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "utils/ListViewUtils.h"
#include "utils/TextFieldUtils.h"

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::signUpView;

class RegistrationView::Day : public ViewPart {
public:
    Day(stage::Widget& row, const SignInData& day) : ViewPart(row), day_(day.id)
    {
        TextFieldUtils::setTextRarityOutline(find<stage::Text>("Text_DengJi"), Const::ItemData_RARITY_PURPLE, fmt::format("第{}天", day.id));
        Rewards::fillRow(find("Panel_TuBiao"), rules::giftContents(day.giftBagId), 4);
        onTap("Btn_LingQu", [this] {
            GiftBagManager::getInstance().registrationRequest(guarded([this] { signedIn(); }));
            // The guide hears of the tap at once, without waiting for the server's answer.
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_getGift1);
        });
        // Only the due day becomes the guide's target. Its mark stands in for the button, as in
        // the level gifts.
        if (day.id == GiftBagManager::getInstance().getGiftVo()->signInTimes)
            GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_getGift1, find("Txt_YiLingQu"));
        updateBtnState();
    }

    void updateBtnState()
    {
        const auto gifts = GiftBagManager::getInstance().getGiftVo();
        const bool due = gifts->signInTimes == day_;
        // With signInTimes at 3, day 2 counts as claimed, day 3 depends on the status, and day 4
        // is still to come. Day 4 therefore shows its button, but it cannot be used.
        const bool got = due ? gifts->signInStatus == Const::PlayerGiftBagVo_ALREADY_SIGNIN : day_ < gifts->signInTimes;
        setVisibleOf("Txt_YiLingQu", got);
        setVisibleOf("Btn_LingQu", !got);
        setUsable("Btn_LingQu", due);
    }

private:
    void signedIn()
    {
        const auto gifts = GiftBagManager::getInstance().getGiftVo();
        ++gifts->signInTimes, ++gifts->signInStatus;
        updateBtnState();
    }

    const int day_;
};

RegistrationView::RegistrationView() : Window("RegistrationView", "QianDao")
{
    // Registered before the rows are made, since the due one registers its mark under this
    // window's id.
    GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
    GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_close, find("Btn_GuanBi"));
    onTap("Btn_GuanBi", [this] {
        close();
        GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_close);
    });

    auto& list = find<stage::ListView>("ListView_LieBiao");
    list.setTemplate(stage::takeOut(find("Panel_LingQu")));
    // Looked up again each time the list reports, so that dragging comes back when the guide has
    // ended.
    list.onReached([&list] { list.setDraggable(!GuideMaskLayer::getInstance().guiding()); });
    for (const SignInData& day : GiftBagManager::getRegistrationDataList()) days_.push_back(std::make_shared<Day>(list.append(), day));
    const int due = GiftBagManager::getInstance().getGiftVo()->signInTimes;
    // The jump takes a percentage: day 3 of 7 gives about 43. Day 1 needs none. reveal then takes
    // the row's index, which is one less than the day.
    if (due > 1) list.jumpTo(100.0 * due / list.count());
    ListViewUtils::reveal(list, due - 1);
    after(0.1, GuideController::reGuide);

    whenOutdated([this] {
        // The rows themselves come from fixed tables, so they stay and only their states are set
        // anew.
        GiftBagManager::getInstance().getGiftBagVo(guarded([this](const auto&) {
            for (const auto& day : days_) day->updateBtnState();
        }));
    });
}
