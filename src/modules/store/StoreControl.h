#pragma once
#include "libs/Singleton.h"
#include "net/kt9/OneRequest.h"
#include "protocol/services/shop.h"

/// What the shop asks the server, for all who sell or recruit.
class StoreControl : public Singleton<StoreControl> {
public:
    static constexpr int ENLIS_PROPS_ID = 1004;  // the token for recruiting brave men

    /// Ignored while another recruit is under way.
    void recruitedRequest(int kind, int count, protocol::OnAnswer<protocol::RecruitedResultVo> done);

private:
    OneRequest recruit_;
};
