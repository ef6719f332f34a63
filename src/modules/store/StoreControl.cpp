#include "modules/store/StoreControl.h"

#include "manager/ErrorMessageManager.h"
#include "net/kt9/ServiceAction.h"

void StoreControl::recruitedRequest(int kind, int count, protocol::OnAnswer<protocol::RecruitedResultVo> done)
{
    if (std::exchange(isEnlisting_, true)) return;
    ServiceAction::makeRequest(
        protocol::ShopService::recruitedRequest(kind, count),
        [this, done = std::move(done)](const protocol::RecruitedResultVo& result) {
            isEnlisting_ = false;
            done(result);
        },
        [this](const protocol::AppException* error) {
            isEnlisting_ = false;
            ErrorMessageManager::showError(error);
        });
}
