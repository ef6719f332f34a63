#pragma once
#include "stage/widgets/widgets.h"

/// One of the six rings of the battle formation.
class ArraySeat {
public:
    ArraySeat(stage::Widget& ring, int number);

    /// Where the feet stand.
    stage::Vec2 getPosition() const { return getContentRect().centre(); }
    stage::Rect getContentRect() const { return ring_->placeInParent().box({0, 0, ring_->size().width, ring_->size().height}); }
    void showTarget(bool target) { target_->setVisible(target); }

private:
    stage::Widget *ring_, *target_;
};

/// Which ring a dragged figure would land on: the one that its feet cover most. A ring that has been found stays until another one is
/// covered by more than it was at that time, so that the light does not flicker between two.
class DropTarget {
public:
    void move(const std::vector<ArraySeat>& seats, stage::Vec2 feet);
    void clear() { seat_ = 0, area_ = 0; }
    int seat() const { return seat_; }  // from 1; 0 for none

private:
    int seat_ = 0;
    double area_ = 0;
};
