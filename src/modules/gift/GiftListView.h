#pragma once
#include <string>
#include <vector>

#include "manager/GiftBagManager.h"
#include "scenes/View.h"
#include "utils/TableViewUtils.h"

/// Free gifts that are reached one after the other, by level or by day.
struct GiftList {
    struct Gift {
        int id, giftBagId;
    };
    template <class Row> static std::vector<Gift> of(const std::vector<Row>& rows)
    {
        std::vector<Gift> gifts;
        for (const Row& row : rows) gifts.push_back({row.id, row.giftBagId});
        return gifts;
    }

    std::string rowLayout, before, after;  // "第", "天" around the number
    std::vector<Gift> gifts;
    int (*reached)() = nullptr;  // up to this id, as it is now
    bool (GiftBagManager::*waits)(int id) const = nullptr;
    void (GiftBagManager::*claim)(int id, GiftBagManager::Done) = nullptr;
};

/// A row for each gift: what it holds, and the button that claims it. It opens at the first one that waits.
class GiftListView : public Window {
protected:
    GiftListView(std::string cname, const std::string& layoutPath, GiftList list)
        : Window(std::move(cname), layoutPath), list_(std::move(list)), table_(find("Panel_LieBiao"))
    {
        whenOutdated([this] { GiftBagManager::getInstance().getGiftBagVo(guarded([this](const auto&) { showData(); })); });
    }
    void showData();

    virtual void rowShown(stage::Node& /*row*/, int /*index*/) {}
    virtual void claimed(int /*index*/) {}

private:
    class Row;
    void fill(Row& row, int index);

    const GiftList list_;
    int most_ = 4;  // things in a gift
    TableViewUtils table_;
};
