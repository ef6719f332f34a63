#include <mutex>

#include "battle_fixture.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroLooks.h"
#include "modules/fight/config/ConfigManager.h"
#include "modules/fight1/Battle.h"
#include "modules/fight1/FightAssetsFilter.h"
#include "stage/devices.h"
#include "stage/files/disk.h"
#include "stage/puppets/figures.h"

namespace {

std::mutex guard;
std::vector<std::string> filesRead;

void note(const std::string& place)
{
    const std::lock_guard lock(guard);
    filesRead.push_back(place);
}

/// Of all figures that a battle can need.
long figuresMade(const std::set<int>& heroes)
{
    std::set<std::string> names = FightAssetsFilter::getDefaultAssets();
    for (const std::string& path : FightAssetsFilter::getFigures()) names.insert(path);
    for (const int id : heroes) {
        const HeroData& hero = *DataCache::getHeroData(id);
        const ActorConfig& fighter = *ConfigManager::getActorConfig(std::stoi(hero.looks().resAvatar));
        names.insert(fighter.figureOf(id, 1));
        names.merge(FightAssetsFilter::getActorAssets(fighter, Battle::isGreat(hero)));
    }
    long made = 0;
    for (const std::string& name : names) made += stage::App::get().figures().get(name).use_count();
    return made;
}

}  // namespace

TEST_F(BattleTest, NoFileIsReadAndNoFigureMadeDuringAnAttack)
{
    constexpr int leader = 101, linChong = 515, healer = 414, strategist = 522, butcher = 313, bandit = 602;
    ::setenv("SDL_AUDIODRIVER", "dummy", 1);
    app.app().devices().sound = std::make_unique<stage::Sound>(app.app().files(), true);
    play({inst(AddUnitInst{{unit(1, leader), unit(2, linChong), unit(3, healer), unit(4, strategist), unit(5, butcher), unit(11, bandit, 5000),
             unit(12, bandit, 5000), unit(13, bandit, 5000)}})},
        Const::FightVo_MODE_NORMAL);
    app.wait("FightScene");
    app.step(3);

    const auto struck = [](bool crit, bool block, std::int64_t damage) {
        return std::vector<UnitHitInst>{{11, 2, damage, 4000, crit, block, 0, 0}, {12, 2, damage, 4000, crit, block, 0, 0}};
    };
    AttackInst telling = attack(5, 168, struck(false, true, 50)), last = attack(5, 268, {hit(13, 5000, 0)});
    telling.hitEffects = {inst(RageUpdateInst{1, 100, 100, 1, true}), inst(BuffUpdateInst{11, 31, false}), inst(BuffUpdateInst{12, 33, false}),
        inst(CounterStrikeInst{5, 40, 960}), inst(RageUpdateInst{11, 50, 50, 2, true})};
    last.hitEffects = {inst(DropHeroInst{13})};
    const std::set<int> heroes{leader, linChong, healer, strategist, butcher, bandit};
    const long before = figuresMade(heroes);
    stage::watchReads(note);
    battle().instructions.excute({inst(telling), inst(attack(4, 124, struck(true, false, 60))), inst(attack(4, 224, struck(false, false, 0))),
        inst(AttackInst{3, 156, true, 0, {{1, 1, 200, 1000, false, false, 0, 0}}, {}}), inst(attack(2, 214, struck(true, false, 70))),
        inst(attack(1, 12, struck(false, false, 80))), inst(last), inst(HpUpdateInst{11, 5, 77, 2})});
    long most = 0;
    EXPECT_TRUE(app.until([&] { return most = std::max(most, figuresMade(heroes)), actor(11).vo().hp == 77; }, 60));
    app.step(2);
    stage::watchReads(nullptr);
    EXPECT_THAT(filesRead, testing::IsEmpty());
    EXPECT_EQ(most, before);
}
