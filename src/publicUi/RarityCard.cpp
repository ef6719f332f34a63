#include "publicUi/RarityCard.h"

#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/PetColumns.h"
#include "manager/EffectManager.h"
#include "publicUi/Portrait.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

void RarityCard::draw(const std::string& image, const std::string& path) { find<stage::Image>(image).setPicture(path); }

void RarityCard::show(const ItemData& item)
{
    showThing(item);
    draw("bg_mingcheng", ItemUtils::getTextBgIcon(item.rarity()));
    TextFieldUtils::setTextRarityOutline(find<stage::Text>("text_mingcheng"), item.rarity(), item.name());
}

void RarityCard::showThing(const ItemData& item)
{
    draw(names_.picture, ItemUtils::getItemBigIcon(item.pet().avatar.empty() ? item.icon() : item.pet().avatar));
    showRarity(item, item.name());
}

void RarityCard::showHero(const ItemData& hero, const std::string& name)
{
    showPortrait(find<stage::Image>(names_.picture), hero);
    draw("ic_kapaiqian", ItemUtils::getItemCardFront(hero.rarity()));
    draw(names_.occupation, ItemUtils::getOccupationIcon(hero.hero().occupation));
    showRarity(hero, name);
}

void RarityCard::showRarity(const ItemData& item, const std::string& name)
{
    draw(names_.frame, ItemUtils::getItemCard(item.rarity()));
    draw(names_.badge, ItemUtils::getNewBigStarPath(item.rarity()));
    draw(names_.grade, ItemUtils::getHeroCardPinji(item.rarity()));
    draw(names_.plate, ItemUtils::getHeroCardMzc(item.rarity()));
    TextFieldUtils::setTextRarityOutline(find<stage::Text>(names_.name), item.rarity(), name);
    TextFieldUtils::customTextRarityOutline(find<stage::Text>(names_.quality), std::to_string(item.quality()));

    if (glow_) std::exchange(glow_, nullptr)->dispose();
    if (!(glow_ = EffectManager::getCardEffect(item.rarity()))) return;
    constexpr double madeFor = 326;  // a card as wide as that
    glow_->setScale(find(names_.frame).size().width / madeFor);
    find("eff_kapai").addChild(glow_);
}
