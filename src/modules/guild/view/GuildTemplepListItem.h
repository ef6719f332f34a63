#pragma once
#include "game/data/GuildTables.h"
#include "publicUi/Cell.h"
#include "stage/widgets/table_view.h"

/// What a kowtow gives at one level of the temple.
class GuildTemplepListItem : public Cell {
public:
    GuildTemplepListItem() : Cell("JiangLiYuLanLB") {}
    /// After a kowtow it tells what has become of the player's stamina.
    void setItemData(const TempleRewardsData& reward, bool received);

    static stage::TableSource rowsFor(std::vector<TempleRewardsData> rewards, bool received);
};
