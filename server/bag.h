#pragma once

#include "protocol/notifications.h"

#include <map>
#include <set>

namespace server {

/// A player's seven packs. It remembers what has changed since the client was last told.
class Bag {
public:
    Bag();

    const protocol::GridPackVo& pack(int type) const;
    int count(int itemId) const;
    /// Null when there is none.
    protocol::PackItemPtr entry(int type, int entryId) const;
    /// The piece with an id of its own, wherever it lies.
    protocol::PackItemPtr piece(const protocol::Id& ownId) const;
    /// The slots that are free; worn pieces take none.
    int room(int type) const;

    void add(int itemId, int count);
    /// False, and nothing happens, when there are too few.
    bool take(int itemId, int count);
    bool takeEntry(int type, int entryId, int count);
    /// To be written to; the client will be told the new state.
    protocol::PackItemVo& change(const protocol::PackItemPtr& item);
    void expand(int type, int slots);

    std::vector<protocol::PackItemNotify> takeNews();

private:
    std::map<int, protocol::GridPackVo> packs_;
    std::set<std::pair<int, int>> changed_;
    int lastEntryId_ = 0;
};

/// An item with an id of its own, as it is when new: equipment, a treasure or a star stone.
protocol::ItemExtension newExtension(int itemId, protocol::Id ownId);
/// Its attributes at its level.
void refreshEffects(protocol::PackItemVo& item);

}  // namespace server
