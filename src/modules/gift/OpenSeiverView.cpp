/*
 * Sets up the shared gift list for the days since the server opened, with rows titled like 第3天.
 */
#include "modules/gift/OpenSeiverView.h"

#include "game/data/ActivityTables.h"

OpenSeiverView::OpenSeiverView()
    : GiftListView("OpenSeiverView", "KaiFuLiBao",
          {.rowLayout = "KaiFuLiBaoLB",
              .before = "第",
              .after = "天",
              .gifts = GiftList::of(GiftBagManager::getOpenServerDataList()),
              .reached = [] { return GiftBagManager::getInstance().getGiftVo()->openServiceTimes; },
              .waits = &GiftBagManager::isOpenServerGift,
              .claim = &GiftBagManager::getOpenServerGiftRequest})
{
    closeOn("Btn_GuanBi");
    // Filling the rows reads the gift record, so it must have been fetched before.
    showData();
}
