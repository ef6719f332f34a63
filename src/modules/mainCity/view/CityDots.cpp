/*
 * Keeps the markers on the city's buttons in step with the managers behind them. The constructor
 * subscribes to their events and runs the matching refreshes once, so the first picture need not
 * wait for an event. RedPointNotifyManager drives the dots of the buttons in the table, while
 * those of mail and line-up are set here. The gift and settings buttons sum up the dots of the
 * buttons in their drawers, so they are refreshed after those change.
 */
#include "modules/mainCity/view/CityDots.h"

#include "game/data/ActivityTables.h"
#include "manager/GiftBagManager.h"
#include "manager/ModuleOpenManager.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerChatManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/lineup/model/LineUpModel.h"

namespace {

using Const = protocol::GameModelConst;
using Dots = RedPointNotifyManager;

constexpr auto signIn = "btn_qiandao_nor", levelGift = "btn_dengjilibao_nor", serverGift = "btn_kaifulibao_nor";
constexpr auto gifts = "btn_libao", settings = "btn_set_nor", mail = "btn_mail_nor", friends = "btn_friend_nor", lineUp = "btn_zhenrong_nor";

// Which of the manager's dots sits on which button. Mail, settings, gifts and line-up are not
// listed, because this class sets their dots itself.
const std::pair<const Dots::Dot&, const char*> buttons[] = {
    {Dots::RedPointNotify_ID_GRADE_GIFT, levelGift},
    {Dots::RedPointNotify_ID_OPEN_SERVER_GIFT, serverGift},
    {Dots::RedPointNotify_ID_SIGN_IN, signIn},
    {Dots::RedPointNotify_ID_SHOP_RECRUITED, "btn_shop_nor"},
    {Dots::RedPointNotify_ID_EQUIP, "btn_equip_nor"},
    {Dots::RedPointNotify_ID_HERO, "btn_hero_nor"},
    {Dots::RedPointNotify_ID_PROP, "btn_prop_nor"},
    {Dots::RedPointNotify_ID_EAT_PIZZA, "btn_jingcaihuodong_nor"},
    {Dots::RedPointNotify_ID_TRIAL_TOWER, "btn_jianghu_nor"},
    {Dots::RedPointNotify_ID_ELITE_ADVENTURE, "btn_fuben02_nor"},
    {Dots::RedPointNotify_ID_DAILY_TASK, "btn_meirirenwu"},
    {Dots::RedPointNotify_ID_FRIEND, friends},
    {Dots::RedPointNotify_ID_SITE, "btn_dipan_nor"},
};

}  // namespace

CityDots::CityDots(stage::Widget& city) : ViewPart(city)
{
    for (const char* button : {settings, mail, friends, lineUp}) hideCount(button);
    find<stage::Image>(find(mail), "icon_tishi").setPicture("images/NewUi/Text/text_new.png");
    listen(PlayerChatManager::getInstance(), PlayerChatManager::MAIL_NOTIFY, [this] {
        dot(mail).setVisible(true);
        showSettingsDrawer();
    });
    dot(mail).setVisible(PlayerChatManager::getInstance().hasNewMail());

    PlayerHeroManager& heroes = PlayerHeroManager::getInstance();
    LineUpModel& model = LineUpModel::getInstance();
    // Heroes, equipment and pets bear on the line-up, so the model is checked again before its dot
    // is read. The model's own event below needs only the redraw.
    const auto changed = [this, &model] {
        model.checkAll();
        showLineUp();
    };
    listen(heroes, PlayerHeroManager::HERO_LIST_UPDATE, changed);
    for (const auto* event : {&PackageManager::UPDATE_EQUIP_PACKAGE, &PackageManager::UPDATE_PETS_PACKAGE})
        listen(PackageManager::getInstance(), *event, changed);
    listen(model, LineUpModel::EQUIP_POINT_UPDATE, [this] { showLineUp(); });
    changed();

    Dots& dots = Dots::getInstance();
    // find() needs the button to be there, so this comes before checkGifts(), which may remove two
    // of those listed.
    for (const auto& [dot, button] : buttons) dots.addMainBtn(dot, find(button));
    // These two setters take callbacks without an owner, and the manager is a singleton that can
    // outlive this part, hence guarded().
    dots.setUpdateGiftCallback(guarded([this] { showGiftDrawer(); }));
    dots.setUpdateSetCallback(guarded([this] { showSettingsDrawer(); }));
    dots.checkNotifyInfo();

    // After the dots: a full bag hides the one on its button.
    PackageManager& packs = PackageManager::getInstance();
    for (const auto* event :
        {&PackageManager::UPDATE_PACKAGE_EXPAND_INFO, &PackageManager::UPDATE_EQUIP_PACKAGE, &PackageManager::UPDATE_PETS_PACKAGE,
            &PackageManager::UPDATE_PROPS_PACKAGE, &PackageManager::UPDATE_EQUIP_DEBRIS_PACKAGE})  // loaded last: until then none is full
        listen(packs, *event, [this] { showFullPacks(); });
    listen(heroes, PlayerHeroManager::HERO_SINGLE_ADD, [this](const auto&) { showFullPacks(); });
    listen(heroes, PlayerHeroManager::HERO_SINGLE_REMOVE, [this](const auto&) { showFullPacks(); });
    showFullPacks();

    listen(PlayerAdventureManager::getInstance(), PlayerAdventureManager::PLAYER_TREASURE_UPDATE, [this] { showStoryChests(); });
    showStoryChests();

    listen(GiftBagManager::getInstance(), GiftBagManager::UPDATE_OPEN_SERVER_AND_LEVEL_GIFT_STATE, [this] { checkGifts(); });
    checkGifts();
}

/// Beside what the server counts there.
void CityDots::showStoryChests() { setVisibleOf("icon_tishi_baoxiang", PlayerAdventureManager::getInstance().hasTreasure()); }

/// The buttons of gifts that are all claimed go for good.
void CityDots::checkGifts()
{
    GiftBagManager::getInstance().getGiftBagVo(guarded([this](const GiftBagManager::GiftPtr& claimed) {
        // Claimed gifts are compared with the table by number: with seven entries, six claimed
        // keep the button and the seventh removes it.
        if (claimed->alreadyGetOpenService.size() >= GiftBagManager::getOpenServerDataList().size()) removeGift(serverGift);
        if (claimed->gradeInfos.size() >= GiftBagManager::getLevelGiftDataList().size()) removeGift(levelGift);
        showGiftDrawer();
    }));
}

void CityDots::removeGift(std::string_view button)
{
    // checkGifts() runs again on later updates, when the button may already be gone; then there is
    // nothing to do.
    stage::Widget* gift = seek(button);
    if (!gift) return;
    // The parent has to be read before dispose() takes the button away. Afterwards the row is set
    // anew for the buttons that stay.
    auto* drawer = dynamic_cast<stage::Panel*>(gift->parent());
    gift->dispose();
    if (drawer) drawer->setLine(stage::Panel::Line::Row);
}

// A button that has been removed counts as one without a dot, so the gift drawer can ask for its
// three buttons at any time.
bool CityDots::dotShown(std::string_view button)
{
    const stage::Widget* widget = seek(button);
    return widget && stage::find(*widget, "icon_tishi").visible();
}

// One lit dot is enough: with sign-in and server gift dark and the level gift lit, the drawer's
// button is lit.
void CityDots::showGiftDrawer() { dot(gifts).setVisible(dotShown(signIn) || dotShown(levelGift) || dotShown(serverGift)); }
void CityDots::showSettingsDrawer() { dot(settings).setVisible(dotShown(mail) || dotShown(friends)); }

void CityDots::mailRead()
{
    // The constructor reads hasNewMail() from the manager, so the manager has to hear of this too,
    // or a city built later could show the dot again. The settings button comes last because it
    // reads the mail dot.
    PlayerChatManager::getInstance().openedMail();
    dot(mail).setVisible(false);
    showSettingsDrawer();
}

void CityDots::showLineUp()
{
    // Either cause lights the dot, but not before the line-up feature is open, so that it does not
    // call the player to a closed button.
    const bool waits = LineUpModel::getInstance().anyDot() || PlayerManager::getInstance().getBackUpableNew();
    dot(lineUp).setVisible(waits && ModuleOpenManager::isModuleOpen(Const::ModuleOpenData_ID_LINEUP));
}

void CityDots::showFullPacks()
{
    // Props and pets share one button, so either full bag marks it. For heroes and equipment a
    // full bag also hides the red dot, leaving just the mark. The marks go again when there is
    // room, but no event is sent here to bring the dot back.
    auto full = PackageManager::getInstance().checkPackageSize().packs;
    const auto mark = [&](std::string_view button, bool shown) { find(find(button), "icon_man").setVisible(shown); };
    mark("btn_prop_nor", full[Const::GridPackVo_PACK_TYPE_PROPS] || full[Const::GridPackVo_PACK_TYPE_PET]);
    mark("btn_hero_nor", full[Const::GridPackVo_PACK_TYPE_HERO]);
    mark("btn_equip_nor", full[Const::GridPackVo_PACK_TYPE_EQUIP]);
    Dots& dots = Dots::getInstance();
    if (full[Const::GridPackVo_PACK_TYPE_HERO]) dots.dispatchEvent(Dots::RedPointNotify_ID_HERO, Const::RedPointNotify_STATE_HIDE);
    if (full[Const::GridPackVo_PACK_TYPE_EQUIP]) dots.dispatchEvent(Dots::RedPointNotify_ID_EQUIP, Const::RedPointNotify_STATE_HIDE);
}
