// What the story does with a fight: it talks, blacks out, changes the ground, and sends fighters away.
#include <algorithm>

#include "game/data/TableText.h"
#include "manager/PlayerHeroManager.h"
#include "modules/fight1/Battle.h"
#include "modules/fight1/BlackWordLayer.h"
#include "modules/fight1/excutors/excutors.h"
#include "modules/talkScene/talkView.h"
#include "scenes/BusyScene.h"

namespace excutors {
namespace {

std::vector<Actor*> leavingActors(Battle& battle, const std::string& menber)
{
    if (menber.empty()) return battle.units.getAllActors();
    std::vector<Actor*> leaving;
    std::string_view rest = menber;
    while (!rest.empty()) {
        int unitId = 0;
        if (readCell(cutOff(rest, '|'), unitId))
            if (Actor* actor = battle.units.getActorById(unitId)) leaving.push_back(actor);
    }
    return leaving;
}

}  // namespace

void play(Battle& battle, const TalkInst& inst, const Done& done) { talkView::playWithScript(inst, battle.guarded(done)); }

void play(Battle& battle, const GuideSkillInst& inst, const Done& done) { battle.controls().guideSkill(inst, done); }

void play(Battle& battle, const BlackSceneInst& inst, const Done& done) { BlackWordLayer::show(battle.scene(), inst.words, done); }

/// The player's leader leaves with every change of ground.
void play(Battle& battle, const ChangeSceneResInst& inst, const Done& done)
{
    std::vector<int> leaving = inst.delUnits;
    leaving.push_back(PlayerHeroManager::getInstance().getMyHeroDataId());
    for (const int heroId : leaving)
        if (Actor* actor = battle.units.getActorByHeroId(heroId)) battle.units.delActor(*actor);

    const auto black =
        battle.scene().uiLayer().addChild(std::make_shared<stage::ColorLayer>(stage::Color{0, 0, 0}, 255, stage::App::get().designSize()));
    black->setOpacity(0);
    black->run(stage::sequence({stage::fadeIn(1.5), stage::call([&battle, &inst, black, done] {
                                    BusyScene::show();
                                    battle.scene().loadMap(inst.mapId, [black, done] {
                                        BusyScene::hide();
                                        black->dispose();
                                        done();
                                    });
                                })}));
}

void play(Battle& battle, const EscapeFromSceneInst& inst, const Done& done)
{
    const std::vector<Actor*> leaving = leavingActors(battle, inst.menber);
    if (leaving.empty()) return done();
    const auto left = [done, count = std::make_shared<std::size_t>(leaving.size())] {
        if (--*count == 0) done();
    };
    for (std::size_t i = 0; i < leaving.size(); ++i)
        battle.after(0.1 * double(i),
            [actor = leaving[i], type = inst.escapeType, left] { type == 0 ? actor->flyOut(left) : actor->runOut(type == 1, left); });
}

void play(Battle& battle, const TransformInst& inst, const Done& done)
{
    Actor* actor = battle.units.getActorById(inst.unitId);
    if (!actor || !actor->config().action(ActionIDConst::TRANSFORM)) return done();
    actor->setChanged();
    actor->playThrough(ActionIDConst::TRANSFORM, [&battle, actor, done] {
        actor->resetStandBy();
        battle.after(1, done);
    });
}

}  // namespace excutors
