/*
 * Holds the friend list, gifts of energy between friends, and the calls that change them.
 * getFriends answers friends, claims left and gifts received in one FriendsVo; recommending and
 * seeking answer a FriendListVo built from the same FriendVo. Most of the changing calls answer
 * nothing, so their replies carry no updated list. FriendOnlineNotify reports a change for a
 * single player.
 */
#pragma once

#include "protocol/action.h"
#include "protocol/written.h"

namespace protocol {

struct FriendVo {
    static constexpr auto className = "FriendVo";
    Id friendPlayerId;  // the other player
    WrittenName name;
    int level = 0;
    std::int64_t power = 0;
    bool online = false;
    int heroDataId = 0;       // HeroData id
    // Has no meaning in a FriendListVo, whose entries are recommended or found players.
    bool giveEnergy = false;  // friends only: energy given today
};
BOOST_DESCRIBE_STRUCT(FriendVo, (), (friendPlayerId, name, level, power, online, heroDataId, giveEnergy))

struct EnergyRecordVo {
    static constexpr auto className = "EnergyRecordVo";
    // Identifies the gift, not the friend; this is the giftId that getEnergy takes. The record has
    // no player id, so the sender is known here only by name, level, power and hero.
    int id = 0;  // gift id
    int friendLevel = 0;
    WrittenName friendName;
    std::int64_t friendPower = 0;
    int heroDataId = 0;
    bool got = false;
};
BOOST_DESCRIBE_STRUCT(EnergyRecordVo, (), (id, friendLevel, friendName, friendPower, heroDataId, got))

struct FriendsVo {
    static constexpr auto className = "FriendsVo";
    std::vector<FriendVo> friends;              // at most 100
    int timesLeft = 0;                          // claims left today
    std::vector<EnergyRecordVo> energyRecords;  // gifts received
};
BOOST_DESCRIBE_STRUCT(FriendsVo, (), (friends, timesLeft, energyRecords))

struct FriendListVo {
    static constexpr auto className = "FriendListVo";
    std::vector<FriendVo> friends;  // recommended or found
};
BOOST_DESCRIBE_STRUCT(FriendListVo, (), (friends))

struct GotEnergysVo {
    static constexpr auto className = "GotEnergysVo";
    // These match EnergyRecordVo.id, so they tell which records in energyRecords were claimed.
    std::vector<int> gotEnergyIds;  // gifts claimed
};
BOOST_DESCRIBE_STRUCT(GotEnergysVo, (), (gotEnergyIds))

struct FriendOnlineNotify {
    static constexpr auto className = "FriendOnlineNotify";
    // Corresponds to FriendVo.friendPlayerId, the field to search when applying the new online
    // state.
    Id friendId;
    bool online = false;
};
BOOST_DESCRIBE_STRUCT(FriendOnlineNotify, (), (friendId, online))

struct FriendService {
    static constexpr Action<FriendsVo()> getFriendsRequest{"friend.getFriends"};
    static constexpr Action<FriendListVo()> recommendFriendsRequest{"friend.recommendFriends"};
    static constexpr Action<FriendListVo(std::string name)> seekFriendRequest{"friend.seekFriend"};
    static constexpr Action<void(Id playerId)> applyFriendRequest{"friend.applyFriend"};
    // answer: 1 accept, 2 refuse
    static constexpr Action<void(int mailId, int answer)> handleApplicationRequest{"friend.handleApplication"};
    static constexpr Action<void(Id playerId)> giveEnergyRequest{"friend.giveEnergy"};
    static constexpr Action<void(int giftId)> getEnergyRequest{"friend.getEnergy"};
    // Unlike getEnergy, which answers nothing because the caller named the gift, this reports
    // which gifts were claimed.
    static constexpr Action<GotEnergysVo()> getEnergysAndGiveRequest{"friend.getEnergysAndGive"};
    static constexpr Action<void(Id playerId, std::string words)> leaveWordsRequest{"friend.leaveWords"};
    static constexpr Action<void(Id playerId)> deleteFriendRequest{"friend.deleteFriend"};
};

}  // namespace protocol
