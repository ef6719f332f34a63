// How star stones and the types of the horoscope look in every window of theirs.
#pragma once
#include <string>

#include "game/data/DataCache.h"
#include "scenes/View.h"

namespace starStone {

constexpr int types = 5;  // of the horoscope, from 1

std::string typeIcon(int type);
std::string typeNamePicture(int type);
/// Nothing for a number that is no type.
std::string typeName(int type);
std::string typeDescription(int type);

std::string icon(int rarity);
/// Puts the light of a stone, or of a type, into the middle of a panel in place of the one before.
void showLight(stage::Widget& panel, const ItemData& stone);
void showTypeLight(stage::Widget& panel, int type);

}  // namespace starStone
