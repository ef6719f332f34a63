#pragma once
#include "modules/gift/GiftListView.h"

/// A gift for each day since the server opened.
class OpenSeiverView : public GiftListView {
public:
    OpenSeiverView();
};
