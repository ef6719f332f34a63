#pragma once
#include <functional>
#include <vector>

#include "game/data/DataCache.h"
#include "protocol/services/common.h"
#include "scenes/View.h"
#include "stage/widgets/table_view.h"

/// The window itself, for others who give something. It has the title of its layout.
class GiftsWindow : public Window {
public:
    enum class Panel { Wide, Narrow };
    /// `confirmed` runs after the button, `left` after a touch beside the window.
    GiftsWindow(std::string cname, stage::TableSource rows, Panel panel, std::function<void()> confirmed, std::function<void()> left = {});

    static stage::TableSource rowsFor(const std::vector<protocol::DropItemVo>& items);
    static Panel panelFor(const std::vector<protocol::DropItemVo>& items) { return items.size() < 2 ? Panel::Narrow : Panel::Wide; }
};

/// What the player has just received, with a row for each thing.
struct UsePropGetAwardWindow {
    /// `closed` runs after the button, not when a touch beside the window closes it.
    static void showView(const std::vector<protocol::DropItemVo>& items, std::function<void()> closed = {});
    /// After a use: what was in it, or a tip that tells what else it did.
    static void showUsed(const PropsData& prop, int count, const protocol::DropItemsVo& got);

    /// The same window with rows of the caller's own.
    using Panel = GiftsWindow::Panel;
    static void showGuildTemplepView(stage::TableSource rows, Panel panel, std::function<void()> closed = {});
};
