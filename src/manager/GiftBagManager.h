// The free gifts: signing in, levels, the days since the server opened, time online, and the award centre.
#pragma once
#include <functional>
#include <string>

#include "game/data/DataCache.h"
#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "net/kt9/OneRequest.h"
#include "protocol/services/gift_bag.h"
#include "publicUi/AttainPropsWindow.h"

class GiftBagManager : public Singleton<GiftBagManager>, public PlayerState {
public:
    static constexpr Event<> UPDATE_OPEN_SERVER_AND_LEVEL_GIFT_STATE{"UPDATE_OPEN_SERVER_AND_LEVEL_GIFT_STATE"};

    // Each asks the server. An error is shown, and then the callback is not called. While one gift is claimed, others are not.
    using Done = std::function<void()>;
    using GiftPtr = protocol::Shared<protocol::PlayerGiftBagVo>;
    void getGiftBagVo(std::function<void(const GiftPtr&)> done = {});
    void registrationRequest(Done done = {});
    void getLevelGiftRequest(int giftId, Done done = {});
    void getOpenServerGiftRequest(int giftId, Done done = {});
    void getOnlineRequest(Done done = {});
    void getAwardCountRequest(Done done = {});
    void getAwardRequest(int rewardId, Done done = {});
    void getAllAwardRequest(Done done = {});

    /// Nothing before the first getGiftBagVo. Screens change some fields in place.
    GiftPtr getGiftVo() const { return gifts_; }
    int getAwardCount() const { return awardCount_; }
    static bool getFirstCharge();  // the player has never paid

    // What can still be claimed.
    bool isGetWinGrow() const;
    bool isGetGift(int id) const;
    bool isLevelGift(int id) const;
    bool isOpenServerGift(int id) const;
    void setGift(int id);  // a step of the growth plan has been

    static const std::vector<SignInData>& getRegistrationDataList() { return DataCache::getDataList<SignInData>(); }
    static const std::vector<GradeGiftBagData>& getLevelGiftDataList() { return DataCache::getDataList<GradeGiftBagData>(); }
    static const std::vector<OpenServiceGiftBagData>& getOpenServerDataList() { return DataCache::getDataList<OpenServiceGiftBagData>(); }
    static const std::vector<GrowUpPlanData>& getGrowUpPlanDataList() { return DataCache::getDataList<GrowUpPlanData>(); }

    /// A name for an entry of the award centre that brings none.
    static std::string getAwardTypeName(int type, const std::string& typeName);
    /// "1001;5,1002;10": items and their counts. Pieces that are neither are left out.
    static std::vector<protocol::DropItemVo> getDropItems(const std::string& text);

    void forget() override;

private:
    using Claimed = std::vector<int> protocol::PlayerGiftBagVo::*;  // where it is noted that a gift is gone
    void claim(const protocol::Request<protocol::DropItemsVo>& request, AttainPropsWindow::Title title, Claimed claimed, int giftId, Done done);

    OneRequest claiming_;
    GiftPtr gifts_;
    int awardCount_ = 0;
};
