#include "modules/guild/view/GuildTemplepListItem.h"

#include <fmt/format.h>

#include "manager/Me.h"
#include "utils/TableViewUtils.h"

void GuildTemplepListItem::setItemData(const TempleRewardsData& reward, bool received)
{
    setText("text_weiwangshuliang", fmt::format("+{}", reward.prestige));
    setText("text_yinliangshuliang", fmt::format("+{}", reward.silver));
    setNumber("AtlasLabel_ShuZi01", reward.id);
    setVisibleOf("Ic_JianTou01", received);
    const int now = me::stamina();
    setText("text_nailino", received ? std::to_string(now - reward.stamina) : fmt::format("+{}", reward.stamina));
    find<stage::Text>(find("Ic_JianTou01"), "text_nailino").setNumber(now);
}

stage::TableSource GuildTemplepListItem::rowsFor(std::vector<TempleRewardsData> rewards, bool received)
{
    const auto all = std::make_shared<const std::vector<TempleRewardsData>>(std::move(rewards));
    return rowsOf<GuildTemplepListItem>([all] { return int(all->size()); },
        [all, received](GuildTemplepListItem& row, int index) { row.setItemData((*all)[std::size_t(index)], received); });
}
