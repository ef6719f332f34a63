/*
 * Sends raids to the server and turns each answer into a fight or a result window. A request
 * passes from the question about the truce to send, and its answer to Raid::answered. Single and
 * tenfold raids share busy_, which is set before a request goes out and has to be cleared by free
 * on each way out, or no further raid could start. The fragment asked for is read from SnatchModel
 * when the request is built, so callers store it there first.
 */
#include "modules/snatch/SnatchControl.h"

#include "manager/ErrorMessageManager.h"
#include "manager/FightEntryManager.h"
#include "modules/snatch/model/SnatchModel.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/services/fight.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideParamsData.h"
#include "utils/DelayCall.h"

using protocol::SnatchService;

// The callbacks hold a Raid by value, so it outlives the window that began it.
struct SnatchControl::Raid {
    protocol::SnatchPlayerVo target;
    std::function<void(bool gotFragment)> settled;
    bool again;

    void answered(const protocol::SnatchResultVo& result) const
    {
        using Guide = GuideParamsData::qiangDuoListView;
        GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_qiangduo);
        if (!target.robot || result.firstSnatch) {
            if (again) FightFactory::resetFight();
            // On success busy_ stays set and free goes along with the fight; otherwise it is
            // cleared here, as nothing else would do it.
            if (!FightEntryManager::enterFight(result, free)) free();
            return;
        }
        const bool gotFragment = result.petDebrisDataId > 0;
        // A first raid without a fragment does not call settled, so the list of targets stays open
        // for another try. With again it is called either way.
        if (settled && (again || gotFragment)) settled(gotFragment);
        RunescapeFifhtWinResultView::showResult(result, {});
        getPetDebrisData();
        DelayCall::delay(free, 1);
    }
};

void SnatchControl::getPetDebrisData()
{
    ServiceAction::makeRequest(
        SnatchService::getSnatchPetsRequest(), [](const protocol::SnatchPetsVo& overview) { SnatchModel::getInstance().setPetDebrisData(overview); });
}

void SnatchControl::failed(const protocol::AppException* error)
{
    free();
    ErrorMessageManager::showError(error);
}

void SnatchControl::send(const Raid& raid)
{
    // Tests and sets the flag in one step. A second raid is dropped silently: neither settled nor
    // failed runs for it.
    if (std::exchange(getInstance().busy_, true)) return;
    ServiceAction::makeRequest(
        SnatchService::snatchRequest(raid.target.id, SnatchModel::getInstance().getPetDebrisID()),
        [raid](const protocol::SnatchResultVo& result) { raid.answered(result); }, failed);
}

void SnatchControl::snatchRequest(const protocol::SnatchPlayerVo& target, std::function<void(bool)> settled, bool again)
{
    const Raid raid{target, std::move(settled), again};
    // The question is asked only when a real player is the target and a truce is still running.
    // busy_ is not yet set while it is open.
    if (target.robot || SnatchModel::getInstance().getAvoidWar() == 0) return send(raid);
    CommonHintWindow::showWindow([raid] { send(raid); }, {}, "免战期间内抢夺其他玩家将会解除免战时间，是否继续?");
}

void SnatchControl::snatchMultiTimesRequest(const protocol::SnatchPlayerVo& target, std::function<void(const protocol::SnatchMultiResultVo&)> done)
{
    if (std::exchange(getInstance().busy_, true)) return;
    const auto show = [done = std::move(done)](const protocol::SnatchMultiResultVo& result) {
        done(result);
        free();
    };
    ServiceAction::makeRequest(SnatchService::snatchMultiTimesRequest(target.id, SnatchModel::getInstance().getPetDebrisID()), show, failed);
}
