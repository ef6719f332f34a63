#include "publicUi/Cell.h"
#include "publicUi/HeroRow.h"
#include "publicUi/Tabs.h"
#include "stage/layout/layouts.h"
#include "utils/ListViewUtils.h"
#include "utils/SpareRoom.h"
#include "utils/TableViewUtils.h"
#include "windows_test.h"

namespace {

struct Row : stage::Panel {
    Row() : Panel({100, 100}) {}
    int index = -1;
};

struct Table {
    explicit Table(int length) : panel(std::make_shared<stage::Panel>(stage::Size{100, 400})), view(*panel)
    {
        view.lazyLoad(rowsOf<Row>([length] { return length; }, [this](Row& row, int index) { row.index = index, ++filled; }));
    }
    std::shared_ptr<stage::Panel> panel;
    int filled = 0;
    TableViewPanel view;
};

TEST_F(WindowsTest, ALongListBeginsWhereItIsToldTo)
{
    const struct {
        int rows, index;
        double offset;
    } cases[] = {
        {10, 5, -100},
        {10, 3, -300},
        {10, 0, -600},
        {10, 8, 0},
        {10, 99, 0},   // never beyond the last row
        {5, 2, -100},  // too short to be worth it
        {0, 3, 400},
    };
    for (const auto& each : cases) {
        Table table(each.rows);
        table.view.jumpTo(each.index);
        EXPECT_EQ(table.view.table().offset().y, each.offset) << each.rows << " rows, to " << each.index;
    }
}

TEST_F(WindowsTest, ARowComesIntoSightByTheShortestWay)
{
    const auto inSight = [](double height, int from, int wanted) {
        stage::ListView list;
        list.setSize({100, height});
        for (int i = 0; i < 10; ++i) list.append(std::make_shared<Row>());
        list.jumpTo(100 * from * 100 / list.range());
        ListViewUtils::reveal(list, wanted);
        return list.percent() / 100 * list.range() / 100;  // the first one
    };
    EXPECT_DOUBLE_EQ(inSight(400, 0, 5), 2);
    EXPECT_DOUBLE_EQ(inSight(400, 2, 4), 2);
    EXPECT_DOUBLE_EQ(inSight(400, 2, 1), 1);
    EXPECT_DOUBLE_EQ(inSight(400, 2, 12), 2) << "there is no such row";
    EXPECT_DOUBLE_EQ(inSight(60, 0, 3), 3) << "of one that is too high the beginning";
}

TEST_F(WindowsTest, AListThatIsFilledAnewStaysWhereThePlayerWas)
{
    Table table(10);
    table.view.table().jumpTo(50);
    table.view.inPlace([&] { table.view.lazyLoad(rowsOf<Row>([] { return 8; }, [](Row&, int) {})); });
    EXPECT_EQ(table.view.table().offset().y, -100) << "the fourth row is the first in sight, as before";
}

TEST_F(WindowsTest, AListSaysThatItIsEmptyOnceThatIsKnown)
{
    const auto panel = std::make_shared<stage::Panel>(stage::Size{100, 400});
    panel->setText("nothing");
    TableViewUtils list(*panel);
    EXPECT_EQ(panel->text(), "") << "nobody has asked yet";
    int rows = 0;
    list.lazyLoad(rowsOf<Row>([&] { return rows; }, [](Row&, int) {}));
    EXPECT_EQ(panel->text(), "nothing");
    rows = 2;
    list.updateItems();
    EXPECT_EQ(panel->text(), "");
}

TEST_F(WindowsTest, EveryListHasRowsOfItsOwn)
{
    Table one(100), other(3);
    const int before = one.filled;
    EXPECT_LE(before, 5) << "only those in sight";
    other.view.updateItems();
    EXPECT_EQ(one.filled, before);
    one.view.jumpTo(50);
    const auto* row = dynamic_cast<Row*>(one.view.table().cell(50));
    ASSERT_TRUE(row);
    EXPECT_EQ(row->index, 50);
}

TEST_F(WindowsTest, AListGrowsWhenItsEndIsReached)
{
    const auto list = put(std::make_shared<stage::ListView>());
    list->setSize({100, 250});
    list->setTemplate(std::make_shared<stage::Panel>(stage::Size{100, 100}));
    std::vector<int> firsts;
    const auto load = [&] { ListViewUtils::lazyLoad(*list, 13, [&](stage::Widget&, int first) { firsts.push_back(first); }); };
    const auto toTheEnd = [&] {
        app.drag("node", {0, 300});
        app.step(3);
    };
    load();
    EXPECT_THAT(firsts, ElementsAre(0, 2, 4));
    toTheEnd();
    EXPECT_THAT(firsts, ElementsAre(0, 2, 4, 6, 8, 10));
    toTheEnd();
    toTheEnd();
    EXPECT_EQ(firsts.back(), 12);
    EXPECT_EQ(list->count(), 7);
    load();
    EXPECT_EQ(list->count(), 3);
}

TEST_F(WindowsTest, ATabOpensItsPageFromEveryPage)
{
    put(app.app().layouts().load("YouJian"))->setPosition(0, 0);
    std::vector<int> opened;
    Tabs tabs(dynamic_cast<stage::Widget&>(*app.look("node")),
        {{"Panel_quanbu", "btn_quanbu"}, {"Panel_zhandou", "btn_zhandou"}, {"Panel_haoyou", "btn_haoyou"}, {"Panel_xitong", "btn_xitong"}},
        [&](int tab) { opened.push_back(tab); });
    tabs.open(0);
    for (const char* button : {"btn_haoyou", "btn_xitong", "btn_quanbu", "btn_quanbu"}) app.tap(button);
    EXPECT_THAT(opened, ElementsAre(0, 2, 3, 0));
    EXPECT_TRUE(shown("Panel_quanbu"));
    EXPECT_FALSE(shown("Panel_xitong"));
}

TEST_F(WindowsTest, SomebodysHeroesStandInARow)
{
    const auto arena = app.app().layouts().load("JingJi");
    auto& row = stage::find(*arena, "Panel_duishou");
    const auto places = [&] {
        std::string seen;
        for (int i = 1; i <= 6; ++i) seen += stage::find(row, "Panel_tou0" + std::to_string(i)).visible() ? 'x' : '-';
        return seen;
    };
    const stage::Node& first = stage::find(row, "ic_tubiao01");
    HeroRow::show(row, {214, 0, 504}, 5);
    EXPECT_EQ(places(), "x-x---");
    EXPECT_TRUE(first.childByName("vipGlow"));
    HeroRow::show(row, {214}, 4);
    EXPECT_EQ(places(), "x-----");
    EXPECT_FALSE(first.childByName("vipGlow"));
}

TEST_F(WindowsTest, ABoxClosesUpAroundAShortListAndStaysInTheMiddle)
{
    const auto layout = std::make_shared<stage::Panel>(stage::Size{960, 640});
    const auto add = [&layout](double lower, double height) {
        const auto part = layout->addChild(std::make_shared<stage::Panel>(stage::Size{400, height}));
        part->setPosition(0, lower);
        return part;
    };
    const auto veil = add(-100, 900), frame = add(120, 400), title = add(500, 60), button = add(140, 60);
    const auto list = layout->addChild(std::make_shared<stage::ListView>());
    list->setSize({400, 280});
    list->setPosition(0, 220);
    list->append(std::make_shared<Row>());
    giveUpRoom(*layout, *list);
    const auto place = [](const stage::Node& part) { return std::pair(part.position().y, part.size().height); };
    EXPECT_EQ(place(*list), std::pair(310.0, 100.0));
    EXPECT_EQ(place(*frame), std::pair(210.0, 220.0)) << "its middle stays";
    EXPECT_EQ(place(*title), std::pair(410.0, 60.0));
    EXPECT_EQ(place(*button), std::pair(230.0, 60.0));
    EXPECT_EQ(place(*veil), std::pair(-100.0, 900.0));
}

}  // namespace
