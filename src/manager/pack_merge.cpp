#include "manager/pack_merge.h"

#include "protocol/services/item.h"

const protocol::Id& ownIdOf(const protocol::PackItemPtr& piece) { return piece->extension->id; }

bool mergePackItem(PackItems& items, protocol::EntryId entryId, const protocol::PackItemPtr& item, bool fragment)
{
    const bool gone = !item || item->count <= 0;
    const auto same = [&](const protocol::PackItemPtr& held) {
        if (held->id == entryId || (fragment && item && held->id == item->id)) return true;
        return item && item->extension && held->extension && !item->extension->id.none() && item->extension->id == held->extension->id;
    };
    const auto held = std::find_if(items.begin(), items.end(), same);
    if (held == items.end()) {
        if (!gone) items.push_back(item);
        return !gone;
    }
    if (gone) {
        items.erase(held);
        return false;
    }
    auto fresh = std::make_shared<protocol::PackItemVo>(fragment ? **held : *item);
    if (fresh->id == protocol::EntryId{}) fresh->id = (*held)->id;
    fresh->count = item->count;
    *held = std::move(fresh);
    return false;
}
