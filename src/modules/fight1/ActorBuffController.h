// The lasting light about one fighter: states, full rage, and the soul that leaves.
#pragma once
#include <functional>
#include <map>
#include <memory>

#include "modules/fight1/EffectPool.h"

class ActorBuffController {
public:
    static constexpr int rageFull = 1116, soul = 1112;

    /// `mirrored`: the fighter looks to the left.
    ActorBuffController(EffectPool& pool, stage::Node& top, stage::Node& bottom, bool mirrored)
        : pool_(pool), top_(top), bottom_(bottom), mirrored_(mirrored)
    {
    }

    /// Stays until it is removed; one that is there begins again.
    void addBuff(int effectId);
    void removeBuff(int effectId);
    void releaseEff();
    void showBuff(bool shown);
    /// Plays once behind the fighter. Told nobody if it is taken away before its end.
    void addBuffAutoRelease(int effectId, std::function<void()> ended);

private:
    EffectPool& pool_;
    stage::Node &top_, &bottom_;
    bool mirrored_;
    std::map<int, std::shared_ptr<stage::Figure>> effs_;
};
