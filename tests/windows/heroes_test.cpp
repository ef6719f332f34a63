#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "manager/PlayerHeroManager.h"
#include "modules/hero/HeroModel.h"
#include "modules/hero/HeroModule.h"
#include "modules/lineup/HeroArrayView.h"
#include "modules/lineup/model/LineUpModel.h"
#include "modules/lineup/view/ArraySeat.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "protocol/services/player.h"
#include "windows_test.h"

namespace {

using protocol::PlayerHeroPtr;
using Whose = HeroLineUpMainView::DATA_TYPE;

class HeroWindowsTest : public WindowsTest {
protected:
    PlayerHeroPtr hero(int heroId)
    {
        const auto pack = PlayerHeroManager::getInstance().getHeroList();
        const auto found = std::ranges::find(pack->heroVos, heroId, &protocol::PlayerHeroVo::heroId);
        return found == pack->heroVos.end() ? nullptr : *found;
    }
    PlayerHeroPtr inPlace(int place) { return LineUpModel::getInstance().getPlayerHeroVoByLineNum(place); }
    std::string tip()
    {
        const std::string text = shown("text_tishineirong") ? app.textOf("text_tishineirong") : "";
        app.until([this] { return !shown("text_tishineirong"); });
        return text;
    }
};

TEST_F(HeroWindowsTest, ListsAreInTheOrderInWhichTheyAreUsed)
{
    HeroModel::Heroes heroes;
    for (const int place : {1, 2, 3, 11, 0, 0, 0, 0, 0}) heroes.emplace_back(std::make_shared<protocol::PlayerHeroVo>())->lineup = place;
    std::vector<std::size_t> rows;
    for (const auto& row : HeroModel::rowsOfHeroes(heroes, 3)) rows.push_back(row.size());
    EXPECT_THAT(rows, ElementsAre(3, 1, 3, 2));

    PackItems debris;
    const auto add = [&](int rarity, bool enough) {
        const auto row = std::ranges::find_if(
            DataCache::getDataList<ItemData>(), [&](const ItemData& item) { return item.kind() == "HeroDebrisData" && item.rarity() == rarity; });
        const auto entry = debris.emplace_back(std::make_shared<protocol::PackItemVo>());
        entry->itemId = row->id(), entry->count = enough ? row->debris().needCount : 1;
        return entry;
    };
    const auto rare = add(5, false), common = add(3, false), complete = add(3, true);
    EXPECT_THAT(HeroModel::sorted(debris), ElementsAre(complete, rare, common));
}

TEST_F(HeroWindowsTest, ACardOffersWhatCanBeDoneWithItsHero)
{
    const struct {
        int hero;
        Whose whose;
        bool change, upgrade, advance;
    } cases[] = {{101, Whose::myPlayer, false, false, true}, {504, Whose::myPlayer, true, true, true}, {302, Whose::myPlayer, true, true, false},
        {504, Whose::otherPlayer, false, false, false}};
    double words = 0;
    for (const auto& each : cases) {
        HeroModule::showHeroInfo(hero(each.hero), each.whose);
        const double before = std::exchange(words, app.wait("HeroInfoView/ScrollView").size().height);
        EXPECT_EQ(words > before + 40, &each == cases || each.whose == Whose::otherPlayer) << "in the place of the buttons";
        EXPECT_EQ(shown("btn_genghuan"), each.change) << each.hero;
        EXPECT_EQ(shown("btn_shengji"), each.upgrade) << each.hero;
        EXPECT_EQ(shown("btn_jinjie"), each.advance) << each.hero;
        SceneManager::removeAllUI();
    }
}

TEST_F(HeroWindowsTest, ARefusedPreviewHoldsUpOnlyWhoWouldUseUpAHero)
{
    const auto open = [this](const PlayerHeroPtr& hero) {
        app.server().command("refuse hero.getPreAdvanceHero 10000");
        HeroModule::openAdvance(hero);
        app.step(0.3);
        tip();
    };
    open(hero(416));
    app.tap("btn_chongzhu");
    app.wait("JinJieSuccesView");
    EXPECT_EQ(hero(416)->advanceLevel, 2);
    app.step(1);
    app.tap("JinJieSuccesView");
    app.step(0.3);
    EXPECT_TRUE(shown("JinJieView"));
    app.tap("btn_chongzhu");
    EXPECT_THAT(tip(), HasSubstr("材料不够"));
    app.tap("btn_close_nor");

    hero(416)->advanceLevel = 4;
    open(hero(416));
    std::vector<std::string> asked;
    app.heard = [&](const std::string& action) { asked.push_back(action); };
    app.tap("btn_chongzhu");
    app.step(0.3);
    app.heard = {};
    EXPECT_THAT(asked, ElementsAre("hero.getPreAdvanceHero")) << "first he is told whom it takes";
}

TEST_F(HeroWindowsTest, AHeroLearnsFromOthers)
{
    const PlayerHeroPtr pupil = hero(402);
    HeroModule::openUpgrade(pupil);
    app.tap("btn_shengji");
    EXPECT_THAT(tip(), HasSubstr("请选择升级材料"));
    app.tap("btn_zidongqianghua");
    app.step(0.3);
    const std::string gain = app.textOf("text_dengji02");
    EXPECT_NE(gain, "+0 ");
    app.tap("btn_shengji");
    EXPECT_THAT(app.textOf("CommonHintWindow"), HasSubstr("会被炼化"));
    EXPECT_EQ(pupil->level, 1);
    app.tap("CommonHintWindow/Button_QueDing");
    ASSERT_TRUE(app.until([&] { return pupil->level > 1; }));
    app.step(0.2);
    EXPECT_EQ("+" + app.textOf("AtlasLabel_241"), gain) << "the notice has changed the record before the answer came";
    EXPECT_EQ(app.textOf("text_dengji02"), "+0 ");

    // The list of materials of a former window goes with it.
    app.tap("ic_dikuang01");
    EXPECT_TRUE(shown("Panel_cailiaoxuanze"));
    HeroModule::openUpgrade(hero(403));
    app.frame();
    EXPECT_EQ(SceneManager::uiCount(), 1);
    EXPECT_FALSE(shown("Panel_cailiaoxuanze"));
}

TEST_F(HeroWindowsTest, NobodyIsAddedWhoWouldBringAHeroAboveThePlayer)
{
    const PlayerHeroPtr pupil = hero(402);
    ASSERT_EQ(pupil->level, 1);
    HeroModule::openUpgrade(pupil);
    const auto gainAt = [&](int level) {
        PlayerManager::getInstance().getPlayerInfo()->level = level;
        app.tap("btn_zidongqianghua");
        app.step(0.3);
        return std::stoi(app.textOf("text_dengji02"));
    };
    EXPECT_EQ(gainAt(1), 0);
    EXPECT_THAT(tip(), HasSubstr("经验太多"));
    EXPECT_THAT(gainAt(6), testing::AllOf(testing::Gt(0), testing::Le(5)));
}

TEST_F(HeroWindowsTest, ThePlacesOfTheLineUp)
{
    LineUpModel& model = LineUpModel::getInstance();
    protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
    HeroLineUpMainView::show();
    EXPECT_EQ(model.getSelectedVo(), hero(101));
    const std::pair<int, int> openPlaces[] = {{2, 2}, {11, 3}, {12, 4}, {25, 6}, {90, 6}};
    for (const auto& [level, places] : openPlaces) {
        player.level = level;
        EXPECT_EQ(model.getOpenCount(), places) << level;
    }
    inPlace(6)->lineup = 0;
    model.changeSeleted(6);
    EXPECT_TRUE(model.ifSelectedOpen());
    inPlace(3)->lineup = 6;
    model.changeSeleted(3);
    EXPECT_FALSE(model.ifSelectedOpen()) << "a gap before somebody else";

    protocol::ShowPlayerVo other;
    other.heros = {hero(101)};
    HeroLineUpMainView::showOtherPlayer(other);
    model.changeSeleted(6);
    app.tap("btn_huadong_up");
    EXPECT_EQ(model.getSelectedIndex(), 5) << "he has left places free";
}

TEST_F(HeroWindowsTest, TheStripMovesForThoseOutOfSightOnly)
{
    HeroLineUpMainView::show();
    app.step(0.3);
    const auto height = [&] { return app.wait("Panel_dianji#4").boxInScene().y; };
    const double before = height();
    LineUpModel::getInstance().changeSeleted(4);
    EXPECT_GT(height(), before);
    app.drag("Panel_dianji#3", {0, 200});
    app.step(2);
    const double dragged = height();
    app.tap("Panel_dianji#4");
    EXPECT_EQ(LineUpModel::getInstance().getSelectedIndex(), 4);
    EXPECT_EQ(height(), dragged) << "the next tap finds his neighbours where they were";
}

TEST_F(HeroWindowsTest, APieceThatIsRefusedIsNotShownAsWorn)
{
    HeroLineUpMainView::show();
    app.step(0.3);
    const std::string worn = app.textOf("Panel_equip01");
    app.tap("btn_huadong_down");
    app.tap("btn_huadong_down");
    app.step(0.5);
    const std::string bare = app.textOf("Panel_equip01");
    EXPECT_NE(bare, worn);
    app.tap("Panel_equip01/ic_dikuang");
    app.wait("EquipSelectedView");
    app.step(0.3);
    app.server().command("refuse formation.equip 10000");
    app.tap("EquipSelectedView/text_juesemingcheng");
    app.step(0.3);
    EXPECT_EQ(app.textOf("Panel_equip01"), bare);
    EXPECT_TRUE(shown("Panel_equip01/ic_tishi")) << "the bag still holds something for him";
}

TEST_F(HeroWindowsTest, TheServerGetsTheSeatsThatAreKept)
{
    HeroArrayView::openView();
    app.wait("HeroArrayView");
    app.step(0.3);
    const PlayerHeroPtr first = inPlace(1), other = inPlace(5);
    const auto dragFirstTo = [&](const char* ring) {
        const auto seat = [&](const char* name) { return app.wait(name).boxInScene().centre(); };
        app.drag("ArrayActor", seat(ring) - seat("Panel_GuangQuan01"));
        app.step(0.2);
    };
    dragFirstTo("Panel_GuangQuan05");
    app.server().command("delay formation.fightFormation 0.7");
    app.tap("btn_queding");
    dragFirstTo("Panel_GuangQuan02");
    app.waitGone("HeroArrayView");
    EXPECT_EQ(first->pos, 5);
    EXPECT_EQ(other->pos, 1);
}

TEST_F(HeroWindowsTest, AHeroCanBeTakenAnywhere)
{
    HeroArrayView::openView();
    const stage::Node& figure = app.wait("ArrayActor");
    app.step(0.3);
    const PlayerHeroPtr first = inPlace(1);
    const auto middle = [&](const char* name) { return app.wait(name).boxInScene().centre(); };
    stage::TouchDispatcher& touches = app.app().touches();
    const auto pull = [&](double height, const char* ring) {  // the finger goes to the ring, at once
        const stage::Rect box = figure.boxInScene();
        touches.begin(*app.app().scene(), 1, {box.centre().x, box.y + height * box.height});
        touches.move(1, middle(ring));
        touches.end(1, middle(ring));
        app.step(0.3);
        return (figure.boxInScene().centre() - middle(ring)).length() < box.height * 0.6;
    };
    EXPECT_TRUE(pull(0.1, "Panel_GuangQuan05"));
    EXPECT_TRUE(pull(0.5, "Panel_GuangQuan03"));
    EXPECT_TRUE(pull(0.9, "Panel_GuangQuan04"));
    app.tap("btn_queding");
    app.waitGone("HeroArrayView");
    EXPECT_EQ(first->pos, 4);
}

TEST_F(HeroWindowsTest, TheLightStaysWithARingUntilAnotherIsCoveredMore)
{
    std::vector<ArraySeat> seats;
    std::vector<std::shared_ptr<stage::Widget>> rings;
    for (const double x : {0.0, 100.0}) {
        rings.push_back(std::make_shared<stage::Panel>(stage::Size{100, 60}));
        for (const char* light : {"Eff_YellowGuangQuan", "Eff_GreenGuangQuan"})
            rings.back()->addChild(std::make_shared<stage::Panel>())->setName(light);
        rings.back()->setPosition(x, 0);
        seats.emplace_back(*rings.back(), int(rings.size()));
    }
    DropTarget target;
    const auto at = [&](double x) {
        target.move(seats, {x, 30});
        return target.seat();
    };
    EXPECT_EQ(at(100), 1) << "both alike: the lower one";
    EXPECT_EQ(at(101), 2);
    EXPECT_EQ(at(99), 2) << "no more than the second had";
    EXPECT_EQ(at(98), 1);
    EXPECT_EQ(at(50), 1);
    EXPECT_EQ(at(110), 2) << "more than when the first was found";
    EXPECT_EQ(at(500), 0);
}

}  // namespace
