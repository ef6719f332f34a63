#include "modules/fight1/FightWaves.h"

#include <fmt/format.h>

#include "game/base/GameScreen.h"
#include "game/rules/Prices.h"
#include "manager/ErrorMessageManager.h"
#include "modules/fight1/ActorDragUiControler.h"
#include "modules/fight1/Battle.h"
#include "protocol/game_model_const.h"
#include "publicUi/CommonHintWindow.h"
#include "scenes/BusyScene.h"
#include "stage/draw/sprite.h"

using protocol::FightService;

void FightWaves::waitForAnswer()
{
    late_ = stage::App::get().scheduler().once(
        2,
        [this] {
            if (!battle_.disconnected()) busy_ = BusyScene::hold();
        },
        battle_.lifetime());
}

void FightWaves::answered()
{
    stage::App::get().scheduler().remove(late_);
    busy_.reset();
}

void FightWaves::refused(const protocol::AppException* error, void (FightWaves::*again)())
{
    answered();
    if (battle_.skipped) return;  // the rest has come another way
    hideBanner();
    ErrorMessageManager::showError(error);
    if (battle_.disconnected()) return;
    CommonHintWindow::showWindow(battle_.guarded([this, again] { (this->*again)(); }),
        battle_.guarded([] { FightFactory::getEndFightInstExcutor2().exitCallback(); }), "战斗没有接上，再试一次吗？取消将离开战斗。");
}

template <class Answer> void FightWaves::need(
    const protocol::Request<Answer>& request, protocol::OnAnswer<std::type_identity_t<Answer>> onAnswer, void (FightWaves::*again)())
{
    waitForAnswer();
    ServiceAction::makeRequest<Answer>(request, battle_.guarded([this, onAnswer](const auto&... answer) {
        answered();
        onAnswer(answer...);
    }),
        battle_.guarded([this, again](const protocol::AppException* error) { refused(error, again); }));
}

void FightWaves::requestNextRound()
{
    battle_.units.checkActorDie();
    need(
        FightService::nextRoundRequest(), [this](const protocol::FightInstructionsVo& next) { battle_.instructions.excute(next.instructions); },
        &FightWaves::requestNextRound);
}

void FightWaves::endWave()
{
    battle_.units.checkActorDie();
    if (!battle_.autoFight()) return openLineUp();
    showBanner([this] { askForWave(); });
}

void FightWaves::openLineUp()
{
    battle_.controls().setVisible(false);
    for (Actor* actor : battle_.units.getAllActors()) actor->getBuffController().releaseEff();
    battle_.totalDamage().hide();
    lineUp_ = std::make_shared<ActorDragUiControler>(battle_, [this] {
        closeLineUp();
        showBanner([this] { sendLineUp(); });
    });
    battle_.scene().uiLayer().addChild(lineUp_);
}

void FightWaves::closeLineUp()
{
    for (Actor* actor : battle_.units.ownActors())
        if (actor->die()) actor->hideFallen();
    std::exchange(lineUp_, nullptr)->dispose();
    battle_.controls().setVisible(true);
}

void FightWaves::stop()
{
    if (lineUp_) closeLineUp();
    hideBanner();
}

/// Somebody may have been called back since it closed.
void FightWaves::sendLineUp()
{
    need(
        FightService::lineupRequest(ActorDragUiControler::lineupOf(battle_)), [this] { askForWave(); }, &FightWaves::sendLineUp);
}

void FightWaves::showBanner(std::function<void()> read)
{
    constexpr int waves = 3;
    banner_ = battle_.scene().uiLayer().addChild(
        std::make_shared<stage::Sprite>(fmt::format("images/NewUi/Battle/bg_boshu0{}.png", std::min(++wave_, waves))), 3);
    banner_->setPosition(GameScreen::centre());
    banner_->run(stage::sequence({stage::scaleTo(0.5, 1.3), stage::scaleTo(0.5, 1), stage::call(std::move(read))}));
}

void FightWaves::askForWave()
{
    need(
        FightService::nextWaveRequest(), [this](const protocol::FightInstructionsVo& next) { startFightNextWave(next); }, &FightWaves::askForWave);
}

void FightWaves::hideBanner()
{
    if (banner_) std::exchange(banner_, nullptr)->dispose();
}

void FightWaves::startFightNextWave(const protocol::FightInstructionsVo& next)
{
    hideBanner();
    for (Actor* actor : battle_.units.ownActors())
        if (!actor->die()) actor->resetRage();
    battle_.instructions.excute(next.instructions);
    battle_.controls().rageUpdate();
}

void FightWaves::offerRevive(Actor& fallen)
{
    const int type = battle_.fight().type;
    if (type != protocol::GameModelConst::FightVo_TYPE_ELITE_CHAPTER && type != protocol::GameModelConst::FightVo_TYPE_INTERVAL) return;
    if (!lineUp_ || lineUp_->childByName("revive")) return;
    const auto window = std::make_shared<ReviveWindow>(rules::revivalSilver(revived_), [this, unitId = fallen.vo().id] { revive(unitId); });
    window->setName("revive");
    lineUp_->addChild(window, 1);
}

/// The hero is paid for: he stands up also when the line-up has closed meanwhile.
void FightWaves::revive(int unitId)
{
    const auto standUp = [this, unitId] {
        ++revived_;
        if (Actor* actor = battle_.units.getActorById(unitId)) actor->revive();
    };
    revival_.ask(FightService::reviveRequest(unitId), battle_.guarded(standUp), {}, BusyScene::hold());
}
