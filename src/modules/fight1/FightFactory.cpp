#include "modules/fight1/FightFactory.h"

#include "stage/log.h"

void FightSceneController::startFight(FightPtr fight, EndCallback ended)
{
    fight_ = std::move(fight), ended_ = std::move(ended);
    stage::log("FightSceneController: startFight");
}

void FightSceneController::endCall(int winCamp, std::function<void()> leave)
{
    fight_->winCamp = winCamp;
    if (ended_) ended_(fight_, std::move(leave));
}

void EndFightInstExcutor2::exitCallback() { stage::log("EndFightInstExcutor2: exitCallback"); }
