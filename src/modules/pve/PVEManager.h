// The story's chapters, as the rest of the game opens them.
#pragma once
#include <optional>

#include "protocol/services/adventure.h"
#include "stage/node.h"

struct PVEManager {
    /// The list of chapters, one at a time. The type is one of GameModelConst's ChapterData_TYPE_. With a chapter the list begins there;
    /// with the section of an activity, its difficulties are shown again.
    static void openAcventureList(int chapterType, std::optional<int> id = {});

    /// The map of a normal chapter, one at a time, at that section or at the newest one.
    static void openScenery(int chapterDataId, int sectionDataId = 0);

    // What the guide points at there; nothing while it is not on the screen. `show` scrolls it into sight.
    static stage::Node* getChapterItem(int chapterDataId, bool show = false);
    static stage::Node* getSectionPoint(int sectionDataId, bool show = false);
};

/// Offers one more elite fight for today.
struct AddingEliteTimeView {
    static void showView();
};

/// What awaits the player in one section of the story.
struct NewSectionInfoView {
    static void showVo(const protocol::SectionPtr& section);
};
