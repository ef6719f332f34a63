#pragma once

/// A daily journey past fifteen rivals. Each of its windows opens once at a time.
struct ExpeditionFactory {
    static void openExpeditionView();
    static void openExpeditionDocView();
    static void openExpeditionFightView(int stage);
    static void openPosthouseView();
    /// Asks the server how the expedition stands.
    static void refresh();
};
