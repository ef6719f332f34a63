#pragma once

#include <set>

#include "protocol/services/item.h"

namespace server {

/// A player's seven packs, as they are kept.
struct Packs {
    static constexpr auto className = "Packs";
    std::vector<protocol::GridPackVo> packs = empty();  // by type, from 1
    int lastEntryId = 0;

    static std::vector<protocol::GridPackVo> empty();
};
BOOST_DESCRIBE_STRUCT(Packs, (), (packs, lastEntryId))

/// What a player does with the packs. It remembers what has changed since the client was last told.
class Bag {
public:
    explicit Bag(Packs& kept);

    const protocol::GridPackVo& pack(int type) const;
    /// How many there are to be used up or given away: what a hero wears is not.
    int count(int itemId) const;
    /// Null when there is none.
    protocol::PackItemPtr entry(int type, protocol::EntryId entryId) const;
    /// The piece with an id of its own, wherever it lies.
    protocol::PackItemPtr piece(const protocol::Id& ownId) const;
    /// The slots that are free; worn pieces take none, but worn star stones do.
    int room(int type) const;

    void add(int itemId, int count);
    /// Of pieces those of the lowest level. False, and nothing happens, when there are too few.
    bool take(int itemId, int count);
    bool takeEntry(int type, protocol::EntryId entryId, int count);
    /// To be written to; the client will be told the new state.
    protocol::PackItemVo& change(const protocol::PackItemPtr& item);
    void expand(int type, int slots);

    std::vector<protocol::PackItemNotify> takeNews();
    void forgetNews() { changed_.clear(); }

private:
    protocol::GridPackVo* find(int type) const;

    Packs& kept_;
    std::set<std::pair<int, protocol::EntryId>> changed_;
};

/// An item with an id of its own, as it is when new: equipment, a treasure or a star stone.
protocol::ItemExtension newExtension(int itemId, protocol::Id ownId);
/// Its attributes at its level.
void refreshEffects(protocol::PackItemVo& item);

}  // namespace server
