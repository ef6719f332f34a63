#include "modules/fight1/ScenePointConfig.h"

#include "game/base/GameScreen.h"
#include "game/rules/Limits.h"

namespace {

constexpr double rows[] = {325, 225, 125};
constexpr double fromMiddle[] = {160, 190, 220, 280, 330, 380};

}  // namespace

stage::Vec2 ScenePointConfig::getPoint(int seat, int camp)
{
    const int place = std::clamp(seat, 1, rules::mainSlots) - 1;
    const double way = fromMiddle[place] * std::min(1.0, GameScreen::SCENE_WIDTH / GameScreen::DEFALUT_W);  // narrow screens hold all of them
    return {GameScreen::SCENE_WIDTH / 2 + (camp == 0 ? -way : way), rows[place % 3]};
}

stage::Vec2 ScenePointConfig::getAllPoint(int camp) { return (getPoint(2, camp) + getPoint(5, camp)) * 0.5; }

/// From 1 at the back to 3. A fighter who is pushed or lifted stays in front of those behind him.
int ScenePointConfig::rowAt(double y)
{
    int row = 1;
    while (row < 3 && y < (rows[row - 1] + rows[row]) / 2) ++row;
    return row;
}
