// What the notices of the server do to the lists of the player's packs.
#pragma once
#include <algorithm>
#include <cstdint>
#include <memory>
#include <vector>

#include "protocol/services/common.h"

using PackPtr = protocol::Shared<const protocol::GridPackVo>;  // nothing before it has come
using PackItems = std::vector<protocol::PackItemPtr>;

/// The own id of a piece that is more than one of many: equipment, a treasure, a star stone.
const protocol::Id& ownIdOf(const protocol::PackItemPtr& piece);

/// The entry with that id, or with the same thing in it, gives way to the new one, or goes when there is none left.
/// Of a fragment only the count is read. True when the entry is new.
bool mergePackItem(PackItems& items, protocol::EntryId entryId, const protocol::PackItemPtr& item, bool fragment = false);

/// Largest first. Asks once for each element, whatever that costs.
template <class Element, class Key> void sortByKey(std::vector<Element>& list, Key key)
{
    std::vector<std::pair<std::int64_t, Element>> keyed;
    keyed.reserve(list.size());
    for (Element& each : list) {
        const std::int64_t its = key(*each);
        keyed.emplace_back(its, std::move(each));
    }
    std::stable_sort(keyed.begin(), keyed.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
    for (std::size_t i = 0; i < list.size(); ++i) list[i] = std::move(keyed[i].second);
}
