// The chapters that the player has reached, on three tabs: the story's, the elite ones, and the activities of the week.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>

#include "modules/pve/view/AdventureListItem.h"
#include "modules/pve/view/SectionEliteInfoView.h"
#include "protocol/services/interval.h"
#include "scenes/View.h"

class AdventureList : public Window {
public:
    AdventureList();

    /// Shows a tab, unless it is still locked: then the player is told.
    void changeChapterType(int type);
    /// Scrolls to the chapter's row, if this tab has one.
    void gotoChapter(int chapterDataId);
    /// The activity that this section belongs to shows its difficulties as soon as the server has told how it stands.
    void setBackFromBattle(int sectionDataId) { activeId_ = sectionDataId; }

    AdventureListItem* getChapterItem(int chapterDataId);

private:
    void listenToStory();
    void showDots();
    void showTabs();
    void showChapters();
    void jumpToNewest();
    void refresh(const protocol::ChapterPtr& chapter);
    void open(const AdventureListItem& item);
    void fetchActivities();
    void showActivities(const protocol::IntervalVo& interval);

    stage::ListView& list_;
    const std::shared_ptr<stage::Widget> chapterRow_, activityRow_;
    SectionEliteInfoView eliteInfo_;
    std::map<int, std::unique_ptr<AdventureListItem>> items_;  // by chapter
    std::optional<int> type_, activeId_;
};
