// The windows that the shop opens.
#pragma once
#include "game/data/DataCache.h"
#include "protocol/services/shop.h"

struct StoreFactory {
    /// One star general, or ten at once.
    static void openEnlistStarWillView();
    /// Ten heroes, turned over card by card.
    static void openEnlistOutcome10View(const protocol::RecruitedResultVo& recruited);
    /// Who can come with each kind of recruit.
    static void openEnlistPreviewView();
    static void openBuyVipGiftView(const VipGiftBagData& bag);
    static void openBuyVipGiftPreviewView(const VipGiftBagData& bag);
};
