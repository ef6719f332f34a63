// The light of one attack: beside the attacker and at everybody whom he strikes.
#pragma once
#include <functional>
#include <vector>

#include "modules/fight/config/ActorConfig.h"
#include "stage/puppets/figure.h"

class Battle;

class effExcutorController {
public:
    /// `complete` is told whenever all that was started has ended.
    effExcutorController(
        Battle& battle, stage::Vec2 attacker, stage::Vec2 strikePoint, std::vector<stage::Vec2> targets, std::function<void()> complete)
        : battle_(battle), attacker_(attacker), strikePoint_(strikePoint), targets_(std::move(targets)), complete_(std::move(complete))
    {
    }

    void excute(const FrameNewEffectEvent& event);
    bool playing() const { return playing_ > 0; }

private:
    double sizeOf(const FrameNewEffectEvent& event) const;
    void place(const FrameNewEffectEvent& event, stage::Vec2 target, bool heard);
    void ended();

    Battle& battle_;
    const stage::Vec2 attacker_, strikePoint_;
    const std::vector<stage::Vec2> targets_;
    const std::function<void()> complete_;
    int playing_ = 0;
};
