#pragma once
#include <functional>
#include <vector>

#include "protocol/services/common.h"
#include "stage/widgets/table_view.h"

/// What the player has just received, with a row for each thing.
struct UsePropGetAwardWindow {
    /// `closed` runs after the button, not when a touch beside the window closes it.
    static void showView(const std::vector<protocol::DropItemVo>& items, std::function<void()> closed = {});

    /// The same window with rows of the caller's own.
    enum class Panel { Wide, Narrow };
    static void showGuildTemplepView(stage::TableSource rows, Panel panel, std::function<void()> closed = {});
};
