#include "modules/fetchWayShow/FetchWayItem.h"

#include <fmt/format.h>

#include "game/data/AdventureTables.h"
#include "game/data/ShopTables.h"
#include "game/rules/Items.h"
#include "manager/ErrorMessageManager.h"
#include "manager/ModuleOpenManager.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "modules/activity/ActivityModule.h"
#include "modules/expedition/ExpeditionFactory.h"
#include "modules/guild/GuildModule.h"
#include "modules/pet/PetModule.h"
#include "modules/pve/PVEManager.h"
#include "modules/snatch/SnatchModule.h"
#include "modules/sports/SportsModule.h"
#include "modules/store/StoreModule.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"

using Const = protocol::GameModelConst;

namespace {

void openChests()
{
    const PackageManager& packs = PackageManager::getInstance();
    const bool owned = std::ranges::any_of(rules::boxes, [&](const auto& box) { return packs.getPropsNum(box.chest) > 0; });
    if (owned) PetModule::openPetView(PetModule::Page::Props);
    else StoreModule::openStoreView(StoreModule::VIEW_TYPE_PROPS);
}

struct Way {
    const char *icon = "", *text = "";
    void (*go)() = nullptr;
    int feature = 0;  // that must be open
};

constexpr int recruiting = 3;

/// Whom a token can bring. Greater heroes come with the other recruits.
bool isBraveMan(int heroId)
{
    return std::ranges::any_of(DataCache::getDataList<HeroRecruitedData>(),
        [heroId](const HeroRecruitedData& row) { return row.heroId == heroId && row.recruitedType == Const::PlayerShopVo_CONSTHAOHAN; });
}

const Way& wayOf(int dropType)
{
    static const Way none{},
        ways[] = {
            {"images/item/small/1008.jpg", "可以通过开宝箱获得", openChests},
            {"images/NewUi/Icon/icon_duobao.jpg", "可以通过夺宝获得", [] { SnatchModule::openSnathcView(SnatchModule::SUMMON_TYPE); },
                Const::ModuleOpenData_ID_SNATCH},
            {"images/NewUi/Icon/icon_shangdian.jpg", "可以通过商店招募好汉获得", [] { StoreModule::openStoreView(); }},
            {"images/NewUi/Icon/icon_jingcaihuodong04.png", "可以通过黑市获得", [] { ActivityModule::openView(ActivityModule::KEY_BLACK_STORE); },
                Const::ModuleOpenData_ID_BLACK_MARKET},
            {"images/NewUi/Icon/icon_duobao.jpg", "可以通过夺宝获得", [] { SnatchModule::openSnathcView(SnatchModule::MOUNT_TYPE); },
                Const::ModuleOpenData_ID_SNATCH},
            none,  // a section of the story
            {"images/NewUi/Icon/icon_jingjishangdian.jpg", "可以通过竞技兑换获得", [] { SportsModule::openSports(SportsModule::Page::Exchange, 0); },
                Const::ModuleOpenData_ID_ATHLETICS},
            {"images/NewUi/Icon/icon_shanzhai.jpg", "可以通过山寨兑换获得", GuildModule::openGuildView, Const::ModuleOpenData_ID_GUILD},
            {"images/NewUi/Icon/icon_yuanzhengyizhan.jpg", "可以通过远征获得", ExpeditionFactory::openExpeditionView,
                Const::ModuleOpenData_ID_EXPEDITION},
        };
    return dropType >= 1 && dropType <= int(std::size(ways)) ? ways[dropType - 1] : none;
}

bool isElite(const SectionData& section) { return PlayerAdventureManager::getInstance().getEliteChapterVo(section.chapterDataId) != nullptr; }

void openSection(const SectionData& section)
{
    if (isElite(section)) PVEManager::openAcventureList(Const::ChapterData_TYPE_ELITE, section.chapterDataId);
    else if (const auto open = PlayerAdventureManager::getInstance().getSectionVo(section.id)) NewSectionInfoView::showVo(open);
    else ErrorMessageManager::showTip("前往的关卡据点还未开放");
}

bool isOpen(const SectionData& section)
{
    const PlayerAdventureManager& story = PlayerAdventureManager::getInstance();
    const auto elite = story.getEliteChapterVo(section.chapterDataId);
    return elite ? elite->status != Const::ChapterVo_STATUS_CLOSE : story.getNormalChapterVo(section.chapterDataId) != nullptr;
}

/// An elite chapter waits for the elite one before it, then for a section of the story.
std::string neededFor(const SectionData& section)
{
    const auto chapter = DataCache::getChapterData(section.chapterDataId);
    const auto before = chapter && chapter->preId ? DataCache::getChapterData(chapter->preId) : nullptr;
    const auto elite = before ? PlayerAdventureManager::getInstance().getEliteChapterVo(before->id) : nullptr;
    if (before && !(elite && elite->status == Const::ChapterVo_STATUS_PASS)) return before->name;
    const auto needed = section.needPassId ? DataCache::getSectionData(section.needPassId) : nullptr;
    return needed ? needed->name : "";
}

}  // namespace

FetchWayItem::FetchWayItem(const std::string& icon, const std::string& text, std::function<void()> go) : Cell("HuoDeTuJingLB")
{
    find<stage::Image>("Icon_TuBiaoKuang").setPicture(icon);
    setText("Text_MiaoShu", text);
    setVisibleOf("Text_TiaoJian", false);
    onTap("Btn_ZiDongXuanZhe", [go = std::move(go)] {
        SceneManager::removeAllUI();
        if (go) go();
    });
}

FetchWayItem::FetchWayItem(int dropType, int itemId) : FetchWayItem(wayOf(dropType).icon, wayOf(dropType).text, wayOf(dropType).go)
{
    if (dropType == recruiting && !isBraveMan(itemId)) setText("Text_MiaoShu", "可以通过商店招募英雄获得");
    const int feature = wayOf(dropType).feature;
    if (feature && !ModuleOpenManager::isModuleOpen(feature))
        lock(fmt::format("等级达到 Lv.{}后开启", ModuleOpenManager::getOpenMOduleLevel(feature)));
}

FetchWayItem::FetchWayItem(const SectionData& section)
    : FetchWayItem(ItemUtils::getHeroSmallIcon(section.icon), fmt::format(" [{}] 关卡掉落", section.name), [&section] { openSection(section); })
{
    if (!isOpen(section)) lock("开启条件：通关 " + neededFor(section));
    find<stage::Text>("Text_TiaoJian").setAlign(stage::Align::Right);  // over the button
}

void FetchWayItem::lock(const std::string& condition)
{
    setText("Text_TiaoJian", condition);
    setVisibleOf("Text_TiaoJian", true);
    setUsable("Btn_ZiDongXuanZhe", false);
}
