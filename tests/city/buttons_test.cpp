#include "city_test.h"
#include "protocol/services/player.h"
#include "publicUi/newguider/GuideViewManager.h"

using Guide = GuideParamsData::mainView;

TEST_F(CityTest, ButtonsOpenTheirFeaturesOnceTheLevelIsReached)
{
    constexpr struct {
        const char *button, *view;
        int level;
        const char* drawer = "";
    } buttons[] = {{"btn_hero_nor", "HeroView", 2}, {"btn_zhenrong_nor", "HeroLineUpMainView", 2}, {"btn_shop_nor", "StoreView", 2},
        {"btn_jianghu_nor", "RunescapeView", 10}, {"btn_dipan_nor", "SiteView", 17}, {"btn_meirirenwu", "DailyTaskView", 20},
        {"btn_equip_nor", "EquipmentView", 1}, {"btn_prop_nor", "PetView", 1}, {"btn_jingcaihuodong_nor", "ActivityView", 1},
        {"btn_chat_nor", "ChatView", 1}, {"btn_fuben02_nor", "AdventureList", 1}, {"btn_mail_nor", "MailView", 1, "btn_set_nor"},
        {"btn_friend_nor", "FriendsView", 1, "btn_set_nor"}, {"btn_shezhi", "SettingView", 1, "btn_set_nor"},
        {"btn_qiandao_nor", "RegistrationView", 13, "btn_libao"}, {"btn_dengjilibao_nor", "LevelGiftView", 2, "btn_libao"},
        {"btn_kaifulibao_nor", "OpenSeiverView", 1, "btn_libao"}};
    enter("new");
    for (const auto& [button, view, level, drawer] : buttons) {
        SCOPED_TRACE(button);
        if (level > 1) {
            PlayerManager::getInstance().getPlayerInfo()->level = level - 1;
            if (*drawer) app.tap(drawer);
            EXPECT_THAT(tipAfterTap(button), HasSubstr(std::to_string(level) + "级就会开放"));
            EXPECT_FALSE(app.opened(view, 0));
            if (*drawer) app.tap("Panel_heidi1");
        }
        PlayerManager::getInstance().getPlayerInfo()->level = level;
        if (*drawer) app.tap(drawer);
        EXPECT_EQ(tipAfterTap(button), "");
        EXPECT_TRUE(app.opened(view));
        EXPECT_TRUE(!*drawer || !shown(button)) << "the drawer closes";
    }
}

TEST_F(CityTest, TheBannerTellsTheStoryThatWaits)
{
    enter();
    say("push QuestScenarioNotify {\"scenarioId\":102201}");
    app.tap("btn_fuben02_nor");
    EXPECT_TRUE(app.opened("talkView"));
    EXPECT_FALSE(app.opened("AdventureList"));
}

TEST_F(CityTest, ButtonsSlideOutOfSightAndBack)
{
    enter();
    const auto at = [&](const char* button) { return app.wait(button).boxInScene(); };
    const std::vector<const char*> buttons = {"btn_shop_nor", "btn_zhenrong_nor", "btn_prop_nor", "btn_jianghu_nor", "btn_dipan_nor"};
    std::vector<stage::Rect> before;
    for (const char* button : buttons) before.push_back(at(button));
    app.tap("btn_hide_nor");
    app.tap("btn_hide_nor");  // not while they slide
    app.step(1);
    for (const char* button : buttons) EXPECT_TRUE(at(button).top() < 0 || at(button).x > GameScreen::SCENE_WIDTH) << button;
    app.tap("btn_hide_nor");
    app.step(1);
    for (std::size_t i = 0; i < buttons.size(); ++i) EXPECT_NEAR((at(buttons[i]).centre() - before[i].centre()).length(), 0, 0.01) << buttons[i];
}

TEST_F(CityTest, TheGuideFindsWindowsAndButtonsWhileTheyAreThere)
{
    enter();
    GuideViewManager& guide = GuideViewManager::getInstance();
    EXPECT_EQ(guide.getTopWindow(), &city());
    EXPECT_EQ(guide.getWidget(Guide::windowId, Guide::widget_hero), app.look("btn_hero_nor"));

    const auto window = std::make_shared<stage::Widget>(), again = std::make_shared<stage::Widget>();
    guide.registWindow(24, *window);
    guide.registWindow(24, *again);
    guide.registWidget(24, 1, *again);
    EXPECT_EQ(guide.getWindow(24), window.get());
    EXPECT_EQ(guide.getTopWindow(), again.get());
    window->dispose();
    EXPECT_EQ(guide.getWindow(24), again.get());
    guide.unRegistWindow(24);
    EXPECT_EQ(guide.getTopWindowId(), Guide::windowId);
    EXPECT_EQ(guide.getWidget(24, 1), nullptr);

    const auto known = [] { return stage::Counted<GuideViewManager>::count(); };
    const int before = known();
    for (int opened = 0; opened < 10; ++opened) guide.registWindow(24, *std::make_shared<stage::Widget>());
    EXPECT_EQ(known(), before + 1) << "those that have closed are kept";
}
