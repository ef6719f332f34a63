#pragma once
#include <vector>

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/notifications.h"

class LineUpModel : public Singleton<LineUpModel>, public PlayerState {
public:
    static constexpr Event<> EQUIP_POINT_UPDATE{"EQUIP_POINT_UPDATE"};

    void updateCarryStatus(const protocol::CarryRedPointNotify& notice)
    {
        suitableEquips_ = notice.suitableEquips;
        dispatchEvent(EQUIP_POINT_UPDATE);
    }
    /// By carry slot the own id of a better item, or "".
    const std::vector<protocol::Id>& getSuitableEquips() const { return suitableEquips_; }

    void forget() override { suitableEquips_.clear(); }

private:
    std::vector<protocol::Id> suitableEquips_;
};
