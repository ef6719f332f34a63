// The figures of a battle. It holds their data itself, since closing any window drops what nobody holds; light and smoke are made while it
// loads, so that nothing is made during an attack.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "stage/puppets/figure.h"

class EffectPool {
public:
    /// By the name of data that is in memory; of an effect such as "effs_1000" it makes figures.
    void add(const std::string& name);
    /// A figure of its own, by its name or, for others than fighters and effects, by its path.
    std::shared_ptr<stage::Figure> make(const std::string& name);
    /// For lights that are never in two places: the one figure of that name, taken from wherever it was. Its user takes it off, and
    /// disposes of nothing.
    std::shared_ptr<stage::Figure> only(const std::string& name);
    bool holds(int effectId) const { return effects_.contains(effectId); }

    /// Hidden and at rest; nothing for an effect that is not held.
    std::shared_ptr<stage::Figure> getEff(int effectId);
    /// Takes it out of the scene, as new for its next use.
    void recycleEff(const std::shared_ptr<stage::Figure>& figure);

    /// Plays it once on `parent`; then it comes back, and `ended` is told. Nothing, and nobody told, for an effect that is not held.
    std::shared_ptr<stage::Figure> playOnce(int effectId, stage::Node& parent, int z, std::function<void()> ended = {});

    static void play(stage::Figure& effect);
    void setSpeed(double speed) { speed_ = speed; }

    /// Those that still play go on.
    void clear();

private:
    struct Effect {
        std::shared_ptr<const stage::Puppet> puppet;
        std::vector<std::shared_ptr<stage::Figure>> idle;
    };
    std::map<std::string, std::shared_ptr<const stage::Puppet>> puppets_;
    std::map<int, Effect> effects_;
    std::map<std::string, std::shared_ptr<stage::Figure>> only_;
    double speed_ = 1;
};
