#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/rules/Rules.h"
#include "modules/store/StoreControl.h"
#include "modules/store/StoreFactory.h"
#include "publicUi/IconPanel.h"
#include "publicUi/Rewards.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"

namespace {

class VipBuyWindow : public Window {
public:
    explicit VipBuyWindow(const VipGiftBagData& bag) : Window("VipBuyWindow", "SDChaoJiLiBao")
    {
        const std::string level = ItemUtils::getRoleViewVipIcon(bag.id);
        find<stage::Image>("ic_vip").setPicture(level);
        find<stage::Image>(find("bg_dikuang04"), "ic_vip").setPicture(level);
        if (const auto item = DataCache::getItemData(bag.vipGiftBagId)) setText("text_miaoshu", item->intro());
        const Rewards::Items contents = rules::giftContents(bag.vipGiftBagId);
        Rewards::fillRow(find("Panel_neirong"), contents, int(contents.size()));
        setNumber("text_yuanbaoshu", bag.needGold);
        closeOn("btn_quxiao");
        closeOn("btn_close_nor");
        onTap("btn_ok", [this, id = bag.id] {
            StoreControl::getInstance().buyVipGift(id);
            close();
        });
    }
};

class VipGiftPreviewView : public Window {
public:
    explicit VipGiftPreviewView(const VipGiftBagData& bag) : Window("VipGiftPreviewView", "SDLiBaoYuLan")
    {
        find<stage::Image>("ic_vip00").setPicture(ItemUtils::getRoleViewVipIcon(bag.id));
        closeOn("btn_close_nor");
        auto& list = find<stage::ListView>("ListView_libao");
        list.setTemplate(stage::takeOut(find("bg_jiugongge03")));
        for (const protocol::DropItemVo& content : rules::giftContents(bag.vipGiftBagId)) fill(list.append(), content);
    }

private:
    void fill(stage::Widget& line, const protocol::DropItemVo& content)
    {
        const auto item = DataCache::getItemData(content.itemDataId);
        if (!item) return;
        const auto icon = line.addChild(std::make_shared<IconPanel>(IconPanel::ICON, false));
        icon->setPosition(18, (line.size().height - icon->size().height) / 2);
        icon->setData(*item);
        find<stage::Text>(line, "text_wupinmingcheng").setText(item->name());
        find<stage::Text>(line, "text_wupinmiaoshu").setText(item->intro());
        find<stage::Text>(line, "text_shuliangshu").setNumber(content.count);
        find<stage::Image>(line, "bg_biaoqian07").setPicture(ItemUtils::getTextBgIcon(item->rarity()));
    }
};

}  // namespace

void StoreFactory::openBuyVipGiftView(const VipGiftBagData& bag) { SceneManager::addUI(std::make_shared<VipBuyWindow>(bag)); }
void StoreFactory::openBuyVipGiftPreviewView(const VipGiftBagData& bag) { SceneManager::addUI(std::make_shared<VipGiftPreviewView>(bag)); }
