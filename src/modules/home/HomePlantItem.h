#pragma once
#include <functional>
#include <vector>

#include "protocol/services/home.h"
#include "scenes/View.h"

/// A row of plants: those on offer, or those that are wanted today. What fits is stamped and glows; a wish that came true turns grey.
class HomePlantItem : ViewPart {
public:
    explicit HomePlantItem(stage::Widget& panel);

    /// A tap hands over the plant, and the middle of its place in the scene. A row without a function takes no taps.
    using Touched = std::function<void(const protocol::PlantVo& plant, stage::Vec2 from)>;
    void setTouchFunc(Touched touched);

    void updateData(std::vector<protocol::PlantVo> plants);
    void updateData(const std::vector<protocol::IllumePlantVo>& targets);
    /// The target at this place, counted from 0, has been planted.
    void updateLightData(int index);
    /// One of the plants is wanted.
    bool isLightItem() const;

private:
    struct Slot {
        stage::Image* icon;
        stage::Widget *button, *mark;
        stage::Widget* beams;  // behind what is on offer
    };
    void show(std::size_t slot, int plantId, bool lit);
    void light(const Slot& slot, bool on);

    std::vector<Slot> slots_;
    std::vector<protocol::PlantVo> plants_;
};
