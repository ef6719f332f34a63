#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/data/TableNames.h"

struct DebrisColumns;
struct EquipColumns;
struct HeroColumns;
struct HeroLooks;
struct ItemRow;
struct PetColumns;
struct PropsColumns;
struct TableFault;
struct WarSoulColumns;

/// Any item. Readers ask for an id without knowing its kind, so an item answers for all kinds; what it has not is 0 or empty.
/// Nearly every screen shows items. So what is common to them it tells itself, and a kind's own columns stand in a header of
/// their own in `items/`: a new column concerns only those who read that kind's.
struct ItemData {
    ItemData();  // of no kind
    explicit ItemData(std::shared_ptr<const ItemRow> row) : row_(std::move(row)) {}

    int id() const;
    const std::string& name() const;
    const std::string& icon() const;
    const std::string& intro() const;
    int category() const;
    int rarity() const;
    int quality() const;
    int type() const;
    bool illustrated() const;
    const std::array<int, 3>& mainAttrIds() const;
    const std::array<double, 3>& mainAttrValues() const;
    const std::string& kind() const;  // "HeroData", "PropsData", …

    const HeroColumns& hero() const;
    const HeroLooks& looks() const;
    const PropsColumns& props() const;
    const DebrisColumns& debris() const;
    const EquipColumns& equip() const;
    const PetColumns& pet() const;
    const WarSoulColumns& warSoul() const;

private:
    std::shared_ptr<const ItemRow> row_;
};

std::vector<ItemData> readItems(std::string_view text, std::vector<TableFault>& faults);
