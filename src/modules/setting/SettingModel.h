#pragma once
#include <vector>

#include "game/data/DataCache.h"
#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/player.h"

/// The handbook: everything that can be collected, and what of it the player has ever had.
class SettingModel : public Singleton<SettingModel>, public PlayerState {
public:
    using Items = std::vector<const ItemData*>;

    static Items getTypeHeros(int occupation);  // HeroData_OCCUPATION_
    static Items getTypeItems(int type);        // ItemData_EQUIP_TYPE_, of equipment or treasures
    static Items getRarityItems(const Items& items, int rarity);

    void setPlayerSettingsVo(protocol::PlayerSettingsVo settings) { settings_ = std::move(settings); }
    bool isEntity(int itemId) const { return std::ranges::count(settings_.gotItems, itemId) > 0; }

    struct Progress {
        int got = 0, total = 0;
    };
    /// Of a kind: GridPackVo_PACK_TYPE_.
    Progress getCurrentHandbookCount(int packType) const;

    void forget() override { settings_ = {}; }

private:
    protocol::PlayerSettingsVo settings_;
};
