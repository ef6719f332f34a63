#include "modules/pve/view/AdventureList.h"

#include <algorithm>

#include "game/base/GameScreen.h"
#include "game/data/DataCache.h"
#include "manager/ErrorMessageManager.h"
#include "manager/ModuleOpenManager.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/pve/PVEManager.h"
#include "modules/pve/view/FBActiveListItem.h"
#include "modules/pve/view/FBActiveView.h"
#include "protocol/game_model_const.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "stage/draw/pictures.h"
#include "utils/DisplayObjectUtils.h"
#include "utils/ListViewUtils.h"

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::chapteListView;

namespace {

constexpr double scale = 0.9;
constexpr double rowOverFoot = 204;  // where a chapter that was asked for comes to stand

struct Tab {
    int type;
    const char *off, *on;
    int feature;  // that must be open
};
constexpr Tab tabs[] = {
    {Const::ChapterData_TYPE_NORMAL, "btn_putong01", "btn_putong00", 0},
    {Const::ChapterData_TYPE_ELITE, "btn_jingying01", "btn_jingying00", Const::ModuleOpenData_ID_ADVENTURE_ELITE},
    {Const::ChapterData_TYPE_ACTIVE, "btn_huodong01", "btn_huodong00", Const::ModuleOpenData_ID_ADVENTURE_ACTIVITY},
};

/// The newest first.
std::vector<protocol::ChapterPtr> chaptersOf(int type)
{
    std::vector<protocol::ChapterPtr> chapters;
    const auto adventure = PlayerAdventureManager::getInstance().getPlayerAdventureVo();
    if (!adventure) return chapters;
    if (type == Const::ChapterData_TYPE_ELITE) chapters = adventure->eliteChapters;
    else chapters.assign(adventure->chapters.begin(), adventure->chapters.end());
    std::ranges::sort(chapters, std::greater(), &protocol::ChapterVo::chapterDataId);
    return chapters;
}

}  // namespace

AdventureList::AdventureList()
    : Window("AdventureList", "FuBen"),
      list_(find<stage::ListView>("ScrollView_liebiao")),
      chapterRow_(stage::takeOut(find("Panel_liebiao"))),
      activityRow_(stage::takeOut(find("Panel_huodongliebiao"))),
      eliteInfo_(find("Panel_jingyingdiaoluo"))
{
    layout().setScale(GameScreen::UI_SCALE * scale);
    closeOn("btn_close_nor");
    for (const Tab& tab : tabs) {
        onTap(tab.off, [this, &tab] {
            changeChapterType(tab.type);
            if (tab.type == Const::ChapterData_TYPE_ELITE) GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_eliteTab);
        });
        if (tab.feature && !ModuleOpenManager::isModuleOpen(tab.feature)) DisplayObjectUtils::setDisplayGray(&find(tab.off), tab.off);
    }
    onTap("btn_jia", [] { PlayerAdventureManager::getInstance().TimesExpandRequest(); });
    showDots();
    showTabs();
    listenToStory();
    whenOutdated([this] { fetchActivities(); });

    GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
    GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_eliteTab, find("btn_jingying01"));
    setHandler([](stage::NodeEvent event) {
        if (event == stage::NodeEvent::EnteringFinished) GuideController::reGuide();
    });
}

void AdventureList::listenToStory()
{
    using Story = PlayerAdventureManager;
    Story& story = Story::getInstance();
    listen(story, Story::PLAYER_NORMAL_CHAPTER_UPDATE, [this](const protocol::NormalChapterPtr& chapter) { refresh(chapter); });
    listen(story, Story::PLAYER_ELITE_CHAPTER_UPDATE, [this](const protocol::ChapterPtr& chapter) { refresh(chapter); });
    const auto added = [this](const protocol::ChapterPtr&) {
        if (type_ != Const::ChapterData_TYPE_ACTIVE) showChapters();
    };
    listen(story, Story::PLAYER_NORMAL_CHAPTER_ADD, added);
    listen(story, Story::PLAYER_ELITE_CHAPTER_ADD, added);
    listen(story, Story::PLAYER_TREASURE_UPDATE, [this] {
        for (const auto& [id, item] : items_) item->setData(item->getChapter());
    });
    listen(story, Story::PLAYER_ELITE_TIMES_UPDATE, [this] { showTabs(); });
    listen(RedPointNotifyManager::getInstance(), RedPointNotifyManager::RedPointNotify_ID_ELITE_ADVENTURE, [this](int) { showDots(); });
}

void AdventureList::showDots()
{
    const std::pair<const char*, int> dots[] = {
        {"icon_tishi_jingying", Const::RedPointNotify_ID_ELITE_ADVENTURE}, {"icon_tishi_huodong", Const::RedPointNotify_ID_ACTIVITE_ADVENTURE}};
    for (const auto& [name, id] : dots) {
        const auto point = RedPointNotifyManager::getInstance().isHideOrShow3(id);
        setVisibleOf(name, point.shown);
        find<stage::Text>(find(name), "Label_tishino").setNumber(point.value);
    }
}

void AdventureList::changeChapterType(int type)
{
    const auto tab = std::ranges::find(tabs, type, &Tab::type);
    if (tab == std::end(tabs) || (tab->feature && !ModuleOpenManager::checkOpen(tab->feature)) || type == type_) return;
    type_ = type;
    showTabs();
    showChapters();
    jumpToNewest();
    fetchActivities();
}

void AdventureList::fetchActivities()
{
    if (type_ != Const::ChapterData_TYPE_ACTIVE) return;
    ask(protocol::IntervalService::getIntervalRequest(), [this](const protocol::IntervalVo& interval) {
        if (type_ == Const::ChapterData_TYPE_ACTIVE) showActivities(interval);
    });
}

void AdventureList::showTabs()
{
    for (const Tab& tab : tabs) {
        setVisibleOf(tab.on, type_ == tab.type);
        setVisibleOf(tab.off, type_ != tab.type);
    }
    setVisibleOf("Panel_cishu", type_ == Const::ChapterData_TYPE_ELITE);
    setText("text_cishu", std::to_string(PlayerAdventureManager::getInstance().getEliteTimes()) + "次");
}

void AdventureList::showChapters()
{
    list_.removeAll();
    items_.clear();
    if (!type_ || type_ == Const::ChapterData_TYPE_ACTIVE) return;
    list_.setTemplate(chapterRow_);
    const auto letters = stage::App::get().pictures().get("fonts/chapter_name.png")->pixels();  // read once for all rows
    for (const protocol::ChapterPtr& chapter : chaptersOf(*type_)) {
        if (getChapterItem(chapter->chapterDataId)) continue;  // told twice
        stage::Widget& row = list_.append();
        auto& item = *(items_[chapter->chapterDataId] = std::make_unique<AdventureListItem>(row));
        item.setData(chapter);
        row.onTap([this, &item] { open(item); });
    }
}

void AdventureList::refresh(const protocol::ChapterPtr& chapter)
{
    if (AdventureListItem* item = getChapterItem(chapter->chapterDataId)) item->setData(chapter);
}

void AdventureList::open(const AdventureListItem& item)
{
    if (!item.canOpen()) return;
    ListViewUtils::align(list_);  // for when he comes back
    const protocol::ChapterVo& chapter = *item.getChapter();
    if (type_ == Const::ChapterData_TYPE_NORMAL) PVEManager::openScenery(chapter.chapterDataId);
    else if (!chapter.sections.empty()) eliteInfo_.showVo(chapter.sections[0]);
    GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId);
}

void AdventureList::showActivities(const protocol::IntervalVo& interval)
{
    list_.removeAll();
    list_.setTemplate(activityRow_);
    for (const Activity& activity : activities) {
        stage::Widget& row = list_.append();
        FBActiveListItem(row).setData(interval, activity);
        row.onTap([interval, &activity] {
            if (!ModuleOpenManager::checkOpen(activity.feature)) return;
            if (interval.*activity.open) FBActiveView::show(interval, activity);
            else ErrorMessageManager::showError("活动未开启");
        });
        if (activeId_ && activity.has(*activeId_)) FBActiveView::show(interval, activity);
    }
    activeId_.reset();
}

/// Of those that are open: above them stand the ones to come. While there is none, the first to come is the lowest.
void AdventureList::jumpToNewest()
{
    const auto newest = std::find_if(items_.rbegin(), items_.rend(), [](const auto& item) { return item.second->canOpen(); });
    const double range = list_.range();
    if (items_.empty() || range <= 0) return list_.jumpToStart();
    if (newest == items_.rend()) return list_.jumpTo(100);
    const stage::Widget& row = newest->second->view();
    const double above = list_.content().size().height - (row.position().y + row.size().height);
    list_.jumpTo(std::clamp(100 * above / range, 0.0, 100.0));
}

AdventureListItem* AdventureList::getChapterItem(int chapterDataId)
{
    const auto found = items_.find(chapterDataId);
    return found == items_.end() ? nullptr : found->second.get();
}

void AdventureList::gotoChapter(int chapterDataId)
{
    AdventureListItem* item = getChapterItem(chapterDataId);
    const double range = list_.range();
    if (!item || range <= 0) return;
    list_.jumpTo(100 - std::clamp((item->view().position().y - rowOverFoot) / range * 100, 0.0, 100.0));
    ListViewUtils::align(list_);
}
