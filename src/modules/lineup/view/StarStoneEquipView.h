#pragma once
#include <memory>
#include <vector>

#include "modules/lineup/view/StarStoneItem.h"

/// The star stones of the selected hero, in place of what else he carries.
class StarStoneEquipView : ViewPart {
public:
    explicit StarStoneEquipView(stage::Widget& panel);
    void refresh();
    void setVisible(bool visible);

private:
    void equip(int slot, const protocol::PackItemPtr& stone, const std::function<void()>& close);

    std::vector<std::unique_ptr<StarStoneItem>> items_;  // by slot
};
