#pragma once
#include <functional>

#include "protocol/services/war_soul.h"
#include "scenes/View.h"

/// Where star stones are hunted: five beasts in a ring, of which the one in the middle decides what a hunt brings.
class HoroscopeView : ViewPart {
public:
    /// `makeRoom` leads to the list of stones, when the pack is full.
    HoroscopeView(stage::Widget& panel, std::function<void()> makeRoom);
    void updateData(const protocol::WarSoulInfoVo& state);

private:
    void showPrices(const protocol::WarSoulInfoVo& state);
    void turnTo(int bead);
    using Told = std::function<void(const protocol::WarSoulHuntVo&)>;
    void hunt(int times);
    void ask(protocol::Request<protocol::WarSoulHuntVo> request, Told told);

    const std::function<void()> makeRoom_;
    OneRequest request_;
};
