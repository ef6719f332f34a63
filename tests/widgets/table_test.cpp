#include "tests/widgets/widgets_test.h"

using namespace stage;

namespace {

class TableTest : public WidgetsTest {
protected:
    TableSource source(int count, double height = 100)
    {
        length = count;
        return {[this] { return length; },
            [=] {
                return Size{300, height};
            },
            [this] {
                ++made;
                return std::make_shared<Text>();
            },
            [](Widget& cell, int index) { dynamic_cast<Text&>(cell).setNumber(index); }};
    }
    std::string shown()
    {
        std::string texts;
        table->eachCell([&](Widget& cell, int) { texts += dynamic_cast<Text&>(cell).text() + " "; });
        return texts;
    }

    std::shared_ptr<TableView> table = put(std::make_shared<TableView>(), {0, 0, 300, 400});
    int length = 0, made = 0;
};

TEST_F(TableTest, HoldsOnlyTheCellsInSightAndBuildsNoneWhileScrolling)
{
    table->setSource(source(1000));
    EXPECT_EQ(shown(), "0 1 2 3 ");
    EXPECT_DOUBLE_EQ(table->cell(0)->boxInScene().y, 300);
    table->jumpTo(0.05);
    const int enough = made;
    EXPECT_EQ(enough, 5);
    for (int i = 0; i < 20; ++i) {
        drag({150, 50}, {150, 350}, 4);
        frames(20);
    }
    table->scrollTo(100, 0.5);
    frames(30);
    EXPECT_EQ(made, enough);
    EXPECT_EQ(shown(), "996 997 998 999 ");
    EXPECT_EQ(table->content().children().size(), 4u);
}

TEST_F(TableTest, ReloadsWhereItStands)
{
    table->setSource(source(10));
    table->setOffset({0, -100});
    EXPECT_EQ(shown(), "5 6 7 8 ");
    EXPECT_DOUBLE_EQ(table->cell(5)->boxInScene().y, 300);
    length = 12;
    table->reload();
    EXPECT_EQ(shown(), "5 6 7 8 ") << "the distance from the top stays";
    length = 6;
    table->reload();
    EXPECT_EQ(shown(), "2 3 4 5 ");
    length = 0;
    table->reload();
    EXPECT_EQ(shown(), "");
    length = 2;
    table->reload();
    EXPECT_DOUBLE_EQ(table->cell(0)->boxInScene().y, 300);
    EXPECT_EQ(made, 4);
}

TEST_F(TableTest, SetsTheOffsetAsGivenAndNamesItsRange)
{
    table->setSource(source(10));
    const auto [low, high] = table->offsetRange();
    EXPECT_EQ(low, (Vec2{0, -600}));
    EXPECT_EQ(high, (Vec2{0, 0}));
    EXPECT_EQ(table->offset(), low);
    table->setOffset({0, 300});
    frames(10);
    EXPECT_EQ(table->offset(), (Vec2{0, 300}));
    EXPECT_EQ(shown(), "9 ");
    table->setOffset({0, -200}, 0.1);
    frames(5);
    EXPECT_EQ(table->offset(), (Vec2{0, -200}));
}

}  // namespace
