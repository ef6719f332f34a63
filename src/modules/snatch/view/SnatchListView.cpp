/*
 * Lists the players who can be raided for one fragment and starts single or tenfold raids on them.
 * The targets come from the server through load or the refresh button, or from SnatchModel when
 * the last list is shown again. Before a raid the target and the fragment are stored in the model,
 * from which SnatchControl takes the fragment for its request. The result of a tenfold raid
 * appears in a box over the list, and the list closes once a fragment has been won.
 */
#include "modules/snatch/view/SnatchListView.h"

#include <algorithm>
#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/rules/Limits.h"
#include "manager/EffectManager.h"
#include "manager/Me.h"
#include "manager/PlayerManager.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "modules/snatch/SnatchControl.h"
#include "modules/snatch/model/SnatchModel.h"
#include "protocol/services/player.h"
#include "publicUi/AttainPropsWindow.h"
#include "publicUi/HeroRow.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

using Guide = GuideParamsData::qiangDuoListView;
using protocol::SnatchMultiResultVo;
using protocol::SnatchPlayerVo;

namespace {

// The third row, counted from 0: its raid button is the one that the guide points at.
constexpr int guidedRow = 2;

/// What ten raids have brought.
class SnathcnMultiTimesRequestView : ViewPart {
public:
    SnathcnMultiTimesRequestView(stage::Widget& box, std::function<void()> closeList)
        : ViewPart(box), list_(find<stage::ListView>("ListView_jieguo")), closeList_(std::move(closeList))
    {
        list_.setTemplate(stage::takeOut(find("Panel_jieguohang")));
    }

    void setData(const SnatchMultiResultVo& result)
    {
        widgets().setVisible(true);
        // Null when the raids brought no fragment. The texts, the picture and the closing of the
        // list all depend on this.
        const auto fragment = DataCache::getItemData(result.petDebrisDataId);
        setVisibleOf("txt_huode", fragment);
        setVisibleOf("txt_meiyou", !fragment);
        setVisibleOf("text_suipian", fragment);
        setVisibleOf("bg_suipian", fragment);
        if (fragment) {
            TextFieldUtils::setTextRarityOutline(find<stage::Text>("text_suipian"), fragment->rarity(), fragment->name());
            find<stage::Image>("bg_suipian").setPicture(ItemUtils::getTextBgIcon(fragment->rarity()));
        }
        // The number of raids stands in three places, both headings and the button, each with a
        // text of the same name. It can be less than ten, so it is taken from the rewards.
        for (const char* name : {"txt_huode", "txt_meiyou", "btn_lingqu"})
            find<stage::Text>(find(name), "text_cishu").setNumber(std::int64_t(result.rewards.size()));
        list(result.rewards);
        // Set anew for each result, with its own copy of the items. The list of targets closes
        // only after a fragment; otherwise the player can go on raiding.
        onTap("btn_lingqu", [this, items = result.dropItems, got = fragment != nullptr] {
            AttainPropsWindow::showWindow(items);
            widgets().setVisible(false);
            if (got) closeList_();
        });
        // The answer makes the window with the treasures below draw its counts anew.
        SnatchControl::getPetDebrisData();
    }

private:
    void list(const std::vector<std::vector<int>>& rewards)
    {
        list_.removeAll();
        for (const std::vector<int>& reward : rewards) {
            // A row needs three numbers, and a shorter reward is left out. Since the number in
            // front is the count of rows after appending, it starts at 1 and has no gaps.
            if (reward.size() < 3) continue;
            stage::Widget& row = list_.append();
            const auto write = [&](const char* text, const std::string& value) { find<stage::Text>(row, text).setText(value); };
            write("text_cishu", std::to_string(list_.count()));
            // A reward of 120, 30, 2 reads "+120", "+30" and "-2": the third is what the raid has
            // cost.
            write("text_yinliang", fmt::format("+{}", reward[0]));
            write("text_jingyan", fmt::format("+{}", reward[1]));
            write("text_huoli", fmt::format("-{}", reward[2]));
        }
        list_.jumpToStart();
    }

    stage::ListView& list_;
    const std::function<void()> closeList_;
};

class TargetList : public Window {
public:
    explicit TargetList(int fragmentId)
        : Window("SnatchListView", "QiangDuo"),
          fragmentId_(fragmentId),
          list_(find<stage::ListView>("ListView_mubiao")),
          result_(find("Panel_jieguo"), [this] { close(); })
    {
        list_.setTemplate(stage::takeOut(find("Panel_mubiao")));
        // While the guide is active the list cannot be dragged, so the row it points at stays in
        // its place.
        list_.onReached([this] { list_.setDraggable(!GuideMaskLayer::getInstance().guiding()); });
        EffectManager::playIn(find("Panel_yinghuo"), "eff_yinghuo");
        setNumber("text_xiaohao", rules::duelEnergy);
        // Pads the hour to two digits: 9 becomes "09:00".
        setText("text_shijian02", fmt::format("{:02}:00", rules::safeUntil));
        showEnergy();
        listen(PlayerManager::getInstance(), PlayerManager::PLAYER_ENERGY_UPDATE, [this] { showEnergy(); });
        listen(SnatchModel::SNATCH_SUCCESS, [this] { close(); });
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { close(); });
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        onTap("btn_shuaxin", [this] {
            // No new targets while a raid is under way, so the rows do not change beneath it.
            if (!SnatchControl::underWay()) askOnce("btn_shuaxin", request(), [this](const std::vector<SnatchPlayerVo>& targets) { found(targets); });
        });
        closeOn("btn_guanbi");
    }

    // done runs after the rows are filled; the caller uses it to close the window from which the
    // list was opened.
    void load(std::function<void()> done)
    {
        ask(request(), [this, done = std::move(done)](const std::vector<SnatchPlayerVo>& targets) {
            found(targets);
            done();
        });
    }

    void setData(const std::vector<SnatchPlayerVo>& targets)
    {
        list_.removeAll();
        for (const SnatchPlayerVo& target : targets) fill(list_.append(), target);
        list_.jumpToStart();
        showEnergy();
        // There is no such row when fewer than three targets came, and then nothing is registered.
        if (stage::Widget* row = list_.row(guidedRow))
            GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_qiangduo, find(*row, "btn_qiangduo"));
        after(0.01, GuideController::reGuide);
    }

private:
    protocol::Request<std::vector<SnatchPlayerVo>> request() const { return protocol::SnatchService::refreshTargetsRequest(fragmentId_); }

    /// The best chance first.
    void found(std::vector<SnatchPlayerVo> targets)
    {
        // Types 1, 3, 2, 3 become 3, 3, 2, 1. The sort is stable, so targets with equal chances
        // keep the order in which the server sent them.
        std::ranges::stable_sort(targets, std::greater(), &SnatchPlayerVo::rateType);
        // Stored after sorting and together with the fragment, so that showAgain can show the same
        // list without a request.
        SnatchModel::getInstance().setTargets({fragmentId_, targets});
        setData(targets);
    }

    void showEnergy()
    {
        const protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
        setText("text_huoli", fmt::format("{}/{}", player.energy, player.energyLimit));
    }

    void fill(stage::Widget& row, const SnatchPlayerVo& target)
    {
        find<stage::Text>(row, "text_dengji").setNumber(target.level);
        find<stage::Text>(row, "text_mingcheng").setText(target.name);
        const SnatchModel::Rate rate = SnatchModel::getSnatchRate(target.rateType);
        TextFieldUtils::setSnatchTextRarityOutline(find<stage::Text>(row, "text_gailv"), target.rateType, rate.text);
        find<stage::Image>(row, "bg_gailv").setPicture(rate.ground);
        HeroRow::show(row, target.heroDataIds, target.vipLevel);

        stage::Widget& ten = find(row, "btn_shilian");
        const bool experienced = me::level() >= rules::manyRaidsLevel;
        // Ten raids at once are offered only against robots. Below the required level the button
        // is visible but unusable, with the level written on it.
        ten.setVisible(target.robot);
        find<stage::Panel>(row, "Panel_anniu").setLine(stage::Panel::Line::Row);
        setUsable(ten, experienced);
        find(ten, "bg_kaifang").setVisible(!experienced);
        find<stage::Text>(ten, "text_kaifang").setText(fmt::format("{}级开", rules::manyRaidsLevel));
        // Copies the target, since the list that the reference points into may be gone by the time
        // of the tap.
        ten.onTap([this, target] {
            // Has to come before the request, which reads the fragment from the model; otherwise
            // it would ask for the one of an earlier raid.
            SnatchModel::getInstance().setSnatchPlayer(target, fragmentId_);
            SnatchControl::snatchMultiTimesRequest(target, guarded([this](const SnatchMultiResultVo& result) { result_.setData(result); }));
        });
        find(row, "btn_qiangduo").onTouch([&ten](stage::Widget&, stage::Phase phase, const stage::Touch&) {
            ten.setTouchable(phase == stage::Phase::Ended || phase == stage::Phase::Cancelled);  // not both with two fingers
        });
        find(row, "btn_qiangduo").onTap([this, target] {
            SnatchModel::getInstance().setSnatchPlayer(target, fragmentId_);
            // A raid from here is never a repeated one, so this runs only when a fragment was won
            // without a fight. After a miss the list stays open.
            SnatchControl::snatchRequest(target, guarded([this](bool) { close(); }));
        });
    }

    void onDispose() override { GuideViewManager::getInstance().unRegistWindow(Guide::windowId); }

    const int fragmentId_;
    stage::ListView& list_;
    SnathcnMultiTimesRequestView result_;
};

}  // namespace

void SnatchListView::show(int fragmentId, std::function<void()> found)
{
    const auto list = std::make_shared<TargetList>(fragmentId);
    // The window is added before its targets are asked for, so it is empty until the answer comes.
    SceneManager::addUI(list);
    list->load(std::move(found));
}

void SnatchListView::showAgain()
{
    const auto& last = SnatchModel::getInstance().getTargets();
    // Nothing opens if no list of targets has been stored since the model was last cleared.
    if (!last) return;
    const auto list = std::make_shared<TargetList>(last->fragment);
    // Calls setData and not found, as the stored targets are already sorted. They are those of the
    // last answer, not fresh ones.
    list->setData(last->players);
    SceneManager::addUI(list);
}
