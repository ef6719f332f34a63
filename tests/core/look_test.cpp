// Pictures of what the player is told, for whoever works on it: SHOTS=folder core_tests
#include "core_test.h"
#include "manager/ErrorMessageManager.h"
#include "modules/login/LoginFactory.h"
#include "scenes/BusyScene.h"
#include "scenes/LoadingScene.h"
#include "utils/ArtisticNumUtil.h"
#include "utils/ItemUtils.h"

TEST(Look, LoadingScreenAtThreeShapes)
{
    // The shapes run from 4:3 over 3:2 to more than 2:1, and a new TestApp is made for each of
    // them.
    for (const Shape shape : {Shape{960, 640}, Shape{1024, 768}, Shape{1386, 640}}) {
        TestApp play(shape);
        Client::prepare();
        bool ready = false;
        LoadingSceneFactory::show([&] { ready = true; });
        ASSERT_TRUE(play.until([&] { return ready; }));
        LoadingSceneFactory::progress(62);
        // A fixed tip takes the place of the chosen one, so the pictures do not differ by chance.
        LoadingScene::setTipString("武松在景阳冈喝了十八碗，下山时多了一张虎皮。");
        play.step(0.3);
        // The width goes into the name of the picture, so shapes of equal width would share one
        // name.
        play.show("loading-" + std::to_string(shape.width));
        EXPECT_TRUE(play.look("text_tips"));
    }
}

TEST_F(CoreTest, LookAtTips)
{
    LoginFactory::showLoginView();
    play.step(0.5);
    ErrorMessageManager::showTip("恭喜您，强化成功！");
    // The short step catches the tip while it stands. The step of 2 after the picture lets it go
    // before the next one comes, so that each picture shows one message.
    play.step(0.2);
    play.show("tip");
    play.step(2);
    ErrorMessageManager::showError("您的元宝不足，无法购买体力，请先充值或领取每日奖励。");
    play.step(0.2);
    play.show("tip-red");
    play.step(2);
    {
        // The handle is held while the dots run and the picture is taken, and it goes out of scope
        // before the floating numbers start.
        const auto tip = ErrorMessageManager::showLongTip("正在连接中", ErrorMessageManager::pale);
        play.step(3);
        play.show("tip-long");
    }
    ErrorMessageManager::showMoveText({{1, 100, 120}, {2, 50, 40}, {3, 1000, 1360}});
    play.step(0.9);
    play.show("floating");
    play.step(2);
    ErrorMessageManager::showGetStarStone({{"天罡石", 5}, {"地煞石", 4}, {"玄武石", 3}});
    play.step(0.2);
    play.show("star-stones");
    play.step(2);
    BusyScene::show();
    play.step(0.5);
    play.show("busy");
    EXPECT_TRUE(BusyScene::shown());
}

TEST_F(CoreTest, LookAtNumbersAndStars)
{
    using Kind = ArtisticNumUtil::Kind;
    // The order counts: the checks below take element 6, the stars of getStar(3, 5).
    const std::vector<std::shared_ptr<stage::Node>> all = {ArtisticNumUtil::getNomalNum(20415),
        ArtisticNumUtil::getArtisticNum(1234, true, Kind::Plain), ArtisticNumUtil::getArtisticNum(56, false, Kind::Critical),
        ArtisticNumUtil::getArtisticNum(7, false, Kind::Poison), ArtisticNumUtil::getArtisticSkillWord("水磨八棱鞭"),
        ArtisticNumUtil::getArtisticChapterName("雪夜上山"), ItemUtils::getStar(3, 5), ItemUtils::getBigStar(2, 3), ItemUtils::getNewBigStar(5)};
    // Sets the nodes in three columns and three rows around the middle of the view. i / 3 is a
    // whole-number division: i = 0 gives (-300, 150), i = 4 gives (0, 0) and i = 8 gives (300,
    // -150).
    for (std::size_t i = 0; i < all.size(); ++i) view->addChild(all[i])->setPosition(300 * (double(i % 3) - 1), 150 * (1 - double(i / 3)));
    play.show("numbers");
    // Three stars of five still make five children, since the missing ones are drawn too.
    EXPECT_EQ(all[6]->children().size(), 5u);
    EXPECT_GT(all[6]->size().width, 120);
    // A node may have no width of its own if its children carry the picture.
    for (const auto& node : all) EXPECT_TRUE(node->size().width > 0 || !node->children().empty());
}
