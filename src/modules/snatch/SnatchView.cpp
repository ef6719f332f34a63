/*
 * Shows the treasures that can be raided for in two lists, with the chosen one and its fragments
 * on a card, and lets the player compound it or buy a truce. The choice and the data live in
 * SnatchModel; the window writes a tap there and draws what the model then returns. The
 * constructor opens the remembered list and asks the server, and the answer comes back as
 * UPDATE_PET_DEBRIS_DATA, which fills the lists through refresh. Compounding changes the model at
 * once, but the lists are drawn anew only when its effect has ended.
 */
#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/rules/Items.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PackageManager.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "modules/snatch/SnatchControl.h"
#include "modules/snatch/SnatchModule.h"
#include "modules/snatch/model/SnatchModel.h"
#include "modules/snatch/view/PetDebrisInfoView.h"
#include "modules/snatch/view/SnatchListView.h"
#include "protocol/game_model_const.h"
#include "protocol/services/item.h"
#include "publicUi/CountDown.h"
#include "publicUi/Tabs.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"
#include "utils/ListViewUtils.h"

namespace {

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::dianJiView;
using protocol::SnatchPetVo;

/// Where the player buys a truce.
class AvoidWarView : ViewPart {
public:
    AvoidWarView(stage::Widget& box, std::function<void()> changed) : ViewPart(box), changed_(std::move(changed))
    {
        onTap("btn_yuanbao", [this] { buy("btn_yuanbao", Const::SnatchPlayerVo_NO_FIGHT_CONSUME_TYPE_GOLD); });
        onTap("btn_daoju", [this] { buy("btn_daoju", Const::SnatchPlayerVo_NO_FIGHT_CONSUME_TYPE_PROPS); });
        onTap("btn_guanbi", [this] { widgets().setVisible(false); });
        listen(PackageManager::getInstance(), PackageManager::UPDATE_PROPS_PACKAGE, [this] { countSigns(); });
        setText("text_xiaoguo", fmt::format("每次免战{}小时，需要", rules::truceHours));
        setText("text_jiage", fmt::format("{}元宝", rules::trucePrice));
        countSigns();
    }

    void show() { widgets().setVisible(true); }

private:
    // Runs again at each change of the package, so the number follows what is bought or used while
    // the box is hidden, too.
    void countSigns() { setNumber("text_shuliang", PackageManager::getInstance().getPropsNum(rules::truceSign)); }

    // The answer carries the time that is left, not the time added. It has to reach the model
    // before changed_ runs, because showTruce reads it from there.
    void buy(std::string_view button, int payment)
    {
        askOnce(button, protocol::SnatchService::noFightRequest(payment), [this](std::int64_t left) {
            SnatchModel::getInstance().setAvoidWar(left);
            changed_();
            widgets().setVisible(false);
            ErrorMessageManager::showTip(fmt::format("恭喜成功增加{}小时免战时间", rules::truceHours));
        });
    }

    const std::function<void()> changed_;
};

/// The treasures of one kind, as small pictures below each other.
class PetList : ViewPart {
public:
    // Both lists get the same row as their template, and each reports the index of the chosen row,
    // counted from 0.
    PetList(stage::Widget& page, const std::shared_ptr<stage::Widget>& row, std::function<void(int)> choose)
        : ViewPart(page), list_(find<stage::ListView>("ListView_baowu"))
    {
        list_.setTemplate(row);
        list_.onChoose(std::move(choose));
    }

    // Builds all rows anew. A treasure that the cache does not know still gets a row, without a
    // picture, so that row numbers and indexes in the model stay the same. The mark of the chosen
    // row is set afterwards by choose.
    void setData(const SnatchModel::Pets& pets)
    {
        list_.removeAll();
        for (const SnatchPetVo& pet : pets) {
            stage::Widget& row = list_.append();
            if (const auto treasure = DataCache::getPetData(pet.petDataId))
                find<stage::Image>(row, "ic_tubiao").setPicture(ItemUtils::getItemSmallIcon(treasure->icon()));
            find(row, "ic_qiquan").setVisible(SnatchModel::isComplete(pet));
        }
    }

    void choose(int index)
    {
        // Goes through all rows, so the mark of the previous choice goes out in the same pass.
        for (int place = 0; place < list_.count(); ++place) find(*list_.row(place), "eff_xuanzhong").setVisible(place == index);
    }
    void bringIntoSight(int index)
    {
        // The first three rows need no scrolling. Further down the place is a share of 100: with
        // 10 rows, index 4 gives 5 * 100 / 10 = 50 and index 9 gives 100. An empty list never gets
        // to the division, since its index is 0.
        list_.jumpTo(index < 3 ? 0 : (index + 1) * 100 / list_.count());
        ListViewUtils::reveal(list_, index);
        ListViewUtils::align(list_);
    }

private:
    stage::ListView& list_;
};

class SnatchView : public Window {
public:
    /// Where a dot leads here, it opens with the treasure that is complete.
    explicit SnatchView(bool seekComplete)
        : Window("SnatchView", "DuoBao"),
          row_(stage::takeOut(find("Panel_baowu"))),
          mounts_(find("Panel_zuoqi"), row_, [this](int index) { choose(index); }),
          summons_(find("Panel_zhaohuanshou"), row_, [this](int index) { choose(index); }),
          card_(find("Panel_kapai")),
          truce_(find("Panel_mianzhan"), [this] { showTruce(); }),
          truceLeft_(find<stage::Text>(find("Panel_mianzhanshijian"), "text_shijian")),
          tabs_(layout(), {{"Panel_zuoqi", "btn_zuoqi"}, {"Panel_zhaohuanshou", "btn_zhaohuanshou"}}, [this](int tab) { openList(tab); }),
          seekComplete_(seekComplete)
    {
        // A raid that was under way before must not block those begun from here.
        SnatchControl::free();
        EffectManager::playIn(find("Panel_huoba"), "eff_huoba");
        // Stays off until choose finds a treasure with all its fragments.
        setUsable("btn_hecheng", false);
        showTruce();
        // Seeking comes before refresh, which draws whatever is chosen by then. The exchange lets
        // only the first answer move the choice; later ones leave the player where he is.
        listen(raids(), SnatchModel::UPDATE_PET_DEBRIS_DATA, [this] {
            showTruce();
            if (std::exchange(seekComplete_, false)) goToComplete();
            refresh();
        });
        // An answer that was lost with the line would leave the raids blocked, and the lists may
        // be out of date.
        listen(NetStateModel::RECONNECT_SUC_EVENT, [] {
            SnatchControl::free();
            SnatchControl::getPetDebrisData();
        });
        onTap("btn_mianzhan", [this] { truce_.show(); });
        onTap("btn_hecheng", [this] { compound(); });
        onTap("btn_guanbi", [this] {
            close();
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_close);
        });
        setHandler([this](stage::NodeEvent event) {
            if (event != stage::NodeEvent::EnteringFinished) return;
            GuideViewManager::getInstance().registWindow(Guide::windowId, *this);  // after the city, for which it may have waited
            GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_combind, find("btn_hecheng"));
            GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_close, find("btn_guanbi"));
            GuideController::reGuide();
        });
        // Lists count from 1 and tabs from 0, so SUMMON_TYPE, 2, is tab 1. As opened_ is still
        // false, openList keeps the remembered index here instead of going to the first row.
        tabs_.open(raids().getListType() - SnatchModule::MOUNT_TYPE);
        opened_ = true;
        // Asked last, when the listener for the answer is in place.
        SnatchControl::getPetDebrisData();
    }

private:
    static SnatchModel& raids() { return SnatchModel::getInstance(); }
    PetList& list() { return raids().getListType() == SnatchModule::MOUNT_TYPE ? mounts_ : summons_; }

    /// It begins where the player was last; after that each list begins at its first treasure.
    void openList(int tab)
    {
        // The type has to be set before choose, which looks up its treasure in the list that is
        // open.
        raids().setListType(SnatchModule::List(SnatchModule::MOUNT_TYPE + tab));
        if (opened_) choose(0);
    }

    // Leaves a choice that is already complete alone. Otherwise it takes the first complete
    // treasure, mounts before summons, and changes nothing if there is none.
    void goToComplete()
    {
        if (const auto pet = raids().getPet(); pet && SnatchModel::isComplete(*pet)) return;
        for (const auto list : {SnatchModule::MOUNT_TYPE, SnatchModule::SUMMON_TYPE}) {
            const SnatchModel::Pets& pets = raids().getDebrisData(list);
            const auto complete = std::ranges::find_if(pets, SnatchModel::isComplete);
            if (complete == pets.end()) continue;
            // The index comes after the tab, because openList sets it to 0. If the third summon is
            // the first complete one, tab 1 opens and then index 2 is chosen.
            tabs_.open(list - SnatchModule::MOUNT_TYPE);
            return raids().setListIndex(int(complete - pets.begin()));
        }
    }

    void refresh()
    {
        mounts_.setData(raids().getDebrisData(SnatchModule::MOUNT_TYPE));
        summons_.setData(raids().getDebrisData(SnatchModule::SUMMON_TYPE));
        // Each page has its own tab buttons, so the dot is set on the button that leads to the
        // other list. It is lit if at least one treasure there is complete.
        const auto lead = [this](std::string_view page, std::string_view tab, SnatchModule::List list) {
            find(find(find(page), tab), "icon_tishi").setVisible(std::ranges::any_of(raids().getDebrisData(list), SnatchModel::isComplete));
        };
        lead("Panel_zuoqi", "btn_zhaohuanshou", SnatchModule::SUMMON_TYPE);
        lead("Panel_zhaohuanshou", "btn_zuoqi", SnatchModule::MOUNT_TYPE);
        // getPet also corrects the index when the chosen treasure has moved or gone, so it has to
        // run before getListIndex is read.
        if (!raids().getPet()) return;
        choose(raids().getListIndex());
        list().bringIntoSight(raids().getListIndex());
    }

    // The index is read back from the model for the mark, since one beyond the end of the list
    // becomes 0 there. With an empty list neither the mark nor the card nor the button is touched.
    void choose(int index)
    {
        raids().setListIndex(index);
        const auto pet = raids().getPet();
        if (!pet) return;
        list().choose(raids().getListIndex());
        card_.setData(*pet);
        setUsable("btn_hecheng", SnatchModel::isComplete(*pet));
    }

    // Called at the start, after a purchase and after each answer, so the countdown always begins
    // again from what the model has left. The panel hides itself when the time runs out.
    void showTruce()
    {
        const std::int64_t left = raids().getAvoidWar();
        setVisibleOf("Panel_mianzhanshijian", left > 0);
        truceLeft_.start(left, [this] { setVisibleOf("Panel_mianzhanshijian", false); });
    }

    void compound()
    {
        // Set from the answer until the effect has ended, so a tap during the effect does not
        // compound a second time.
        if (compounding_) return;
        const auto pet = raids().getPet();
        if (!pet || !SnatchModel::isComplete(*pet)) return ErrorMessageManager::showError("材料不足不能合成");
        askBusy(protocol::ItemService::petCompoundRequest(pet->petDataId), [this](const protocol::PetCompoundVo& made) {
            // Takes the used fragments off the model's counts without asking the server again. The
            // treasure may leave the list here, while the card shows it until the effect is over.
            raids().updatePetGroup(made.itemId);
            compounding_ = true;
            playCompound(made.itemId);
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_combind);
            GuideController::reGuide();
        });
    }

    void playCompound(int petDataId)
    {
        // The name comes from the cache and not from the model, from which the treasure may be
        // gone by now. compounding_ is cleared here, which lets the button work again.
        const auto done = guarded([this, petDataId](stage::Figure&) {
            const auto treasure = DataCache::getPetData(petDataId);
            ErrorMessageManager::showTip("您成功合成：" + (treasure ? treasure->name() : ""));
            compounding_ = false;
            refresh();
        });
        const auto effect = EffectManager::playeArmatureOneTime(EffectManager::EFFECT_NAME_SNATCH_COMPOUND, true, done);
        effect->setPosition(find("ic_kapai").position());
        find("Panel_kapai").addChild(effect, 1);
    }

    /// The dot stays for what is still complete, and for what a raid has just completed.
    void onDispose() override
    {
        // Closing the window lifts the block on raids as well.
        SnatchControl::free();
        RedPointNotifyManager& dots = RedPointNotifyManager::getInstance();
        int complete = dots.isHideOrShow3(Const::RedPointNotify_ID_PET_DEBRIS).value;
        // Raises the value to at least 1 when a treasure is complete: 0 becomes 1 and 3 stays 3.
        // Without one it is written back as it was.
        if (std::ranges::any_of(raids().getDebrisData(SnatchModule::MOUNT_TYPE), SnatchModel::isComplete) ||
            std::ranges::any_of(raids().getDebrisData(SnatchModule::SUMMON_TYPE), SnatchModel::isComplete))
            complete = std::max(complete, 1);
        dots.changeNotifyValue(Const::RedPointNotify_ID_PET_DEBRIS, complete);
        GuideViewManager::getInstance().unRegistWindow(Guide::windowId);
    }

    // Has to stand before the two lists: members are initialised in the order of their
    // declaration, and both take this row as their template.
    const std::shared_ptr<stage::Widget> row_;
    PetList mounts_, summons_;
    PetDebrisInfoView card_;
    AvoidWarView truce_;
    CountDown truceLeft_;
    Tabs tabs_;
    bool opened_ = false, compounding_ = false, seekComplete_;
};

}  // namespace

void SnatchModule::openSnathcView(std::optional<List> list, bool targetsAgain)
{
    // Has to come before the window is made, whose constructor reads the type to choose its tab.
    if (list) SnatchModel::getInstance().setListType(*list);
    const bool dot = RedPointNotifyManager::getInstance().isHideOrShow3(Const::RedPointNotify_ID_PET_DEBRIS).shown;
    // A caller that names a list gets that list; the search for a complete treasure is only for a
    // dot without one.
    SceneManager::addUI(std::make_shared<SnatchView>(dot && !list));
    if (targetsAgain) SnatchListView::showAgain();
}
