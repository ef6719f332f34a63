#include <fmt/format.h>

#include "game/data/DataCache.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "manager/EffectManager.h"
#include "manager/Me.h"
#include "modules/guild/GuildModule.h"
#include "modules/guild/view/GuildTemplepListItem.h"
#include "modules/guild/view/GuildWindow.h"
#include "publicUi/UsePropGetAwardWindow.h"
#include "scenes/SceneManager.h"
#include "utils/TableViewUtils.h"

namespace {

using protocol::GuildService;

std::vector<TempleRewardsData> rewards(int firstLevel, int lastLevel)
{
    std::vector<TempleRewardsData> rows = DataCache::getDataList<TempleRewardsData>();
    std::erase_if(rows, [&](const TempleRewardsData& row) { return row.id < firstLevel || row.id > lastLevel; });
    return rows;
}

/// A kowtow brings prestige, silver and stamina; the first of the day is free.
class GuildTemplepView : public GuildWindow {
public:
    GuildTemplepView() : GuildWindow("GuildTemplepView", "GuanGongMiao")
    {
        closeOn("btn_guanbi");
        EffectManager::playIn(find("Panel_xiangyan"), "eff_xiangyan");
        onTap("btn_jiangliyulan", GuildModule::openGuildTemplepPreView);
        onTap("btn_canbai", [this] { kowtow(); });
        listen(model(), GuildModel::UPDATA_GUILD_DATA, [this] { fetch(); });
        showBuilding(GuildBuilding::temple, "text_shengjisuoxuno");
        show({1, 0});
        needGuildData();
        fetch();
    }

private:
    void fetch()
    {
        ask(GuildService::preTempleKowtowRequest(), [this](const protocol::TempleKowtowVo& state) { show(state); });
    }

    void show(const protocol::TempleKowtowVo& state)
    {
        showBuilding(GuildBuilding::temple, "text_shengjisuoxuno");
        const bool open = state.openKowtowStatus != 0, left = state.kowtowTimes < rules::kowtowsADay(me::vipLevel());
        setVisibleOf("text_nothing", !open);
        setUsable("btn_canbai", open);
        setVisibleOf("btn_canbai", left);
        setVisibleOf("Panel_jiage", left && state.kowtowTimes > 0);
        setText("text_yuanbaoshu", fmt::format("{}元宝", rules::kowtowPrice(state.kowtowTimes)));
    }

    void kowtow()
    {
        const int level = model().getGuildData() ? model().getGuildData()->upgradeStatus.templeLevel : 0;
        askOnce("btn_canbai", GuildService::templeKowtowRequest(), [this, level] {
            updataGuildData();
            find("Panel_shengguang").addChild(EffectManager::playeArmatureOneTime("eff_canbai", true));
            UsePropGetAwardWindow::showGuildTemplepView(
                GuildTemplepListItem::rowsFor(rewards(level, level), true), UsePropGetAwardWindow::Panel::Narrow);
        });
    }
};

class GuildTemplepPreView : public Window {
public:
    GuildTemplepPreView() : Window("GuildTemplepPreView", "JiangLiYuLan")
    {
        closeOn("Btn_GuanBi");
        TableViewUtils(find("Panel_yulanliebiao")).lazyLoad(GuildTemplepListItem::rowsFor(rewards(1, 10), false));
    }
};

}  // namespace

void GuildModule::openGuildTemplepView() { SceneManager::addUI(std::make_shared<GuildTemplepView>()); }
void GuildModule::openGuildTemplepPreView() { SceneManager::addUI(std::make_shared<GuildTemplepPreView>()); }
