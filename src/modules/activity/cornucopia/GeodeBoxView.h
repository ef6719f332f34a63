#pragma once

#include "protocol/services/activite.h"
#include "publicUi/Cell.h"

/// The cornucopia's page: lucky points, digs, and the way to them.
class GeodeBoxView : public Cell {
public:
    GeodeBoxView();

private:
    void show(const protocol::GeodeBoxVo& box);

    protocol::Optional<protocol::GeodeBoxVo> box_;
};

/// Where the digging is done.
struct GeodeBoxView2 {
    static void open(const protocol::GeodeBoxVo& box);
};
