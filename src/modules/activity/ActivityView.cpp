#include "game/rules/Errors.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/GiftBagManager.h"
#include "manager/ModuleOpenManager.h"
#include "manager/PlayerManager.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/activity/ActivityModule.h"
#include "modules/activity/ActivityPages.h"
#include "modules/activity/model/ActivityModel.h"
#include "protocol/game_model_const.h"
#include "publicUi/GetHeroWindow.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/BusyScene.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"
#include "utils/ListViewUtils.h"

namespace {

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::shengMiShopView;

/// One offer in the list at the left.
class ActivityIconItem : ViewPart {
public:
    ActivityIconItem(stage::Widget& row, const ActivityEntry& offer)
        : ViewPart(row), entry(offer), dot_(row.addChild(std::make_shared<stage::Image>(ItemUtils::getRenPointIcon())))
    {
        dot_->setName("icon_tishi");
        dot_->setPosition(row.size().width - dot_->size().width / 2, row.size().height - dot_->size().height / 2);
        setSelectState(false);
        auto& icon = find<stage::Image>("bg_dikuang01");
        icon.setPicture(entry.getActivityIcon());
        setText("text_mingcheng", entry.name);
        icon.setBright(entry.key != ActivityModule::KEY_BLACK_STORE || ModuleOpenManager::isModuleOpen(Const::ModuleOpenData_ID_BLACK_MARKET));
        showRecommended();
    }
    void showRecommended()
    {
        const bool recommended = entry.recommended && entry.recommended();
        setVisibleOf("icon_tuijian", recommended);
        stage::Widget& icon = find("bg_dikuang01");
        icon.removeAllChildren();
        if (recommended) EffectManager::fitGlow(*icon.addChild(EffectManager::getEquipSuitEffect(Const::ItemData_RARITY_PURPLE)), icon);
    }
    /// Whoever has the page before him needs no dot. It is back when he leaves without taking what waits; only a cake always shows.
    void setSelectState(bool selected)
    {
        setVisibleOf("eff_xuanzhong", selected);
        const bool seen = selected && entry.key != ActivityModule::KEY_EAT_SESAME_SEED_CAKE;
        dot_->setVisible(!seen && entry.redPoint && RedPointNotifyManager::getInstance().isHideOrShow3(entry.redPoint).shown);
    }
    void hideRedPoint() { dot_->setVisible(false); }
    bool hasRedPoint() const { return dot_->visible(); }

    const ActivityEntry& entry;

private:
    const std::shared_ptr<stage::Image> dot_;
};

class ActivityView : public Window {
public:
    explicit ActivityView(std::vector<int> running)
        : Window("ActivityView", "JCHDMain"), running_(std::move(running)), list_(find<stage::ListView>("ListView_HuaDong"))
    {
        list_.setTemplate(stage::takeOut(find("Panel_TuBiao")));
        list_.onChoose([this](int index) { select(std::size_t(index)); });
        closeOn("Btn_GuanBi");
        ActivityModel& model = ActivityModel::getInstance();
        listen(model, ActivityModel::NOTIFY_CLOSE_ACTIVITY_VIEW, [this] { close(); });
        listen(model, ActivityModel::NOTIFY_CAKE_EATEN, [this] { hideRedPoint(ActivityModule::KEY_EAT_SESAME_SEED_CAKE); });
        listen(model, ActivityModel::NOTIFY_PLAN_BOUGHT, [this] {
            for (const auto& icon : icons_) icon->showRecommended();
        });
        whenOutdated([this] { reload(); });
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
    }

    /// With what the gifts are like now.
    void initLeftList(int key)
    {
        shown_ = nullptr;
        icons_.clear();
        const double seen = list_.percent();
        list_.removeAll();
        for (const ActivityEntry& entry : activityEntries())
            if (entry.listed ? entry.listed() : std::ranges::count(running_, entry.activity) > 0)
                icons_.push_back(std::make_unique<ActivityIconItem>(list_.append(), entry));
        list_.jumpTo(seen);
        ListViewUtils::align(list_);
        openPage(key);
    }

    /// The first one, when that is not on offer. Who names none comes where something waits.
    void openPage(int key)
    {
        auto icon = std::ranges::find(icons_, key, [](const auto& each) { return each->entry.key; });
        if (!key)
            icon = std::ranges::find_if(
                icons_, &ActivityIconItem::hasRedPoint, [](const auto& each) -> auto& { return *each; });
        select(icon == icons_.end() ? 0 : std::size_t(icon - icons_.begin()));
    }

private:
    /// There may be other offers, and the open page is made anew.
    void reload()
    {
        ask(protocol::ActiviteService::getActivitesRequest(), [this](const protocol::ActivitesVo& running) {
            running_ = running.activites;
            GiftBagManager::getInstance().getGiftBagVo(guarded([this](const auto&) {
                const ActivityEntry* before = shown_;
                initLeftList(before ? before->key : 0);
                if (before && before != shown_ && before->activity)
                    ErrorMessageManager::showError(ErrorMessageManager::toText(rules::activityOver, {}));
            }));
        });
    }

    void select(std::size_t place)
    {
        if (place >= icons_.size()) return;
        const int key = icons_[place]->entry.key;
        if (key == ActivityModule::KEY_BLACK_STORE && !ModuleOpenManager::checkOpen(Const::ModuleOpenData_ID_BLACK_MARKET)) return;
        for (std::size_t i = 0; i < icons_.size(); ++i) icons_[i]->setSelectState(i == place);
        ListViewUtils::reveal(list_, int(place));
        if (shown_ != &icons_[place]->entry) {
            shown_ = &icons_[place]->entry;
            showChildView();
        }
        after(0.05, GuideController::reGuide);
    }

    void showChildView()
    {
        if (!shown_) return;
        if (page_) page_->dispose();
        page_ = find("Panel_Load").addChild(shown_->make());
    }

    void hideRedPoint(int key)
    {
        for (const auto& icon : icons_)
            if (icon->entry.key == key) icon->hideRedPoint();
    }

    std::vector<int> running_;
    stage::ListView& list_;
    std::vector<std::unique_ptr<ActivityIconItem>> icons_;
    const ActivityEntry* shown_ = nullptr;
    ActivityPage page_;
};

}  // namespace

void ActivityModule::openView(int page)
{
    if (auto* open = dynamic_cast<ActivityView*>(SceneManager::getUIByName("ActivityView"))) return open->openPage(page);
    const auto show = [page, busy = BusyScene::hold()](const protocol::ActivitesVo& running) {
        if (SceneManager::getUIByName("ActivityView")) return;  // asked for twice
        const auto window = std::make_shared<ActivityView>(running.activites);
        SceneManager::addUI(window);
        GiftBagManager::getInstance().getGiftBagVo([page, window = stage::Weak<ActivityView>(window)](const auto&) {
            if (const auto open = window.lock()) open->initLeftList(page);
        });
    };
    ServiceAction::makeRequest(protocol::ActiviteService::getActivitesRequest(), show);
}

void ActivityModule::setHero(const protocol::GetHeroNotify& notice)
{
    ActivityModel& model = ActivityModel::getInstance();
    model.setBuyTimes(notice.times5star);
    GetHeroWindow::showDrawn(notice.heroId, model.getIsLimitHeroByGold());
}
