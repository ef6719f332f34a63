#pragma once
#include "stage/widgets/widget.h"

/// How far a treasure has been tamed: ten diamonds, as many of them lit as it has taken steps.
struct Diamonds {
    static void show(stage::Widget& panel, int lit, int inRow);
};
