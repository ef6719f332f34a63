#include "modules/friends/model/FriendsModel.h"

#include <algorithm>

void FriendsModel::setFriendsData(const protocol::FriendsVo& friends)
{
    friends_ = friends;
    std::ranges::stable_sort(
        friends_->friends, std::ranges::greater(), [](const protocol::FriendVo& each) { return std::pair(each.online, each.level); });
    timesLeft_ = friends.timesLeft;
    tipTimes_ = int(friends.energyRecords.size());
    dispatchEvent(TIMESLEFT_CHANGE);
    dispatchEvent(TIPTIMES_CHANGE);
}

void FriendsModel::updataOnline(const protocol::Id& friendId, bool online)
{
    if (!friends_) return;
    for (protocol::FriendVo& each : friends_->friends)
        if (each.friendPlayerId == friendId) each.online = online;
    dispatchEvent(ONLINE_CHANGE);
}

void FriendsModel::gaveEnergy(const protocol::Id& friendId)
{
    if (!friends_) return;
    for (protocol::FriendVo& each : friends_->friends)
        if (each.friendPlayerId == friendId) each.giveEnergy = true;
}

/// By its id: the record may have been fetched anew since the player asked for the gift.
void FriendsModel::gotEnergy(int giftId)
{
    if (!friends_) return;
    --timesLeft_;  // also for one that has come since
    for (protocol::EnergyRecordVo& gift : friends_->energyRecords)
        if (gift.id == giftId && !std::exchange(gift.got, true)) --tipTimes_;
    dispatchEvent(TIPTIMES_CHANGE);
    dispatchEvent(TIMESLEFT_CHANGE);
}

void FriendsModel::forget()
{
    friends_.reset();
    timesLeft_ = tipTimes_ = 0;
}
