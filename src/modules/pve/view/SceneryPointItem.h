#pragma once
#include "protocol/services/adventure.h"
#include "scenes/View.h"

/// A section on the map of its chapter.
class SceneryPointItem : ViewPart {
public:
    SceneryPointItem(stage::Widget& point, const protocol::SectionPtr& section);

    stage::Widget& view() { return widgets(); }
    stage::Widget& portrait() { return find("ic_juese"); }
    void refreshStar(const protocol::SectionPtr& section);
    /// Where the point stands on the path.
    stage::Vec2 place() { return widgets().position(); }
    /// The middle of the portrait, on the map.
    stage::Vec2 face() { return place() + find("ic_juese").position() - find("Panel_di").position(); }
    const protocol::SectionPtr& section() const { return section_; }

private:
    void tapped();

    protocol::SectionPtr section_;
};
