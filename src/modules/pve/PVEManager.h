// The story's chapters, as the rest of the game opens them.
#pragma once
#include <optional>

#include "protocol/services/adventure.h"

struct PVEManager {
    /// The list of chapters, one at a time. The type is one of GameModelConst's ChapterData_TYPE_. With a chapter the list begins there;
    /// with the section of an activity, its difficulties are shown again.
    static void openAcventureList(int chapterType, std::optional<int> id = {});

    /// The map of a normal chapter, one at a time, at that section or at the newest one.
    static void openScenery(int chapterDataId, int sectionDataId = 0);
};

/// Offers one more elite fight for today.
struct AddingEliteTimeView {
    static void showView();
};

/// What awaits the player in one section of the story.
struct NewSectionInfoView {
    static void showVo(const protocol::SectionPtr& section);
};
