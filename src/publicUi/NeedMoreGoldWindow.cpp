#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "manager/GameConstManager.h"
#include "manager/Me.h"
#include "modules/buyVip/BuyViewModule.h"
#include "protocol/game_model_const.h"
#include "publicUi/CentralErrorWindows.h"
#include "publicUi/Rewards.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/ItemUtils.h"

namespace {

constexpr int highestLevel = 14;

/// What the next VIP level brings; for those who have never paid, the gift for the first time.
int giftOf(int vipLevel)
{
    if (vipLevel == 0) return GameConstManager::getInstance().getNumber(protocol::GameModelConst::GameConstData_KEY_PAYMENT_FIRST_GIFT);
    const auto gift = DataCache::getVipGiftBagData(std::min(vipLevel + 1, highestLevel));
    return gift ? gift->vipGiftBagId : 0;
}

class NeedMoreGold : public Window {
public:
    explicit NeedMoreGold(int sn) : Window("NeedMoreGoldWindow", "YuanBaoBuZuTiShi")
    {
        const bool gold = sn == NeedMoreGoldWindow::NEED_MORE_GOLD;
        setText("Txt_TiShi01", gold ? "您的元宝不足" : "您的Vip等级不足");
        find<stage::Image>("Txt_HuoDeJiangLi")
            .setPicture(gold ? "images/NewUi/Text/text_byuanbaobuzu.png" : "images/NewUi/Text/text_tvipdengjibugou.png");
        showLevels();
        if (const auto gift = DataCache::getPropsData(giftOf(me::vipLevel())))
            Rewards::append(find<stage::ListView>("ListView_LieBiao"), Rewards::inBag(*gift));
        closeOn("Btn_GuanBi");
        onTap("Btn_QueDing", [this] {
            close();
            BuyViewModule::openBuyVipView();
        });
    }

private:
    void showLevels()
    {
        const int level = me::vipLevel(), next = std::min(level + 1, highestLevel);
        find<stage::Image>("Txt_DangQianVip").setPicture(ItemUtils::getRoleViewVipIcon(level));
        for (const char* name : {"Txt_VipDengJi", "Txt_ChengWeiVip"}) find<stage::Image>(name).setPicture(ItemUtils::getRoleViewVipIcon(next));
        setVisibleOf("Panel_XiaYiJi", level < highestLevel);
        setVisibleOf("Text_ZuiGao", level >= highestLevel);
        setVisibleOf("Txt_VipDengJi", level > 0);
        setVisibleOf("Txt_ZunxiangLiBao", level > 0);
        setVisibleOf("Txt_ShouChongDaLiBao", level == 0);

        auto row = DataCache::getVipData(level + 1);
        if (!row) row = DataCache::getVipData(level);
        setText("Text_ChongZhi", fmt::format("{}元宝", row ? std::max<std::int64_t>(row->totalGold - me::totalPayGold(), 0) : 0));
    }
};

}  // namespace

void NeedMoreGoldWindow::showWindow(int sn)
{
    if (!me::id().none()) SceneManager::addUI(std::make_shared<NeedMoreGold>(sn));
}
