#include "game/data/DataCache.h"
#include "game/data/GuildTables.h"
#include "modules/guild/GuildModule.h"
#include "modules/guild/view/GuildPropsListItem.h"
#include "modules/guild/view/GuildWindow.h"
#include "publicUi/CountDown.h"
#include "publicUi/UsePropGetAwardWindow.h"
#include "scenes/SceneManager.h"
#include "utils/TableViewUtils.h"

namespace {

using protocol::GuildService;

/// The inn. Its treasures change twice a day; the other goods stay.
class GuildShopView : public GuildWindow {
public:
    GuildShopView() : GuildWindow("GuildShopView", "KeZhan"), table_(find("Panel_duihuandaoju")), refresh_(find<stage::Text>("text_daojishino"))
    {
        closeOn("btn_guanbi");
        find(find("Panel_zhenxi"), "Btn_WoDeHaoYou").onTap([this] { showTab(false); });
        find(find("Panel_daoju"), "Btn_WoDeHaoYou").onTap([this] { showTab(true); });
        listen(model(), GuildModel::UPDATA_GUILD_DATA, [this] { show(); });
        showBuilding(GuildBuilding::shop, "text_shengjisuoxuno");
        updataGuildData();
    }

private:
    void show()
    {
        showBuilding(GuildBuilding::shop, "text_shengjisuoxuno");
        refresh_.start(model().getGuildData()->treasureRefreshCountDown, [this] { updataGuildData(); });
        goods_ = treasures_ ? treasures() : props();
        if (filled_) return table_.updateItems();
        filled_ = true;
        const std::function exchange = [this](const GuildGoods& goods) { this->exchange(goods); };
        table_.lazyLoad(rowsOf<GuildPropsListItem>([this] { return int(goods_.size()); },
            [this](GuildPropsListItem& row, int index) { row.setItemData(goods_[std::size_t(index)]); }, exchange));
    }

    void showTab(bool treasures)
    {
        treasures_ = treasures;
        setVisibleOf("Panel_zhenxi", treasures);
        setVisibleOf("Panel_daoju", !treasures);
        if (!filled_) return;
        goods_ = treasures ? this->treasures() : props();
        table_.updateItems();
        table_.table().jumpToStart();
    }

    static std::vector<GuildGoods> treasures()
    {
        std::vector<GuildGoods> goods;
        for (const std::vector<int>& offer : model().getGuildData()->treasureList)
            if (const auto row = offer.size() > 1 ? DataCache::getGuildTreasureData(offer[0]) : nullptr)
                goods.push_back({row->id, row->itemId, row->amount, row->contribute, offer[1], 0, true});
        return goods;
    }

    static std::vector<GuildGoods> props()
    {
        const protocol::PlayerGuildVo& guild = *model().getGuildData();
        std::vector<GuildGoods> goods;
        for (const GuildPropsData& row : DataCache::getDataList<GuildPropsData>()) {
            int used = 0;
            for (const std::vector<int>& record : guild.propsRecord)
                if (record.size() > 1 && record[0] == row.id) used = record[1];
            const bool closed = guild.upgradeStatus.shopLevel < row.openLevel;
            goods.push_back({row.id, row.itemId, row.amount, row.contribute, row.times - used, closed ? row.openLevel : 0});
        }
        return goods;
    }

    void exchange(const GuildGoods& goods)
    {
        const auto request = goods.isTreasure ? GuildService::treasureExchangeRequest(goods.id) : GuildService::propsExchangeRequest(goods.id);
        askOnce("btn_duihuan", request, [this, goods] {
            updataGuildData();
            UsePropGetAwardWindow::showView({{goods.itemId, goods.amount}});
        });
    }

    TableViewUtils table_;
    CountDown refresh_;
    std::vector<GuildGoods> goods_;  // of the open tab
    bool treasures_ = true, filled_ = false;
};

}  // namespace

void GuildModule::openGuildShopView() { SceneManager::addUI(std::make_shared<GuildShopView>()); }
