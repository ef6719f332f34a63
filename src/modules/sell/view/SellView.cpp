#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/EquipColumns.h"
#include "game/rules/Selling.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PackageManager.h"
#include "modules/equipment/model/EquipmentModel.h"
#include "modules/sell/SellModel.h"
#include "modules/sell/SellModule.h"
#include "net/kt9/OneRequest.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/ItemCell.h"
#include "publicUi/TickList.h"
#include "scenes/SceneManager.h"
#include "stage/log.h"

namespace {

using protocol::PackItemPtr;
using protocol::PlayerHeroPtr;
using sellType = SellModule::sellType;

std::int64_t logged(const char* label, std::int64_t price)
{
    stage::log(fmt::format("{}{}", label, price));
    return price;
}

struct SellItemHero : ItemCell {
    explicit SellItemHero(stage::Widget& cell) : ItemCell(cell) {}

    void setData(const PlayerHeroPtr& hero)
    {
        show(*hero);
        setNumber("text_jiage", tick(hero).worth);
    }
    static TickList::Tick tick(const PlayerHeroPtr& hero) { return {hero->playerHeroId, logged("英雄出售价格：", rules::sellPrice(*hero))}; }
    static int rarity(const PlayerHeroPtr& hero) { return DataCache::getHeroData(hero->heroId)->rarity(); }
};

struct SellItemEquip : ItemCell {
    explicit SellItemEquip(stage::Widget& cell) : ItemCell(cell) {}

    void setData(const PackItemPtr& item)
    {
        const ItemData& row = show(*item);
        setVisibleOf("ic_taozhuang", row.equip().suitDataId);
        setText("text_shuxing", EquipmentModel::getEquipAtt(*item));
        setNumber("text_jiage", tick(item).worth);
    }
    static TickList::Tick tick(const PackItemPtr& item) { return {item->extension->id, logged("装备出售价格：", rules::sellPrice(*item))}; }
    static int rarity(const PackItemPtr& item) { return DataCache::getItemData(item->itemId)->rarity(); }
};

/// Of props the whole stack goes.
struct SellItemProp : ItemCell {
    explicit SellItemProp(stage::Widget& cell) : ItemCell(cell) {}

    void setData(const PackItemPtr& item)
    {
        const ItemData& row = show(*item);
        setText("text_shuliang", fmt::format("x{}", item->count));
        setText("text_miaoshu", row.intro());
        setNumber("text_jiage", tick(item).worth);
    }
    static TickList::Tick tick(const PackItemPtr& item) { return {protocol::Id(item->id), rules::sellPrice(*item)}; }
    static int rarity(const PackItemPtr& item) { return DataCache::getItemData(item->itemId)->rarity(); }
};

std::string title(sellType type)
{
    switch (type) {
    case sellType::hero: return "images/NewUi/Text/text_bchushouyingxiong.png";
    case sellType::equip: return "images/NewUi/Text/text_bchushouzhuangbei.png";
    default: return "images/NewUi/Text/text_bdaojuchushou.png";
    }
}

/// The list is what there was when the window opened, or after the last sale.
class SellView : public Window {
public:
    explicit SellView(sellType type)
        : Window("SellView", "ChuShouDJBWYXZB"),
          type_(type),
          count_(find<stage::Text>("text_shuliang")),
          list_(find("Panel_liebiao"), [this] { showSum(); })
    {
        find<stage::Image>("txt_biaoti").setPicture(title(type));
        closeOn("btn_guanbi");
        onTap("btn_xingji",
            [this] { SellModule::opeStarLevelSellSelectView(type_, guarded([this](const std::vector<int>& stars) { starSelectData(stars); })); });
        onTap("btn_chushou", [this] { sell(); });
        setVisibleOf("btn_xingji", type != sellType::prop);
        initData();
    }

private:
    void initData()
    {
        switch (type_) {
        case sellType::hero: offer<SellItemHero>("ChuShouYXLB", SellModel::heroes()); break;
        case sellType::equip: offer<SellItemEquip>("ChuShouZBLB", SellModel::equipment()); break;
        case sellType::prop: offer<SellItemProp>("ChuShouDJLB", SellModel::props()); break;
        }
        list_.setTicks({});
    }

    template <class Part, class Thing> void offer(const char* rowLayout, const std::vector<Thing>& things)
    {
        offers_.clear();
        for (const Thing& thing : things) offers_.emplace_back(Part::rarity(thing), Part::tick(thing));
        list_.show<Part>(rowLayout, things);
    }

    void showSum()
    {
        count_.setNumber(std::int64_t(list_.ticks().size()));
        setNumber("text_yinliang", list_.worth());
    }

    void starSelectData(const std::vector<int>& stars)
    {
        std::vector<TickList::Tick> ticks;
        for (const auto& [rarity, tick] : offers_)
            if (std::ranges::count(stars, rarity) > 0) ticks.push_back(tick);
        list_.setTicks(std::move(ticks));
    }

    void sell()
    {
        if (sale_.underWay()) return;
        const auto confirm = guarded([this, ids = list_.ids()] { request(ids); });
        CommonHintWindow::showWindow(confirm, {}, fmt::format("本次出售共可获得银两{}!", list_.worth()));
    }

    /// What has been sold is gone, also when this window is gone before the answer.
    void request(const std::string& ids)
    {
        const auto sold = guarded([this](std::int64_t silver) {
            initData();
            ErrorMessageManager::showTip(fmt::format("本次出售获得银两{}", silver));
        });
        switch (type_) {
        case sellType::hero:
            return sale_.ask(protocol::HeroService::sellHeroRequest(ids), [sold](const protocol::SellHeroVo& answer) {
                PackageManager::getInstance().removeHeroes(answer.deleteHeroIds);
                sold(answer.silver);
            });
        case sellType::equip:
            return sale_.ask(protocol::ItemService::sellEquipRequest(ids), [sold](const protocol::SellEquipVo& answer) {
                PackageManager::getInstance().removePackVo(protocol::GameModelConst::GridPackVo_PACK_TYPE_EQUIP, answer.deleteEquips);
                sold(answer.silver);
            });
        case sellType::prop: return sale_.ask(protocol::ItemService::sellItemRequest(ids), sold);
        }
    }

    const sellType type_;
    stage::Text& count_;  // rows have one of that name, too
    TickList list_;
    std::vector<std::pair<int, TickList::Tick>> offers_;  // with their rarities
    OneRequest sale_;
};

}  // namespace

void SellModule::opeSellView(sellType type) { SceneManager::addUI(std::make_shared<SellView>(type)); }
