#pragma once
#include "protocol/services/guild.h"
#include "scenes/View.h"

/// One of two guilds in a row, to which the player may apply.
class GuildListItem : ViewPart {
public:
    GuildListItem(stage::Widget& half, bool mayApply) : ViewPart(half), mayApply_(mayApply) {}
    void setItemData(const protocol::GuildSummaryVo& guild);

private:
    void apply(const protocol::Id& guild);
    void showApplied(bool applied);

    const bool mayApply_;
};
