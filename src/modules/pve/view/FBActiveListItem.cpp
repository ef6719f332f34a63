#include "modules/pve/view/FBActiveListItem.h"

#include <fmt/format.h>

#include "manager/ModuleOpenManager.h"

void FBActiveListItem::setData(const protocol::IntervalVo& interval, const Activity& activity)
{
    auto& ground = find<stage::Image>("Panel_img");
    ground.setPicture(activity.ground);
    ground.setTint(interval.*activity.open ? stage::Color{} : stage::Color{100, 100, 100});
    find<stage::Image>("eff_guangxian").setPicture(activity.name);
    setText("Label_134", activity.days);
    setText("text_tiaojian", fmt::format("今日剩余挑战次数：{}", interval.*activity.timesLeft));
    setVisibleOf("Label_133", !ModuleOpenManager::isModuleOpen(activity.feature));
    setText("Label_133", fmt::format("{}级开放", ModuleOpenManager::getOpenMOduleLevel(activity.feature)));
}
