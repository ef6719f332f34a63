#pragma once
#include "protocol/services/activite.h"
#include "publicUi/Cell.h"

/// Gifts for the points that finished tasks bring. Each can be taken a few times.
class ValentineView : public Cell {
public:
    ValentineView();

private:
    void show(const protocol::ValentineVo& valentine);
    void claim(int giftId, int giftBagId);
};
