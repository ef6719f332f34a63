#pragma once
#include "game/rules/Items.h"
#include "libs/Singleton.h"
#include "net/kt9/OneRequest.h"
#include "protocol/services/shop.h"

/// What the shop asks the server, for all who sell or recruit.
class StoreControl : public Singleton<StoreControl> {
public:
    static constexpr int ENLIS_PROPS_ID = rules::recruitToken;  // the token for recruiting brave men

    /// Ignored while another recruit is under way.
    void recruitedRequest(int kind, int count, protocol::OnAnswer<protocol::RecruitedResultVo> done);

private:
    OneRequest recruit_;
};
