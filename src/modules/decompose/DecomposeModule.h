#pragma once

/// Taking heroes and equipment apart.
struct DecomposeModule {
    static void openDecompose();
};
