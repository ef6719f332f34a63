#include "game/data/AdventureTables.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/ItemRow.h"
#include "game/data/items/PropsColumns.h"
#include "manager/PlayerAdventureManager.h"
#include "modules/dailyTask/DailyTaskModel.h"
#include "modules/fetchWayShow/FetchWayView.h"
#include "protocol/services/hero.h"
#include "protocol/services/player.h"
#include "publicUi/AttainPropsWindow.h"
#include "publicUi/GetHeroWindow.h"
#include "publicUi/Rewards.h"
#include "publicUi/UsePropGetAwardWindow.h"
#include "windows_test.h"

namespace {

using Const = protocol::GameModelConst;

TEST_F(WindowsTest, RewardsStandInRowsOfFour)
{
    ItemRow bag;
    bag.logicParams = {"1001;5", "1002;1", "", "1003;2", "1004;3", "1006;9"};
    const Rewards::Items items = Rewards::inBag(ItemData(std::make_shared<ItemRow>(bag)));
    ASSERT_EQ(items.size(), 5);
    AttainPropsWindow::showWindow(items);
    auto& list = dynamic_cast<stage::ListView&>(*app.look("ListView_LieBiao"));
    ASSERT_EQ(list.count(), 2);
    std::vector<double> places;
    for (const auto& icon : list.row(0)->children()) places.push_back(icon->position().x);
    EXPECT_THAT(places, ElementsAre(1, 133, 265, 397));
    EXPECT_EQ(list.row(1)->children().size(), 1);
}

TEST_F(WindowsTest, ARewardIsClaimedOnce)
{
    using Window = AttainPropsWindow;
    const struct {
        Window::State state;
        Window::Title title;
        bool claims, stays;
    } cases[] = {
        {Window::AWARD_STATE_NONE, Window::TITLE_TYPE_LEVEL, true, false},
        {Window::AWARD_STATE_CANGET, Window::TITLE_TYPE_DAILYTASK, true, true},
        {Window::AWARD_STATE_CANNOTGET, Window::TITLE_TYPE_DEFAULT, false, true},
        {Window::AWARD_STATE_GOT, Window::TITLE_TYPE_DEFAULT, false, true},
    };
    for (const auto& each : cases) {
        int claimed = 0;
        Window::showWindow(
            {{1001, 1}}, each.title, [&] { ++claimed; }, each.state);
        EXPECT_EQ(shown("Image_30"), each.state == Window::AWARD_STATE_GOT);
        const stage::Vec2 button = app.look(each.state == Window::AWARD_STATE_GOT ? "Image_30" : "Btn_QueDing")->boxInScene().centre();
        app.app().touches().begin(*app.app().scene(), 1, button);
        app.app().touches().end(1, button);
        app.frame();
        EXPECT_EQ(claimed, each.claims ? 1 : 0);
        EXPECT_EQ(shown("AttainPropsWindow"), each.stays);
        if (each.stays) app.tap("Btn_GuanBi");
        EXPECT_EQ(claimed, each.claims ? 1 : 0);
    }
}

TEST_F(WindowsTest, AClaimedDailyRewardSaysSo)
{
    int claimed = 0;
    AttainPropsWindow::showWindow(
        {{1001, 1}}, AttainPropsWindow::TITLE_TYPE_DAILYTASK, [&] { ++claimed; }, AttainPropsWindow::AWARD_STATE_CANGET);
    app.tap("Btn_QueDing");
    EXPECT_FALSE(shown("Image_30"));
    DailyTaskModel::getInstance().dispatchEvent(DailyTaskModel::NOTIFY_GET_DAILYTASK_AWARD_DONE);
    EXPECT_TRUE(shown("Image_30"));
    EXPECT_ANY_THROW(app.tap("Btn_QueDing")) << "nothing is claimed twice";
    EXPECT_EQ(claimed, 1);
}

TEST_F(WindowsTest, WhatWasReceivedIsClosedByItsButtonOrBesideIt)
{
    int closed = 0;
    const auto count = [&] { ++closed; };
    UsePropGetAwardWindow::showView({{1001, 1}}, count);
    EXPECT_TRUE(shown("Panel_TianJianYiBao02"));
    touchBeside();
    EXPECT_FALSE(shown("UsePropGetAwardWindow"));
    EXPECT_EQ(closed, 0);
    UsePropGetAwardWindow::showView({{1001, 1}, {1002, 7}}, count);
    EXPECT_TRUE(shown("Panel_TianJianYiBao01"));
    EXPECT_THAT(app.textOf("UsePropGetAwardWindow"), testing::AllOf(HasSubstr("耐力丹"), HasSubstr("x7")));
    app.tap("Btn_QueDing");
    EXPECT_EQ(closed, 1);
}

TEST_F(WindowsTest, HeroesAreRecruitedOneAfterTheOther)
{
    protocol::RecruitedResultVo first;
    first.type = Const::PlayerShopVo_CONSTSTAR, first.nextCount = 1;
    first.playerHeroVos = {std::make_shared<protocol::PlayerHeroVo>()};
    first.playerHeroVos[0]->heroId = 214, first.playerHeroVos[0]->name = "甲";
    GetHeroWindow::showRecruited(first);
    const auto name = [&] { return app.textOf("text_juesemingcheng_0"); };
    EXPECT_EQ(name(), "甲 ");
    EXPECT_TRUE(shown("Panel_xiacibichu"));
    app.tap("btn_jixuzhaohuan");
    ASSERT_TRUE(app.until([&] { return name() != "甲 "; }));
    EXPECT_THAT(app.textOf("text_cishu"), HasSubstr("9"));
    app.tap("btn_chakanhaohan");
    EXPECT_TRUE(app.opened("HeroInfoView"));

    app.server().command("delay shop.recruited 1");
    app.tap("btn_jixuzhaohuan");
    app.tap("btn_tuichu");
    GetHeroWindow::showDrawn(214, false);
    const std::string shownHero = name();
    EXPECT_FALSE(shown("btn_jixuzhaohuan"));
    app.step(2);
    EXPECT_EQ(name(), shownHero) << "the late answer was for the window before";

    app.server().command(R"(push GetHeroNotify {"heroId": 504, "times5star": 3})");
    ASSERT_TRUE(app.until([&] { return name() != shownHero; }));
    EXPECT_EQ(SceneManager::uiCount(), 1);
}

TEST_F(WindowsTest, EachWayToAnItemLeadsThere)
{
    const auto way = [](int dropType) -> Found<ItemData> {
        for (const ItemObtainData& row : DataCache::getDataList<ItemObtainData>())
            if (std::ranges::count(row.sectionDataIds, 0) == 5 && row.dropTypes[0] == dropType) return DataCache::getItemData(row.id);
        return nullptr;
    };
    const std::pair<int, const char*> ways[] = {{1, "PetView"}, {2, "SnatchView"}, {3, "StoreView"}, {4, "ActivityView"}, {5, "SnatchView"},
        {7, "SportsView"}, {8, "GuildApplyView"}, {9, "ExpeditionView"}};
    int& level = PlayerManager::getInstance().getPlayerInfo()->level;
    for (const auto& [dropType, opened] : ways) {
        const auto item = way(dropType);
        if (!item) continue;
        level = 60;
        FetchWayView::show(*item);
        app.tap("Btn_ZiDongXuanZhe");
        EXPECT_TRUE(app.opened(opened)) << dropType;
        EXPECT_FALSE(FetchWayView::isOpened());
    }

    for (const auto& [hero, recruited] : {std::pair{501, "招募好汉"}, {504, "招募英雄"}}) {  // a token brings only the first
        FetchWayView::show(*DataCache::getItemData(hero));
        EXPECT_THAT(app.textOf("Text_MiaoShu"), HasSubstr(recruited));
        SceneManager::removeAllUI();
    }

    // Sections of the story: fought before, next to come, and in a chapter that is still closed.
    const auto goTo = [&](auto fits) {
        for (const ItemObtainData& row : DataCache::getDataList<ItemObtainData>())
            if (const auto section = DataCache::getSectionData(row.sectionDataIds[0]); section && fits(*section)) {
                FetchWayView::show(*DataCache::getItemData(row.id));
                app.tap("Btn_ZiDongXuanZhe");
                return section->id;
            }
        return 0;
    };
    const PlayerAdventureManager& story = PlayerAdventureManager::getInstance();
    const int fought = goTo([&](const SectionData& section) { return story.getSectionVo(section.id) != nullptr; });
    EXPECT_THAT(app.textOf("text_jdmingcheng"), HasSubstr(DataCache::getSectionData(fought)->name));
    goTo([&](const SectionData& section) { return story.getNormalChapterVo(section.chapterDataId) && !story.getSectionVo(section.id); });
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("前往的关卡据点还未开放"));
    goTo([&](const SectionData& section) {
        return !story.getNormalChapterVo(section.chapterDataId) && !story.getEliteChapterVo(section.chapterDataId);
    });
    EXPECT_THAT(app.textOf("Text_TiaoJian"), testing::StartsWith("开启条件：通关"));
    SceneManager::removeAllUI();

    const auto elite = story.getEliteChapterVo(Const::ChapterData_FIRST_ELITE_CHAPTER_ID);
    const auto isElite = [&](const SectionData& section) { return section.chapterDataId == elite->chapterDataId; };
    elite->status = Const::ChapterVo_STATUS_CLOSE;
    goTo(isElite);
    const int needed = DataCache::getSectionData(elite->sections[0]->sectionDataId)->needPassId;
    EXPECT_THAT(app.textOf("Text_TiaoJian"), HasSubstr(DataCache::getSectionData(needed)->name));
    SceneManager::removeAllUI();
    elite->status = Const::ChapterVo_STATUS_OPEN;
    goTo(isElite);
    EXPECT_FALSE(FetchWayView::isOpened());
    EXPECT_TRUE(shown("AdventureList"));
    SceneManager::removeAllUI();

    level = 1;
    FetchWayView::show(*way(2));
    EXPECT_THAT(app.textOf("Text_TiaoJian"), testing::StartsWith("等级达到 Lv."));
    app.tap("Btn_ZiDongXuanZhe");
    EXPECT_TRUE(FetchWayView::isOpened());
}

}  // namespace
