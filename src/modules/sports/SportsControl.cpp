#include "modules/sports/SportsControl.h"

#include "game/rules/Errors.h"
#include "manager/ErrorMessageManager.h"
#include "manager/FightEntryManager.h"
#include "modules/sports/model/SportsModel.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/services/fight.h"

using protocol::AthleticsService;

void SportsControl::getAthleticsInfoRequest()
{
    ServiceAction::makeRequest(
        AthleticsService::athleticsInfoRequest(), [](const protocol::AthleticsInfoVo& record) { SportsModel::getInstance().setSportsVo(record); });
}

void SportsControl::failed(const protocol::AppException* error)
{
    free();
    ErrorMessageManager::showError(error);
    if (error && error->sn == rules::placeTaken) getAthleticsInfoRequest();
}

void SportsControl::challengeRequest(int rank)
{
    if (std::exchange(getInstance().busy_, true)) return;
    const auto fight = [](const protocol::AthleticsPrizeVo& prize) {
        if (!FightEntryManager::enterFight(prize, free)) free();
    };
    ServiceAction::makeRequest(AthleticsService::challengeRequest(rank), fight, failed);
}

void SportsControl::multiChallengeRequest(int rank, std::function<void(const protocol::AthleticsMultiResultVo&)> done, int times)
{
    if (std::exchange(getInstance().busy_, true)) return;
    const auto show = [done = std::move(done)](const protocol::AthleticsMultiResultVo& result) {
        free();
        done(result);
    };
    ServiceAction::makeRequest(AthleticsService::multiChallengeRequest(rank, times), show, failed);
}

void SportsControl::exchangeRequest(int rowId, int count, std::function<void()> done)
{
    ServiceAction::makeRequest(
        AthleticsService::exchangeRequest(rowId, count), [done = std::move(done)](const std::vector<protocol::AthleticsExchangeRecordVo>& records) {
            SportsModel::getInstance().setExchangeRecords(records);
            done();
        });
}
