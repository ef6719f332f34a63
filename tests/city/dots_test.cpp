#include "city_test.h"
#include "game/data/ActivityTables.h"
#include "manager/GiftBagManager.h"
#include "manager/PackageManager.h"
#include "manager/RedPointNotifyManager.h"

namespace {

class CityDotsTest : public CityTest {
protected:
    bool dot(const std::string& button) { return stage::find(*app.look(button), "icon_tishi").visible(); }
    bool full(const std::string& button) { return stage::find(*app.look(button), "icon_man").visible(); }
    void tell(int serverId, int value) { say("push RedPointNotify {\"points\":[[" + std::to_string(serverId) + "," + std::to_string(value) + "]]}"); }
};
using Const = protocol::GameModelConst;

}  // namespace

TEST_F(CityDotsTest, DrawersShowWhatWaitsInThem)
{
    enter();
    for (int gift : {Const::RedPointNotify_ID_SIGN_IN, Const::RedPointNotify_ID_GRADE_GIFT, Const::RedPointNotify_ID_OPEN_SERVER_GIFT}) tell(gift, 0);
    EXPECT_FALSE(dot("btn_libao"));
    tell(Const::RedPointNotify_ID_GRADE_GIFT, 2);
    EXPECT_TRUE(dot("btn_libao"));

    EXPECT_FALSE(dot("btn_set_nor"));
    say("push NewMailNotify");
    EXPECT_TRUE(dot("btn_set_nor"));
    app.tap("btn_set_nor");
    app.tap("btn_mail_nor");
    EXPECT_FALSE(dot("btn_set_nor"));
    tell(Const::RedPointNotify_ID_FRIEND, 1);
    EXPECT_TRUE(dot("btn_set_nor"));
}

/// Where somebody could go, and where there is something to take.
TEST_F(CityDotsTest, PromiseOnlyWhatCanBeHad)
{
    enter("new");
    say("set level 12");
    say("give 214 1");  // he teaches others, and would fight badly
    EXPECT_FALSE(dot("btn_zhenrong_nor"));
    say("give 346 1");
    EXPECT_TRUE(dot("btn_zhenrong_nor"));

    const auto signIn = [] { return RedPointNotifyManager::getInstance().isHideOrShow3(Const::RedPointNotify_ID_SIGN_IN).shown; };
    EXPECT_FALSE(signIn()) << "it opens with the next level";
    say("set level 13");
    EXPECT_TRUE(signIn());
}

TEST_F(CityDotsTest, ABetterWeaponLeadsToWhoCouldCarryIt)
{
    enter("new");
    say("give 2110 1");
    EXPECT_FALSE(dot("btn_zhenrong_nor")) << "it opens with the next level";
    say("set level 2");
    SceneManager::removeAllUI();
    EXPECT_TRUE(dot("btn_zhenrong_nor"));
    app.tap("btn_zhenrong_nor");
    app.step(0.5);
    EXPECT_TRUE(shown("Panel_juese/ic_tishi"));
    app.tap("btn_yijianzhuangbei");
    app.step(0.5);
    EXPECT_FALSE(shown("Panel_juese/ic_tishi"));
    app.tap("HeroLineUpMainView/btn_close_nor");
    EXPECT_FALSE(dot("btn_zhenrong_nor"));
}

TEST_F(CityDotsTest, WholeFragmentsAreWhereTheHeroesOpen)
{
    enter("middle");
    say("give 5501 60");
    app.tap("btn_hero_nor");
    app.step(0.5);
    EXPECT_TRUE(shown("HeroView/Panel_suipian"));
    EXPECT_FALSE(shown("HeroView/icon_tishi01")) << "no hero is new";
}

TEST_F(CityDotsTest, GiftsThatAreAllClaimedLeaveTheDrawer)
{
    enter("rich");
    say("set level 70");
    tell(Const::RedPointNotify_ID_SIGN_IN, 0);
    tell(Const::RedPointNotify_ID_OPEN_SERVER_GIFT, 0);
    tell(Const::RedPointNotify_ID_GRADE_GIFT, 1);
    ASSERT_TRUE(dot("btn_libao"));
    for (const GradeGiftBagData& gift : GiftBagManager::getLevelGiftDataList()) {
        GiftBagManager::getInstance().getLevelGiftRequest(gift.id);
        app.step(0.2);
        SceneManager::removeAllUI();
    }
    EXPECT_FALSE(dot("btn_libao"));
    app.tap("btn_libao");
    app.show("gifts-claimed");
    EXPECT_FALSE(shown("btn_dengjilibao_nor"));
    EXPECT_TRUE(shown("btn_kaifulibao_nor"));
}

TEST_F(CityDotsTest, FullBagsAreMarked)
{
    enter("rich");
    EXPECT_FALSE(full("btn_equip_nor"));
    PackageManager& packs = PackageManager::getInstance();
    packs.updateSize(Const::GridPackVo_PACK_TYPE_PET, {1, 0});
    packs.updateSize(Const::GridPackVo_PACK_TYPE_EQUIP, {1, 0});
    packs.dispatchEvent(PackageManager::UPDATE_PACKAGE_EXPAND_INFO);
    EXPECT_TRUE(full("btn_prop_nor")) << "treasures are in the same window as props";
    EXPECT_TRUE(full("btn_equip_nor"));
    EXPECT_FALSE(dot("btn_equip_nor"));

    say("give 2101 300");
    say("drop");
    reconnect();
    EXPECT_TRUE(full("btn_equip_nor"));
}
