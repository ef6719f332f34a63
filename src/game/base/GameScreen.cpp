/*
 * Turns the design size into shared static measures. The longer side becomes the width, so a
 * portrait size gives the same result as a landscape one. UI_SCALE is the smaller of two ratios
 * and must be set before the measures derived from it.
 */
#include "game/base/GameScreen.h"

#include <fmt/format.h>

#include "stage/log.h"

namespace {

/// Coarse steps, for pictures that must not be scaled by odd factors.
double stepOf(double scale)
{
    if (scale >= 2.125) return 2;
    if (scale >= 1.875) return 1.875;
    if (scale >= 1.625) return 1.625;
    if (scale >= 1.375) return 1.375;
    if (scale >= 1.125) return 1.125;
    if (scale >= 1) return 1;
    if (scale > 0.75) return 0.8;
    return scale > 0.5 ? 0.75 : scale;
}

}  // namespace

void GameScreen::init(stage::Size design)
{
    SCENE_WIDTH = std::max(design.width, design.height);
    SCENE_HEIGHT = std::min(design.width, design.height);
    offX = (SCENE_WIDTH - DEFALUT_W) / 2;
    offY = (SCENE_HEIGHT - DEFALUT_H) / 2;
    UI_SCALE = std::min(SCENE_WIDTH / DEFALUT_W, SCENE_HEIGHT / DEFALUT_H);
    GAME_WIDTH = SCENE_WIDTH / UI_SCALE;
    GAME_HEIGHT = SCENE_HEIGHT / UI_SCALE;
    UI_W = DEFALUT_W * UI_SCALE;
    UI_H = DEFALUT_H * UI_SCALE;
    // A 2048 by 1536 scene has UI_SCALE 2.133, which steps down to 2, so MAIN_WIDTH is 1024.
    STEP_SCALE = stepOf(UI_SCALE);
    MAIN_WIDTH = SCENE_WIDTH / STEP_SCALE;
    MAIN_HEIGHT = SCENE_HEIGHT / STEP_SCALE;
    stage::log(fmt::format("屏幕Screen尺寸 : {:g}, {:g} UI缩放比例：{:g} 分段缩放比例:{:g}", SCENE_WIDTH, SCENE_HEIGHT, UI_SCALE, STEP_SCALE));
}
