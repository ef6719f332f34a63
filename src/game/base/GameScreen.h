// The screen's measures, worked out once at the start. Every window is made for 960 by 640 and scaled by UI_SCALE.
#pragma once
#include "stage/geometry.h"

struct GameScreen {
    static constexpr double DEFALUT_W = 960, DEFALUT_H = 640;

    static inline double SCENE_WIDTH = 0, SCENE_HEIGHT = 0;  // of the scene, in points
    static inline double offX = 0, offY = 0;                 // of the 960 by 640 area within it; may be negative
    static inline double UI_SCALE = 1;
    static inline double GAME_WIDTH = 0, GAME_HEIGHT = 0;  // of the scene, in a window's own points
    static inline double UI_W = DEFALUT_W, UI_H = DEFALUT_H;
    static inline double STEP_SCALE = 1;
    static inline double MAIN_WIDTH = 0, MAIN_HEIGHT = 0;

    static void init(stage::Size design);
    static stage::Vec2 centre() { return {SCENE_WIDTH / 2, SCENE_HEIGHT / 2}; }
};
