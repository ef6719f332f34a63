#pragma once

#include "protocol/value.h"

namespace server {

/// Rows of TextData.
enum Error {
    notPossible = 10000,
    nameLength = 10002,
    nameTaken = 10003,
    loginExpired = 10004,
    notEnoughGold = 10005,
    notEnoughSilver = 10006,
    tooFewStars = 10007,
    notEnoughEnergy = 10008,
    notEnoughStamina = 10009,
    noSuchPlayer = 10012,
    notEnoughSpirit = 10016,
    wrongCharacters = 10018,
    roleMissing = 10021,
    noSuchItem = 20001,
    tooFewItems = 20002,
    notUseable = 20003,
    packAtLimit = 20005,
    tooFewFragments = 20011,
    propMissing = 20012,
    packFull = 20013,
    keyMissing = 20016,
    noSuchHero = 21001,
    inLineUp = 21002,
    aboveThePlayer = 21003,
    advancedToTheTop = 21004,
    heroLevelTooLow = 21005,
    tooFewMaterials = 21006,
    sameHeroTwice = 21007,
    slotClosed = 21008,
    leadHeroStays = 21009,
    nobodyToJoin = 21015,
    sectionClosed = 30001,
    noTimesLeft = 30002,
    chestOpened = 30006,
    noMorePurchases = 30009,
    closedToday = 30010,
    notEnoughRage = 30020,
    buyLimit = 50001,
    noSuchGoods = 50004,
    notDueYet = 50006,
    alreadyClaimed = 50007,
    sessionExpired = 99998,
    serverFault = 99999,
};

/// Thrown by a handler: the action is refused, and the player reads why. Whatever it has changed is undone.
struct Refusal {
    int sn;
    protocol::List params = {};
    std::string text = {};  // shown in place of the text of `sn`; for faults of the client itself
};

inline void require(bool condition, int sn, protocol::List params = {})
{
    if (!condition) throw Refusal{sn, std::move(params)};
}

}  // namespace server
