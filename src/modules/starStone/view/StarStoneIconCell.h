#pragma once
#include "game/data/DataCache.h"
#include "protocol/services/common.h"
#include "publicUi/Cell.h"

/// The icon of a star stone. A tap opens its card or, where stones are chosen as food, ticks it.
class StarStoneIconCell : public Cell {
public:
    enum class Tap { openInfo, selectIcon };
    explicit StarStoneIconCell(Tap tap = Tap::openInfo, bool withName = true);

    void setData(const protocol::PackItemPtr& stone);
    void setData(const ItemData* kind);
    void updateSelectState();

private:
    void show(const ItemData& kind);
    void choose();

    const Tap tap_;
    const std::shared_ptr<stage::Text> level_;
    protocol::PackItemPtr stone_;
    const ItemData* kind_ = nullptr;
};

/// Five of them in a row.
class StarStoneIconPanelCell : public stage::Panel {
public:
    static constexpr int inRow = 5;
    StarStoneIconPanelCell(double width, StarStoneIconCell::Tap tap);

    template <class Stone> void setDatas(const std::vector<Stone>& stones)
    {
        for (std::size_t i = 0; i < icons_.size(); ++i) {
            icons_[i]->setVisible(i < stones.size());
            if (i < stones.size()) icons_[i]->setData(stones[i]);
        }
    }
    void updateSelectState();

private:
    std::vector<std::shared_ptr<StarStoneIconCell>> icons_;
};
