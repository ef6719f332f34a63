#include "utils/TextFieldUtils.h"

#include "protocol/game_model_const.h"
#include "utils/Utf8Utils.h"

using protocol::GameModelConst;

stage::Color TextFieldUtils::rarityOutline(int rarity)
{
    switch (rarity) {
    case GameModelConst::ItemData_RARITY_WHITE: return {93, 74, 63};
    case GameModelConst::ItemData_RARITY_GREEN: return {33, 106, 2};
    case GameModelConst::ItemData_RARITY_BLUE: return {2, 66, 144};
    case GameModelConst::ItemData_RARITY_PURPLE: return {102, 0, 103};
    default: return {0, 0, 0};
    }
}

stage::Color TextFieldUtils::snatchOutline(int rate)
{
    switch (rate) {
    case GameModelConst::SnatchPlayerVo_RATE_TYPE_MIDDLE: return {33, 106, 2};
    case GameModelConst::SnatchPlayerVo_RATE_TYPE_HIGH: return {2, 66, 144};
    case GameModelConst::SnatchPlayerVo_RATE_TYPE_HIGHEST: return {102, 0, 103};
    case GameModelConst::SnatchPlayerVo_RATE_TYPE_HIGHER: return {112, 42, 0};
    default: return {93, 74, 63};
    }
}

std::string TextFieldUtils::getErectionString(std::string_view text)
{
    std::string column;
    for (const std::string_view character : Utf8Utils::characters(text)) column.append(character) += '\n';
    return column;
}
