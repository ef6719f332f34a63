#pragma once
#include "protocol/services/adventure.h"
#include "scenes/View.h"

/// One chapter in the list of chapters.
class AdventureListItem : ViewPart {
public:
    explicit AdventureListItem(stage::Widget& row) : ViewPart(row) {}

    void setData(const protocol::ChapterPtr& chapter);
    const protocol::ChapterPtr& getChapter() const { return chapter_; }
    bool canOpen() const;
    stage::Widget& view() { return widgets(); }

private:
    protocol::ChapterPtr chapter_;
};
