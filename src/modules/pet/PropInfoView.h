#pragma once
#include "game/data/DataCache.h"
#include "stage/node.h"

/// What a prop is, beside its icon, for as long as the player holds the icon.
class PropInfoView {
public:
    PropInfoView(const stage::Node& icon, const PropsData& prop);
    PropInfoView(const PropInfoView&) = delete;
    ~PropInfoView();

private:
    const std::shared_ptr<stage::Node> tip_;
};
