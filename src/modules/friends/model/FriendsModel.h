#pragma once
#include <optional>

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/friend.h"

class FriendsModel : public Singleton<FriendsModel>, public PlayerState {
public:
    static constexpr Event<> ONLINE_CHANGE{"ONLINE_CHANGE"};

    /// The last answer of friend.getFriends.
    void setFriendsData(const protocol::FriendsVo& friends) { friends_ = friends; }
    const std::optional<protocol::FriendsVo>& getFriendsData() const { return friends_; }

    void updataOnline(const protocol::Id& friendId, bool online);

    void forget() override { friends_.reset(); }

private:
    std::optional<protocol::FriendsVo> friends_;
};
