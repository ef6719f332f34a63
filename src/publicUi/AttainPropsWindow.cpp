#include "publicUi/AttainPropsWindow.h"

#include <fmt/format.h>

#include "stage/log.h"

void AttainPropsWindow::showWindow(const std::vector<protocol::DropItemVo>& rewards, Title title)
{
    stage::log(fmt::format("AttainPropsWindow: {} rewards, title {}", rewards.size(), int(title)));
}
