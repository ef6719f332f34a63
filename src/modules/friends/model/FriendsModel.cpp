#include "modules/friends/model/FriendsModel.h"

void FriendsModel::updataOnline(const protocol::Id& friendId, bool online)
{
    if (!friends_) return;
    for (protocol::FriendVo& each : friends_->friends)
        if (each.friendPlayerId == friendId) each.online = online;
    dispatchEvent(ONLINE_CHANGE);
}
