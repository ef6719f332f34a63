/*
 * Gathers the samples that static Samples objects enter, and opens one by window name and values.
 * An entry is a function, not a finished list; windowSamples calls each one anew, so game data is
 * read at that moment and not at program start. The other functions feed the samples with the
 * longest items, drop lists, a changed player record and a delayed tap.
 */
#include "samples.h"

#include <algorithm>
#include <stdexcept>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/EquipColumns.h"
#include "manager/PlayerManager.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

/// Made when the first feature enters.
std::vector<std::function<std::vector<Sample>()>>& features()
{
    // Samples objects in different files are constructed in no fixed order; a local static exists
    // as soon as the first of them needs it.
    static std::vector<std::function<std::vector<Sample>()>> all;
    return all;
}

}  // namespace

Samples::Samples(std::function<std::vector<Sample>()> list) { features().push_back(std::move(list)); }

std::vector<Sample> windowSamples()
{
    std::vector<Sample> all;
    for (const auto& feature : features())
        for (Sample& sample : feature()) all.push_back(std::move(sample));
    // Stable, so samples of one window keep their order of entry, on which openSample relies when
    // values is empty.
    std::ranges::stable_sort(all, {}, &Sample::window);
    return all;
}

void openSample(const std::string& window, const std::string& values)
{
    for (const Sample& sample : windowSamples())
        if (sample.window == window && (values.empty() || sample.values == values)) return sample.open();
    throw std::invalid_argument("no sample of " + window + " " + values);
}

namespace {

/// The first one that is seen.
const stage::Node* shownBelow(const stage::Node& node, std::string_view name)
{
    // An invisible node ends the search below it, even if a child there has the right name.
    if (!node.visible() || node.name() == name) return node.visible() ? &node : nullptr;
    for (const auto& child : node.children())
        if (const stage::Node* found = shownBelow(*child, name)) return found;
    return nullptr;
}

}  // namespace

void tapSoon(const std::string& window, const std::string& widget)
{
    stage::App::get().scheduler().once(0.2, [window, widget] {
        const View* view = SceneManager::getUIByName(window);
        const stage::Node* button = view ? shownBelow(*view, widget) : nullptr;
        if (!button) return;  // its data did not come
        stage::TouchDispatcher& touches = stage::App::get().touches();
        const stage::Vec2 at = button->boxInScene().centre();
        touches.begin(*stage::App::get().scene(), 1, at);
        touches.end(1, at);
    });
}

const ItemData& longestItem(const std::function<bool(const ItemData&)>& fits)
{
    // A name of 12 bytes with an intro of 80 gives 12'080 and beats 11 with 900, which gives
    // 11'900. Misfits count 0, so if nothing fits, the first item of the table is returned.
    const auto length = [&](const ItemData& item) { return fits(item) ? item.name().size() * 1000 + item.intro().size() : 0; };
    return *std::ranges::max_element(DataCache::getDataList<ItemData>(), {}, length);
}
const ItemData& longestItem(std::string_view kind)
{
    return longestItem([kind](const ItemData& item) { return item.kind() == kind; });
}

std::vector<protocol::DropItemVo> drops(std::size_t amount, int count)
{
    std::vector<protocol::DropItemVo> list;
    if (amount > 1) list.push_back({longestItem([](const ItemData& item) { return item.equip().suitDataId > 0; }).id(), count});  // it glows
    // With the item above, seven kinds make eight; a larger amount gets no more.
    for (const char* kind : {"HeroDebrisData", "PetDebrisData", "PropsData", "PetData", "HeroData", "EquipDebrisData", "WarSoulData"})
        if (list.size() < amount) list.push_back({longestItem(kind).id(), count});
    return list;
}

void openAs(const std::function<void(protocol::PlayerInfo&)>& change, const std::function<void()>& open)
{
    protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
    // Put back once open returns, so the window has to read the changed values while it opens.
    const protocol::PlayerInfo before = player;
    change(player);
    open();
    player = before;
}
