// One fight, from its loading screen until the player leaves it. Whatever calls back later is bound to it, and ends with it.
#pragma once
#include <map>
#include <set>

#include "modules/fight1/EffectPool.h"
#include "modules/fight1/FightFactory.h"
#include "modules/fight1/FightInstSynchController.h"
#include "modules/fight1/FightScene.h"
#include "modules/fight1/FightUnits.h"
#include "modules/fight1/ScenePointConfig.h"

class Battle {
public:
    using Done = std::function<void()>;

    explicit Battle(FightPtr fight) : fight_(std::move(fight)) {}

    void start();
    /// Nothing of it happens any more.
    void end();
    /// The fight has been played: its starter hears who won.
    void endCall(int winCamp);

    const protocol::FightVo& fight() const { return *fight_; }
    bool disconnected() const { return FightModel::getInstance().getDisconnect(); }
    FightScene& scene() { return *scene_; }
    const stage::Lifetime& lifetime() const { return life_; }
    void after(double seconds, std::function<void()> call) { stage::App::get().scheduler().once(seconds, std::move(call), life_); }

    /// Fighters run onto the field; `done` is told when they stand there.
    void addUnits(const std::vector<protocol::FightUnitVo>& units, const Done& done);
    void requestNextRound();

    /// A damage number, which also counts for the total of the attack.
    void hurt(Actor& target, std::int64_t damage, std::int64_t hp, ArtisticNumUtil::Kind kind);

    const SkillData* skillOf(const protocol::AttackInst& attack) const;
    /// A rage skill of a leader or of a hero of the highest rank: it has a cut-in, and the field for itself.
    static bool isGreat(const SkillData& skill, const HeroData& hero);
    bool playsAlone(const protocol::AttackInst& attack) const;

    EffectPool effects;
    FightUnits units;
    FightInstSynchController instructions{*this};
    bool greatSkill = false;  // one has begun: blows shake the ground
    bool skipped = false;

private:
    struct Entry {
        protocol::FightUnitVo unit;
        const HeroData* hero;
        const ActorConfig* config;
    };
    void build();
    void begin();
    std::vector<Entry> entriesOf(const std::vector<protocol::FightUnitVo>& units) const;
    void load(const std::vector<Entry>& entries, Done loaded);
    void showActors(const std::vector<Entry>& entries, const Done& done);
    void showScene();

    FightPtr fight_;
    std::shared_ptr<FightScene> scene_;
    std::set<std::string> loaded_;  // effects and figures
    stage::Lifetime life_;
};
