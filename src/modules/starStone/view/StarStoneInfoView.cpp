#include <fmt/format.h>

#include "game/data/CoreTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/WarSoulColumns.h"
#include "modules/starStone/StarStoneModule.h"
#include "modules/starStone/view/looks.h"
#include "protocol/services/item.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/ItemUtils.h"

using protocol::PackItemPtr;

namespace {

constexpr const char* buttons[] = {"Btn_ZiDongXuanZhe", "Btn_ShengJi", "Btn_QueDing"};

/// What one stone is, and what can be done with it.
class StarStoneInfoView : public Window {
public:
    StarStoneInfoView(const ItemData& kind, const PackItemPtr& stone, StarStoneModule::Equip equip) : Window("StarStoneInfoView", "ZXXuanZeXinXi")
    {
        setText("Text_LeiXingShu", kind.warSoul().warSoulType);
        setText("Text_MingCheng", kind.name());
        setNumber("Text_DengJiShu", stone ? stone->extension->level : 0);
        showAttribute(kind, stone);
        find<stage::Image>("Bg_BiaoQian").setPicture(ItemUtils::getTextBgIcon(kind.rarity()));
        find<stage::Image>("Icon_DiKuang01").setPicture(starStone::icon(kind.rarity()));
        starStone::showLight(find("Panel_Eff"), kind);
        ItemUtils::showStars(find("Panel_XingXing"), kind.rarity());

        if (!stone) offer({"Btn_QueDing"});
        else if (equip) offer({"Btn_ZiDongXuanZhe", "Btn_ShengJi"});
        else offer({"Btn_ShengJi", "Btn_QueDing"});
        closeOn("Btn_GuanBi");
        closeOn("Btn_QueDing");
        onTap("Btn_ShengJi", [this, stone] {
            close();
            StarStoneModule::openStarStoneUpgradeView(stone);
        });
        onTap("Btn_ZiDongXuanZhe", [this, stone, equip = std::move(equip)] {
            close();
            StarStoneModule::openStarStoneSelectView(stone->extension->heroId, equip);
        });
    }

private:
    void showAttribute(const ItemData& kind, const PackItemPtr& stone)
    {
        const bool own = stone && !stone->extension->effects.empty();
        const protocol::EffectVo effect =
            own ? stone->extension->effects.front() : protocol::EffectVo{kind.warSoul().effectType, double(kind.warSoul().initAttrValue)};
        const auto attribute = DataCache::getEffectTypeData(effect.effectDataId);
        setText("Text_GongJiLi", (attribute ? attribute->name : "") + "：");
        setText("Text_GongJiLiShu", fmt::format("{}", effect.value));
    }

    /// These, side by side in the middle.
    void offer(const std::vector<std::string>& offered)
    {
        const double step = find(buttons[1]).position().x - find(buttons[0]).position().x, middle = find(buttons[1]).position().x;
        for (const char* button : buttons) setVisibleOf(button, false);
        double place = middle - step * double(offered.size() - 1) / 2;
        for (const std::string& button : offered) {
            find(button).setPosition(place, find(button).position().y);
            setVisibleOf(button, true);
            place += step;
        }
    }
};

void open(Found<ItemData> kind, const PackItemPtr& stone, StarStoneModule::Equip equip)
{
    if (kind) SceneManager::addUI(std::make_shared<StarStoneInfoView>(*kind, stone, std::move(equip)));
}

}  // namespace

void StarStoneModule::openStarStoneInfoView(const PackItemPtr& stone, Equip equip)
{
    open(DataCache::getWarSoulData(stone->itemId), stone, std::move(equip));
}
void StarStoneModule::openStarStoneInfoView(const ItemData& kind) { open(kind, nullptr, {}); }
