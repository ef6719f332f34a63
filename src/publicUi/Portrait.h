#pragma once
#include "game/data/DataCache.h"
#include "stage/widgets/image.h"

/// A hero from the belt upwards: his whole figure, so large and so placed that his face is where cards have it. The panel around the
/// image cuts off the rest.
void showPortrait(stage::Image& image, const HeroData& hero);
