#include "game/data/ChallengeTables.h"
#include "game/data/DataCache.h"
#include "modules/expedition/ExpeditionFactory.h"
#include "modules/expedition/model/ExpeditionModel.h"
#include "modules/qiu/QiuModule.h"
#include "modules/qiu/view/QiuAwaedView.h"
#include "modules/trialTower/TrialTower.h"
#include "samples.h"

namespace {

/// The first ones are sold out: whether the server has them on offer is left to chance.
void posthouse(std::size_t offers, std::vector<int> soldOut)
{
    protocol::ExpeditionVo record{6, 1, {}, {1, 2, 3, 4, 5}, {{}, std::move(soldOut), 20}};
    for (const ExpeditionStageData& row : DataCache::getDataList<ExpeditionStageData>())
        if (record.stageVo.allStages.size() < offers) record.stageVo.allStages.push_back({row.gridId, row.id});
    ExpeditionModel::getInstance().setExpeditionVo(record);
    ExpeditionFactory::openPosthouseView();
}

const Samples challenges([] {
    return std::vector<Sample>{
        {"TrialTower", "", TrialTower::show},
        {"QiuView", "", QiuModule::openQiuView},
        {"QiuAwaedView", "", QiuAwaedView::showView},
        {"ExpeditionView", "", ExpeditionFactory::openExpeditionView},
        {"ExpeditionFightView", "", [] { ExpeditionFactory::openExpeditionFightView(1); }},
        {"ExpeditionDocView", "", ExpeditionFactory::openExpeditionDocView},
        {"PosthouseView", "one", [] { posthouse(1, {1}); }},
        {"PosthouseView", "many",
            [] {
                posthouse(108, {1, 2});
            }},
    };
});

}  // namespace
