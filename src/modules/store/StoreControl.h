#pragma once
#include "game/rules/Items.h"
#include "libs/Singleton.h"
#include "net/kt9/OneRequest.h"
#include "protocol/services/shop.h"

/// What the shop asks the server, for all who sell or recruit. The answers reach the StoreModel also when the window that asked has closed.
class StoreControl : public Singleton<StoreControl> {
public:
    static constexpr int ENLIS_PROPS_ID = rules::recruitToken;  // the token for recruiting brave men

    /// `done` is called in any case: with an error the player has been told.
    void getPlayerShopInfoRequest(std::function<void()> done = {});

    /// Ignored while another recruit is under way, and for hasty taps just after its answer. Without `done` a window presents the heroes.
    void recruitedRequest(int kind, int count, protocol::OnAnswer<protocol::RecruitedResultVo> done = {}, ServiceAction::OnError onError = {});

    // Under the dark veil, one at a time.
    void buyRequest(int itemId, int count, std::function<void()> done = {});
    void buyVipGift(int giftBagId);

private:
    OneRequest recruit_, purchase_;
    std::int64_t recruitedAt_ = 0;
};
