#pragma once
#include <optional>

#include "protocol/services/adventure.h"

/// The list of the story's chapters.
struct PVEManager {
    /// The type is one of GameModelConst's ChapterData_TYPE_. With a chapter, the list begins there.
    static void openAcventureList(int chapterType, std::optional<int> chapterDataId = {});
};

/// Offers one more elite fight for today.
struct AddingEliteTimeView {
    static void showView();
};

/// What awaits the player in one section of the story.
struct NewSectionInfoView {
    static void showVo(const protocol::SectionPtr& section);
};
