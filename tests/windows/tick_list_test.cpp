/*
 * Checks that a list of tickable rows keeps its ticks by item and not by row widget. Twenty-one
 * items are shown in a panel too small for them, ticked up to a limit, scrolled away and back, and
 * the ids and worth are compared.
 */
#include "protocol/services/item.h"
#include "publicUi/TickList.h"
#include "windows_test.h"

namespace {

struct Piece : ViewPart {
    explicit Piece(stage::Widget& cell) : ViewPart(cell) {}
    void setData(const protocol::PackItemPtr& item) { setNumber("text_mingcheng", int(item->id)); }
    // The worth differs for each item: ticking 2 and 1 gives 102 + 101 = 203.
    static TickList::Tick tick(const protocol::PackItemPtr& item) { return {protocol::Id(item->id), 100 + int(item->id)}; }
};

struct Rows : stage::Panel {
    Rows() : Panel({840, 360}), list(*this, [this] { ++changes; }) {}
    TickList list;
    int changes = 0;
};

TEST_F(WindowsTest, TicksAreRememberedWhateverBecomesOfTheRows)
{
    PackItems items;
    for (int id = 1; id <= 21; ++id)
        items.push_back(std::make_shared<protocol::PackItemVo>(protocol::PackItemVo{protocol::EntryId{id}, 2110, 1, {}}));
    const auto rows = put(std::make_shared<Rows>());
    rows->setPosition(60, 140);
    rows->list.show<Piece>("LHEquieGemLB", items);
    rows->list.setLimit(2);
    app.step(0.1);

    // The second box goes first, so the ids below must follow the order of ticking.
    app.tap("cb_xuanze#2");
    app.tap("cb_xuanze");
    EXPECT_EQ(rows->list.ids(), "2,1,");
    EXPECT_EQ(rows->list.worth(), 203);
    app.tap("cb_xuanze#3");
    EXPECT_EQ(rows->list.ids(), "2,1,") << "no more than two";
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("最多只能选择2材料"));
    // The refused third tap reports no change.
    EXPECT_EQ(rows->changes, 2);

    app.drag("node", {0, 300});
    app.step(3);
    EXPECT_FALSE(dynamic_cast<stage::CheckBox&>(app.wait("cb_xuanze")).ticked()) << "another thing is there now";
    // Replaces both earlier ticks while their rows are out of sight.
    rows->list.setTicks({{21}});
    app.drag("node", {0, -300});
    app.step(3);
    app.drag("node", {0, -300});
    app.step(3);
    EXPECT_FALSE(dynamic_cast<stage::CheckBox&>(app.wait("cb_xuanze")).ticked()) << "others were chosen instead";
    EXPECT_EQ(rows->list.ids(), "21,");
}

}  // namespace
