#include "publicUi/UsePropGetAwardWindow.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/PropsColumns.h"
#include "game/rules/Items.h"
#include "manager/ErrorMessageManager.h"
#include "manager/TouchManager.h"
#include "publicUi/ListItem.h"
#include "scenes/SceneManager.h"
#include "utils/TableViewUtils.h"

GiftsWindow::GiftsWindow(std::string cname, stage::TableSource rows, Panel panel, std::function<void()> confirmed, std::function<void()> left)
    : Window(std::move(cname), "TianJianYiBao")
{
    const bool wide = panel == Panel::Wide;
    setVisibleOf("Panel_TianJianYiBao01", wide);
    setVisibleOf("Panel_TianJianYiBao02", !wide);
    lookIn(find(wide ? "Panel_TianJianYiBao01" : "Panel_TianJianYiBao02"));
    setVisibleOf("Btn_GuanBi", false);
    onTap("Btn_QueDing", [this, confirmed = std::move(confirmed)] {
        close();
        if (confirmed) confirmed();
    });
    TableViewUtils(find("Panel_LieBiao")).lazyLoad(std::move(rows));
    TouchManager::addTouchNode(*this, find("Bg_DiKuang01"), std::move(left));
}

stage::TableSource GiftsWindow::rowsFor(const std::vector<protocol::DropItemVo>& items)
{
    return rowsOf<ListItem>([count = int(items.size())] { return count; }, [items](ListItem& row, int index) { row.setData(items[index]); });
}

namespace {

class Received : public GiftsWindow {
public:
    Received(stage::TableSource rows, Panel panel, std::function<void()> closed)
        : GiftsWindow("UsePropGetAwardWindow", std::move(rows), panel, std::move(closed))
    {
        find<stage::Image>("Text_BeiBaoKuoChong").setPicture("images/NewUi/Text/text_bhuodejiangli.png");
    }
};

}  // namespace

void UsePropGetAwardWindow::showView(const std::vector<protocol::DropItemVo>& items, std::function<void()> closed)
{
    showGuildTemplepView(GiftsWindow::rowsFor(items), GiftsWindow::panelFor(items), std::move(closed));
}

void UsePropGetAwardWindow::showUsed(const PropsData& prop, int count, const protocol::DropItemsVo& got)
{
    if (!got.dropItems.empty()) return showView(got.dropItems);
    const int much = std::atoi(prop.props().logicParams[0].c_str()) * count;
    switch (rules::Use(prop.props().logicId)) {
    case rules::Use::stamina: return ErrorMessageManager::showTip(fmt::format("恢复{}点耐力", much));
    case rules::Use::energy: return ErrorMessageManager::showTip(fmt::format("恢复{}点活力", much));
    case rules::Use::truce: return ErrorMessageManager::showTip(fmt::format("免战{}小时", much));
    default: return;
    }
}

void UsePropGetAwardWindow::showGuildTemplepView(stage::TableSource rows, Panel panel, std::function<void()> closed)
{
    SceneManager::addUI(std::make_shared<Received>(std::move(rows), panel, std::move(closed)));
}
