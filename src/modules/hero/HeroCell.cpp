#include "modules/hero/HeroCell.h"

#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "protocol/services/hero.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

void HeroCell::show(const protocol::PlayerHeroVo& hero, const HeroData& row)
{
    find<stage::Image>(names_.picture).setPicture(ItemUtils::getSmallIcon(row));
    find<stage::Image>(names_.plate).setPicture(ItemUtils::getTextBgIcon(row.rarity()));
    TextFieldUtils::setTextRarityOutline(find<stage::Text>(names_.name), row.rarity(), hero.name);
    setNumber(names_.level, hero.level);
    find<stage::Image>("ic_zhiye").setPicture(ItemUtils::getOccupationIcon(row.hero().occupation));
    setVisibleOf("ic_zhiye", row.hero().occupation > 0);
}
