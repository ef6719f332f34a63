// One fight, from its loading screen until the player leaves it. Whatever calls back later is bound to it, and ends with it.
#pragma once
#include <map>
#include <set>

#include "modules/fight1/EffectPool.h"
#include "modules/fight1/FightFactory.h"
#include "modules/fight1/FightInstSynchController.h"
#include "modules/fight1/FightScene.h"
#include "modules/fight1/FightSceneUIController.h"
#include "modules/fight1/FightUnits.h"
#include "modules/fight1/FightWaves.h"
#include "modules/fight1/ScenePointConfig.h"
#include "modules/fight1/TotalDamageController.h"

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
    FightSceneUIController& controls() { return *controls_; }
    TotalDamageController& totalDamage() { return *totalDamage_; }
    const stage::Lifetime& lifetime() const { return life_; }
    void after(double seconds, std::function<void()> call) { stage::App::get().scheduler().once(seconds, std::move(call), life_); }

    /// The callback, made harmless once the battle is over.
    template <class Callback> auto guarded(Callback callback)
    {
        return [owner = stage::Owner(life_), callback = std::move(callback)](auto&&... args) {
            if (!owner.gone()) callback(std::forward<decltype(args)>(args)...);
        };
    }

    /// Fighters run onto the field; `done` is told when they stand there.
    void addUnits(const std::vector<protocol::FightUnitVo>& units, const Done& done);
    /// A damage number, which also counts for the total of the attack.
    void hurt(Actor& target, std::int64_t damage, std::int64_t hp, ArtisticNumUtil::Kind kind);

    Found<SkillData> skillOf(const protocol::AttackInst& attack) const;
    /// The player's own and heroes of the highest rank: their rage skills have a cut-in, light for a whole side, and the field for themselves.
    static bool isGreat(const HeroData& hero);
    static bool isGreat(const SkillData& skill, const HeroData& hero);
    bool playsAlone(const protocol::AttackInst& attack) const;

    bool autoFight() const { return autoFight_; }
    void setAutoFight(bool on);
    /// Of figures only: no wait and no way gets shorter.
    void setSpeed(int speed);
    int speed() const { return speed_; }

    /// Of what comes now only the outcome counts.
    void startPassFight(const FightInstSynchController::Instructions& rest);
    /// What a fighter wins or loses meanwhile; shown at the end.
    void countSkipped(int unitId, std::int64_t change) { skippedChanges_[unitId] += change; }
    void showSkipped();

    /// The others become lights that fly to the leader, who grows; `done` is told when he is ready.
    void gather(Actor& leader, const Done& done);
    void scatter(Actor& leader, const Done& done);

    EffectPool effects;
    FightUnits units;
    FightInstSynchController instructions{*this};
    FightWaves waves{*this};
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
    void holdPicture(const std::string& path);
    void showScene();
    void toggleNames();

    FightPtr fight_;
    std::shared_ptr<FightScene> scene_;
    std::shared_ptr<FightSceneUIController> controls_;
    std::shared_ptr<TotalDamageController> totalDamage_;
    std::set<std::string> loaded_;                          // effects and figures
    std::vector<stage::PictureRef> pictures_;               // that come up during attacks
    std::vector<std::shared_ptr<stage::Node>> skillNames_;  // never shown: they hold the letters
    std::map<int, std::int64_t> skippedChanges_;
    bool autoFight_ = FightModel::storedAutoFight(), namesShown_ = false;
    int speed_ = 1;
    stage::Lifetime life_;
};
