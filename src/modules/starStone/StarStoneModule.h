#pragma once

/// The star stones.
struct StarStoneModule {
    /// Tells from which level on it is open while it is not.
    static void openWarSoulView();
};
