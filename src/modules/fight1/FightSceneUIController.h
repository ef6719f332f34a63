// The controls of a battle: the leader's rage and his four skills, automatic play, skipping, rounds and won cards.
#pragma once
#include <functional>
#include <vector>

#include "game/data/DataCache.h"
#include "scenes/View.h"
#include "stage/puppets/figure.h"

namespace protocol {
struct GuideSkillInst;
}
class Actor;
class Battle;

class FightSceneUIController : public View {
public:
    explicit FightSceneUIController(Battle& battle);

    /// The skills come up from below.
    void runIn();
    /// Fights that need no player hide what he could use; a skippable one shows its button all the same.
    void isOnPlayScript();
    void showPass();
    void hideCar();
    /// The skills are neither seen nor touched while a cut-in shows who strikes.
    void stepAside(bool aside);

    /// The leader's rage has changed.
    void rageUpdate();
    /// His skill has been played, or he has fallen.
    void stopSkillSelect();

    void updateRound(int round);
    void updateCard();
    stage::Vec2 cardPoint() { return find("Panel_kapai").boxInScene().centre(); }

    /// Lets the player press one button, which uses no skill.
    void guideSkill(const protocol::GuideSkillInst& inst, std::function<void()> done);

private:
    struct Skill {
        stage::Button* button;
        std::string picture;
        stage::PictureRef bright;  // held for the moment when he can use it
        Found<SkillData> data;     // the leader has not learned it
        bool usable(int rage) const;
    };
    void findSkills();
    void fillBar(const Actor& leader);
    void showUsable(int rage);
    void use(std::size_t skill);
    void select(std::size_t skill);
    void takeOff(std::shared_ptr<stage::Node>& node);
    void showAuto();
    void toggleAuto();
    void pass();
    void guided();
    void endGuide();
    void onDispose() override;

    Battle& battle_;
    std::vector<Skill> skills_;
    std::unique_ptr<OneRequest> skill_ = std::make_unique<OneRequest>();
    bool selected_ = false;
    std::shared_ptr<stage::Node> pointer_, waiting_, flames_;  // on the chosen skill, over the leader, on a full bar
    int cards_ = 0;
    std::function<void()> guided_;
};
