// The map of a story chapter: its sections as points along a path, the stars won there, and the chests that these open.
#pragma once
#include <map>
#include <memory>
#include <optional>

#include "modules/pve/view/FocusEffectView.h"
#include "modules/pve/view/SceneryPointItem.h"
#include "modules/pve/view/SeneryProgressView.h"
#include "scenes/CoversView.h"
#include "scenes/View.h"
#include "stage/draw/still.h"

class SceneryView : public Window, public CoversView {
public:
    /// Without a section of that number the map begins at the newest one.
    SceneryView(protocol::NormalChapterPtr chapter, int sectionDataId);
    /// Begins to load them, so that they come while the window is made.
    static void loadPictures(const protocol::NormalChapterVo& chapter);
    /// As soon as its picture is there, or is known to be missing.
    void showScenery();

    SceneryPointItem* getSection(int sectionDataId);  // nothing while the map has no such point
    /// The same, brought into sight.
    SceneryPointItem* checkGuideSection(int sectionDataId);

private:
    void open();
    void placeCorners();
    void listenToStory();
    void refreshPoint();
    void addPoint(const protocol::SectionPtr& section);
    void gotoSection();
    void scrollTo(SceneryPointItem& point);

    protocol::NormalChapterPtr vo_;
    const int sceneryId_;
    stage::ScrollView& scroll_;
    stage::Panel& map_;
    const std::shared_ptr<stage::Resting> won_;  // the ground, and what stands on it for good
    std::vector<stage::PictureRef> pictures_;    // first the map's
    std::size_t loaded_ = 0;
    const std::shared_ptr<stage::Widget> pointTemplate_, arrowTemplate_;
    std::optional<FocusEffectView> focus_;  // once a section waits to be won
    SeneryProgressView progress_;
    std::map<int, std::unique_ptr<SceneryPointItem>> sections_;  // by section
    std::vector<std::shared_ptr<stage::Node>> arrowLines_;
};
