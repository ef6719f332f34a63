#pragma once

/// The home garden.
struct HomeModule {
    /// Tells from which level on it is open while it is not.
    static void openHomeView();
    /// Its rules.
    static void openHomeDecsView();
};
