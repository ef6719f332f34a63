#include "battle_fixture.h"

namespace {

// 郑屠, 林冲, 安道全, 吴用 and 喽啰 with what they can do
constexpr int butcher = 313, linChong = 515, healer = 414, strategist = 522, bandit = 602;
constexpr int blow = 168, rageBlow = 268, greatSkill = 214, healing = 156, light = 124;

}  // namespace

/// With SHOTS set it leaves a picture of each.
TEST_F(BattleTest, EverythingThatAFightCanShow)
{
    const auto struck = [](int target, std::int64_t damage, std::int64_t hp, bool crit, bool block) {
        return UnitHitInst{target, 2, damage, hp, crit, block, 0, 0};
    };
    const AttackInst heal{4, healing, true, 0, {{1, 1, 200, 1000, false, false, 0, 0}, {2, 1, 150, 900, false, false, 0, 0}}, {}};
    AttackInst last = attack(1, blow, {hit(12, 900, 0)});
    last.hitEffects = {inst(DropHeroInst{12})};
    const struct {
        const char* name;
        InstPtr inst;
        double seconds;  // until there is something to see
    } moments[] = {
        {"blow", inst(attack(1, blow, {hit(11, 120, 880)})), 0.45},
        {"light", inst(attack(5, light, {hit(12, 100, 900)})), 0.7},
        {"skill", inst(attack(1, rageBlow, {hit(11, 120, 760)})), 1.9},
        {"crit", inst(attack(5, light, {struck(11, 60, 700, true, false), struck(12, 60, 840, true, false), struck(13, 60, 940, true, false)})), 0.7},
        {"dodge", inst(attack(1, blow, {hit(11, 0, 700)})), 0.45},
        {"block", inst(attack(1, blow, {struck(11, 20, 680, false, true)})), 0.45},
        {"counter-strike", inst(CounterStrikeInst{1, 40, 960}), 0.15},
        {"heal", inst(heal), 1.2},
        {"poison", inst(BuffUpdateInst{11, 31, false}), 0.5},
        {"stunned", inst(BuffUpdateInst{12, 33, false}), 0.5},
        {"burning", inst(BuffUpdateInst{13, 32, false}), 0.5},
        {"shielded", inst(BuffUpdateInst{1, 34, false}), 0.5},
        {"stronger", inst(BuffUpdateInst{2, 35, false}), 0.5},
        {"rage", inst(RageUpdateInst{3, 100, 100, 1, true}), 0.2},
        {"cut-in", inst(attack(3, greatSkill, {hit(11, 300, 380), hit(13, 300, 640)})), 0.5},
        {"great skill", nullptr, 1.8},
        {"fall and card", inst(last), 2.3},
        {"soul", nullptr, 0.8},
        {"vanishing", inst(EscapeFromSceneInst{0, "13"}), 0.4},
        {"running", inst(EscapeFromSceneInst{1, "11"}), 0.15},
        {"caption", inst(BlackSceneInst{{{1, "风雪山神庙", 1, 1}, {2, "林冲提枪走进雪里。", 0, 1}}}), 2.5},
    };
    play({inst(AddUnitInst{{unit(1, butcher), unit(2, butcher, 900), unit(3, linChong), unit(4, healer), unit(5, strategist), unit(11, bandit),
             unit(12, bandit), unit(13, bandit)}})},
        Const::FightVo_MODE_NORMAL);
    app.wait("FightScene");
    app.step(0.2);
    app.show("entry");
    app.step(2);
    for (const auto& moment : moments) {
        SCOPED_TRACE(moment.name);
        if (moment.inst) battle().instructions.excute({moment.inst});
        app.step(moment.seconds);
        app.show(moment.name);
        const bool goesOn = &moment + 1 != std::end(moments) && !(&moment + 1)->inst;
        if (!goesOn) app.step(4);
    }
    EXPECT_EQ(app.textOf("text_kapai"), "1 ");
    EXPECT_TRUE(actor(12).die());
    battle().instructions.excute({inst(EndFightInst{0})});
    ASSERT_TRUE(backInTheCity());
}
