// The light and smoke of a battle: figures that are made while it loads, so that nothing is made during an attack.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "stage/puppets/figure.h"

class EffectPool {
public:
    /// "effs_1000": makes figures of the effect, whose data is in memory.
    void add(const std::string& name);
    bool holds(int effectId) const { return effects_.contains(effectId); }

    /// Hidden and at rest; nothing for an effect that is not held.
    std::shared_ptr<stage::Figure> getEff(int effectId);
    /// Takes it out of the scene, as new for its next use.
    void recycleEff(const std::shared_ptr<stage::Figure>& figure);

    /// Plays it once on `parent`; then it comes back, and `ended` is told. Nothing, and nobody told, for an effect that is not held.
    std::shared_ptr<stage::Figure> playOnce(int effectId, stage::Node& parent, int z, std::function<void()> ended = {});

    static void play(stage::Figure& effect);
    void setSpeed(double speed) { speed_ = speed; }

private:
    struct Effect {
        std::shared_ptr<const stage::Puppet> puppet;
        std::vector<std::shared_ptr<stage::Figure>> idle;
    };
    std::map<int, Effect> effects_;
    double speed_ = 1;
};
