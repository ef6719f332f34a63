#include <fmt/format.h>

#include "game/data/CoreTables.h"
#include "game/data/ItemData.h"
#include "modules/lineup/CarriedCard.h"
#include "modules/pet/Diamonds.h"
#include "modules/pet/PetModule.h"
#include "modules/pet/model/PetModel.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "protocol/services/item.h"
#include "publicUi/RarityCard.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"

namespace {

using Guide = GuideParamsData::baowuInfoView;
using Whose = HeroLineUpMainView::DATA_TYPE;
using protocol::PackItemPtr;

class PetInfoView : public CarriedCard {
public:
    PetInfoView(const PackItemPtr& treasure, Whose whose, CarriedActions carried)
        : CarriedCard("PetInfoView", "BaoWuXinXi"),
          treasure_(whose == Whose::otherPlayer ? treasure : PetModel::current(treasure)),
          row_(*DataCache::getPetData(treasure->itemId)),
          card_(layout(), {.picture = "ic_baowu"})
    {
        find<stage::ListView>("ListView_dengjishuxing").setTemplate(stage::takeOut(find("Panel_hang")));
        card_.show(row_);
        setText("text_miaoshu", row_.intro());
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_close, find("btn_guanbi"));
        for (const char* button : {"btn_guanbi", "btn_queding"})
            onTap(button, [this] {
                close();
                GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_close);
            });
        offerActions(whose == Whose::myPlayer, std::move(carried));
        updateInfo(*treasure_);
        if (whose == Whose::otherPlayer) return;  // his may have the same id as one's own
        for (const char* event : {PetModel::PET_INFO_UPDATA, NetStateModel::RECONNECT_SUC_EVENT})
            listen(event, [this] { updateInfo(*PetModel::current(treasure_)); });
    }

private:
    void offerActions(bool own, CarriedActions carried)
    {
        const bool worn = own && carried.takeOff && carried.change, held = own && !worn && treasure_->count > 0;
        stage::Widget &inBag = find("Panel_beibao"), &onHero = find("Panel_zhenrong");
        inBag.setVisible(held);
        onHero.setVisible(worn);
        setVisibleOf("btn_queding", !worn && !held);
        for (stage::Widget* panel : {&inBag, &onHero}) {
            find(*panel, "btn_shengji").onTap([this] { PetModule::openPetStrengthenView(treasure_); });
            find(*panel, "btn_xunyang").onTap([this] { PetModule::openTreasureStrengthenView(treasure_); });
        }
        offerChange(row_.type(), worn ? std::move(carried) : CarriedActions{});
    }

    void updateInfo(const protocol::PackItemVo& treasure)
    {
        const int level = treasure.extension->level;
        setText("text_dengji", fmt::format("{} -> {}", level, level + 1));
        setText("text_shuxing", PetModel::getPetAddAtt(treasure));
        PetModel::getLevelAttr(row_, level, find<stage::ListView>("ListView_dengjishuxing"));
        const auto& own = std::get<protocol::PetExtensionVo>(treasure.extension);
        setVisibleOf("ic_xunyang", own.tameEffect.has_value());
        setVisibleOf("Panel_zuanshi", own.tameEffect.has_value());
        const auto attribute = own.tameEffect ? DataCache::getEffectTypeData(own.tameEffect->effectDataId) : nullptr;
        setText("text_xunyang", attribute ? fmt::format("{} +{}", attribute->name, own.tameEffect->value) : "");
        Diamonds::show(find("Panel_zuanshi"), own.tameLevel, 10);
    }

    const PackItemPtr treasure_;  // as it was when the card was opened
    const PetData& row_;
    RarityCard card_;
};

}  // namespace

void PetModule::openPetInfoView(const PackItemPtr& treasure, Whose whose, CarriedActions carried)
{
    if (std::holds_alternative<protocol::PetExtensionVo>(treasure->extension) && DataCache::getPetData(treasure->itemId))
        SceneManager::addUI(std::make_shared<PetInfoView>(treasure, whose, std::move(carried)));
}
