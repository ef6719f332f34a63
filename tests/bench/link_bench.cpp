// What a burst of the server's notices costs a client that holds a rich player: 10,000 of mixed kinds should take less than 100 ms.
#include <benchmark/benchmark.h>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/services/service_notify_listeners.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "protocol/amf3.h"
#include "protocol/notifications.h"
#include "test_app.h"

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int heroCount = 300, entryCount = 500, noticeCount = 10'000;

// Notices are turned into bytes before the clock runs, while hear decodes them within it, so the
// measure holds the client's share of the work and not the sender's.
template <class Notice> std::string bytes(const Notice& notice) { return encodeAmf3(toValue(notice)); }
void hear(const std::string& message) { handleNotice(*decodeAmf3(message)); }

std::vector<int> itemsOf(std::string_view kind)
{
    std::vector<int> ids;
    // Rows of the player's own figure are left out, so the ids found for HeroData are those of
    // ordinary heroes.
    for (const ItemData& row : DataCache::getDataList<ItemData>())
        if (row.kind() == kind && !row.hero().player) ids.push_back(row.id());
    return ids;
}

PackItemNotify item(int packType, int id, int itemId, int count)
{
    auto entry = std::make_shared<PackItemVo>(PackItemVo{EntryId{id}, itemId, count, {}});
    // Only equipment carries an extension, with an id and two effects. Entries for the other packs
    // go without one, which makes them cheaper to decode.
    if (packType == Const::GridPackVo_PACK_TYPE_EQUIP) {
        EquipExtensionVo extension;
        extension.id = "e" + std::to_string(id);
        extension.effects = {{1, 20}, {12, 300}};
        entry->extension = extension;
    }
    return {packType, EntryId{id}, entry};
}

PlayerHeroNotify hero(int operation, int id, int heroId, int level)
{
    auto record = std::make_shared<PlayerHeroVo>();
    record->playerHeroId = id, record->heroId = heroId, record->level = level;
    record->skillDataIds = {1, 2}, record->karmaIdList = {1, 2, 3};
    return {operation, id, record};
}

void applyNotices(benchmark::State& state)
{
    TestApp app;
    app.login("rich", "rich");
    // Both must have arrived before going on: the entries below go into the packs, and the
    // section's id is read from the adventure.
    app.until([] { return PackageManager::getInstance().getEquipDebrisListData() && PlayerAdventureManager::getInstance().getPlayerAdventureVo(); });

    const std::vector<int> heroIds = itemsOf("HeroData");
    const std::pair<int, std::vector<int>> packs[] = {{Const::GridPackVo_PACK_TYPE_PROPS, itemsOf("PropsData")},
        {Const::GridPackVo_PACK_TYPE_EQUIP, itemsOf("EquipData")}, {Const::GridPackVo_PACK_TYPE_EQUIP_DEBRIS, itemsOf("EquipDebrisData")},
        {Const::GridPackVo_PACK_TYPE_HERO_DEBRIS, itemsOf("HeroDebrisData")}};
    // The same id leads to the same pack and the same item each time, so a later notice changes an
    // entry made earlier and adds none. Id 6 gives 6 % 4 = 2, the equipment debris, as entry
    // 100,006.
    const auto itemIn = [&](int id, int count) {
        const auto& [type, ids] = packs[id % std::size(packs)];
        return item(type, 100'000 + id, ids[std::size_t(id) % ids.size()], count);
    };
    // Fills up from the heroes the player already has, numbering the new ones by their place: the
    // last is 100,299. A player with 300 or more gets none.
    for (int i = PlayerHeroManager::getInstance().getUseSize(); i < heroCount; ++i)
        handleNotice(toValue(hero(Const::PlayerHeroNotify_OPT_TYPE_ADD, 100'000 + i, heroIds[std::size_t(i) % heroIds.size()], 1)));
    for (int i = 0; i < entryCount; ++i) handleNotice(toValue(itemIn(i, 1)));

    const int section = PlayerAdventureManager::getInstance().getNormalChapterVo(1)->sections[0]->sectionDataId;
    const int lastHero = 100'000 + heroCount - 1;
    PlayerChatNotify talk;
    talk.channel = Const::PlayerChatNotify_CHANNEL_WORLD, talk.name = "someone", talk.content = "a line of talk";
    std::vector<std::string> notices;
    // Each run of ten notices has one of each of the six kinds named and four of items, which
    // makes 4,000 item notices in 10,000.
    for (int i = 0; i < noticeCount; ++i) switch (i % 10) {
        case 0: notices.push_back(bytes(PlayerCurrencyNotify{1 + i % 7, i})); break;
        case 1: notices.push_back(bytes(PlayerExpNotify{i, 1})); break;
        // Here i ends in 2, so the ids lie between 100,207 and 100,297: i = 42 gives 100,257 at
        // level 42. For all of them to have been added above, getUseSize must have been 207 or
        // less.
        case 2: notices.push_back(bytes(hero(Const::PlayerHeroNotify_OPT_TYPE_UPDATE, lastHero - i % 100, heroIds[0], i % 100))); break;
        case 3: notices.push_back(bytes(SectionNotify{std::make_shared<SectionVo>(SectionVo{section, 1, i % 5})})); break;
        case 4: notices.push_back(bytes(RedPointNotify{{{1 + i % 22, i % 3}}})); break;
        case 5: notices.push_back(bytes(talk)); break;
        // Folding i by entryCount keeps to the entries laid in above, and the count stays between
        // 1 and 9, never zero. Notice 1,006 sets entry 100,006 to 1 + 1006 % 9 = 8.
        default: notices.push_back(bytes(itemIn(i % entryCount, 1 + i % 9)));
        }
    // Every round hears the same bytes again, so from the second on they meet a state that these
    // notices have already shaped.
    for (auto _ : state)
        for (const std::string& notice : notices) hear(notice);
}

BENCHMARK(applyNotices)->Unit(benchmark::kMillisecond);

}  // namespace
