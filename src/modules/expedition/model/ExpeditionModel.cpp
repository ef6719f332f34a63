#include "modules/expedition/model/ExpeditionModel.h"

#include <algorithm>

#include "game/rules/Limits.h"

using Service = protocol::ExpeditionService;

void ExpeditionModel::fetch()
{
    ServiceAction::makeRequest(Service::getExpeditionRequest(), [](const protocol::ExpeditionVo& record) { getInstance().setExpeditionVo(record); });
}

void ExpeditionModel::refreshStage()
{
    refreshing_.ask(Service::refreshStageRequest(), [this](const protocol::ExpeditionStageVo& posthouse) {
        if (!record_) return;
        record_->stageVo = posthouse;
        dispatchEvent(POSTHOUSE_EXCHANGE_REFRESH);
    });
}

void ExpeditionModel::setExpeditionVo(const protocol::ExpeditionVo& record)
{
    record_ = record;
    dispatchEvent(POSTHOUSE_EXCHANGE_REFRESH);
}

bool ExpeditionModel::isGetBoxAward(int stage) const { return record_ && std::ranges::count(record_->openBoxs, stage) > 0; }

void ExpeditionModel::boxAwardUpdate(int stage)
{
    if (!record_) return;
    record_->openBoxs.push_back(stage);
    dispatchEvent(BOX_AWARD_UPDATE);
}

bool ExpeditionModel::isAward() const
{
    for (int stage = 1; record_ && stage < record_->expeditionLevel && stage <= rules::expeditionStages; ++stage)
        if (!isGetBoxAward(stage)) return true;
    return false;
}

bool ExpeditionModel::isExchange(int offer) const { return record_ && std::ranges::count(record_->stageVo.stageRecords, offer) > 0; }

void ExpeditionModel::posthouseExchangeUpdate(const protocol::ExpeditionStageVo& posthouse)
{
    if (!record_) return;
    record_->stageVo = posthouse;
    dispatchEvent(POSTHOUSE_EXCHANGE_UPGRADE);
}
