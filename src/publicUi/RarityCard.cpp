#include "publicUi/RarityCard.h"

#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/PetColumns.h"
#include "manager/EffectManager.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

void RarityCard::show(const ItemData& item, const std::string& picture, const std::string& name)
{
    const auto draw = [this](const std::string& image, const std::string& path) { find<stage::Image>(image).setPicture(path); };
    draw(names_.picture, picture);
    draw(names_.frame, ItemUtils::getItemCard(item.rarity()));
    draw(names_.badge, ItemUtils::getNewBigStarPath(item.rarity()));
    draw(names_.grade, ItemUtils::getHeroCardPinji(item.rarity()));
    draw(names_.plate, ItemUtils::getHeroCardMzc(item.rarity()));
    if (!names_.occupation.empty()) draw(names_.occupation, ItemUtils::getOccupationIcon(item.hero().occupation));
    TextFieldUtils::setTextRarityOutline(find<stage::Text>(names_.name), item.rarity(), name);
    TextFieldUtils::customTextRarityOutline(find<stage::Text>(names_.quality), std::to_string(item.quality()));

    if (glow_) std::exchange(glow_, nullptr)->dispose();
    if ((glow_ = EffectManager::getCardEffect(item.rarity()))) find("eff_kapai").addChild(glow_);
}

void RarityCard::show(const ItemData& item)
{
    show(item, ItemUtils::getItemBigIcon(item.pet().avatar.empty() ? item.icon() : item.pet().avatar), item.name());
    find<stage::Image>("bg_mingcheng").setPicture(ItemUtils::getTextBgIcon(item.rarity()));
    TextFieldUtils::setTextRarityOutline(find<stage::Text>("text_mingcheng"), item.rarity(), item.name());
}
