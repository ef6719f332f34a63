#include <fmt/format.h>
#include <fmt/ranges.h>

#include "game/data/CoreTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/WarSoulColumns.h"
#include "game/rules/Stones.h"
#include "libs/Array.h"
#include "manager/ErrorMessageManager.h"
#include "manager/StarStoneManager.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "modules/starStone/StarStoneModule.h"
#include "modules/starStone/model/StarStoneModel.h"
#include "modules/starStone/view/AutoSelectView.h"
#include "modules/starStone/view/StarStoneIconCell.h"
#include "modules/starStone/view/looks.h"
#include "protocol/services/item.h"
#include "protocol/services/war_soul.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"
#include "utils/TableViewUtils.h"

using protocol::PackItemPtr;
using protocol::WarSoulService;

namespace {

int percent(std::int64_t part, std::int64_t whole) { return whole > 0 ? int(std::min<std::int64_t>(100, part * 100 / whole)) : 0; }

std::string gain(std::int64_t amount) { return amount > 0 ? fmt::format("+{}", amount) : ""; }

/// Feeds a stone with others.
class StarStoneUpgradeView : public Window {
public:
    explicit StarStoneUpgradeView(const PackItemPtr& stone) : Window("StarStoneUpgradeView", "ZXShengJiXingShi"), table_(find("Panel_LieBiao"))
    {
        closeOn("Btn_GuanBi");
        onSingleTap("Btn_ShengJi", [this] { upgrade(); });
        onTap("Btn_QuXiaoZiDong", [this] {
            if (model().getUpgradeMaterilIds().empty()) return;
            model().clearUpgradeMaterilId();
            updateTicks();
        });
        onTap("Btn_ZiDongXuanZhe", [this] { AutoSelectView::openView(guarded([this] { updateTicks(); })); });
        listen(model(), StarStoneModel::UPDATE_PRE_UPGRADE, [this](const StarStoneModel::Preview& preview) { updatePreExpPar(preview); });
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { setData(stone_); });
        setData(stone);
    }

private:
    static StarStoneModel& model() { return StarStoneModel::getInstance(); }
    const ItemData& kind() const { return *DataCache::getWarSoulData(stone_->itemId); }
    std::int64_t exp() const
    {
        const auto* own = std::get_if<protocol::WarSoulExtensionVo>(&stone_->extension);
        return own ? own->exp : 0;
    }

    /// Shows it as it lies in the pack: heroes hold copies that know of no experience since, and feeding changes it.
    void setData(PackItemPtr stone)
    {
        if (const PackItemPtr now = StarStoneManager::getInstance().getStarStoneVo2(stone->extension->id)) stone = now;
        stone_ = stone;
        model().setCurrenUpgradeStarStone(stone);
        setText("Text_LeiXingShu", kind().warSoul().warSoulType);
        setText("Text_MingCheng", kind().name());
        setNumber("Text_DengJiShu", stone->extension->level);
        showAttribute();
        const std::int64_t need = rules::stones::toNextLevel(*stone);
        setText("Text_ShuZhi", fmt::format("{}/{}", exp(), need));
        find<stage::ProgressBar>("Pb_JingDu2").setPercent(percent(exp(), need));
        find<stage::Image>("Bg_BiaoQian").setPicture(ItemUtils::getTextBgIcon(kind().rarity()));
        find<stage::Image>("Icon_DiKuang01").setPicture(starStone::icon(kind().rarity()));
        starStone::showLight(find("Panel_TuBiao"), kind());
        ItemUtils::showStars(find("Panel_XingXing"), kind().rarity());
        table_.inPlace([this] { updateItems(); });
    }

    void showAttribute()
    {
        const auto& effects = stone_->extension->effects;
        const bool shown = !rules::stones::isFood(kind()) && !effects.empty();
        for (const char* text : {"Text_GongJiLi", "Text_GongJiLiShu", "Text_DengJiShu2"}) setVisibleOf(text, shown);
        if (!shown) return;
        const auto attribute = DataCache::getEffectTypeData(effects.front().effectDataId);
        setText("Text_GongJiLi", (attribute ? attribute->name : "") + "：");
        setText("Text_GongJiLiShu", fmt::format("{}", effects.front().value));
    }

    void updateItems()
    {
        updatePreExpPar({});
        const auto rows = Array::toArray(model().getUpgradeMaterilVo(), StarStoneIconPanelCell::inRow);
        table_.lazyLoad(rowsOf<StarStoneIconPanelCell>([count = int(rows.size())] { return count; },
            [rows](StarStoneIconPanelCell& row, int index) { row.setDatas(rows[std::size_t(index)]); }, table_.table().size().width,
            StarStoneIconCell::Tap::selectIcon));
    }

    void updateTicks()
    {
        table_.table().eachCell([](stage::Widget& row, int) { static_cast<StarStoneIconPanelCell&>(row).updateSelectState(); });
    }

    /// The bar of what is to come blinks until it has come.
    void updatePreExpPar(const StarStoneModel::Preview& preview)
    {
        constexpr double blink = 0.5;
        preview_ = preview;
        auto& bar = find<stage::ProgressBar>("Pb_JingDu");
        bar.stopActions();
        bar.setOpacity(255);
        bar.setVisible(preview.addExp > 0);
        bar.setPercent(percent(exp() + preview.addExp, rules::stones::toNextLevel(*stone_)));
        if (preview.addExp > 0) bar.run(stage::forever(stage::sequence({stage::fadeOut(blink), stage::fadeIn(blink)})));
        setText("Text_ShuZhi2", gain(preview.addExp));
        setText("Text_GongJiLiShu2", gain(preview.level));
        setText("Text_DengJiShu2", gain(std::int64_t(preview.level * kind().warSoul().levelAddAttr)));
    }

    void upgrade()
    {
        constexpr std::string_view stone = "石";
        std::string name = kind().name(), materials;
        if (name.ends_with(stone)) name.resize(name.size() - stone.size());  // the message goes on with "星石"
        for (const protocol::EntryId id : model().getUpgradeMaterilIds()) materials += protocol::Id(id).text() + ",";
        askOnce("Btn_ShengJi", WarSoulService::upgradeRequest(stone_->extension->id, materials),
            [this, name, fed = model().getUpgradeMaterilIds(), addExp = preview_.addExp](const protocol::WarSoulUpgradeVo& grown) {
                StarStoneManager::getInstance().removeStarStoneVo(fed);
                setData(stone_);
                if (grown.nowLevel > grown.oldLevel)
                    ErrorMessageManager::showTip(fmt::format("{}星石获得经验{}，升级到{}", name, addExp, grown.nowLevel));
                else ErrorMessageManager::showTip(fmt::format("{}星石获得经验{}", name, grown.nowExp - grown.oldExp));
            });
    }

    void onDispose() override
    {
        model().setCurrenUpgradeStarStone(nullptr);
        model().dispatchEvent(StarStoneModel::updateStarStoneList);
    }

    PackItemPtr stone_;
    StarStoneModel::Preview preview_;
    TableViewUtils table_;
};

}  // namespace

void StarStoneModule::openStarStoneUpgradeView(const PackItemPtr& stone)
{
    if (stone->extension && DataCache::getWarSoulData(stone->itemId)) SceneManager::addUI(std::make_shared<StarStoneUpgradeView>(stone));
}
