#pragma once

/// The trial tower.
struct TrialTower {
    static void show();
};
