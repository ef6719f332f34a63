#pragma once
#include "protocol/services/shop.h"

/// What the shop asks the server, for all who sell or recruit.
struct StoreControl {
    static constexpr int ENLIS_PROPS_ID = 1004;  // the token for recruiting brave men

    /// Ignored while another recruit is under way.
    static void recruitedRequest(int kind, int count, protocol::OnAnswer<protocol::RecruitedResultVo> done);
};
