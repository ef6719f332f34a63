// The two activities of the week. Each has six sections, from the easiest to the hardest.
#pragma once
#include "protocol/game_model_const.h"
#include "protocol/services/interval.h"

struct Activity {
    static constexpr int difficulties = 6;

    int feature;  // that must be open
    const char *name, *ground, *days;
    int firstSection;
    int protocol::IntervalVo::*open;  // 0 while it is closed
    int protocol::IntervalVo::*timesLeft;

    bool has(int sectionDataId) const { return sectionDataId >= firstSection && sectionDataId < firstSection + difficulties; }
};

inline constexpr Activity activities[] = {
    {protocol::GameModelConst::ModuleOpenData_ID_FIGHT_SCG, "images/NewUi/Text/text_fshengchengang.png", "images/NewUi/BackGround/bg_huodong02.jpg",
        "每周二、四、六、日可挑战", 4012, &protocol::IntervalVo::outlineOpenStatus, &protocol::IntervalVo::outlineSurplusTimes},
    {protocol::GameModelConst::ModuleOpenData_ID_FIGHT_TMZ, "images/NewUi/Text/text_ftoumingzhuang.png", "images/NewUi/BackGround/bg_huodong01.jpg",
        "每周一、三、五、日可挑战", 4006, &protocol::IntervalVo::warlordsOpenStatus, &protocol::IntervalVo::warlordsSurplusTimes},
};
