#pragma once
#include <functional>

#include "game/data/DataCache.h"

class Battle;

/// The cut-in of a great skill: its hero and its name fly in over the darkened field.
struct SkillActionView {
    static void setup(Battle& battle, const HeroData& who, const SkillData& skill, std::function<void()> done);
};
