/*
 * Plays through the equipment windows and compares what they show, what the client asked and what
 * the player's data hold afterwards. A test can steer from two sides: commands change the account
 * on the server, while `answers` rewrites a response before the client reads it. `listen` collects
 * the names of requests for `heard` to count, so it has to come before the taps that matter.
 * `app.tells` holds a single function: a second call of `answers` replaces the first, and the
 * change lasts until then.
 */
#include "game/data/ItemData.h"
#include "game/rules/Selling.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/equipment/EquipModule.h"
#include "modules/equipment/model/EquipmentModel.h"
#include "modules/sell/SellModule.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "windows_test.h"

using Const = protocol::GameModelConst;
using protocol::PackItemPtr;

namespace {

class EquipmentWindowsTest : public WindowsTest {
protected:
    // Looked up afresh at each call, so that a level read after an answer is the one the hero's
    // piece has then.
    static PackItemPtr weapon() { return PlayerHeroManager::getInstance().getMyHero()->carry.items[0]; }
    // A piece made up on this side. Entry 9001 gets the id "own9001", by which
    // `EquipmentModel::getEquip` finds it.
    static PackItemPtr piece(int entryId, int itemId, int count = 1)
    {
        const protocol::EquipExtensionVo extension{{protocol::Id("own" + std::to_string(entryId)), "", 0, {}}, {}, 0};
        return std::make_shared<protocol::PackItemVo>(protocol::PackItemVo{protocol::EntryId{entryId}, itemId, count, extension});
    }
    // Throws `std::bad_cast` when the widget of that name is no check box.
    bool ticked(const std::string& box) { return dynamic_cast<stage::CheckBox&>(app.wait(box)).ticked(); }
    int heard(const std::string& action) { return int(std::ranges::count(asked, action)); }
    void listen()
    {
        app.heard = [this](const std::string& action) { asked.push_back(action); };
    }

    /// The server answers something else than it would.
    template <class Record> void answers(std::function<void(Record&)> change)
    {
        app.tells = [change = std::move(change)](protocol::Value& message) {
            // Only a response whose result is a `Record` is unpacked, changed and packed again;
            // notices and other answers pass as they are.
            if (message.record()->className() != protocol::Amf3Response::className) return;
            auto response = protocol::fromValue<protocol::Amf3Response>(message);
            if (!response.result.record() || response.result.record()->className() != Record::className) return;
            auto record = protocol::fromValue<Record>(response.result);
            change(record);
            response.result = protocol::toValue(record);
            message = protocol::toValue(response);
        };
    }

    std::vector<std::string> asked;
};

TEST_F(EquipmentWindowsTest, APreciousPieceIsMarkedBeforeAnybodyHearsOfIt)
{
    constexpr int precious = 2101, common = 2110;
    EquipmentModel& model = EquipmentModel::getInstance();
    std::vector<bool> marked;
    // The listener looks at the mark while the event is being told, so the first `true` shows that
    // the mark was set before. The second comes from the common piece's update and shows that 9001
    // keeps its mark.
    const auto handle = PackageManager::getInstance().addEventListener(
        PackageManager::UPDATE_EQUIP_PACKAGE, [&] { marked.push_back(model.isAddEquip(protocol::EntryId{9001})); });
    model.updataEquipmentVo(protocol::EntryId{9001}, piece(9001, precious));
    model.updataEquipmentVo(protocol::EntryId{9002}, piece(9002, common));
    // The listener holds references to locals of this test and must not outlive it.
    PackageManager::getInstance().removeEventListener(handle);
    EXPECT_THAT(marked, ElementsAre(true, true));
    EXPECT_FALSE(model.isAddEquip(protocol::EntryId{9002}));

    const std::size_t before = PackageManager::getInstance().getEquipListData()->items.size();
    model.updataEquipmentVo(protocol::EntryId{9003}, piece(9003, precious, 0));  // gone before it was known
    EXPECT_EQ(PackageManager::getInstance().getEquipListData()->items.size(), before);
    EXPECT_FALSE(model.isAddEquip(protocol::EntryId{9003}));
}

TEST_F(EquipmentWindowsTest, ATapEndsAutomaticStrengtheningWhereItIs)
{
    listen();
    app.server().command("set silver 100000000");
    const int level = weapon()->extension->level;
    EquipModule::showEquipStrengthenView(weapon());
    app.step(0.1);
    app.tap("btn_zidongqianghua");
    // Three requests are let through before the tap; the two seconds after it would show a fourth.
    ASSERT_TRUE(app.until([&] { return heard("item.equipUpgrade") == 3; }));
    app.tap("btn_tingzhi");
    app.wait("btn_zidongqianghua");
    app.step(2);
    EXPECT_EQ(heard("item.equipUpgrade"), 3);
    EXPECT_LT(weapon()->extension->level, level + 10);
    // This run is left alone until its start button comes back. Its ten levels and the three from
    // before make the 13.
    app.tap("btn_zidongqianghua");
    app.wait("btn_tingzhi");
    app.wait("btn_zidongqianghua", 30);
    EXPECT_GE(weapon()->extension->level, level + 13);
}

TEST_F(EquipmentWindowsTest, EachStepThatTheServerTellsIsSeen)
{
    const int level = weapon()->extension->level;
    // The steps add up to 4, the new level's distance from the old one. From level 10 the window
    // has to show "11 -> 12", "13 -> 14" and "14 -> 15", and only the step of 2 counts as
    // critical.
    answers<protocol::EquipUpgradeVo>([level](auto& result) {
        result.addLevels = {1, 2, 1};
        result.equipment->extension.own().level = level + 4;
    });
    listen();
    EquipModule::showEquipStrengthenView(weapon());
    app.step(0.1);
    app.tap("EquipStrengthenView/btn_qianghua");
    for (const auto& [now, critical] : {std::pair(1, false), {3, true}, {4, false}}) {
        const std::string text = std::to_string(level + now) + " -> " + std::to_string(level + now + 1);
        ASSERT_TRUE(app.until([&] { return app.textOf("EquipStrengthenView/text_dengji") == text + " "; })) << text;
        app.frame();
        EXPECT_TRUE(shown("Panel_jieguo"));
        EXPECT_EQ(shown("txt_baoji"), critical) << text;
        if (now < 4) app.tap("EquipStrengthenView/btn_qianghua");  // does nothing while the steps play
    }
    // The taps made during the first two steps sent nothing.
    EXPECT_EQ(heard("item.equipUpgrade"), 1);
}

TEST_F(EquipmentWindowsTest, AStrengtheningWithoutStepsLeavesTheButtonsFree)
{
    answers<protocol::EquipUpgradeVo>([](auto& result) { result.addLevels.clear(); });
    listen();
    EquipModule::showEquipStrengthenView(weapon());
    app.step(0.1);
    // The second round proves the point: its request is only sent if the first answer, with no
    // steps to play, has left the button working.
    for (int times = 1; times <= 2; ++times) {
        app.tap("EquipStrengthenView/btn_qianghua");
        app.step(0.3);
        const int level = weapon()->extension->level;
        EXPECT_THAT(app.textOf("EquipStrengthenView/text_dengji"), HasSubstr(std::to_string(level) + " -> "));
        EXPECT_EQ(heard("item.equipUpgrade"), times);
    }
}

TEST_F(EquipmentWindowsTest, OneKindOfRefiningIsChosen)
{
    EquipModule::showEquipRefinedView(weapon());
    app.wait("EquipRefinedView");
    const int stones = PackageManager::getInstance().getPropsNum(Const::EquipRefinedVo_REFINED_STONE_ID);
    EXPECT_TRUE(ticked("cb_yinliang"));
    // The first tap ticks the box, the second would untick an ordinary one.
    for (int taps = 0; taps < 2; ++taps) app.tap("cb_xilianshi");
    EXPECT_TRUE(ticked("cb_xilianshi")) << "it cannot be emptied";
    EXPECT_FALSE(ticked("cb_yinliang"));
    app.tap("btn_xilian02");
    app.wait("btn_zaixilian");
    EXPECT_EQ(PackageManager::getInstance().getPropsNum(Const::EquipRefinedVo_REFINED_STONE_ID), stones - 5);
    app.server().command("set gold 777");
    app.step(0.1);
    EXPECT_EQ(app.textOf("EquipRefinedView/text_yuanbao"), "777 ") << "bought over this window";
}

TEST_F(EquipmentWindowsTest, AResultThatOnlyGainsIsNotLostByOneTap)
{
    // Each bonus gains 7 but the last, which changes by `other`. Returns whether cancelling brings
    // up the question: with -1 something is lost and the result goes unasked, with 0 nothing is
    // lost and the player is asked.
    const auto refined = [this](int other) {
        answers<protocol::EquipRefinedVo>([other](auto& state) {
            state.replace = Const::EquipRefinedVo_NOTREPLACE;
            for (auto& bonus : state.refinedAttrs) bonus.changeValue = 7;
            state.refinedAttrs.back().changeValue = other;
        });
        EquipModule::showEquipRefinedView(weapon());
        app.wait("btn_quxiao");
        // From here on the server's own answers count again, also the one to the cancelling.
        app.tells = {};
        app.tap("btn_quxiao");
        const bool asks = shown("CommonHintWindow");
        SceneManager::removeAllUI();
        return asks;
    };
    EXPECT_FALSE(refined(-1));
    EXPECT_TRUE(refined(0));
}

/// Gains that follow one another rise side by side, each to its end.
TEST_F(EquipmentWindowsTest, FloatingLinesEndByThemselves)
{
    // The first line starts at 0 and the second at 0.9 seconds. At 1.5 only the second is left, at
    // 2.4 neither: a new line does not prolong the one before it.
    const auto lines = [] { return MainScene::getMsgLayer().children().size(); };
    const std::size_t before = lines();
    ErrorMessageManager::showMoveText({{1, 0, 10}});
    app.step(0.9);
    ErrorMessageManager::showMoveText({{1, 0, 20}});
    app.step(0.6);
    EXPECT_EQ(lines(), before + 1);
    app.step(0.9);
    EXPECT_EQ(lines(), before);
    ErrorMessageManager::showMoveText({{1, 0, 10}});
    ErrorMessageManager::showMoveText({{2, 0, 20}});
    // New lines are appended, so index `before` is the first of the two; it has to stand at least
    // 36 higher than the second.
    const auto& both = MainScene::getMsgLayer().children();
    EXPECT_GE(both[before]->position().y - both[before + 1]->position().y, 36) << "two lots at once can be read";
}

TEST_F(EquipmentWindowsTest, WhatASaleTookIsGoneAlsoWhenItsWindowIs)
{
    app.server().command("give 2110 1");
    app.step(0.5);
    SellModule::opeSellView(SellModule::sellType::equip);
    app.step(0.1);
    app.tap("cb_xuanze");
    app.tap("SellView/btn_chushou");
    // The delay keeps the answer under way while the selling window is closed and another one
    // opened. After half a second the piece must still be there; it goes when the answer arrives,
    // though nobody shows that sale any more.
    app.server().command("delay item.sellEquip 1");
    answers<protocol::SellEquipVo>([](auto& sale) { sale.deleteEquips = {protocol::EntryId{9001}}; });  // of which no notice has told
    app.tap("Button_QueDing");
    EquipmentModel::getInstance().updataEquipmentVo(protocol::EntryId{9001}, piece(9001, 2110));
    SceneManager::removeAllUI();
    SellModule::opeSellView(SellModule::sellType::prop);  // has other ids
    app.step(0.5);
    EXPECT_TRUE(EquipmentModel::getEquip("own9001"));
    EXPECT_TRUE(app.until([] { return !EquipmentModel::getEquip("own9001"); }));
}

TEST_F(EquipmentWindowsTest, ChoosingByStarsReplacesWhatWasTicked)
{
    constexpr int twoStars = 2110, threeStars = 2109;
    app.server().command("give " + std::to_string(twoStars) + " 2");
    app.server().command("give " + std::to_string(threeStars) + " 1");
    app.step(0.5);
    SellModule::opeSellView(SellModule::sellType::equip);
    app.step(0.1);
    app.tap("cb_xuanze");
    EXPECT_EQ(app.textOf("SellView/text_yinliang"), "4500 ");
    const auto choose = [this](const std::vector<const char*>& boxes) {
        app.tap("btn_xingji");
        for (const char* box : boxes) app.tap(std::string("StarLevelSellSelectView/") + box);
        app.tap("btn_queding");
        return app.textOf("SellView/text_yinliang");
    };
    // Counts what the three-star box should tick: pieces of rarity 3 that no hero wears. The sum
    // must match exactly, so anything left over from the earlier ticking would show.
    std::int64_t worth = 0;
    for (const PackItemPtr& item : PackageManager::getInstance().getEquipListData()->items)
        if (item->extension->heroId.none() && DataCache::getItemData(item->itemId)->rarity() == 3) worth += rules::sellPrice(*item);
    EXPECT_EQ(choose({"cb_xing03"}), std::to_string(worth) + " ");
    EXPECT_EQ(choose({"cb_xing01"}), "0 ") << "nothing has a single star";

    // With nothing ticked, the sale ends in a hint to choose something first.
    app.tap("SellView/btn_chushou");
    app.tap("Button_QueDing");
    app.wait("text_tishineirong");
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("请先选择材料"));
}

TEST_F(EquipmentWindowsTest, WhatStandsFirstAndWhatItSays)
{
    const auto fragments = [](int itemId, int count) {
        return std::make_shared<protocol::PackItemVo>(protocol::PackItemVo{protocol::EntryId{itemId}, itemId, count, {}});
    };
    // Ten pieces of 4109 come before nine of the rarer 4101, and that before nine of 4109: being
    // complete outweighs rarity, which decides among the rest.
    const PackItemPtr rare = fragments(4101, 9), common = fragments(4109, 9), complete = fragments(4109, 10);
    PackItems debris{common, rare, complete};
    EquipmentModel::sortDebris(debris);
    EXPECT_THAT(debris, ElementsAre(complete, rare, common));

    PackItemPtr item = piece(1, 2205);
    // Effect 6 and effect 12 have names; 999 has none and is left out without an empty line.
    item->extension.own().effects = {{6, 42.5}, {999, 7}, {12, 800}};
    EXPECT_EQ(EquipmentModel::getEquipAtt(*item), "法防 +42.5\n生命 +800") << "nobody knows the one between";
    EXPECT_EQ(EquipmentModel::getEquipRefindAtt(*item), "");
    // Bonuses are parted by `|`, kind and amount by `;`: "5;250" becomes the line for kind 5 with
    // +250.
    EXPECT_EQ(EquipmentModel::getSuitEquipAtt("5;250|6;250"), "物防  +250\n法防  +250");
}

}  // namespace
