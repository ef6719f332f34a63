#pragma once

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/friend.h"

/// The last answer of friend.getFriends, and what has changed since.
class FriendsModel : public Singleton<FriendsModel>, public PlayerState {
public:
    static constexpr Event<> ONLINE_CHANGE{"ONLINE_CHANGE"};
    static constexpr Event<> TIMESLEFT_CHANGE{"TIMESLEFT_CHANGE"};
    static constexpr Event<> TIPTIMES_CHANGE{"TIPTIMES_CHANGE"};

    /// Whoever is there stands above all others, and a high level above a low one.
    void setFriendsData(const protocol::FriendsVo& friends);
    const protocol::Optional<protocol::FriendsVo>& getFriendsData() const { return friends_; }
    int getTimesLeft() const { return timesLeft_; }  // to claim energy today
    int getTipTimes() const { return tipTimes_; }    // gifts that wait

    void updataOnline(const protocol::Id& friendId, bool online);
    void gaveEnergy(const protocol::Id& friendId);
    void gotEnergy(int giftId);

    void forget() override;

private:
    protocol::Optional<protocol::FriendsVo> friends_;
    int timesLeft_ = 0, tipTimes_ = 0;
};
