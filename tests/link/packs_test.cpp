/*
 * Hands pack notices to the managers and reads back what they then hold: lists, counts, red dots
 * and limits. entry() builds a plain item and owned() one with an extension; notice() delivers it
 * for a pack type, and the checks ask the same singletons that the notice has reached. Entering
 * comes before the notices, so the changes fall on packs already loaded. getUseSize and
 * getBuildItems are static and are tried on lists made by hand.
 */
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/PropsColumns.h"
#include "game/rules/Items.h"
#include "link_test.h"
#include "manager/RedPointNotifyManager.h"
#include "manager/StarStoneManager.h"
#include "modules/equipment/model/EquipmentModel.h"

using namespace protocol;
using testing::ElementsAre;

namespace {

PackItemPtr entry(int id, int itemId, int count) { return std::make_shared<PackItemVo>(PackItemVo{EntryId{id}, itemId, count, {}}); }

// The id of the entry and the id in the extension are two different things: the first is a place
// in the pack, the second belongs to the piece itself. An empty wearer means that nobody wears it.
template <class Extension> PackItemPtr owned(int id, int itemId, const char* ownId, const char* wearer = "", int level = 0)
{
    Extension extension;
    extension.id = ownId, extension.heroId = wearer, extension.level = level;
    return std::make_shared<PackItemVo>(PackItemVo{EntryId{id}, itemId, 1, extension});
}

// Keeps the order of the pack, so a comparison with the result checks the sorting too.
std::vector<int> idsIn(const PackItems& items)
{
    std::vector<int> ids;
    for (const auto& item : items) ids.push_back(int(item->id));
    return ids;
}

/// The first items of a kind, by rarity or more.
int itemOf(std::string_view kind, int rarity = 0)
{
    // Rows whose hero is a player are passed over. Finding nothing throws, so a test stops there
    // and does not go on with an item that does not exist.
    for (const ItemData& row : DataCache::getDataList<ItemData>())
        if (row.kind() == kind && row.rarity() >= rarity && !row.hero().player) return row.id();
    throw std::runtime_error("no such item");
}

TEST_F(LinkTest, NoticesChangeThePacks)
{
    enter();
    PackageManager& packs = PackageManager::getInstance();
    int told = 0;
    packs.addEventListener(PackageManager::UPDATE_PROPS_PACKAGE, [&] { ++told; });
    const auto change = [](EntryId id, PackItemPtr item) { notice(PackItemNotify{Const::GridPackVo_PACK_TYPE_PROPS, id, std::move(item)}); };
    const std::size_t before = packs.getPropListData()->items.size();

    // Holding the pointer keeps this list alive. Its size can stay the same only if a notice
    // leaves the list alone and the manager goes on with another.
    const PackPtr shown = packs.getPropListData();  // a list on the screen
    change(EntryId{90001}, entry(90001, 1008, 3));
    EXPECT_EQ(shown->items.size(), before) << "whoever walks over it is not disturbed";
    EXPECT_EQ(packs.getPropListData()->items.size(), before + 1);
    const PackItemPtr held = packs.getProp(1008);
    // The count in a notice is the new total: 3 and then 9 make 9, not 12.
    change(held->id, entry(int(held->id), 1008, 9));
    EXPECT_EQ(packs.getPropsNum(1008), 9);
    // Two ways to take an item out, a count of 0 and no item at all. Both tell the listeners,
    // which makes four events for four notices.
    change(held->id, entry(int(held->id), 1008, 0));
    change(EntryId{90001}, nullptr);
    EXPECT_EQ(packs.getPropsNum(1008), 0);
    EXPECT_EQ(told, 4);

    // One id that is there and one that is not: the unknown one does no harm, and the whole call
    // is told once.
    packs.removePackVo(Const::GridPackVo_PACK_TYPE_PROPS, {packs.getPropListData()->items[0]->id, EntryId{424242}});
    EXPECT_EQ(told, 5);
    int previous = 0;
    for (const auto& item : packs.getPropListData()->items) {
        // The order expected is by item id, with the id doubled for what cannot be used. So 1008,
        // if not useable, counts as 2016 and stands after a useable 2000 but before a useable
        // 2100.
        const int key = item->itemId * (DataCache::getPropsData(item->itemId)->props().useable ? 1 : 2);
        EXPECT_GE(key, previous);
        previous = key;
    }
}

TEST_F(LinkTest, APieceOfEquipmentIsKnownByItsOwnId)
{
    enter();
    PackageManager& packs = PackageManager::getInstance();
    const int precious = itemOf("EquipData", Const::ItemData_RARITY_PURPLE);
    const auto change = [](EntryId id, PackItemPtr item) { notice(PackItemNotify{Const::GridPackVo_PACK_TYPE_EQUIP, id, std::move(item)}); };
    const auto find = [&](int id) {
        for (const auto& item : packs.getEquipListData()->items)
            if (item->id == EntryId{id}) return item;
        // Null when no entry has this id, hence the ASSERT before the level is read through it.
        return PackItemPtr();
    };
    change(EntryId{90001}, owned<EquipExtensionVo>(90001, precious, "e77"));
    EXPECT_TRUE(EquipmentModel::getInstance().isAddEquip(EntryId{90001}));
    EXPECT_TRUE(RedPointNotifyManager::getInstance().isHideOrShow2Common(RedPointNotifyManager::RedPointNotify_ID_ADD_EQUIP));

    // Neither the notice nor the item names entry 90001 here. Only "e77" leads to it, and the
    // level changes while the entry id stays.
    change({}, owned<EquipExtensionVo>(0, precious, "e77", "", 12));
    ASSERT_TRUE(find(90001)) << "it keeps its place";
    EXPECT_EQ(find(90001)->extension->level, 12);
    // A count of 0 with no entry id removes the piece too, again found by "e77".
    auto gone = owned<EquipExtensionVo>(0, precious, "e77");
    gone->count = 0;
    change({}, gone);
    EXPECT_FALSE(find(90001));
}

TEST_F(LinkTest, ADotShowsThatAChestCanBeOpened)
{
    enter("new", "new");
    const auto shown = [] { return RedPointNotifyManager::getInstance().isHideOrShow2Common(RedPointNotifyManager::RedPointNotify_ID_PROP); };
    // A box is a pair of the chest's item id and that of its key. Three chests without a key show
    // no dot; a single key is enough.
    const auto& [chest, key] = rules::boxes[0];
    notice(PackItemNotify{Const::GridPackVo_PACK_TYPE_PROPS, EntryId{90001}, entry(90001, chest, 3)});
    EXPECT_FALSE(shown());
    notice(PackItemNotify{Const::GridPackVo_PACK_TYPE_PROPS, EntryId{90002}, entry(90002, key, 1)});
    EXPECT_TRUE(shown());
}

TEST_F(LinkTest, PacksAreFullOnlyOnceAllHaveCome)
{
    enter();
    PackageManager& packs = PackageManager::getInstance();
    packs.updateSize(Const::GridPackVo_PACK_TYPE_PROPS, {1, 0});
    EXPECT_TRUE(packs.checkPackageSize().packs[Const::GridPackVo_PACK_TYPE_PROPS]);
    // Nothing is waited for between the reload and the check, so a pack that was full a moment ago
    // must not count as full while it is being asked for again.
    packs.reload();
    EXPECT_FALSE(packs.checkPackageSize().any);

    GridPackVo equipment;
    // Entries 0 and 1 are worn by "7", which leaves 5 - 2 = 3 places in use.
    for (int i = 0; i < 5; ++i) equipment.items.push_back(owned<EquipExtensionVo>(i, 1, "", i < 2 ? "7" : ""));
    EXPECT_EQ(PackageManager::getUseSize(equipment), 3) << "what is worn takes no place";
}

TEST_F(LinkTest, EveryWearerHasARow)
{
    PackItems items;
    // The id is the position in the list, taken before the item is added. Worn items are gathered
    // by wearer in order of first appearance: 0 and 2 for "a", 1 for "b". The six that nobody
    // wears, 3 to 8, are cut into rows of at most 4.
    for (const char* wearer : {"a", "b", "a", "", "", "", "", "", ""}) items.push_back(owned<EquipExtensionVo>(int(items.size()), 1, "", wearer));
    std::vector<std::vector<int>> rows;
    for (const PackItems& row : PackageManager::getBuildItems(items, 4)) rows.push_back(idsIn(row));
    EXPECT_THAT(rows, ElementsAre(ElementsAre(0, 2), ElementsAre(1), ElementsAre(3, 4, 5, 6), ElementsAre(7, 8)));
}

TEST_F(LinkTest, StarStonesFollowTheirWearers)
{
    StarStoneManager& stones = StarStoneManager::getInstance();
    EXPECT_FALSE(stones.getStarStonePack()) << "nothing has come yet";
    enter();
    ASSERT_TRUE(app.until([&] { return stones.getStarStonePack() != nullptr; }));
    const std::string wearer = PlayerHeroManager::getInstance().getLineUpHeros()[0]->playerHeroId.text();
    const auto change = [](const PackItemPtr& stone) { notice(PackItemNotify{Const::GridPackVo_PACK_TYPE_WAR_SOUL, stone->id, stone}); };
    // Walks over a copy, because the notices sent from the loop change the pack itself. Afterwards
    // the pack holds just the stones added below.
    for (const auto& stone : PackItems(stones.getStarStonePack()->items))
        notice(PackItemNotify{Const::GridPackVo_PACK_TYPE_WAR_SOUL, stone->id, nullptr});

    const int fine = itemOf("WarSoulData", Const::ItemData_RARITY_PURPLE), plain = itemOf("WarSoulData");
    change(owned<WarSoulExtensionVo>(1, fine, "s1", "", 40));
    change(owned<WarSoulExtensionVo>(2, plain, "s2", wearer.c_str(), 0));
    change(owned<WarSoulExtensionVo>(3, plain, "s3", "", 3));
    // The worn stone leads although it is plain and of level 0. Of the other two, the finer one
    // with the higher level comes first.
    EXPECT_THAT(idsIn(stones.getStarStonePack()->items), ElementsAre(2, 1, 3));
    EXPECT_EQ(stones.getStarStoneVo2("s1")->id, EntryId{1});
    stones.removeStarStoneVo({EntryId{1}, EntryId{3}});
    EXPECT_THAT(idsIn(stones.getStarStonePack()->items), ElementsAre(2));
}

}  // namespace
