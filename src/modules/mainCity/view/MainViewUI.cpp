/*
 * Connects the buttons over the street with the features they open. Most go through button(),
 * which joins the tap, the check whether the feature is open, the report to the guide and the
 * greying of closed features. The drawers for settings and gifts share one way of opening, and
 * both are shut before a button opens its feature. The buttons at the bottom and the right can be
 * slid out of sight; hidden_ tells where they are or are going, sliding_ that they are on the way.
 */
#include "modules/mainCity/view/MainViewUI.h"

#include "game/base/GameScreen.h"
#include "manager/EffectManager.h"
#include "manager/ModuleOpenManager.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerManager.h"
#include "modules/activity/ActivityModule.h"
#include "modules/chat/ChatModule.h"
#include "modules/dailyTask/DailyTaskModule.h"
#include "modules/equipment/EquipModule.h"
#include "modules/friends/FriendsModule.h"
#include "modules/gift/GiftModule.h"
#include "modules/hero/HeroModule.h"
#include "modules/mail/MailModule.h"
#include "modules/pet/PetModule.h"
#include "modules/pve/PVEManager.h"
#include "modules/runescape/RunescapeModule.h"
#include "modules/setting/SettingModule.h"
#include "modules/site/SiteModule.h"
#include "modules/store/StoreModule.h"
#include "modules/talkScene/talkView.h"
#include "protocol/game_model_const.h"
#include "protocol/services/player.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"

namespace {

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::mainView;

constexpr double slideSeconds = 0.3;
constexpr stage::Vec2 down{0, -110}, right{420, 0};  // out of sight, also beside a notch

void reportTap(int guideWidget) { GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, guideWidget); }

// The story scene that waits for the player; 0 for none, also while there is no player data.
int scenario()
{
    const auto player = PlayerManager::getInstance().getPlayerInfo();
    return player ? player->scenarioId : 0;
}

void openStory()
{
    // A waiting scene goes first; the list of chapters opens only when there is none.
    if (scenario()) return talkView::play(scenario());
    PVEManager::openAcventureList(Const::ChapterData_TYPE_NORMAL);
}

}  // namespace

MainViewUI::MainViewUI() : View("MainView", "MainNew"), player_(layout()), dots_(layout()), news_(layout())
{
    placeCorners();
    wireDrawer(settings_, "btn_set_nor");
    wireDrawer(gifts_, "btn_libao", Guide::widget_gift);
    wireButtons();
    GiftModule::OpenOnlineView(find("Panel_zaixianlibao"));
    GiftModule::setAwardIcon(find("Panel_lingqujiangli"));
    listen(PlayerAdventureManager::getInstance(), PlayerAdventureManager::PLAYER_EFFECT_NOTIFY, [this] { showStoryGlow(); });
    showStoryGlow();
}

/// Small screens have smaller panels; each keeps to its corner.
void MainViewUI::placeCorners()
{
    for (const char* corner : {"Panel_zhujiemian01", "Panel_zhujiemian02", "Panel_zhujiemian03", "Panel_zhujiemian04"})
        find(corner).setScale(GameScreen::UI_SCALE);
}

void MainViewUI::wireDrawer(Drawer& drawer, std::string_view button, int guideWidget)
{
    // The drawer is captured by reference, so it has to be a member that lives as long as this
    // view. The dimmer is visible only while the drawer is open, so a tap on it closes.
    const auto toggle = [this, &drawer] { openDrawer(drawer, !drawer.open); };
    onTap(drawer.dimmer, toggle);
    onTap(button, [&drawer, toggle, guideWidget] {
        toggle();
        // Read after the toggle: the guide hears of the tap that opens the drawer, not of the one
        // that closes it.
        if (drawer.open && guideWidget) reportTap(guideWidget);
    });
    if (guideWidget) GuideViewManager::getInstance().registWidget(Guide::windowId, guideWidget, find(button));
}

void MainViewUI::openDrawer(Drawer& drawer, bool open)
{
    drawer.open = open;
    stage::Widget& dimmer = find(drawer.dimmer);
    dimmer.setSize({GameScreen::GAME_WIDTH, GameScreen::GAME_HEIGHT});
    // The dimmer lies inside a panel but has to start at the scene's origin, so that point is
    // converted to its parent's coordinates.
    dimmer.setPosition(dimmer.parent()->fromScene({0, 0}));
    dimmer.setVisible(open);
    setVisibleOf(drawer.panel, open);
    // Raised while open, so that the drawer and its dimmer lie over the other corners.
    find(drawer.corner).setZ(open ? 1 : 0);
}

void MainViewUI::button(std::string_view widget, Rule rule, std::function<void()> open)
{
    onTap(widget, [this, rule, open = std::move(open)] {
        // Feature 0 means that nothing is checked. The report to the guide stands outside this
        // block, so it is made even when the feature is still closed.
        if (!rule.feature || ModuleOpenManager::checkOpen(rule.feature)) {
            openSetPanel(false);
            openGiftPanel(false);
            open();
        }
        if (rule.guideWidget) reportTap(rule.guideWidget);
    });
    if (rule.guideWidget) GuideViewManager::getInstance().registWidget(Guide::windowId, rule.guideWidget, find(widget));
    if (rule.feature) greyUntilOpen(widget, rule.feature);
}

void MainViewUI::greyUntilOpen(std::string_view widget, int feature)
{
    // The name is copied into a string because the listener lives on after the caller's
    // string_view may have ended.
    const auto show = [this, name = std::string(widget), feature] {
        const auto player = PlayerManager::getInstance().getPlayerInfo();
        // The site has a second way to be open, the player's own siteOpen; for other features the
        // module alone decides.
        const bool open = ModuleOpenManager::isModuleOpen(feature) || (feature == Const::ModuleOpenData_ID_SITE && player && player->siteOpen);
        if (stage::Widget* button = seek(name)) button->setBright(open);  // gifts that are used up have gone
    };
    show();
    listen(PlayerManager::getInstance(), PlayerManager::PLAYER_EXP_UPDATE, show);
}

void MainViewUI::wireButtons()
{
    button("bg_touxiangdikuang", {}, [this] { showRoleInfo(); });
    button("btn_mail_nor", {}, [this] {
        dots_.mailRead();
        MailModule::openMailView();
    });
    button("btn_friend_nor", {}, FriendsModule::openWhatWaits);
    button("btn_shezhi", {}, SettingModule::openSettingView);

    button("btn_qiandao_nor", {Const::ModuleOpenData_ID_SIGNUP, Guide::widget_signup}, GiftModule::openRegistration);
    button("btn_dengjilibao_nor", {Const::ModuleOpenData_ID_LEVEL_GIFT_BAG, Guide::widget_levelGif}, GiftModule::openLevelGift);
    button("btn_kaifulibao_nor", {}, GiftModule::OpenSeiverView);
    button("btn_jingcaihuodong_nor", {}, [] { ActivityModule::openView(); });
    button("btn_meirirenwu", {Const::ModuleOpenData_ID_DAILYTASK}, DailyTaskModule::openDailyTaskView);
    button("btn_fuben02_nor", {0, Guide::widget_pve}, openStory);

    button("btn_chat_nor", {}, [] { ChatModule::openChatView(); });
    button("btn_dipan_nor", {0, Guide::widget_dipan}, [] { SiteModule::openSiteView(); });
    // The rule above names no feature, so a tap goes to SiteModule unchecked. Only the greying is
    // added here, where siteOpen counts too.
    greyUntilOpen("btn_dipan_nor", Const::ModuleOpenData_ID_SITE);
    button("btn_jianghu_nor", {Const::ModuleOpenData_ID_KONG_WOO, Guide::widget_jiangHu}, RunescapeModule::openRunescapeView);
    button("btn_zhenrong_nor", {Const::ModuleOpenData_ID_LINEUP, Guide::widget_array}, HeroLineUpMainView::show);
    button("btn_hero_nor", {Const::ModuleOpenData_ID_HERO, Guide::widget_hero}, HeroModule::openWhatWaits);
    button("btn_equip_nor", {}, EquipModule::openWhatWaits);
    button("btn_prop_nor", {}, [] { PetModule::openPetView(PetModule::Page::Props); });
    button("btn_shop_nor", {Const::ModuleOpenData_ID_SHOP, Guide::widget_shop}, StoreModule::openWhatWaits);
    button("btn_hide_nor", {}, [this] {
        // A second slide during the first would mix their moves, and while the guide is at work
        // the buttons have to stay where it may point.
        if (!sliding_ && !GuideMaskLayer::getInstance().guiding()) slide();
    });
}

// May be called any number of times: the glow is made once when a scene waits, and taken away when
// none does.
void MainViewUI::showStoryGlow()
{
    if (!scenario()) {
        if (storyGlow_) storyGlow_->dispose();
        storyGlow_.reset();
    } else if (!storyGlow_) {
        stage::Widget& banner = find("btn_fuben02_nor");
        storyGlow_ = banner.addChild(EffectManager::getArmature(EffectManager::EFFECT_NAME_MAIN_FUBEN));
        storyGlow_->setPosition(banner.size().width / 2, banner.size().height / 2);
    }
}

void MainViewUI::showRoleInfo()
{
    // The old card has to go before the new one is built on the same panel. Without this line the
    // assignment below would destroy it only after the new one had been set up.
    card_.reset();
    card_ = std::make_unique<RoleInfoView>(find("Panel_juesexinxi"), [this] { card_.reset(); });
}

void MainViewUI::unfold()
{
    if (!hidden_) return;
    // Hidden and still sliding means that the buttons are on their way out, so this looks again
    // after the length of a slide. If they are already coming back, hidden_ is false and the call
    // has ended above.
    if (sliding_) after(slideSeconds, [this] { unfold(); });
    else slide();
}

void MainViewUI::slide()
{
    sliding_ = true;
    // Turned round before the moves are made, because their sign depends on it: the lower buttons
    // go by -110 to hide and by +110 to return. The moves are relative, so hiding and showing have
    // to take turns.
    hidden_ = !hidden_;
    const auto move = [this](const char* button, stage::Vec2 way) { find(button).run(stage::moveBy(slideSeconds, way * (hidden_ ? 1 : -1))); };
    for (const char* button : {"btn_shop_nor", "btn_zhenrong_nor", "btn_equip_nor", "btn_prop_nor", "btn_hero_nor"}) move(button, down);
    for (const char* button : {"btn_jianghu_nor", "btn_dipan_nor"}) move(button, right);
    // The turn takes as long as the moves, so its end also frees the button for the next slide.
    find("btn_hide_nor").run(stage::sequence({stage::rotateBy(slideSeconds, 90), stage::call([this] { sliding_ = false; })}));
}
