#pragma once
#include <optional>

/// The list of the story's chapters.
struct PVEManager {
    /// The type is one of GameModelConst's ChapterData_TYPE_. With a chapter, the list begins there.
    static void openAcventureList(int chapterType, std::optional<int> chapterDataId = {});
};

/// Offers one more elite fight for today.
struct AddingEliteTimeView {
    static void showView();
};
