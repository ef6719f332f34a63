#include "modules/store/StoreControl.h"

void StoreControl::recruitedRequest(int kind, int count, protocol::OnAnswer<protocol::RecruitedResultVo> done)
{
    recruit_.ask(protocol::ShopService::recruitedRequest(kind, count), std::move(done));
}
