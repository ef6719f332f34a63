#include "battle_fixture.h"
#include "game/base/GameScreen.h"
#include "game/rules/Sounds.h"
#include "modules/fight1/BlackWordLayer.h"
#include "modules/fight1/ScenePointConfig.h"
#include "modules/fight1/excutors/UnitHitExcutor2.h"
#include "stage/draw/label.h"

namespace {

// Heroes: 郑屠 and 喽啰 run and strike, 林冲 has a great skill, 安道全 heals, 周瑞's kind strikes from his seat with light.
constexpr int butcher = 313, bandit = 602, linChong = 515, healer = 414, strategist = 522, singer = 528, slowArcher = 519, tiger = 9002;
constexpr int butcherBlow = 168, greatSkill = 214, healing = 156, farBlow = 124, singersRage = 230, tigerBlow = 171, slowBlow = 169;

class PlaybackTest : public BattleTest {
protected:
    struct Stay {
        double from = 0, to = 0;  // away from the seat
        bool overlaps(const Stay& other) const { return from < other.to && other.from < to; }
    };

    void enter(std::vector<InstPtr> then)
    {
        then.insert(then.begin(),
            inst(AddUnitInst{{unit(1, butcher), unit(2, butcher), unit(3, linChong), unit(4, healer), unit(5, strategist), unit(6, singer),
                unit(11, bandit), unit(12, bandit), unit(13, bandit), unit(14, slowArcher)}}));
        play(std::move(then));
        app.wait("LoadingScene");  // the field of the fight before may still be seen
        app.wait("FightScene");
        app.step(0.5);
    }

    template <class Kind> static Kind* childOf(const stage::Node& node)
    {
        for (const auto& child : node.children()) {
            if (auto* found = dynamic_cast<Kind*>(child.get())) return found;
            if (auto* found = childOf<Kind>(*child)) return found;
        }
        return nullptr;
    }
};

}  // namespace

TEST_F(PlaybackTest, AttacksOnOthersPlaySideBySideAndEverythingElseWaits)
{
    AttackInst encouraging = attack(2, butcherBlow, {hit(12, 10, 990)});
    encouraging.hitEffects = {inst(RageUpdateInst{1, 50, 50, 1, false})};
    const struct {
        const char* name;
        AttackInst first, second;
        bool together;
    } cases[] = {
        {"two pairs", attack(1, butcherBlow, {hit(11, 10, 990)}), attack(2, butcherBlow, {hit(12, 10, 990)}), true},
        {"one target", attack(1, butcherBlow, {hit(11, 10, 990)}), attack(2, butcherBlow, {hit(11, 10, 980)}), false},
        {"rage for the first attacker", attack(1, butcherBlow, {hit(11, 10, 990)}), encouraging, false},
        {"a great skill", attack(1, butcherBlow, {hit(11, 10, 990)}), attack(3, greatSkill, {hit(12, 10, 990)}), false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        enter({inst(each.first), inst(each.second), inst(HpUpdateInst{13, 5, 995, 0})});
        std::map<int, Stay> stays;
        double now = 0, later = 0;
        app.until(
            [&] {
                now += 1.0 / 30;
                for (const int id : {each.first.unitId, each.second.unitId})
                    if (actor(id).position().x != actor(id).seat().x) {
                        if (stays[id].from == 0) stays[id].from = now;
                        stays[id].to = now;
                    }
                later = actor(13).vo().hp == 995 ? now : 0;
                return later > 0;
            },
            20);
        const Stay first = stays[each.first.unitId], second = stays[each.second.unitId];
        ASSERT_TRUE(first.from > 0 && second.from > 0 && later > 0);
        EXPECT_EQ(first.overlaps(second), each.together);
        EXPECT_GT(later, std::max(first.to, second.to) + 0.5) << "what is no attack waits for both";
    }
}

TEST_F(PlaybackTest, AnAttackEndsWithItsBlowsAndItsLight)
{
    const struct {
        const char* name;
        AttackInst attack;
        double seconds;  // until the next instruction
    } cases[] = {
        {"blows", attack(1, butcherBlow, {hit(11, 10, 990)}), 2.1},
        {"a miss", attack(1, butcherBlow, {hit(11, 0, 1000)}), 2.1},
        {"light", attack(5, farBlow, {hit(11, 10, 990)}), 1.7},
        {"a heal", {4, healing, false, 0, {{2, 1, 50, 1000, false, false, 0, 0}}, {}}, 2.2},
        {"a great heal", {6, singersRage, false, 0, {{2, 1, 50, 1000, false, false, 0, 0}}, {}}, 3},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        enter({inst(HpUpdateInst{13, 5, 995, 0}), inst(each.attack), inst(HpUpdateInst{13, 5, 990, 0})});
        ASSERT_TRUE(app.until([] { return actor(13).vo().hp == 995; }));
        double seconds = 0;
        ASSERT_TRUE(app.until([&] { return seconds += 1.0 / 30, actor(13).vo().hp == 990; }));
        EXPECT_NEAR(seconds, each.seconds, 0.1);
    }
}

TEST_F(PlaybackTest, ABlowLandsWhenItsSoundIsToldThatItDoes)
{
    constexpr double frame = 1.0 / 30;
    for (const int speed : {1, 2})
        for (const AttackInst& each :
            {attack(1, butcherBlow, {hit(11, 10, 990)}), attack(5, farBlow, {hit(11, 10, 990)}), attack(14, slowBlow, {hit(1, 10, 990)})}) {
            SCOPED_TRACE(testing::Message() << "unit " << each.unitId << ", speed " << speed);
            enter({inst(each)});
            battle().setSpeed(speed);
            app.log.clear();
            ASSERT_TRUE(app.until([this] { return app.log.find("playSound name = 171") != std::string::npos; }));
            double seconds = 0;
            ASSERT_TRUE(app.until([&] { return seconds += frame, actor(each.unitHits[0].unitId).vo().hp < 1000; }));
            const ActorConfig& fighter = actor(each.unitId).config();
            const double told = *fighter.untilBlow(*fighter.groupFor(0), 0, speed);
            EXPECT_NEAR(seconds - frame, std::min(told, rules::blowAt), 1.5 * frame) << "a slow swing is heard late";
        }
}

TEST_F(PlaybackTest, AGreatSkillLightsUpTheWholeSideOnce)
{
    constexpr int butchersRage = 268, firstOverSide = 1400;
    const struct {
        const char* name;
        AttackInst attack;
        int lights, camp;
    } cases[] = {
        {"a great skill", attack(3, greatSkill, {hit(11, 10, 990), hit(12, 10, 990)}), 1, 1},
        {"a great heal", {6, singersRage, false, 0, {{2, 1, 50, 1000, false, false, 0, 0}}, {}}, 1, 0},
        {"rage of a common fighter", attack(1, butchersRage, {hit(11, 10, 990)}), 0, 1},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        enter({inst(each.attack), inst(HpUpdateInst{13, 5, 990, 0})});
        std::set<const stage::Node*> lights;
        ASSERT_TRUE(app.until(
            [&] {
                const std::size_t before = lights.size();
                for (const auto& node : battle().scene().actorLayer().children())
                    if (node->tag() >= firstOverSide) {
                        lights.insert(node.get());
                        EXPECT_EQ(node->position(), ScenePointConfig::getAllPoint(each.camp));
                    }
                if (lights.size() > before) app.step(0.4), app.show(each.name);
                return actor(13).vo().hp == 990;
            },
            20));
        EXPECT_EQ(int(lights.size()), each.lights);
    }
}

TEST_F(PlaybackTest, NumbersAddUpToTheDamage)
{
    const struct {
        std::vector<int> shares;
        int strikes;
        std::int64_t damage, hp;
        std::vector<std::pair<std::string, std::int64_t>> shown;  // the number, and the life after it
    } cases[] = {
        {{30, 70}, 1, 100, 400, {{"-30", 470}, {"-70", 400}}},
        {{30, 70}, 1, 3, 10, {{"-1", 12}, {"-2", 10}}},
        {{30, 30, 40}, 1, 2, 10, {{"-1", 11}, {"-1", 10}}},
        {{50, 50, 50, 50}, 2, 100, 0, {{"-50", 0}, {"-50", 0}, {"-50", 0}}},
        {{40, 60}, 2, 100, 300, {{"-40", 360}, {"-60", 300}}},
        {{100}, 1, 0, 500, {}},
    };
    enter({});
    stage::Node& numbers = battle().scene().numberLayer();
    for (const auto& each : cases) {
        SCOPED_TRACE(testing::PrintToString(each.shares) + " of " + std::to_string(each.damage));
        const UnitHitInst record = hit(11, each.damage, each.hp);
        UnitHitExcutor2 target(battle(), actor(11), record, each.strikes);
        std::vector<std::pair<std::string, std::int64_t>> shown;
        for (const int share : each.shares) {
            numbers.removeAllChildren();
            target.excute({1, share});
            for (const auto& child : numbers.children())
                if (const auto* number = childOf<stage::Digits>(*child)) shown.emplace_back(number->text(), actor(11).vo().hp);
        }
        EXPECT_EQ(shown, each.shown);
    }
}

/// In the light of a great skill they stay near their places; the battle shakes for longer than that.
TEST_F(PlaybackTest, OnlyAGreatSkillHoldsThoseItThrows)
{
    const InstPtr blow = inst(attack(1, butcherBlow, {hit(11, 10, 990)})), skill = inst(attack(3, greatSkill, {hit(11, 10, 990)}));
    enter({blow, inst(HpUpdateInst{13, 5, 995, 0}), skill, inst(HpUpdateInst{13, 5, 990, 0}), blow, inst(HpUpdateInst{13, 5, 985, 0})});
    std::vector<double> ways;
    for (const int over : {995, 990, 985}) {
        double& way = ways.emplace_back();
        ASSERT_TRUE(app.until(
            [&] {
                way = std::max(way, actor(11).position().x - actor(11).seat().x);
                return actor(13).vo().hp == over;
            },
            20));
    }
    EXPECT_LT(ways[1], ways[0]);
    EXPECT_EQ(ways[2], ways[0]);
}

TEST_F(PlaybackTest, WhoIsToldTwiceHasWhatWasToldLast)
{
    enter({inst(attack(1, butcherBlow, {hit(11, 10, 990), hit(11, 30, 970)})), inst(HpUpdateInst{13, 5, 995, 0})});
    ASSERT_TRUE(app.until([] { return actor(13).vo().hp == 995; }));
    EXPECT_EQ(actor(11).vo().hp, 970);
}

TEST_F(PlaybackTest, WhoHasChangedStaysSoInWhateverHeDoes)
{
    play({inst(AddUnitInst{{unit(1, butcher), unit(11, tiger)}})});
    app.wait("FightScene");
    app.step(2);
    const auto* figure = childOf<stage::Figure>(actor(11));
    const auto trunk = [figure] { return (figure->bonePosition("head") - figure->bonePosition("body")).length(); };
    const double before = trunk();
    battle().instructions.excute({inst(TransformInst{11}), inst(HpUpdateInst{1, 5, 995, 0})});
    ASSERT_TRUE(app.until([] { return actor(1).vo().hp == 995; }));
    for (const AttackInst& each : {attack(11, tigerBlow, {hit(1, 10, 985)}), attack(1, butcherBlow, {hit(11, 10, 990)})}) {
        battle().instructions.excute({inst(each), inst(HpUpdateInst{1, 5, each.unitId, 0})});
        double smallest = trunk();
        ASSERT_TRUE(app.until([&] { return smallest = std::min(smallest, trunk()), actor(1).vo().hp == each.unitId; }));
        EXPECT_GT(smallest, 1.2 * before) << "unit " << each.unitId << " strikes";
    }
}

TEST_F(PlaybackTest, WhoeverFallsInASkippedPartLiesThereAtTheEnd)
{
    enter({});
    battle().startPassFight({inst(attack(1, butcherBlow, {hit(11, 1000, 0)})), inst(HpUpdateInst{12, 1000, 0, 2}),
        inst(CounterStrikeInst{13, 1000, 0}), inst(EndFightInst{0})});
    for (const int id : {11, 12, 13}) EXPECT_TRUE(app.until([id] { return actor(id).die(); }, 2)) << id;
}

TEST_F(PlaybackTest, ALifeBarIsSeenFromTheBlowUntilHeStandsAgain)
{
    enter({});
    const auto* bar = childOf<ActorHpView>(actor(11));
    const auto standing = [] { return !away(11); };
    app.step(1);
    EXPECT_TRUE(standing() && !bar->visible());
    battle().instructions.excute({inst(attack(1, butcherBlow, {hit(11, 10, 990)}))});
    ASSERT_TRUE(app.until([&] { return !standing(); }));
    EXPECT_TRUE(bar->visible());
    ASSERT_TRUE(app.until(standing));
    EXPECT_FALSE(bar->visible());
}

TEST_F(PlaybackTest, OnlyTheNewestNumberOfAFighterIsSeenInFull)
{
    enter({});
    std::vector<int> seen;
    const UnitHitInst record = hit(11, 90, 910);
    UnitHitExcutor2 target(battle(), actor(11), record, 1);
    for (const int share : {30, 30, 40}) target.excute({1, share});
    for (const auto& child : battle().scene().numberLayer().children())
        if (const auto* number = childOf<stage::Digits>(*child)) seen.push_back(number->opacity());
    EXPECT_THAT(seen, testing::ElementsAre(76, 76, 255));
}

TEST_F(PlaybackTest, CaptionsStandWhereTheyAreTold)
{
    const double middle = GameScreen::SCENE_HEIGHT / 2, quarter = GameScreen::SCENE_HEIGHT / 4;
    enter({});
    stage::Node& scene = battle().scene();
    BlackWordLayer::show(scene, {{1, "风雪山神庙", 1, 1}, {2, "林冲提枪走进雪里。", 0, 1}, {3, "天明。", 3, 1}}, [] {});
    const auto caption = [&] { return childOf<stage::Label>(*childOf<BlackWordLayer>(scene))->boxInScene(); };
    app.step(2.5);
    EXPECT_NEAR(caption().centre().y, middle + quarter, 0.5);
    app.step(3);
    EXPECT_NEAR(caption().y, middle, 0.5);
    app.step(3);
    EXPECT_NEAR(caption().centre().y, middle - quarter, 0.5);
}

TEST_F(PlaybackTest, WhateverIsWrongInAFightItEnds)
{
    const InstPtr enemies = inst(AddUnitInst{{unit(1, butcher), unit(11, bandit)}});
    const struct {
        const char* name;
        std::vector<InstPtr> instructions;
    } cases[] = {
        {"unknown fighter", {enemies, inst(attack(5, butcherBlow, {hit(11, 10, 990)}))}},
        {"unknown target", {enemies, inst(attack(1, butcherBlow, {hit(16, 10, 990)}))}},
        {"unknown skill", {enemies, inst(attack(1, 99999, {hit(11, 10, 990)}))}},
        {"a skill that he cannot play", {enemies, inst(attack(1, 13, {hit(11, 10, 990)}))}},
        {"nobody is struck", {enemies, inst(attack(1, butcherBlow, {}))}},
        {"an empty instruction", {enemies, nullptr}},
        {"nobody can enter", {enemies, inst(AddUnitInst{{unit(12, 1)}})}},
        {"nobody at all", {inst(AddUnitInst{})}},
        {"a ground that does not exist", {enemies, inst(ChangeSceneResInst{77, {}})}},
        {"a change without its movement", {enemies, inst(TransformInst{11})}},
        {"a change right after a counter-strike",
            {inst(AddUnitInst{{unit(11, tiger)}}), inst(CounterStrikeInst{11, 10, 490}), inst(TransformInst{11})}},
        {"captions without words", {enemies, inst(BlackSceneInst{})}},
        {"nobody leaves", {enemies, inst(EscapeFromSceneInst{1, "15|x"})}},
        {"states of nobody", {enemies, inst(HpUpdateInst{7, 5, 5, 1}), inst(BuffUpdateInst{7, 31, false}), inst(DropHeroInst{7})}},
    };
    for (auto each : cases) {
        SCOPED_TRACE(each.name);
        won.reset();
        each.instructions.push_back(inst(EndFightInst{1}));
        play(each.instructions);
        ASSERT_TRUE(app.until([&] { return won.has_value(); }, 30));
        EXPECT_EQ(won, 1);
        ASSERT_TRUE(backInTheCity());
    }
}
