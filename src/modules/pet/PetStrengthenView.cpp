#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/PetColumns.h"
#include "game/rules/Treasures.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "modules/pet/PetModule.h"
#include "modules/pet/model/PetModel.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "protocol/services/item.h"
#include "publicUi/ItemCell.h"
#include "publicUi/RarityCard.h"
#include "publicUi/TickList.h"
#include "scenes/SceneManager.h"
#include "stage/app.h"
#include "utils/ActionUtils.h"
#include "utils/ItemUtils.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

namespace {

using protocol::PackItemPtr;

constexpr int dearestOfItself = 10;  // the quality up to which materials are filled in automatically

class MaterialItemView : ItemCell {
public:
    explicit MaterialItemView(stage::Widget& cell) : ItemCell(cell) {}

    void setData(const PackItemPtr& material)
    {
        show(*material);
        setText("text_shuxing", PetModel::getPetAddAtt(*material));
        setText("text_jingyan", fmt::format("+{}", rules::worth(*material)));
    }
    static TickList::Tick tick(const PackItemPtr& material) { return {protocol::Id(material->id), rules::worth(*material)}; }
};

/// A treasure learns from others of its kind, which are used up.
class PetStrengthenView : public Window {
public:
    explicit PetStrengthenView(const PackItemPtr& treasure)
        : Window("PetStrengthenView", "BaoWuShengJi"),
          treasure_(PetModel::current(treasure)),
          row_(*DataCache::getPetData(treasure->itemId)),
          card_(layout(), {.picture = "ic_baowu"}),
          materials_(find("Panel_liebiao"), [this] { showCount(); })
    {
        find<stage::ListView>("ListView_dengjishuxing").setTemplate(stage::takeOut(find("Panel_hang")));
        materials_.setLimit(rules::mostMaterials);
        onTap("btn_guanbi", [this] { find("Panel_cailiao").visible() ? showPicker(false) : close(); });
        onTap("btn_fanhui", [this] { showPicker(false); });
        onTap("btn_queding", [this] { updateMaterialPanel(); });
        onTap("btn_zidong", [this] { fillIn(); });
        onSingleTap("btn_shengji", [this] { upgrade(); });
        for (int slot = 1; slot <= rules::mostMaterials; ++slot) {
            onTap(slotName(slot), [this] { showPicker(true); });
            stage::Widget& picture = find(slotName(slot));
            plus_.push_back(picture.addChild(std::make_shared<stage::Image>(ItemUtils::getPlusIcon())));
            plus_.back()->setPosition(picture.size().width / 2, picture.size().height / 2);
            ActionUtils::ActionTint(*plus_.back());
        }
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] {
            treasure_ = PetModel::current(treasure_);
            showTreasure();
        });
        card_.show(row_);
        showTreasure();
    }

private:
    static std::string slotName(int slot) { return fmt::format("ic_cailiao{:02}", slot); }

    /// As it is now, with nothing to be fed to it.
    void showTreasure()
    {
        setText("text_shuxing", PetModel::getPetAddAtt(*treasure_));
        PetModel::getLevelAttr(row_, treasure_->extension->level, find<stage::ListView>("ListView_dengjishuxing"));
        find<stage::ProgressBar>("pb_jingyan").setPercent(percentWith(0));
        const auto& own = std::get<protocol::PetExtensionVo>(treasure_->extension);
        setText("text_jindu", fmt::format("{}/{}", own.exp, rules::expOfLevel(row_.rarity(), own.level + 1)));
        candidates_ = PetModel::updateMaterialData(*treasure_);
        materials_.show<MaterialItemView>("BaoWuShengjiLB", candidates_);
        materials_.setTicks({});
        updateMaterialPanel();
    }

    double percentWith(std::int64_t gained) const
    {
        const auto& own = std::get<protocol::PetExtensionVo>(treasure_->extension);
        return std::floor(100.0 * double(own.exp + gained) / double(rules::expOfLevel(row_.rarity(), own.level + 1)));
    }

    void showPicker(bool on)
    {
        setVisibleOf("Panel_shengji", !on);
        setVisibleOf("Panel_cailiao", on);
    }

    void showCount() { setText("text_shuliang", fmt::format("{}/{}", materials_.ticks().size(), rules::mostMaterials)); }

    /// Puts what is ticked into the slots, and shows what would come of it.
    void updateMaterialPanel()
    {
        fed_ = materials_.ids();
        for (std::size_t place = 0; place < plus_.size(); ++place) showSlot(place);
        const std::int64_t gained = materials_.worth(), price = rules::silverForExp * gained;
        setNumber("text_jingyan", gained);
        setNumber("text_yinliang", price);
        TextFieldUtils::setColor(find<stage::Text>("text_yinliang"), me::silver() < price ? textColor::red : textColor::black);
        const int level = treasure_->extension->level, then = rules::progress(*treasure_, gained).level;
        setText("text_dengji", fmt::format("{} -> {}", level, then));
        auto& preview = find<stage::ProgressBar>("pb_yulan");
        preview.setPercent(then > level ? 100 : percentWith(gained));
        ActionUtils::stopActionTint(preview);
        if (gained > 0) ActionUtils::ActionTint(preview);
        showPicker(false);
    }

    void showSlot(std::size_t place)
    {
        const auto& ticks = materials_.ticks();
        const bool filled = place < ticks.size();
        const auto material =
            std::ranges::find_if(candidates_, [&](const PackItemPtr& item) { return filled && ticks[place].id == protocol::Id(item->id); });
        const auto row = material == candidates_.end() ? nullptr : DataCache::getPetData((*material)->itemId);
        find<stage::Image>(slotName(int(place) + 1)).setPicture(row ? ItemUtils::getItemSmallIcon(row->icon()) : ItemUtils::getBottomIcon());
        plus_[place]->setVisible(!row);
    }

    void fillIn()
    {
        std::vector<TickList::Tick> ticks;
        for (const PackItemPtr& material : candidates_) {
            if (int(ticks.size()) == rules::mostMaterials) break;
            if (DataCache::getPetData(material->itemId)->quality() <= dearestOfItself) ticks.push_back(MaterialItemView::tick(material));
        }
        if (ticks.empty()) ErrorMessageManager::showError("没有合适的材料宝物，请手动选择?");
        materials_.setTicks(std::move(ticks));
        updateMaterialPanel();
    }

    void upgrade()
    {
        askOnce("btn_shengji", protocol::ItemService::petUpgradeRequest(treasure_->extension->id, fed_), [this](const PackItemPtr& risen) {
            addChild(EffectManager::playeArmatureOneTime(EffectManager::EFFECT_NAME_UPGRADE, true));
            treasure_ = risen;
            upgraded_ = true;
            showTreasure();
        });
    }

    void onDispose() override
    {
        if (upgraded_) stage::App::get().events().send(PetModel::PET_INFO_UPDATA);
    }

    PackItemPtr treasure_;
    const PetData& row_;
    RarityCard card_;
    TickList materials_;
    PackItems candidates_;
    std::vector<std::shared_ptr<stage::Image>> plus_;  // in the empty slots
    std::string fed_;                                  // what is in the slots, which the ticks leave behind until they are confirmed
    bool upgraded_ = false;
};

}  // namespace

void PetModule::openPetStrengthenView(const PackItemPtr& treasure)
{
    const auto row = DataCache::getPetData(treasure->itemId);
    if (!row || row->pet().disableStrengthen) return ErrorMessageManager::showError("该宝物不能升级");
    SceneManager::addUI(std::make_shared<PetStrengthenView>(treasure));
}
