#include "publicUi/PackVo.h"

#include "game/data/ItemTables.h"

using protocol::EffectVo;

namespace {

const ItemData& whole(const ItemData& item)
{
    const int id = item.heroDataId + item.equipDataId + item.petDataId;  // a fragment has one of them
    const ItemData* row = id ? DataCache::getItemData(id) : nullptr;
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
    add(extension.effects, item.mainAttrIds, item.mainAttrValues);
    add(extension.effects, item.minorAttrIds, item.minorAttrValues);  // treasures only
    return std::make_shared<protocol::PackItemVo>(protocol::PackItemVo{.itemId = item.id, .extension = extension});
}

}  // namespace

protocol::PackItemPtr PackVo::createPetPackItemVo(const ItemData& treasure) { return preview<protocol::PetExtensionVo>(whole(treasure)); }
protocol::PackItemPtr PackVo::createEquipPackItemVo(const ItemData& equipment) { return preview<protocol::EquipExtensionVo>(whole(equipment)); }

protocol::PlayerHeroPtr PackVo::createHeroVo(const ItemData& hero)
{
    const ItemData& row = whole(hero);
    const auto made = std::make_shared<protocol::PlayerHeroVo>();
    made->heroId = row.id, made->name = row.name, made->level = 1;
    made->force = row.force, made->intelligence = row.intelligence, made->health = row.health;
    made->life = row.initLife, made->attack = row.initAttack, made->speed = row.initSpeed;
    made->physicalDefence = row.initPhDefense, made->magicDefence = row.initMaDefense;
    return made;
}
