#pragma once
#include "modules/starStone/view/StarStoneIconCell.h"
#include "publicUi/GridRow.h"

/// One of two stones in a row of a list. Its button feeds the stone or, where one is chosen for a hero, takes it.
class StarStoneTableCell : ViewPart {
public:
    using Act = std::function<void(const protocol::PackItemPtr&)>;
    enum class Type { starStone, change };
    StarStoneTableCell(stage::Widget& cell, Type type, Act act);
    void setData(const protocol::PackItemPtr& stone);

    static stage::TableSource rows(const std::vector<protocol::PackItemPtr>& stones, Type type, Act act);

private:
    const Type type_;
    stage::Text& name_;  // found before the icon has come, which has one too
    const std::shared_ptr<StarStoneIconCell> icon_;
    protocol::PackItemPtr stone_;
};
