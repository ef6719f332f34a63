#include "manager/GiftBagManager.h"

#include "game/data/ActivityTables.h"
#include "game/rules/Rules.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/game_model_const.h"

using protocol::GiftBagService;
using protocol::RewardService;

namespace {

bool holds(const std::vector<int>& ids, int id) { return std::ranges::find(ids, id) != ids.end(); }

void call(const GiftBagManager::Done& done)
{
    if (done) done();
}

}  // namespace

void GiftBagManager::getGiftBagVo(std::function<void(const GiftPtr&)> done)
{
    ServiceAction::makeRequest(GiftBagService::showGiftBagInfoRequest(), [this, done = std::move(done)](const protocol::PlayerGiftBagVo& gifts) {
        gifts_ = std::make_shared<protocol::PlayerGiftBagVo>(gifts);
        if (done) done(gifts_);
    });
}

/// Claims a gift and shows what was in it.
void GiftBagManager::claim(
    const protocol::Request<protocol::DropItemsVo>& request, AttainPropsWindow::Title title, Claimed claimed, int giftId, Done done)
{
    claiming_.ask(request, [this, title, claimed, giftId, done = std::move(done)](const protocol::DropItemsVo& gift) {
        AttainPropsWindow::showWindow(gift.dropItems, title);
        if (claimed && gifts_) ((*gifts_).*claimed).push_back(giftId);
        if (claimed) dispatchEvent(UPDATE_OPEN_SERVER_AND_LEVEL_GIFT_STATE);
        call(done);
    });
}

void GiftBagManager::registrationRequest(Done done)
{
    claim(GiftBagService::getSignInRequest(), AttainPropsWindow::TITLE_TYPE_REGISTRATION, nullptr, 0, std::move(done));
}

void GiftBagManager::getLevelGiftRequest(int giftId, Done done)
{
    claim(GiftBagService::getGradeRequest(giftId), AttainPropsWindow::TITLE_TYPE_LEVEL, &protocol::PlayerGiftBagVo::gradeInfos, giftId,
        std::move(done));
}

void GiftBagManager::getOpenServerGiftRequest(int giftId, Done done)
{
    claim(GiftBagService::getOpenServiceRequest(giftId), AttainPropsWindow::TITLE_TYPE_OPEN_SERVER, &protocol::PlayerGiftBagVo::alreadyGetOpenService,
        giftId, std::move(done));
}

void GiftBagManager::getAwardRequest(int rewardId, Done done)
{
    claim(RewardService::getRequest(rewardId), AttainPropsWindow::TITLE_TYPE_DEFAULT, nullptr, 0, std::move(done));
}

void GiftBagManager::getAllAwardRequest(Done done)
{
    claiming_.ask(RewardService::getAllRequest(), [done = std::move(done)] { call(done); });
}

void GiftBagManager::getAwardCountRequest(Done done)
{
    ServiceAction::makeRequest(RewardService::getRewardCountRequest(), [this, done = std::move(done)](int count) {
        awardCount_ = count;
        call(done);
    });
}

void GiftBagManager::getOnlineRequest(Done done)
{
    claiming_.ask(GiftBagService::getOnLineRequest(), [this, done = std::move(done)](const protocol::OnLineGiftVo& next) {
        if (gifts_) {
            gifts_->onLineTimes = next.onLineTimes;
            gifts_->onLineCountdown = next.onLineCountdown;
            gifts_->onLineIconStatus = next.onLineIconStaus;
        }
        call(done);
    });
}

bool GiftBagManager::getFirstCharge() { return !me::id().none() && me::totalPayGold() <= 0; }

bool GiftBagManager::isGetWinGrow() const { return gifts_ && gifts_->growUpPlanInfos.size() != getGrowUpPlanDataList().size(); }
bool GiftBagManager::isGetGift(int id) const { return gifts_ && !holds(gifts_->growUpPlanInfos, id); }
bool GiftBagManager::isLevelGift(int id) const { return gifts_ && !holds(gifts_->gradeInfos, id); }
bool GiftBagManager::isOpenServerGift(int id) const { return gifts_ && !holds(gifts_->alreadyGetOpenService, id); }

void GiftBagManager::setGift(int id)
{
    if (gifts_) gifts_->growUpPlanInfos.push_back(id);
}

std::string GiftBagManager::getAwardTypeName(int type, const std::string& typeName)
{
    using Const = protocol::GameModelConst;
    if (!typeName.empty()) return typeName;
    switch (type) {
    case Const::RewardVo_TYPE_SYSTEM: return "系统奖励";
    case Const::RewardVo_TYPE_QIU_KILL: return "太尉击杀奖励";
    case Const::RewardVo_TYPE_CLIMB_TOWER: return "大破连环马奖励 ";
    case Const::RewardVo_TYPE_QIU_RANKING: return "太尉去哪儿排名奖励 ";
    case Const::RewardVo_TYPE_FIRST_PAYMENT: return "首充礼包奖励 ";
    case Const::RewardVo_TYPE_TIMELIMIT_HERO: return "限时神将 奖励";
    case Const::RewardVo_TYPE_ATHLETICS_DAILY: return "竞技奖励";
    default: return typeName;
    }
}

std::vector<protocol::DropItemVo> GiftBagManager::getDropItems(const std::string& text) { return rules::itemsIn(text); }

void GiftBagManager::forget()
{
    gifts_.reset();
    awardCount_ = 0;
}
