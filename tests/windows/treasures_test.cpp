/*
 * Drives the treasure and furnace windows against the test server and compares what they show with
 * the rules and the models. Tests tap widgets by name, let frames or time pass, and then read
 * texts or look the treasure up again. Some go below the widgets: they send raw touches, raise
 * events or alter messages on their way in. The treasures and bag contents are those of the player
 * whom the base fixture logs in.
 */
#include "game/data/ItemData.h"
#include "game/rules/Furnace.h"
#include "game/rules/Treasures.h"
#include "manager/PlayerHeroManager.h"
#include "modules/decompose/DecomposeModule.h"
#include "modules/pet/PetModule.h"
#include "modules/pet/model/PetModel.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "protocol/message.h"
#include "protocol/services/item.h"
#include "protocol/services/player.h"
#include "windows_test.h"

namespace {

using Const = protocol::GameModelConst;
using protocol::PackItemPtr;

class TreasureWindowsTest : public WindowsTest {
protected:
    // Searches books and mounts for the first with this item id, and gives null if the player has
    // none. Calling it again after a step reads the current state of the model.
    PackItemPtr treasure(int itemId)
    {
        for (const int kind : {5, 6})
            for (const PackItemPtr& each : PetModel::getSelectPet(kind))
                if (each->itemId == itemId) return each;
        return nullptr;
    }
    // Reads the hint and then waits until it has gone, so that a later call cannot take this one
    // for its own. The result is empty if no hint is up.
    std::string tip()
    {
        const std::string text = shown("text_tishineirong") ? app.textOf("text_tishineirong") : "";
        app.until([this] { return !shown("text_tishineirong"); });
        return text;
    }
    static std::int64_t power() { return PlayerManager::getInstance().getPlayerInfo()->power; }
};

TEST_F(TreasureWindowsTest, ExperienceAndAttributesReadAsTheyAreCounted)
{
    // Rarity, then the experience that each single level costs; these are not running totals.
    const std::pair<int, std::vector<std::int64_t>> table[] = {
        {5, {0, 30, 95, 210, 375, 590}}, {4, {0, 15, 47, 105, 187, 295}}, {3, {0, 8, 26, 59, 105, 166}}, {2, {0, 4, 13, 29, 53, 83}}};
    for (const auto& [rarity, levels] : table)
        for (std::size_t level = 0; level < levels.size(); ++level) EXPECT_EQ(rules::expOfLevel(rarity, int(level)), levels[level]) << rarity;
    const auto at = [](int level, std::int64_t exp) {
        protocol::PetExtensionVo own;
        own.level = level, own.exp = exp;
        // The values cover rounding, a zero and a type that has no name.
        own.effects = {{1, 0.15}, {5, 0.125}, {99999, 7}, {6, 0}, {12, 12.5}, {11, 1}};
        return protocol::PackItemVo{.itemId = 3501, .extension = own};
    };
    // A base of 2000, the 10 in hand and the cost of both levels already gained: 2135.
    EXPECT_EQ(rules::worth(at(2, 10)), 2000 + 10 + 30 + 95);
    // Level 1 costs 30 and level 2 another 95, so 124 still leaves level 1 and 125 reaches level
    // 2.
    for (const auto& [gained, level] : {std::pair{29, 0}, {30, 1}, {124, 1}, {125, 2}}) EXPECT_EQ(rules::progress(at(0, 0), gained).level, level);
    // 0.125 becomes 13% and 12.5 becomes 13, both rounded up. Type 99999 leaves no line, while the
    // zero keeps its own.
    EXPECT_EQ(PetModel::getPetAddAtt(at(0, 0)), "攻击 +15%\n物防 +13%\n法防 +0\n生命 +13\n速度 +1");
}

TEST_F(TreasureWindowsTest, ATouchBesideADescriptionUsesNothingBelow)
{
    PetModule::openPetView(PetModule::Page::Props);
    // Measured before the description opens, because the touch below has to land exactly where
    // this button lies.
    const stage::Vec2 use = app.wait("PetView/btn_shiyong#3").boxInScene().centre();
    app.tap("PetView/ic_tubiao");
    ASSERT_TRUE(shown("PropInfoWindow"));
    // A raw touch goes to the scene at that point, whatever lies on top. It must close the
    // description without also pressing the button.
    app.app().touches().begin(*app.app().scene(), 1, use);
    app.app().touches().end(1, use);
    app.step(0.5);
    EXPECT_FALSE(shown("PropInfoWindow") || shown("UsePropWindow"));
    app.tap("PetView/btn_shiyong");
    app.tap("btn_ok");
    EXPECT_EQ(tip(), "恢复30点耐力 ");
}

TEST_F(TreasureWindowsTest, EveryTreasureIsFedWithWhatItsOwnWindowSays)
{
    PetModule::openPetStrengthenView(treasure(3501));
    app.tap("btn_zidong");
    EXPECT_FALSE(app.textOf("PetStrengthenView/text_yinliang") == "0 ");
    SceneManager::removeAllUI();
    PetModule::openPetStrengthenView(treasure(3602));
    // The first window had materials chosen automatically; a cost carried over from it would show
    // here.
    EXPECT_EQ(app.textOf("PetStrengthenView/text_yinliang"), "0 ") << "nothing is left of the window before";
    app.tap("btn_shengji");
    app.step(0.3);
    EXPECT_THAT(tip(), HasSubstr("请先选择材料"));

    // Ticks count once they are confirmed, and are there again until then.
    app.tap("ic_cailiao01");
    app.step(0.2);
    app.tap("cb_xuanze");
    // Leaves the picker without confirming, so the cost stays at zero although the tick is
    // remembered as 1/6.
    app.tap("btn_fanhui");
    EXPECT_EQ(app.textOf("PetStrengthenView/text_yinliang"), "0 ");
    app.tap("ic_cailiao01");
    EXPECT_THAT(app.textOf("PetStrengthenView/Panel_cailiao"), HasSubstr("1/6"));
    app.tap("PetStrengthenView/btn_queding");
    EXPECT_NE(app.textOf("PetStrengthenView/text_yinliang"), "0 ");
}

TEST_F(TreasureWindowsTest, WhatIsBeneathShowsWhatHasBecomeOfATreasure)
{
    app.server().command("give 3615 6");
    app.step(0.3);
    const std::int64_t before = power();
    PetModule::openPetView(PetModule::Page::Treasures);
    PetModule::openPetInfoView(treasure(3602), HeroLineUpMainView::DATA_TYPE::myPlayer);
    // The old attributes are kept for comparison, as the window beneath stays open during the
    // upgrade.
    const std::string weak = app.textOf("PetInfoView/text_shuxing");
    app.tap("PetInfoView/btn_shengji");
    app.tap("btn_zidong");
    // Read before the upgrade, since it is the forecast that the server's result has to match.
    const std::string promised = app.textOf("PetStrengthenView/text_dengji");
    app.tap("PetStrengthenView/btn_shengji");
    app.step(0.5);
    const int level = treasure(3602)->extension->level;
    EXPECT_EQ(promised, "20 -> " + std::to_string(level) + " ");
    app.tap("PetStrengthenView/btn_guanbi");
    app.frame();
    EXPECT_NE(app.textOf("PetInfoView/text_shuxing"), weak);
    EXPECT_THAT(app.textOf("PetView"), HasSubstr(PetModel::getPetAddAtt(*treasure(3602))));
    const std::int64_t stronger = power();
    // The player's power must rise with the level, and once more with the taming below.
    EXPECT_GT(stronger, before);

    app.tap("PetInfoView/btn_xunyang");
    app.wait("TreasureStrengthenView");
    app.tap("TreasureStrengthenView/btn_xunyang");
    app.tap("TreasureStrengthenView/btn_xunyang");  // hasty taps do not count
    app.step(0.3);
    app.tap("TreasureStrengthenView/btn_xunyang");
    app.step(2);
    EXPECT_EQ(std::get<protocol::PetExtensionVo>(treasure(3602)->extension).tameLevel, 1);
    EXPECT_THAT(app.textOf("PetInfoView/text_xunyang"), HasSubstr("+150"));
    EXPECT_GT(power(), stronger);
}

TEST_F(TreasureWindowsTest, AnotherPlayersTreasureIsShownAsHeHasIt)
{
    const auto his = std::make_shared<protocol::PackItemVo>(*treasure(3602));  // the server numbers each player's by themselves
    // The copy keeps the id of the player's own treasure, which stands at another level. A window
    // that looked it up by id on the update event would show the wrong one.
    his->extension.own().level = 3;
    PetModule::openPetInfoView(his, HeroLineUpMainView::DATA_TYPE::otherPlayer);
    app.app().events().send(PetModel::PET_INFO_UPDATA);
    EXPECT_EQ(app.textOf("PetInfoView/text_dengji"), "3 -> 4 ");
}

TEST_F(TreasureWindowsTest, WhatTheNextStepNeedsComesBackIntoSight)
{
    bool nothingNeeded = true;
    // Rewrites replies before the client handles them. Messages that are not a response carrying a
    // taming state pass unchanged; in the others the needed counts are removed. The flag is
    // captured by reference, so clearing it later lets replies through as they are.
    app.tells = [&nothingNeeded](protocol::Value& message) {
        const auto* record = message.record();
        if (!nothingNeeded || !record || record->className() != protocol::Amf3Response::className) return;
        auto response = protocol::fromValue<protocol::Amf3Response>(message);
        const auto* result = response.result.record();
        if (!result || result->className() != protocol::PetTameVo::className) return;
        auto state = protocol::fromValue<protocol::PetTameVo>(response.result);
        state.needCounts.reset();
        // Packed again from the inside out: the state into the response, then the response into
        // the message.
        response.result = protocol::toValue(state);
        message = protocol::toValue(response);
    };
    PetModule::openTreasureStrengthenView(treasure(3602));
    app.wait("TreasureStrengthenView");
    // Without needed counts the icon is hidden; the same window must bring it back after the next
    // reply.
    EXPECT_FALSE(shown("Panel_xiaohao/ic_icon"));
    nothingNeeded = false;
    app.app().events().send(NetStateModel::RECONNECT_SUC_EVENT);  // the window asks anew
    app.step(0.3);
    EXPECT_TRUE(shown("Panel_xiaohao/ic_icon"));
}

TEST_F(TreasureWindowsTest, ADescriptionGoesWithItsIcon)
{
    // Leaves the finger down on the icon, so each use has to end or cancel the touch itself.
    const auto press = [this] {
        PetModule::openPetView(PetModule::Page::Props);
        app.step(0.2);
        app.app().touches().begin(*app.app().scene(), 1, app.wait("PetView/ic_tubiao").boxInScene().centre());
        app.frame();
        EXPECT_TRUE(shown("PropInfoView"));
    };
    press();
    app.show("PropInfoView");
    // Lifted far from the icon, which must close the description all the same.
    app.app().touches().end(1, {5, 5});
    app.frame();
    EXPECT_FALSE(shown("PropInfoView"));
    press();
    // This time the icon disappears under the finger, so no release arrives to close the
    // description.
    SceneManager::removeAllUI();
    app.frame();
    app.frame();
    EXPECT_FALSE(shown("PropInfoView"));
    // The second press is still held, and is dropped here.
    app.app().touches().cancelAll();
}

TEST_F(TreasureWindowsTest, TheFurnaceShowsWhatItWillMelt)
{
    // Takes the ids in bag order, to show that filling the furnace does not sort the bag itself.
    const auto order = [] {
        std::vector<protocol::EntryId> ids;
        for (const PackItemPtr& item : PackageManager::getInstance().getPetPackVo()->items) ids.push_back(item->id);
        return ids;
    };
    const auto before = order();
    DecomposeModule::openDecompose();
    app.tap("btn_kaishilianhua");
    // Starting with an empty furnace only brings up a hint.
    EXPECT_THAT(tip(), HasSubstr("请添加需要炼化的"));
    app.tap("btn_tianjiabaowu");
    EXPECT_THAT(app.textOf("Panel_lianhua"), HasSubstr("听潮龟书"));
    EXPECT_EQ(order(), before) << "the bag keeps its order";

    // New ticks stay when the picker closes, unless the player has looked at another tab.
    app.tap("DecomposeIcon");
    app.step(0.2);
    app.tap("cb_xuanze");
    app.tap("Panel_cailiao/btn_guanbi");
    EXPECT_THAT(app.textOf("Panel_lianhua"), Not(HasSubstr("听潮龟书")));
    EXPECT_THAT(app.textOf("Panel_lianhua"), HasSubstr("赤兔马"));
    app.tap("DecomposeIcon");
    // Looking at the other tab drops the ticks, so the horse is gone after closing.
    app.tap("Panel_cailiao/btn_yingxiong");
    app.tap("Panel_cailiao/btn_guanbi");
    EXPECT_THAT(app.textOf("Panel_lianhua"), Not(HasSubstr("赤兔马")));
}

TEST_F(TreasureWindowsTest, TheFurnaceTakesNoMoreThanItHolds)
{
    // Two more than fit, so that adding all of them has to stop at the limit.
    app.server().command(fmt::format("give 407 {}", rules::mostMelted + 2));
    app.step(0.3);
    DecomposeModule::openDecompose();
    app.tap("btn_tianjiayingxiong");
    app.tap("DecomposeIcon");
    EXPECT_EQ(app.textOf("Panel_cailiao/text_shuliang"), fmt::format("{0}/{0} ", rules::mostMelted));
}

TEST_F(TreasureWindowsTest, TheQuestionGoesWithTheFurnace)
{
    DecomposeModule::openDecompose();
    app.tap("btn_tianjiabaowu");
    app.tap("btn_kaishilianhua");
    // The rest would prove nothing if the question had never opened.
    ASSERT_TRUE(shown("DecomposeTipsWindow"));
    app.server().command("drop");
    app.wait("ReconnectHintUI", 20);
    app.step(0.1);
    app.tap("ReconnectHintUI/Btn_ChongXinLianJie");
    // Reconnecting closes the furnace, and the question that belongs to it must not stay behind.
    app.waitGone("DecomposeView", 20);
    app.frame();
    EXPECT_FALSE(shown("DecomposeTipsWindow"));
    // The question was never answered, so the treasure must still be in the bag.
    EXPECT_TRUE(treasure(3503));
}

}  // namespace
