#pragma once
#include "game/data/DataCache.h"
#include "protocol/services/adventure.h"
#include "scenes/View.h"

/// The elite fight of a chapter, over the list of chapters.
class SectionEliteInfoView : ViewPart {
public:
    explicit SectionEliteInfoView(stage::Widget& panel);
    void showVo(const protocol::SectionPtr& section);
    void hide() { widgets().setVisible(false); }

private:
    void showDrops(const SectionData& section);

    stage::ListView& drops_;
    int sectionDataId_ = 0;
};
