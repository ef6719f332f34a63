#pragma once

#include <cmath>
#include <map>

#include "protocol/services/common.h"

namespace server {

/// What a hero is able to do, by the ids of EffectTypeData. Sources add amounts and, below 1, shares: of what there is, or, where
/// there is no amount (a chance to dodge), the shares themselves.
class Attributes {
public:
    void add(int attribute, double value) { (std::abs(value) < 1 ? parts_[attribute].shares : parts_[attribute].amount) += value; }
    void add(const std::vector<protocol::EffectVo>& effects)
    {
        for (const protocol::EffectVo& effect : effects) add(effect.effectDataId, effect.value);
    }

    double operator[](int attribute) const
    {
        const auto part = parts_.find(attribute);
        if (part == parts_.end()) return 0;
        auto [amount, shares] = part->second;
        return amount == 0 ? shares : amount * (1 + shares);
    }

private:
    struct Part {
        double amount = 0, shares = 0;
    };
    std::map<int, Part> parts_;
};

}  // namespace server
