#include "publicUi/PackVo.h"

#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/PetColumns.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"

using protocol::EffectVo;

namespace {

const ItemData& whole(const ItemData& item)
{
    const int id = item.debris().heroDataId + item.debris().equipDataId + item.debris().petDataId;  // a fragment has one of them
    const auto row = id ? DataCache::getItemData(id) : nullptr;
    return row ? *row : item;
}

void add(std::vector<EffectVo>& effects, const std::array<int, 3>& ids, const std::array<double, 3>& values)
{
    for (std::size_t i = 0; i < ids.size(); ++i)
        if (ids[i] > 0) effects.push_back({ids[i], values[i]});
}

template <class Extension> protocol::PackItemPtr preview(const ItemData& item)
{
    Extension extension;
    add(extension.effects, item.mainAttrIds(), item.mainAttrValues());
    add(extension.effects, item.pet().minorAttrIds, item.pet().minorAttrValues);  // treasures only
    return std::make_shared<protocol::PackItemVo>(protocol::PackItemVo{.itemId = item.id(), .extension = extension});
}

}  // namespace

protocol::PackItemPtr PackVo::createPetPackItemVo(const ItemData& treasure) { return preview<protocol::PetExtensionVo>(whole(treasure)); }
protocol::PackItemPtr PackVo::createEquipPackItemVo(const ItemData& equipment) { return preview<protocol::EquipExtensionVo>(whole(equipment)); }

protocol::PlayerHeroPtr PackVo::createHeroVo(const ItemData& hero)
{
    const ItemData& row = whole(hero);
    const auto made = std::make_shared<protocol::PlayerHeroVo>();
    made->heroId = row.id(), made->name = row.name(), made->level = 1;
    made->force = row.hero().force, made->intelligence = row.hero().intelligence, made->health = row.hero().health;
    made->life = row.hero().initLife, made->attack = row.hero().initAttack, made->speed = row.hero().initSpeed;
    made->physicalDefence = row.hero().initPhDefense, made->magicDefence = row.hero().initMaDefense;
    return made;
}
