#include "battle_fixture.h"
#include "stage/devices.h"
#include "stage/files/preferences.h"
#include "stage/widgets/button.h"
#include "stage/widgets/progress_bar.h"

namespace {

constexpr int leader = 101, butcher = 313, bandit = 602;
constexpr int gatheringSkill = 12, otherSkill = 13, gatheringHeal = 15;  // all with rage

class LeaderTest : public BattleTest {
protected:
    static InstPtr rage(int id) { return inst(RageUpdateInst{id, 100, 100, 1, false}); }

    /// Whether a tap on the first skill asks the server for it.
    bool skillIsAskedFor()
    {
        bool asked = false;
        app.heard = [&](const std::string& action) { asked = asked || action == "fight.useSkill"; };
        const stage::Vec2 button = app.wait("btn_skill01").boxInScene().centre();
        app.app().touches().begin(*app.app().scene(), 1, button);
        app.app().touches().end(1, button);
        app.step(0.5);
        app.heard = {};
        return asked;
    }
};

}  // namespace

TEST_F(LeaderTest, OnlyThoseWhoHaveGatheredComeBack)
{
    play({inst(AddUnitInst{{unit(1, leader), unit(2, butcher), unit(11, bandit)}})});
    app.wait("FightScene");
    app.step(2);
    const auto strike = [&](int skill) {
        battle().instructions.excute({inst(attack(1, skill, {hit(11, 10, 990)})), inst(HpUpdateInst{11, 5, 500, 2})});
        bool stirred = false;
        EXPECT_TRUE(app.until([&] { return stirred = stirred || away(2), actor(11).vo().hp == 500; }, 20));
        actor(11).setHp(990);
        app.step(1);
        return stirred;
    };
    for (const int skill : {gatheringSkill, gatheringHeal}) {
        EXPECT_TRUE(strike(skill));
        EXPECT_TRUE(actor(2).visible() && !away(2));
        EXPECT_EQ(actor(2).z(), ScenePointConfig::zOfFighter(actor(2).seat().y));
    }
    actor(2).takeSeat(5);
    actor(2).resetStandBy();
    EXPECT_FALSE(strike(otherSkill));
}

TEST_F(LeaderTest, ASideThatIsThrownStaysInOrderAndInItsLight)
{
    constexpr int throwingSkill = 14;
    play({inst(AddUnitInst{{unit(1, leader), unit(11, bandit), unit(12, bandit)}}),
        inst(attack(1, throwingSkill, {hit(11, 10, 990), hit(12, 10, 990)}))});
    app.wait("FightScene");
    double highest = 0, narrowest = 1000;
    app.until(
        [&] {
            if (!battle().greatSkill) return won.has_value();
            highest = std::max(highest, actor(11).position().y - actor(11).seat().y);
            narrowest = std::min(narrowest, std::abs(actor(12).position().x - actor(11).position().x));
            return won.has_value();
        },
        12);
    EXPECT_GT(highest, 50);
    EXPECT_LT(highest, 100);
    EXPECT_NEAR(narrowest, std::abs(actor(12).seat().x - actor(11).seat().x), 1);
}

TEST_F(LeaderTest, ARivalsLeaderIsNotThePlayersOwn)
{
    const FightUnitVo rival{1, 1, 1, leader, 1000, 1000, 100, 100, "", false}, own{2, 0, 1, leader, 1000, 1000, 0, 100, "", false};
    play({inst(AddUnitInst{{rival, own}})}, Const::FightVo_MODE_NORMAL);
    app.wait("FightScene");
    app.step(2);
    const auto bar = [this] { return dynamic_cast<stage::ProgressBar&>(app.wait("pb_nuqi")).percent(); };
    const double empty = bar();
    EXPECT_FALSE(skillIsAskedFor());
    battle().instructions.excute({rage(rival.id)});
    app.step(0.5);
    EXPECT_EQ(bar(), empty);
    battle().instructions.excute({rage(own.id)});
    app.step(0.5);
    EXPECT_GT(bar(), empty);
    EXPECT_TRUE(skillIsAskedFor());
    actor(own.id).goToDie();
    EXPECT_FALSE(skillIsAskedFor()) << "the fallen have no skills";
}

TEST_F(LeaderTest, AutomaticPlayGoesOnAsItWasLeftAndShowsWhatIsSpent)
{
    app.app().devices().preferences->setFlag("isAutoFight", true);
    play({inst(AddUnitInst{{unit(1, leader), unit(11, bandit)}})}, Const::FightVo_MODE_NORMAL);
    app.wait("FightScene");
    app.step(2);
    EXPECT_EQ(app.textOf("txt_tuoguan01"), "取消托管 ");
    app.tap("txt_tuoguan01");
    battle().instructions.excute({rage(1)});
    app.step(0.5);
    const auto ready = [this] { return dynamic_cast<stage::Button&>(app.wait("btn_skill01")).enabled(); };
    EXPECT_TRUE(ready());
    app.tap("txt_tuoguan01");
    AttackInst spending = attack(1, otherSkill, {hit(11, 10, 990)});
    spending.hitEffects = {inst(RageUpdateInst{1, 100, 0, 2, false})};
    battle().instructions.excute({inst(spending), inst(HpUpdateInst{11, 5, 500, 2})});
    ASSERT_TRUE(app.until([] { return actor(11).vo().hp == 500; }, 20));
    EXPECT_FALSE(ready());
}

TEST_F(LeaderTest, TheLockOfAGuidedSkillEndsWithItsBattle)
{
    play({inst(AddUnitInst{{unit(1, leader), unit(11, bandit)}}), inst(GuideSkillInst{1, "用这一招！", 1, ""})});
    ASSERT_TRUE(app.until([this] { return app.look("Panel_nuqi") != nullptr; }, 20));
    app.step(2);
    FightFactory::getEndFightInstExcutor2().exitCallback();
    ASSERT_TRUE(backInTheCity());

    play({inst(AddUnitInst{{unit(1, leader), unit(11, bandit)}}), rage(1)}, Const::FightVo_MODE_NORMAL);
    app.wait("FightScene");
    app.step(3);
    EXPECT_TRUE(skillIsAskedFor());
}
