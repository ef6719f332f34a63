#include <algorithm>

#include "game/data/DataCache.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "modules/fetchWayShow/FetchWayView.h"
#include "samples.h"

namespace {

const ItemData& foundEverywhere()
{
    const auto ways = [](const ItemObtainData& row) {
        return 5 - std::ranges::count(row.sectionDataIds, 0) + 5 - std::ranges::count(row.dropTypes, 0);
    };
    return *DataCache::getItemData(std::ranges::max_element(DataCache::getDataList<ItemObtainData>(), {}, ways)->id);
}

const Samples fetchWay([] {
    return std::vector<Sample>{
        {"FetchWayView", "none", [] { FetchWayView::show(*DataCache::getItemData(1)); }},
        {"FetchWayView", "many", [] { FetchWayView::show(foundEverywhere()); }},
    };
});

}  // namespace
