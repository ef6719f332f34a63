#include "modules/lineup/view/HeroLineupEquipInfoView.h"

#include <fmt/format.h>

#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/HeroLooks.h"
#include "game/rules/Limits.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/pack_merge.h"
#include "modules/hero/BondText.h"
#include "modules/lineup/model/LineUpModel.h"
#include "protocol/services/hero.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

using Guide = GuideParamsData::arrayView;
using protocol::FormationService;

namespace {

constexpr int bondTexts = 6;

std::string panelOf(int slot) { return fmt::format("Panel_equip{:02}", slot); }
/// Their own ids, of the selected hero's items or star stones.
std::vector<protocol::Id> carried()
{
    const LineUpModel& model = LineUpModel::getInstance();
    const protocol::PlayerHeroPtr hero = model.getSelectedVo();
    std::vector<protocol::Id> ids;
    if (!hero || (model.starStones() && !hero->warSoul)) return ids;
    for (const protocol::PackItemPtr& item : model.starStones() ? hero->warSoul->items : hero->carry.items)
        ids.push_back(item ? ownIdOf(item) : protocol::Id());
    return ids;
}

std::string bondText(int place) { return fmt::format("text_yuanfen{:02}", place); }

}  // namespace

HeroLineupEquipInfoView::HeroLineupEquipInfoView(stage::Widget& panel) : ViewPart(panel)
{
    const auto showAgain = [] { LineUpModel::getInstance().changeSeleted(LineUpModel::getInstance().getSelectedIndex()); };
    for (int slot = 1; slot <= rules::carrySlots; ++slot) items_.push_back(std::make_unique<EquipItem>(find(panelOf(slot)), slot, showAgain));

    const auto guided = [this](const char* button, int guideWidget, auto request) {
        onSingleTap(button, [this, button, guideWidget, request] {
            askOnce(button, request(), [guideWidget, before = carried()] {
                if (guideWidget == Guide::widget_oneKeyEquip && carried() == before) ErrorMessageManager::showTip("没有更好的可换了");
                GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, guideWidget);
            });
        });
        GuideViewManager::getInstance().registWidget(Guide::windowId, guideWidget, find(button));
    };
    guided("btn_yijianzhuangbei", Guide::widget_oneKeyEquip, [] {
        const LineUpModel& model = LineUpModel::getInstance();
        const auto& request = model.starStones() ? FormationService::warSoulOneKeyRequest : FormationService::equipOneKeyRequest;
        return request(model.getSelectedIndex());
    });
    guided("btn_zidongshangzhen", Guide::widget_autoLineup, [] { return FormationService::autoLineupRequest(); });
    listen(LineUpModel::getInstance(), LineUpModel::EQUIP_POINT_UPDATE, [this] { showPoints(); });
}

void HeroLineupEquipInfoView::refresh()
{
    const LineUpModel& model = LineUpModel::getInstance();
    const protocol::PlayerHeroPtr hero = model.getSelectedVo();
    setVisibleOf("btn_yijianzhuangbei", hero && model.ifPlayerData());
    setVisibleOf("btn_zidongshangzhen", !hero && model.ifPlayerData() && model.ifSelectedOpen());
    clear();
    if (hero) showHero(*hero);
    for (std::size_t slot = 0; slot < items_.size(); ++slot) {
        const bool carries = hero && slot < hero->carry.items.size();
        items_[slot]->setData(carries ? hero->carry.items[slot] : nullptr, hero ? hero->playerHeroId : protocol::Id());
    }
}

void HeroLineupEquipInfoView::showCarried(bool shown)
{
    for (int slot = 1; slot <= rules::carrySlots; ++slot) setVisibleOf(panelOf(slot), shown);
}

void HeroLineupEquipInfoView::clear()
{
    for (const char* text : {"text_dengji", "text_pinzhi", "text_jinjie", "text_shengming", "text_gongji", "text_sudu", "text_wufang", "text_fafang",
             "text_mingzi", "text_waihao"})
        setText(text, "");
    for (int place = 1; place <= bondTexts; ++place) setText(bondText(place), "");
    for (const char* widget : {"icon_zhiye", "icon_xing", "bg_mingzi", "bg_waihao", "bg_shuru02", "ic_zhandouli", "text_zhandouli"})
        setVisibleOf(widget, false);
}

void HeroLineupEquipInfoView::showHero(const protocol::PlayerHeroVo& hero)
{
    const HeroData& row = PlayerHeroManager::dataOf(hero);
    const std::pair<const char*, int> numbers[] = {{"text_dengji", hero.level}, {"text_pinzhi", row.quality()}, {"text_shengming", hero.life},
        {"text_gongji", hero.attack}, {"text_sudu", hero.speed}, {"text_wufang", hero.physicalDefence}, {"text_fafang", hero.magicDefence}};
    for (const auto& [text, number] : numbers) setNumber(text, number);
    setText("text_jinjie", fmt::format("+{}", hero.advanceLevel));
    showNames(hero, row);
    showBonds(hero, row);
}

void HeroLineupEquipInfoView::showNames(const protocol::PlayerHeroVo& hero, const HeroData& row)
{
    auto& name = find<stage::Text>("text_mingzi");
    TextFieldUtils::customTextRarityOutline(name, hero.name);
    name.setColor(ItemUtils::getNameColor(row.rarity()));
    setText("text_waihao", row.hero().player ? "" : row.looks().nickname);
    setVisibleOf("bg_waihao", !row.hero().player);
    for (const char* widget : {"bg_shuru02", "ic_zhandouli", "text_zhandouli"}) setVisibleOf(widget, row.hero().player);
    setNumber("text_zhandouli", LineUpModel::getInstance().power());
    const std::pair<const char*, std::string> pictures[] = {{"icon_zhiye", ItemUtils::getOccupationIcon(row.hero().occupation)},
        {"icon_xing", ItemUtils::getNewBigStarPath(row.rarity())}, {"bg_mingzi", ItemUtils::getHeroCardMzc(row.rarity())}};
    for (const auto& [image, path] : pictures) {
        find<stage::Image>(image).setPicture(path);
        setVisibleOf(image, true);
    }
}

void HeroLineupEquipInfoView::showBonds(const protocol::PlayerHeroVo& hero, const HeroData& row)
{
    std::vector<int> ids(row.hero().karmaDataIds.begin(), row.hero().karmaDataIds.end());
    std::erase_if(ids, [](int id) { return id <= 0; });
    std::ranges::sort(ids);
    for (std::size_t i = 0; i < std::min<std::size_t>(ids.size(), bondTexts); ++i) {
        const auto bond = DataCache::getKarmaData(ids[i]);
        auto& text = find<stage::Text>(bondText(int(i) + 1));
        text.setText(bond ? bond->name : "");
        text.setColor(std::ranges::count(hero.karmaIdList, ids[i]) ? BondText::active : BondText::idle);
    }
}

void HeroLineupEquipInfoView::showPoints()
{
    const LineUpModel& model = LineUpModel::getInstance();
    if (!model.ifPlayerData()) return;
    for (std::size_t slot = 0; slot < items_.size(); ++slot) items_[slot]->setPoint(!model.getSuitableEquip(int(slot) + 1).none());
}
