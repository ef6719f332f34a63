// The card of something that a hero can carry.
#pragma once
#include "modules/lineup/HeroLineUpMainView.h"
#include "scenes/View.h"

class CarriedCard : public Window {
protected:
    using Window::Window;

    /// What the line-up offers, and a mark while something better for this slot lies in the bag.
    void offerChange(int carrySlot, CarriedActions carried);
};
