// The record of the player who is logged in. Nearly every screen reads it, and draws again on its events.
#pragma once
#include <cstdint>
#include <memory>

#include "libs/Singleton.h"
#include "protocol/optional.h"
#include "sys/eventSystem/event_dispatcher.h"

namespace protocol {
class Id;
struct PlayerCurrencyNotify;
struct PlayerInfo;
}  // namespace protocol

class PlayerManager : public Singleton<PlayerManager>, public EventDispatcher {
public:
    static constexpr Event<> PLAYER_INFO_UPDATE{"PLAYER_INFO_UPDATE"};
    static constexpr Event<> PLAYER_EXP_UPDATE{"PLAYER_EXP_UPDATE"};
    static constexpr Event<> PLAYER_POWER_UPDATE{"PLAYER_POWER_UPDATE"};
    static constexpr Event<> PLAYER_VIP_LV_UPDATE{"PLAYER_VIP_LV_UPDATE"};
    static constexpr Event<> PLAYER_SILVER_UPDATE{"PLAYER_SILVER_UPDATE"};
    static constexpr Event<> PLAYER_GOLD_UPDATE{"PLAYER_GOLD_UPDATE"};
    static constexpr Event<> PLAYER_SPIRIT_UPDATE{"PLAYER_SPIRIT_UPDATE"};
    static constexpr Event<> PLAYER_JADE_UPDATE{"PLAYER_JADE_UPDATE"};
    static constexpr Event<> PLAYER_PRESTIGE_UPDATE{"PLAYER_PRESTIGE_UPDATE"};
    static constexpr Event<> PLAYER_STAR_UPDATE{"PLAYER_STAR_UPDATE"};
    static constexpr Event<> PLAYER_STAMINA_UPDATE{"PLAYER_STAMINA_UPDATE"};
    static constexpr Event<> PLAYER_ENERGY_UPDATE{"PLAYER_ENERGY_UPDATE"};
    static constexpr Event<> PLAYER_EXPEDITIONCARD{"PLAYER_EXPEDITIONCARD"};

    PlayerManager();
    ~PlayerManager();

    /// Nothing before the first login. It stays the same object for the run. What screens ask most is in manager/Me.h.
    protocol::Optional<protocol::PlayerInfo&> getPlayerInfo()
    {
        if (!known_) return {};
        return *info_;
    }
    /// The level before the last rise, for the window that tells of it.
    int getPlayerPreLevel() const { return previousLevel_; }

    /// A main place, or one for a backup, is open at the player's level, nobody stands in it, and somebody waits who fights.
    bool getLineUpableNew();
    bool getBackUpableNew();

    /// Nobody is logged in any more: the managers and models of the player are empty until somebody comes.
    void forget();

    // Without a player they do nothing.
    void setPlayerInfo(protocol::PlayerInfo info);
    void updateCurrency(const protocol::PlayerCurrencyNotify& change);
    void updateExp(std::int64_t exp, int level);
    void updatePower(std::int64_t power);
    void updateVipLv(int vipLevel, std::int64_t totalPayGold);
    void updateEnergyLimit(int limit);

    // These tell nobody.
    void updateEnergyAndStaminaBuyTimes(int energyTimes, int staminaTimes);
    void updateScenarioId(int id);
    void updateGuildId(const protocol::Id& id);
    void updateChatFreeTimes(int times);

private:
    template <class Field> void set(Field& field, std::int64_t value, const Event<>& event);
    bool placeFree(int first, int last);

    const std::unique_ptr<protocol::PlayerInfo> info_;
    bool known_ = false;
    int previousLevel_ = 1;
};
