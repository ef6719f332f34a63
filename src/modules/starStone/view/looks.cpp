#include "modules/starStone/view/looks.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/WarSoulColumns.h"
#include "manager/EffectManager.h"

namespace starStone {

namespace {

struct Type {
    const char *name, *brings;
};
constexpr Type all[types] = {{"亢金龙", "可以获得白色品质星石和初级经验星石"}, {"女土蝠", "可以获得白色、绿色品质星石"},
    {"房日兔", "可以获得白色,绿色品质星石"}, {"心月狐", "可以获得绿色,蓝色品质星石"}, {"尾火虎", "可以获得蓝色,紫色品质星石和中级、高级经验星石"}};

const Type* find(int type) { return type >= 1 && type <= types ? &all[type - 1] : nullptr; }

void show(stage::Widget& panel, const EffectManager::FigurePtr& light)
{
    constexpr const char* name = "light";
    if (stage::Node* former = panel.childByName(name)) former->dispose();
    if (!light) return;
    light->setName(name);
    light->setPosition(panel.size().width / 2, panel.size().height / 2);
    panel.addChild(light);
}

}  // namespace

std::string typeIcon(int type) { return fmt::format("images/NewUi/Icon/icon_zxbozhu0{}.png", type); }
std::string typeNamePicture(int type) { return fmt::format("images/NewUi/Text/text_zxbozhu0{}.png", type); }

std::string typeName(int type) { return find(type) ? find(type)->name : ""; }
std::string typeDescription(int type) { return find(type) ? typeName(type) + find(type)->brings : ""; }

std::string icon(int rarity) { return typeIcon(std::max(1, rarity - 1)); }

void showLight(stage::Widget& panel, const ItemData& stone)
{
    show(panel, EffectManager::getStarStoneEffect(stone.warSoul().effectType, stone.rarity()));
}
void showTypeLight(stage::Widget& panel, int type) { show(panel, EffectManager::getStarStoneTypeEffect(type)); }

}  // namespace starStone
