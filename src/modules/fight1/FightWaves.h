// How a fight goes on that the server sends piece by piece: the next round, the next wave, and what the player does between waves.
#pragma once
#include <functional>
#include <memory>

#include "net/kt9/OneRequest.h"
#include "protocol/services/fight.h"
#include "stage/node.h"

class Actor;
class ActorDragUiControler;
class Battle;

class FightWaves {
public:
    explicit FightWaves(Battle& battle) : battle_(battle) {}

    void requestNextRound();
    /// Automatic play goes straight on; otherwise the player arranges his heroes first.
    void endWave();
    /// Nobody waits for the next wave any more.
    void stop();
    /// Where the fight lets the fallen return.
    void offerRevive(Actor& fallen);

private:
    /// Asks for what the fight can't go on without. A late answer is waited for behind the busy overlay; after a refusal the player
    /// may ask `again` or leave.
    template <class Answer>
    void need(const protocol::Request<Answer>& request, protocol::OnAnswer<std::type_identity_t<Answer>> onAnswer, void (FightWaves::*again)());
    void waitForAnswer();
    void answered();
    void refused(const protocol::AppException* error, void (FightWaves::*again)());

    void openLineUp();
    void closeLineUp();
    void showBanner(std::function<void()> read);
    void hideBanner();
    void sendLineUp();
    void askForWave();
    void startFightNextWave(const protocol::FightInstructionsVo& next);
    void revive(int unitId);

    Battle& battle_;
    int wave_ = 1, revived_ = 0;
    int late_ = 0;  // the timer after which the busy overlay comes
    OneRequest::Held busy_;
    OneRequest revival_;
    std::shared_ptr<ActorDragUiControler> lineUp_;
    std::shared_ptr<stage::Node> banner_;
};
