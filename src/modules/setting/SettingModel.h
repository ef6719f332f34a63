#pragma once
#include <vector>

#include "game/data/DataCache.h"
#include "libs/Singleton.h"
#include "manager/PlayerState.h"

namespace protocol {
struct PlayerSettingsVo;
}

/// The handbook: everything that can be collected, and what of it the player has ever had.
class SettingModel : public Singleton<SettingModel>, public PlayerState {
public:
    using Items = std::vector<const ItemData*>;

    static Items getTypeHeros(int occupation);  // HeroData_OCCUPATION_
    static Items getTypeItems(int type);        // ItemData_EQUIP_TYPE_, of equipment or treasures
    static Items getRarityItems(const Items& items, int rarity);

    void setPlayerSettingsVo(const protocol::PlayerSettingsVo& settings);
    bool isEntity(int itemId) const { return std::ranges::count(gotItems_, itemId) > 0; }

    struct Progress {
        int got = 0, total = 0;
    };
    /// Of a kind: GridPackVo_PACK_TYPE_.
    Progress getCurrentHandbookCount(int packType) const;

    void forget() override { illustrateProgress_.clear(), gotItems_.clear(); }

private:
    std::vector<std::vector<int>> illustrateProgress_;  // by pack type: got, total
    std::vector<int> gotItems_;
};
