#include <fmt/format.h>

#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/EquipColumns.h"
#include "game/rules/Equipment.h"
#include "manager/Me.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/equipment/EquipModule.h"
#include "modules/equipment/model/EquipmentModel.h"
#include "modules/lineup/CarriedCard.h"
#include "protocol/services/item.h"
#include "publicUi/ItemCell.h"
#include "publicUi/RarityCard.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

namespace {

using Guide = GuideParamsData::equipInfoView;
using Whose = HeroLineUpMainView::DATA_TYPE;
using protocol::PackItemPtr;

/// What the card tells of the suit to which a piece belongs.
class SuitPart : ViewPart {
public:
    explicit SuitPart(stage::Widget& panel) : ViewPart(panel) {}

    void show(const EquipSuitData& suit, int rarity, const std::vector<int>& worn)
    {
        TextFieldUtils::setTextRarityOutline(find<stage::Text>("text_taozhuang"), rarity, suit.name + "套装");
        find<stage::Image>("bg_taozhuang").setPicture(ItemUtils::getTextBgIcon(rarity));
        for (std::size_t i = 0; i < suit.equipDataIds.size(); ++i) showPiece(i + 1, suit.equipDataIds[i], rarity, worn);
        for (std::size_t i = 0; i < suit.strEffects.size(); ++i) showBonus(i + 1, suit.strEffects[i], worn.size() > i + 1);
    }

private:
    void showPiece(std::size_t place, int itemId, int rarity, const std::vector<int>& worn)
    {
        const auto row = DataCache::getEquipData(itemId);
        if (!row) return;
        stage::Widget& cell = find(fmt::format("Panel_jian{:02}", place));
        const bool has = std::ranges::count(worn, itemId) > 0;
        auto& picture = find<stage::Image>(cell, "ic_tubiao");
        picture.setPicture(ItemUtils::getItemSmallIcon(row->icon()));
        picture.setGrey(!has);
        ItemCell::showSuitGlow(picture, has ? rarity : 0);
        find<stage::Text>(cell, "text_jianming").setText(row->name());
    }

    void showBonus(std::size_t place, const std::string& effects, bool reached)
    {
        stage::Widget& line = find(fmt::format("Panel_xiaoguo{:02}", place));
        find(line, "ic_xiaoguo").setGrey(!reached);
        find<stage::Text>(line, "text_jianshu").setText(fmt::format("{}件", place + 1));
        auto& text = find<stage::Text>(line, "text_xiaoguo");
        text.setText(EquipmentModel::getSuitEquipAtt(effects));
        text.setColor(reached ? textColor::holds : textColor::black);
    }
};

class EquipmentInfoView : public CarriedCard {
public:
    EquipmentInfoView(const PackItemPtr& item, Whose whose, CarriedActions carried)
        : CarriedCard("EquipmentInfoView", "ZhuangBeiXinXi"),
          row_(*DataCache::getEquipData(item->itemId)),
          panel_(find(row_.equip().suitDataId ? "Panel_taozhuang" : "Panel_putong")),
          card_(panel_, {.picture = "ic_zhuangbei"}),
          suit_(panel_),
          item_(item)
    {
        closeOn("btn_guanbi");
        setVisibleOf("Panel_taozhuang", row_.equip().suitDataId);
        setVisibleOf("Panel_putong", !row_.equip().suitDataId);
        card_.show(row_);
        offerActions(whose != Whose::otherPlayer, std::move(carried));
        showItem();
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        after(0.5, GuideController::reGuide);
        if (whose == Whose::otherPlayer) return;  // his may have the same id as one's own
        listen(PackageManager::getInstance(), PackageManager::UPDATE_EQUIP_PACKAGE, [this] {
            if (PackItemPtr now = EquipmentModel::getEquip(item_->extension->id)) {
                item_ = std::move(now);
                showItem();
            }
        });
    }

private:
    void offerActions(bool own, CarriedActions carried)
    {
        const bool worn = carried.takeOff && carried.change;
        stage::Widget &inBag = find("Panel_beibao"), &onHero = find("Panel_zhenrong");
        inBag.setVisible(own && !worn);
        onHero.setVisible(own && worn);
        for (stage::Widget* panel : {&inBag, &onHero}) {
            find(*panel, "btn_xilian").onTap([this] { EquipModule::showEquipRefinedView(item_); });
            find(*panel, "btn_qianghua").onTap([this, guided = panel == &onHero] {
                EquipModule::showEquipStrengthenView(item_);
                if (guided) GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_strength);
            });
        }
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_strength, find(onHero, "btn_qianghua"));
        offerChange(row_.type(), std::move(carried));
    }

    void showItem()
    {
        const auto write = [this](const char* text, const std::string& words) { find<stage::Text>(panel_, text).setText(words); };
        write("text_dengji", fmt::format("Lv.{}/{}", item_->extension->level, rules::highestStrengthen(me::level())));
        write("text_shuxing", EquipmentModel::getEquipAtt(*item_));
        write("text_xilian", EquipmentModel::getEquipRefindAtt(*item_));
        write("text_meiji", EquipmentModel::getEquipAddAtt(row_));
        write("text_miaoshu", row_.intro());
        if (const auto suit = DataCache::getEquipSuitData(row_.equip().suitDataId)) suit_.show(*suit, row_.rarity(), wornOfSuit());
    }

    /// The pieces of the same suit that the wearer has on. Only the player's own heroes are known.
    std::vector<int> wornOfSuit() const
    {
        const auto* suits = PlayerHeroManager::getInstance().getPlayeHerorSuipCounts(item_->extension->heroId);
        if (!suits) return {};
        const auto same = std::ranges::find_if(*suits, [this](const auto& suit) { return !suit.empty() && suit[0] == row_.equip().suitDataId; });
        return same == suits->end() ? std::vector<int>{} : std::vector<int>(same->begin() + 1, same->end());
    }

    void onDispose() override { EquipmentModel::getInstance().setTableIndex({}); }

    const EquipData& row_;
    stage::Widget& panel_;
    RarityCard card_;
    SuitPart suit_;
    PackItemPtr item_;
};

}  // namespace

void EquipModule::showEquipInfoView(const PackItemPtr& equipment, Whose whose, CarriedActions carried)
{
    if (equipment->extension && DataCache::getEquipData(equipment->itemId))
        SceneManager::addUI(std::make_shared<EquipmentInfoView>(equipment, whose, std::move(carried)));
}
