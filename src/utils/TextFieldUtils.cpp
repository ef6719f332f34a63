#include "utils/TextFieldUtils.h"

#include <algorithm>

#include "protocol/game_model_const.h"
#include "utils/Utf8Utils.h"

using protocol::GameModelConst;

stage::TextStyle TextFieldUtils::inColor(stage::Color color, stage::TextStyle style)
{
    constexpr stage::Color dark{42, 20, 16}, light{255, 246, 224};
    constexpr double middle = 0.25 * 255 * 255, weight = 0.5;
    const double contour = 0.075 * style.size;
    const bool bright = 0.21 * color.r * color.r + 0.72 * color.g * color.g + 0.07 * color.b * color.b > middle;  // as the eye sees it
    style.fill = color, style.lower = {};
    style.edge = bright ? dark : light, style.edgeWidth = std::max(style.edgeWidth, contour);
    if (bright) style.weight = std::max(style.weight, weight);
    return style;
}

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
