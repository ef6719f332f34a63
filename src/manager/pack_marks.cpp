// What the packs' contents light up: red dots, and the marks of things that can be raised.
#include "game/rules/Items.h"
#include "manager/Me.h"
#include "manager/PackageManager.h"
#include "manager/RedPointNotifyManager.h"

using Const = protocol::GameModelConst;

bool PackageManager::hasKeyFor(int chest) const
{
    const auto box = std::ranges::find(rules::boxes, chest, &rules::Box::chest);
    return box != rules::boxes.end() && getPropsNum(box->key) > 0;
}

void PackageManager::showBoxes() const
{
    const bool waits =
        std::ranges::any_of(rules::boxes, [this](const rules::Box& box) { return getPropsNum(box.chest) > 0 && hasKeyFor(box.chest); });
    RedPointNotifyManager::getInstance().dispatchEvent(
        RedPointNotifyManager::RedPointNotify_ID_PROP, waits ? Const::RedPointNotify_STATE_SHOW : Const::RedPointNotify_STATE_HIDE);
}

void PackageManager::showEquipDebris() const
{
    if (equipDebrisCount_ > 0)
        RedPointNotifyManager::getInstance().dispatchEvent(RedPointNotifyManager::RedPointNotify_ID_EQUIP, Const::RedPointNotify_STATE_SHOW);
}

void PackageManager::isUpgrade(stage::Node& mark, int level, int factor, stage::Vec2 position)
{
    mark.stopActions();
    mark.setPosition(position);
    mark.setVisible(level < me::level() * factor);
    if (mark.visible()) mark.run(stage::forever(stage::jump(0.8, 10, 1)));
}
