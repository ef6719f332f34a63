#pragma once

/// The furnace: it takes heroes, equipment and treasures apart, and brings heroes back to the start.
struct DecomposeModule {
    static void openDecompose();
};
