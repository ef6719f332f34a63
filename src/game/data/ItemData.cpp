/*
 * Gives read access to item rows through shared handles. readItems parses the whole text into one
 * vector, and each handle points at its own element while sharing ownership of that vector. One
 * surviving item therefore keeps all rows of its table in memory. References from the accessors
 * last as long as a handle holds the row.
 */
#include "game/data/ItemData.h"

#include "game/data/TableText.h"
#include "game/data/items/ItemRow.h"

// Starts with a blank row instead of a null pointer, because the accessors dereference row_
// without a test.
ItemData::ItemData() : row_(std::make_shared<const ItemRow>()) {}

int ItemData::id() const { return row_->id; }
const std::string& ItemData::name() const { return row_->name; }
const std::string& ItemData::icon() const { return row_->icon; }
const std::string& ItemData::intro() const { return row_->intro; }
int ItemData::category() const { return row_->category; }
int ItemData::rarity() const { return row_->rarity; }
int ItemData::quality() const { return row_->quality; }
int ItemData::type() const { return row_->type; }
bool ItemData::illustrated() const { return row_->illustrated; }
const std::array<int, 3>& ItemData::mainAttrIds() const { return row_->mainAttrIds; }
const std::array<double, 3>& ItemData::mainAttrValues() const { return row_->mainAttrValues; }
const std::string& ItemData::kind() const { return row_->_class; }

// ItemRow converts to each column group, so these work for an item of another kind too; kind() is
// not checked.
const HeroColumns& ItemData::hero() const { return *row_; }
const HeroLooks& ItemData::looks() const { return *row_; }
const PropsColumns& ItemData::props() const { return *row_; }
const DebrisColumns& ItemData::debris() const { return *row_; }
const EquipColumns& ItemData::equip() const { return *row_; }
const PetColumns& ItemData::pet() const { return *row_; }
const WarSoulColumns& ItemData::warSoul() const { return *row_; }

std::vector<ItemData> readItems(std::string_view text, std::vector<TableFault>& faults)
{
    const auto rows = std::make_shared<const std::vector<ItemRow>>(readTable<ItemRow>(text, faults));
    std::vector<ItemData> items;
    for (const ItemRow& row : *rows) items.emplace_back(std::shared_ptr<const ItemRow>(rows, &row));
    return items;
}
