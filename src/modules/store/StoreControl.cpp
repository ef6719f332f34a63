#include "modules/store/StoreControl.h"

#include "manager/ErrorMessageManager.h"
#include "net/kt9/ServiceAction.h"

void StoreControl::recruitedRequest(int kind, int count, protocol::OnAnswer<protocol::RecruitedResultVo> done)
{
    static bool isEnlisting = false;
    if (std::exchange(isEnlisting, true)) return;
    ServiceAction::makeRequest(
        protocol::ShopService::recruitedRequest(kind, count),
        [done = std::move(done)](const protocol::RecruitedResultVo& result) {
            isEnlisting = false;
            done(result);
        },
        [](const protocol::AppException* error) {
            isEnlisting = false;
            ErrorMessageManager::showError(error);
        });
}
