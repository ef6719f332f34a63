#pragma once

/// Where the player drags the figures of his line-up to their seats for the battle. It opens once their figures are there.
struct HeroArrayView {
    static void openView();
};
