#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "manager/PlayerHeroManager.h"
#include "manager/StarStoneManager.h"
#include "modules/lineup/HeroLineUpMainView.h"
#include "modules/starStone/StarStoneModule.h"
#include "modules/starStone/model/StarStoneModel.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "protocol/services/player.h"
#include "tests/city/city_test.h"

namespace {

class StarStonesTest : public CityTest {
protected:
    void enter(const std::string& likeness = "rich")
    {
        CityTest::enter(likeness);
        app.until([] { return StarStoneManager::getInstance().getStarStonePack() != nullptr; });
    }
    static StarStoneModel& model() { return StarStoneModel::getInstance(); }
    static bool worn(const protocol::PackItemPtr& stone) { return !stone->extension->heroId.none(); }
};

TEST_F(StarStonesTest, TheHoroscopeShowsItsBeadAndThePriceOfTheNextHunt)
{
    enter();
    StarStoneModule::openWarSoulView();
    app.step(0.5);
    EXPECT_EQ(app.textOf("Text_YinBi"), "每日首次免费 ");
    EXPECT_THAT(app.textOf("Text_WenZi"), HasSubstr("召星令"));
    EXPECT_EQ(app.textOf("Text_ZBoZhu01"), " ") << "nothing before the first bead";
    EXPECT_EQ(app.textOf("Text_ZBoZhu03"), "女土蝠 ");
    app.tap("Btn_ZhanXing2");
    app.step(0.5);
    EXPECT_THAT(app.textOf("Text_YinBi"), testing::AnyOf("4000 ", "8000 "));

    PlayerManager::getInstance().getPlayerInfo()->silver = 299'999;
    EXPECT_THAT(tipAfterTap("Btn_ZhanXingShiCi"), HasSubstr("30W"));
}

TEST_F(StarStonesTest, WhatASummonHasBroughtIsToldAlsoWhenTheWindowHasClosed)
{
    enter();
    StarStoneModule::openWarSoulView();
    app.step(0.5);
    say("delay warSoul.summon 0.5");
    app.tap("Btn_ZhaoHuan");
    app.tap("StarStoneView/Btn_GuanBi");
    app.wait("text_tishineirong", 1);
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("恭喜您获得星石"));
}

TEST_F(StarStonesTest, AFullPackLeadsToTheList)
{
    enter();
    EXPECT_FALSE(model().packFull());
    say("give 7001 300");
    EXPECT_TRUE(model().packFull());
    StarStoneModule::openWarSoulView();
    app.tap("Btn_ZhaoHuan");
    EXPECT_THAT(app.textOf("CommonHintWindow"), HasSubstr("数量已达上限"));
    app.tap("CommonHintWindow/Button_QueDing");
    app.frame();
    EXPECT_TRUE(shown("Panel_XingShi"));
    StarStoneManager::getInstance().forget();
    EXPECT_FALSE(model().packFull()) << "it has not come yet";
    EXPECT_TRUE(model().stones().empty());
}

TEST_F(StarStonesTest, FeedsWhatIsChosenAndNothingThatIsWorn)
{
    enter();
    const PackItems stones = model().stones();
    const protocol::PackItemPtr fed = stones.front();
    ASSERT_TRUE(worn(fed));
    StarStoneModule::openStarStoneUpgradeView(fed);
    app.tap("StarStoneUpgradeView/Ic_Icon");
    EXPECT_THAT(app.textOf("Text_ShuZhi2"), testing::StartsWith("+"));
    app.tap("StarStoneUpgradeView/Ic_Icon");
    EXPECT_EQ(app.textOf("Text_ShuZhi2"), " ");

    model().autoSelect({1, 2, 3});
    const auto food =
        std::ranges::count_if(stones, [&](const auto& stone) { return !worn(stone) && DataCache::getItemData(stone->itemId)->rarity() <= 3; });
    EXPECT_EQ(int(model().getUpgradeMaterilIds().size()), food);
    app.tap("StarStoneUpgradeView/Btn_ShengJi");
    app.wait("text_tishineirong");
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("升级到"));
    EXPECT_EQ(model().stones().size(), stones.size() - std::size_t(food));
    EXPECT_TRUE(model().getUpgradeMaterilIds().empty());

    model().autoSelect({4});
    StarStoneManager::getInstance().forget();  // the pack is on its way anew
    const std::string name = app.textOf("StarStoneUpgradeView/Text_MingCheng");
    app.tap("StarStoneUpgradeView/Btn_ShengJi");
    app.step(0.5);
    EXPECT_EQ(app.textOf("StarStoneUpgradeView/Text_MingCheng"), name) << "what is not found stays on show";
}

/// His hero's record does not tell of experience.
TEST_F(StarStonesTest, AWornStoneKeepsWhatItWasFed)
{
    enter();
    const auto exp = [this] { return app.textOf("StarStoneUpgradeView/Text_ShuZhi"); };
    const auto open = [&] {
        SceneManager::removeAllUI();
        StarStoneModule::openStarStoneUpgradeView(PlayerHeroManager::getInstance().getMyHero()->warSoul->items[0]);
        return exp();
    };
    const std::string before = open();
    app.tap("StarStoneUpgradeView/Ic_Icon");
    app.server().command("delay warSoul.upgrade 0.5");
    app.tap("StarStoneUpgradeView/Btn_ShengJi");
    app.tap("StarStoneUpgradeView/Ic_Icon#2");
    const std::size_t stones = model().stones().size();
    app.step(1);
    EXPECT_EQ(model().stones().size(), stones - 1) << "what is ticked later is not eaten";
    const std::string fed = exp();
    EXPECT_NE(fed, before);
    EXPECT_EQ(open(), fed);
}

TEST_F(StarStonesTest, AHeroHasAsManyPlacesAsThePlayersLevelOpens)
{
    enter();
    PlayerManager::getInstance().getPlayerInfo()->level = 44;
    HeroLineUpMainView::showStarStones();
    app.step(0.5);
    EXPECT_FALSE(shown("Panel_equip01"));
    for (int place = 1; place <= 8; ++place) {
        const std::string panel = "Panel_zhanhun0" + std::to_string(place);
        EXPECT_EQ(shown(panel + "/icon_denjikaifang"), place > 2) << place;
    }
    EXPECT_THAT(tipAfterTap("Panel_zhanhun03/bg_dikuang"), HasSubstr("45级开放"));
    app.tap("btn_zhuangbei");
    EXPECT_TRUE(shown("Panel_equip01"));
    EXPECT_FALSE(shown("Panel_zhanhun01"));
}

}  // namespace
