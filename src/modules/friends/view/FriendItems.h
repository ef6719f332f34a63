// The rows of the friends window.
#pragma once
#include "protocol/services/friend.h"
#include "publicUi/Cell.h"

/// A friend: he gets energy once a day.
class MyFriendsListItem : public Cell {
public:
    /// `gave` runs when he has got his, `interact` opens what else can be done with him.
    MyFriendsListItem(std::function<void()> gave, std::function<void(const protocol::FriendVo&)> interact);
    void setItemData(const protocol::FriendVo& data);

private:
    const std::function<void()> gave_;
    const std::function<void(const protocol::FriendVo&)> interact_;
};

/// Somebody who could become one, or the row that asks for others.
class RecommendFriendsListItem : ViewPart {
public:
    explicit RecommendFriendsListItem(stage::Widget& row) : ViewPart(row) {}
    void setItemData(const protocol::FriendVo& data);
    void offerMore(std::function<void()> more);
};

/// Energy that waits to be claimed.
class GetEnergyListItem : ViewPart {
public:
    explicit GetEnergyListItem(stage::Widget& row) : ViewPart(row) {}
    void setItemData(const protocol::EnergyRecordVo& gift, std::function<void()> claimed);
};
