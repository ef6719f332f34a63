#include "publicUi/UsePropGetAwardWindow.h"

#include "manager/TouchManager.h"
#include "publicUi/ListItem.h"
#include "scenes/SceneManager.h"
#include "utils/TableViewUtils.h"

namespace {

class Received : public Window {
public:
    Received(stage::TableSource rows, bool wide, std::function<void()> closed) : Window("UsePropGetAwardWindow", "TianJianYiBao.json")
    {
        setVisibleOf("Panel_TianJianYiBao01", wide);
        setVisibleOf("Panel_TianJianYiBao02", !wide);
        lookIn(find(wide ? "Panel_TianJianYiBao01" : "Panel_TianJianYiBao02"));
        find<stage::Image>("Text_BeiBaoKuoChong").setPicture("images/NewUi/Text/text_bhuodejiangli.png");
        setVisibleOf("Btn_GuanBi", false);
        onTap("Btn_QueDing", [this, closed = std::move(closed)] {
            close();
            if (closed) closed();
        });
        TableViewUtils(find("Panel_LieBiao")).lazyLoad(std::move(rows));
        TouchManager::addTouchNode(*this, find("Bg_DiKuang01"));
    }
};

}  // namespace

void UsePropGetAwardWindow::showView(const std::vector<protocol::DropItemVo>& items, std::function<void()> closed)
{
    const auto rows =
        rowsOf<ListItem>([count = int(items.size())] { return count; }, [items](ListItem& row, int index) { row.setData(items[index]); });
    showGuildTemplepView(rows, items.size() < 2 ? Panel::Narrow : Panel::Wide, std::move(closed));
}

void UsePropGetAwardWindow::showGuildTemplepView(stage::TableSource rows, Panel panel, std::function<void()> closed)
{
    SceneManager::addUI(std::make_shared<Received>(std::move(rows), panel == Panel::Wide, std::move(closed)));
}
