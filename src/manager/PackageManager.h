// The player's packs: props, treasures, hero fragments, equipment and equipment fragments.
#pragma once
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "libs/Singleton.h"
#include "libs/Snapshot.h"
#include "manager/PlayerState.h"
#include "manager/pack_merge.h"
#include "net/kt9/OneRequest.h"
#include "protocol/game_model_const.h"
#include "stage/node.h"

class PackageManager : public Singleton<PackageManager>, public PlayerState {
public:
    static constexpr Event<> UPDATE_PROPS_PACKAGE{"UPDATE_PROPS_PACKAGE"};
    static constexpr Event<> UPDATE_PETS_PACKAGE{"UPDATE_PETS_PACKAGE"};
    static constexpr Event<> UPDATE_HERO_DEBRIS_PACKAGE{"UPDATE_HERO_DEBRIS_PACKAGE"};
    static constexpr Event<> UPDATE_EQUIP_PACKAGE{" UPDATE_EQUIP_PACKAGE"};
    static constexpr Event<> UPDATE_EQUIP_DEBRIS_PACKAGE{" UPDATE_EQUIP_DEBRIS_PACKAGE"};
    static constexpr Event<> UPDATE_PACKAGE_EXPAND_INFO{"UPDATE_PACKAGE_EXPAND_INFO"};

    /// Asks the server for everything: at the first use, and with every later login and reconnection.
    PackageManager() { reload(); }
    void reload();

    /// One entry of a pack has changed (PackItemNotify). `added` hears of a new one before everybody else.
    void updateItem(int packType, protocol::EntryId entryId, const protocol::PackItemPtr& item, const std::function<void()>& added = {});
    // What has been sold or used up.
    void removePackVo(int packType, const std::vector<protocol::EntryId>& entries);
    void removeHeroes(const std::vector<protocol::Id>& playerHeroIds);
    void updateSize(int packType, const protocol::PackSizeVo& size);

    // Nothing before they have come.
    PackPtr getPropListData();  // useable ones first, more or less: the item number of the others counts twice
    PackPtr getPetPackVo();     // carried ones first, then by quality and level
    PackPtr getEquipListData() const { return pack(protocol::GameModelConst::GridPackVo_PACK_TYPE_EQUIP); }
    PackPtr getEquipDebrisListData() const { return pack(protocol::GameModelConst::GridPackVo_PACK_TYPE_EQUIP_DEBRIS); }

    protocol::PackItemPtr getProp(int itemId) const;
    int getPropsNum(int itemId) const;  // of the first entry, if there are several
    bool hasKeyFor(int chest) const;
    static std::string getPropsName(int itemId);
    int getEquipDebrisCount() const { return equipDebrisCount_; }  // how many pieces the fragments would make

    /// What is carried takes no place.
    static int getUseSize(const protocol::GridPackVo& pack);
    struct Fullness {
        bool any = false;
        std::map<int, bool> packs;  // by type
    };
    Fullness checkPackageSize() const;

    // pack_expansion.cpp
    /// Its places, and how often it has been made larger; zeros before it has come.
    protocol::PackSizeVo getPackSize(int packType) const;
    /// Buys more places, one purchase at a time; `done` gets the new size, or nothing when the server refused. The player is told either way.
    void expand(int packType, std::function<void(const protocol::PackSizeVo*)> done);
    /// The same once the player has agreed to the price.
    void packExpandRequest(int packType, int expandTimes, std::function<void(const protocol::PackSizeVo&)> expanded = {});

    /// Rows of equipment: a row for each wearer, and rows of so many for the rest.
    static std::vector<PackItems> getBuildItems(const PackItems& items, int rowLength);

    // pack_marks.cpp
    /// A mark that hops while the thing can still be raised at the player's level.
    static void isUpgrade(stage::Node& mark, int level, int factor = 2, stage::Vec2 position = {193, 57});

    // For whoever counts: it starts at 0 with each load, and anew when the treasure window closes.
    int getAddCount() const { return addCount_; }
    void setAddCount(int count) { addCount_ = count; }

    void forget() override;

private:
    PackPtr pack(int type) const;
    void load(int type);
    void changed(int type);
    void showBoxes() const;  // the red dots of what can be opened or put together
    void showEquipDebris() const;
    void countEquipDebris();

    std::map<int, Snapshot<protocol::GridPackVo>> packs_;
    std::set<int> loaded_;  // since the last load began
    int equipDebrisCount_ = 0;
    int addCount_ = 0;
    OneRequest expansion_;
};
