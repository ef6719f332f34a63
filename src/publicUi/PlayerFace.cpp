#include "publicUi/PlayerFace.h"

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "manager/EffectManager.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

void PlayerFace::showPicture(stage::Image& picture, int heroDataId, int vipLevel)
{
    const auto hero = DataCache::getHeroData(heroDataId);
    picture.setPicture(hero ? ItemUtils::getSmallIcon(*hero) : "");
    EffectManager::showVipGlow(picture, vipLevel);
}

void PlayerFace::showName(stage::Text& text, stage::Image& plate, const std::string& name, int heroDataId)
{
    text.setText(name);
    if (const auto hero = DataCache::getHeroData(heroDataId)) TextFieldUtils::setTextRarityOutline(text, hero->rarity());
    showPlate(plate, heroDataId);
}

void PlayerFace::showPlate(stage::Image& plate, int heroDataId)
{
    if (const auto hero = DataCache::getHeroData(heroDataId)) plate.setPicture(ItemUtils::getTextBgIcon(hero->rarity()));
}
