#include "modules/store/GiftListItem.h"

#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "modules/store/StoreFactory.h"
#include "modules/store/StoreModel.h"
#include "utils/ItemUtils.h"

GiftListItem::GiftListItem(stage::Widget& cell) : ViewPart(cell)
{
    onTap("ic_libao", [this] { StoreFactory::openBuyVipGiftPreviewView(*bag_); });
    onTap("btn_goumai", [this] { StoreFactory::openBuyVipGiftView(*bag_); });
    listen(StoreModel::getInstance(), StoreModel::VIP_BUY_UPDATE, [this](int bagId) {
        if (bag_ && bag_->id == bagId) showState();
    });
}

void GiftListItem::setData(const VipGiftBagData* bag)
{
    bag_ = bag;
    const auto item = DataCache::getItemData(bag->vipGiftBagId);
    setText("text_miaoshu", item ? item->intro() : "");
    find<stage::Image>("ic_vip").setPicture(ItemUtils::getRoleViewVipIcon(bag->id));
    setNumber("text_xianjia", bag->needGold);
    setNumber("text_yuanjia", bag->oldPrice);
    showState();
}

void GiftListItem::showState()
{
    const bool open = StoreModel::getInstance().isBuyVipGift(bag_->id);
    setUsable("btn_goumai", open);
    find<stage::Image>("txt_goumai").setPicture(open ? "images/NewUi/Text/text_agoumai.png" : "images/NewUi/Text/text_agoumai2.png");
}
