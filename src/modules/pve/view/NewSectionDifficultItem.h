#pragma once
#include "game/data/DataCache.h"
#include "protocol/services/adventure.h"
#include "scenes/View.h"

/// One difficulty of a section: what it brings, a fight, and a sweep once it is won.
class NewSectionDifficultItem : ViewPart {
public:
    /// Difficulties count from 1.
    NewSectionDifficultItem(stage::Widget& row, int difficulty);
    void setData(const protocol::SectionPtr& section);
    /// How many runs one tap sweeps now.
    void showRuns();

private:
    void fight();
    void sweep();
    void sendSweep();
    int timesLeft() const;
    int runs() const;

    const int difficulty_;
    protocol::SectionPtr section_;
    Found<SectionData> data_;
};
