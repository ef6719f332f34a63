#pragma once
#include "publicUi/Cell.h"

/// A stage on the map of the expedition, with its chest.
class FightIndexView : public Cell {
public:
    explicit FightIndexView(int stage);
    /// As the expedition stands now.
    void setFightData();

private:
    void showChest(bool won, bool opened);
    void openChest();

    const int stage_;
    std::shared_ptr<stage::Node> glow_;
};
