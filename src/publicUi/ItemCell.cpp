#include "publicUi/ItemCell.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/EquipColumns.h"
#include "game/data/items/HeroColumns.h"
#include "manager/EffectManager.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

void ItemCell::showSuitGlow(stage::Widget& picture, int rarity)
{
    constexpr auto name = "suitGlow";
    if (stage::Node* shown = picture.childByName(name)) shown->dispose();
    if (rarity == 0) return;
    const auto glow = picture.addChild(EffectManager::getEquipSuitEffect(rarity));
    glow->setName(name);
    EffectManager::fitGlow(*glow, picture);
}

void ItemCell::show(const ItemData& row, int level)
{
    auto& picture = find<stage::Image>("ic_tubiao");
    picture.setPicture(ItemUtils::getSmallIcon(row));
    showSuitGlow(picture, row.equip().suitDataId ? row.rarity() : 0);
    find<stage::Image>("bg_mingcheng").setPicture(ItemUtils::getTextBgIcon(row.rarity()));
    TextFieldUtils::setTextRarityOutline(find<stage::Text>("text_mingcheng"), row.rarity(), row.name());
    if (auto* stars = seek("Panel_xingxing")) ItemUtils::showStars(*stars, row.rarity());
    if (auto* text = seek<stage::Text>("text_dengji")) text->setNumber(level);
    if (auto* text = seek<stage::Text>("text_pinzhi")) text->setNumber(row.quality());
}

const ItemData& ItemCell::show(const protocol::PackItemVo& item)
{
    static const ItemData unknown;
    const auto row = DataCache::getItemData(item.itemId);
    show(row ? *row : unknown, item.extension ? item.extension->level : 0);
    return row ? *row : unknown;
}

const ItemData& ItemCell::show(const protocol::PlayerHeroVo& hero)
{
    static const ItemData unknown;
    const auto row = DataCache::getHeroData(hero.heroId);
    show(row ? *row : unknown, hero.level);
    find<stage::Image>("ic_zhiye").setPicture(ItemUtils::getOccupationIcon(row ? row->hero().occupation : 0));
    setVisibleOf("ic_zhiye", row && row->hero().occupation > 0);
    setText("text_jinjie", fmt::format("+{}", hero.advanceLevel));
    return row ? *row : unknown;
}
