#include <array>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <numeric>
#include <set>

#include "band/score.h"
#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/TableText.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/HeroLooks.h"
#include "game/rules/Sounds.h"
#include "modules/fight/config/ConfigManager.h"
#include "protocol/game_model_const.h"
#include "stage/files/disk.h"
#include "stage/puppets/puppet.h"

namespace {

std::string content(const std::string& file) { return stage::readFile(SOURCE_DIR "/res/" + file).value_or(""); }

/// All that fights count on without looking.
class Fighters : public testing::Test {
protected:
    Fighters()
    {
        DataCache::clear();
        DataCache::setSource([](const std::string& name) { return stage::readFile(SOURCE_DIR "/res/tables/" + name + ".tsv"); });
        std::vector<TableFault> faults;
        for (const EffectConfig& effect : readTable<EffectConfig>(content("fight/effects.tsv"), faults)) {
            effects.insert(effect.id);
            if (!effect.sound.empty()) blows.insert(effect.sound);
        }
        EXPECT_TRUE(faults.empty());
    }

    stage::Puppet figure(const std::string& folder, const std::string& name)
    {
        const auto text = stage::readFile(ASSETS_DIR "/res/" + folder + "/" + name + "/" + name + ".puppet");
        EXPECT_TRUE(text) << "no figure " << name;
        return text ? stage::readPuppet(stage::Json::parse(*text)) : stage::Puppet{};
    }

    void needEffect(int id)
    {
        EXPECT_TRUE(effects.contains(id)) << "no row for effect " << id;
        figure("effs", "effs_" + std::to_string(id));
    }

    const std::map<int, ActorConfig> fighters = readFighters(content("fight/fighters.txt"));
    std::set<int> effects;
    std::set<std::string> blows;  // sounds that have to be heard on a frame
};

std::set<int> framesOf(const ActionConfig& action)
{
    std::set<int> frames;
    for (const FrameHitEvent& hit : action.hits) frames.insert(hit.frame * action.frameInterval);
    for (const FrameNewEffectEvent& effect : action.effects) frames.insert(effect.frame * action.frameInterval);
    return frames;
}

int sharesOf(const ActionConfig& action)
{
    return std::accumulate(action.hits.begin(), action.hits.end(), 0, [](int sum, const FrameHitEvent& hit) { return sum + hit.outPutPersent; });
}

}  // namespace

TEST_F(Fighters, BlowsAndEffectsSitOnTheFramesThatTheirFiguresReport)
{
    for (const auto& [avatar, fighter] : fighters) {
        std::set<std::string> figures{fighter.figureName()};
        for (const auto& [hero, looks] : fighter.looks)
            for (int seat = 1; seat <= 6; ++seat) figures.insert(fighter.figureOf(hero, seat));
        for (const std::string& name : figures) {
            const stage::Puppet puppet = figure("actor", name);
            for (const ActionConfig& action : fighter.actions) {
                SCOPED_TRACE(testing::Message() << name << " as fighter " << avatar << ", action " << action.actionId);
                const stage::Puppet::Movement* movement = puppet.movement(fighter.movement(action.actionId));
                ASSERT_TRUE(movement);
                std::set<int> reported;
                for (const stage::Puppet::Event& event : movement->events) reported.insert(event.frame);
                for (const int frame : framesOf(action)) EXPECT_TRUE(reported.contains(frame)) << "frame " << frame;
                for (const FrameHitEvent& hit : action.hits) needEffect(hit.hitEffType);
                for (const FrameNewEffectEvent& effect : action.effects) needEffect(effect.effectId);
            }
        }
    }
}

TEST_F(Fighters, NeighboursOfOneRankLookDifferent)
{
    constexpr std::pair<int, int> neighbours[] = {{1, 2}, {2, 3}, {4, 5}, {5, 6}, {1, 4}, {2, 5}, {3, 6}};
    for (const auto& [avatar, fighter] : fighters)
        for (const auto& [hero, looks] : fighter.looks)
            for (const auto& [one, other] : neighbours)
                EXPECT_TRUE(looks.size() == 1 || fighter.figureOf(hero, one) != fighter.figureOf(hero, other))
                    << hero << " on " << one << ", " << other;
}

TEST_F(Fighters, WhoStrikesFromHisSeatHurtsNobodyBeforeHisLightIsThere)
{
    for (const auto& [avatar, fighter] : fighters)
        for (const ActionConfig& action : fighter.actions) {
            const auto light = std::ranges::find(action.effects, FrameNewEffectEvent::AtTargets, &FrameNewEffectEvent::showType);
            if (fighter.action(ActionIDConst::RUSH) || action.hits.empty() || light == action.effects.end()) continue;
            EXPECT_GE(action.hits.front().frame, light->frame) << "fighter " << avatar << ", action " << action.actionId;
        }
}

TEST_F(Fighters, EveryBlowAtATargetLeavesAStrokeInTheAir)
{
    for (const auto& [avatar, fighter] : fighters) {
        if (!fighter.action(ActionIDConst::RUSH) || avatar == 21 || avatar == 22) continue;
        const stage::Puppet puppet = figure("actor", fighter.figureName());
        for (const ActionConfig& action : fighter.actions)
            for (const FrameHitEvent& hit : action.hits) {
                if (action.actionId == ActionIDConst::ENERGY_ATTACK_4) continue;  // heals
                const stage::Puppet::Movement* movement = puppet.movement(fighter.movement(action.actionId));
                ASSERT_TRUE(movement);
                const bool seen = std::ranges::any_of(std::array{"crescent", "spindle"}, [&](const char* stroke) {
                    const int bone = puppet.bone(stroke);
                    return bone >= 0 && movement->place(std::size_t(bone), hit.frame * action.frameInterval).opacity == 255;
                });
                EXPECT_TRUE(seen) << "fighter " << avatar << ", action " << action.actionId << ", frame " << hit.frame;
            }
    }
}

TEST_F(Fighters, TheBlowsOfAnAttackDealAllOfItsDamage)
{
    for (const auto& [avatar, fighter] : fighters)
        for (const ActorActionGroup& group : fighter.groups) {
            SCOPED_TRACE(testing::Message() << "fighter " << avatar << ", group " << group.groupId);
            int sum = 0;
            for (const ActorAction& step : group.actions) {
                const ActionConfig* action = fighter.action(step.actionId);
                ASSERT_TRUE(action);
                sum += sharesOf(*action);
                EXPECT_TRUE(action->hits.empty() || sharesOf(*action) == 100) << "action " << step.actionId;
            }
            const bool half = avatar == 116 && group.groupId == 4;  // known, and meant so
            EXPECT_TRUE(sum == 0 || sum / group.attactionnums == (half ? 50 : 100)) << sum;
        }
}

TEST_F(Fighters, BlowsAreHeardWhenTheyLand)
{
    for (const SkillData& skill : DataCache::getDataList<SkillData>())
        if (skill.attackType != protocol::GameModelConst::SkillData_ATTACK_TYPE_HEAL) blows.insert(skill.resSound);
    for (const std::string& sound : blows) {
        const band::Score score = band::readScore(SOURCE_DIR "/res/sound/scores/" + sound + ".txt");
        ASSERT_TRUE(score.begins.contains("blow")) << sound;
        EXPECT_NEAR(score.begins.at("blow"), rules::blowAt, 0.001) << sound;
    }
}

TEST_F(Fighters, NoMusicAccompaniesMoreThanAQuarterOfTheFights)
{
    std::map<std::string, int> fights;
    int all = 0;
    for (const SectionData& section : DataCache::getDataList<SectionData>()) ++fights[section.resSound], ++all;
    for (const auto& [music, count] : fights) EXPECT_LE(count * 4, all) << music;
}

TEST_F(Fighters, EveryHeroCanPlayHisSkillsAndOnlyHealersHaveNoBlows)
{
    for (const ItemData& item : DataCache::getDataList<ItemData>()) {
        const auto hero = item.kind() == "HeroData" ? DataCache::getHeroData(item.id()) : nullptr;
        if (!hero) continue;
        SCOPED_TRACE(hero->name() + " " + std::to_string(hero->id()));
        const auto fighter = fighters.find(std::stoi(hero->looks().resAvatar));
        ASSERT_NE(fighter, fighters.end()) << hero->looks().resAvatar;
        for (const int id : hero->hero().skillDataIds) {
            const auto skill = DataCache::getSkillData(id);
            if (!skill) continue;
            const ActorActionGroup* group = fighter->second.groupFor(skill->actionType);
            ASSERT_TRUE(group) << skill->name;
            const bool strikes = std::any_of(group->actions.begin(), group->actions.end(),
                [&](const ActorAction& step) { return !fighter->second.action(step.actionId)->hits.empty(); });
            EXPECT_TRUE(strikes || skill->attackType == protocol::GameModelConst::SkillData_ATTACK_TYPE_HEAL) << skill->name;
        }
    }
}

TEST_F(Fighters, GroundsHaveTheirPicturesAndFigures)
{
    std::vector<TableFault> faults;
    const auto maps = readTable<FightMapConfig>(content("fight/maps.tsv"), faults);
    EXPECT_TRUE(faults.empty());
    EXPECT_EQ(maps.size(), 9u);
    for (const FightMapConfig& map : maps) {
        const std::string folder = ASSETS_DIR "/res/fightmap/" + std::to_string(map.id) + "/";
        for (const std::string& picture : map.map) EXPECT_TRUE(picture.empty() || stage::readFile(folder + picture)) << map.id << " " << picture;
        EXPECT_TRUE(map.lomo.empty() || stage::readFile(folder + map.lomo)) << map.id;
        for (const std::string& item : map.items)
            EXPECT_TRUE(item.empty() || stage::readFile(folder + "eff/" + item + ".puppet")) << map.id << " " << item;
    }
}
