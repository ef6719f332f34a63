/*
 * Checks the texts and the timing of the messages over the scene: short tips, floating lines, the
 * long tip and the star stones. The tests count the children of the message layer and compare
 * boxes in scene coordinates, so the moments at which they step and look are part of what is
 * checked.
 */
#include <gmock/gmock.h>

#include "core_test.h"
#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "manager/ErrorMessageManager.h"

namespace {

std::size_t shownTips() { return MainScene::getMsgLayer().children().size(); }

}  // namespace

TEST(ErrorText, ParametersFillTheirPlacesAndAreNotReadAgain)
{
    // Cleared before and after, so that neither an older table is used here nor this made-up one
    // in later tests.
    DataCache::clear();
    {
        const TestApp play({}, {{"res/tables/TextData.tsv", "id\ttext\n7\t{}打败了{}\n"}});
        // The "{}" put in as the first parameter must not be filled by the 7 that follows.
        EXPECT_EQ(ErrorMessageManager::toText(7, {std::string("{}"), std::int64_t(7)}), "{}打败了7");
        // Places without a parameter stay as they are.
        EXPECT_EQ(ErrorMessageManager::toText(7, {std::int64_t(5)}), "5打败了{}");
        EXPECT_EQ(ErrorMessageManager::toText(7, {}), "{}打败了{}");
        EXPECT_EQ(ErrorMessageManager::toText(8, {}), "error sn: 8");
    }
    DataCache::clear();
}

TEST_F(CoreTest, EachTipHasItsOwnTimeAndNoneCoversAnother)
{
    // A node that is no tip: it takes part in the counts below and must survive when the tips go.
    const auto other = MainScene::getMsgLayer().addChild(std::make_shared<stage::Node>());
    ErrorMessageManager::showTip("一");
    play.step(0.5);
    // An error without a number shows nothing, so the three children are this node, the first tip
    // and error 42.
    ErrorMessageManager::showError(std::nullopt);
    ErrorMessageManager::showError(42);
    play.step(0.5);
    const auto& shown = MainScene::getMsgLayer().children();
    ASSERT_EQ(shownTips(), 3u);
    const auto box = [](const std::shared_ptr<stage::Node>& tip) { return stage::find(*tip, "bg_tishikuang").boxInScene(); };
    EXPECT_EQ(box(shown[1]).meet(box(shown[2])).height, 0);
    ErrorMessageManager::showError(42);
    EXPECT_EQ(shownTips(), 3u) << "the same words are renewed";
    // Now at 2.2: the first tip has run out, while error 42, renewed at 1.0, is just 1.2 old. At
    // 3.1 it has gone too.
    play.step(1.2);
    EXPECT_EQ(shownTips(), 2u) << "the first has gone";
    play.step(0.9);
    EXPECT_EQ(shownTips(), 1u);
    EXPECT_TRUE(other->shown());
}

TEST_F(CoreTest, ALongMessageCanBeReadToItsEndAndNothingFloatsThroughIt)
{
    ErrorMessageManager::showTip("赠送成功，获得经验600！好感度等级提升2级，本次赠送共暴击1次");
    ErrorMessageManager::showMoveText({{1, 0, 10}, {5, 0, 20}, {6, 0, 30}});
    play.step(1.2);
    const auto& shown = MainScene::getMsgLayer().children();
    ASSERT_EQ(shownTips(), 2u);
    const stage::Rect tip = play.look("bg_tishikuang")->boxInScene();
    // The second child holds the floating lines, and none may overlap the box of the tip.
    for (const auto& line : shown[1]->children()) EXPECT_EQ(tip.meet(line->boxInScene()).height, 0);
    play.step(1.2);
    // At 2.4 the floating lines are gone but the tip still stands, longer than the short tips
    // above.
    EXPECT_EQ(shownTips(), 1u);
    EXPECT_TRUE(play.look("text_tishineirong"));
}

TEST_F(CoreTest, TheLongTipCountsItsDotsAndBlocksUntilItIsHidden)
{
    const auto tip = ErrorMessageManager::showLongTip("正在连接中", ErrorMessageManager::pale);
    const auto text = [&] { return play.textOf("text_tishineirong"); };
    // The dots go from none to three and then back to one, not to none.
    for (const char* expected : {"正在连接中 ", "正在连接中. ", "正在连接中.. ", "正在连接中... ", "正在连接中. "}) {
        EXPECT_EQ(text(), expected);
        play.step(1);
    }
    ErrorMessageManager::showTip("完");
    // A short tip comes and goes meanwhile without taking the long one with it.
    play.step(2.1);
    EXPECT_THAT(text(), testing::StartsWith("正在连接中")) << "it says why nothing can be touched";
    tapMiddle();
    EXPECT_EQ(view->taps, 0);
    tip->hideLongTip();
    // Hiding works at once, with no step in between, and the next tap reaches the view again.
    EXPECT_EQ(shownTips(), 0u);
    tapMiddle();
    EXPECT_EQ(view->taps, 1);
}

TEST_F(CoreTest, TheNamesOfStarStonesStandInTheBoxOfTheirTip)
{
    for (const std::size_t count : {1, 10}) {
        std::vector<ErrorMessageManager::StarStone> stones;
        for (std::size_t i = 0; i < count; ++i) stones.push_back({"天罡石" + std::to_string(i), 5});
        ErrorMessageManager::showGetStarStone(stones);
        play.frame();
        stage::Node& tip = *MainScene::getMsgLayer().children().back();
        const stage::Rect box = play.look("bg_tishikuang")->boxInScene();
        // The overlap equals the line's own box only if the line lies wholly inside the frame.
        for (const auto& line : tip.children()) EXPECT_EQ(box.meet(line->boxInScene()), line->boxInScene()) << count;
        // Lets the tip go before the next round, which looks for its frame by the same name.
        play.step(6);
    }
}
