#pragma once

struct ExpeditionFactory {
    static void openExpeditionView();
    /// Asks the server how the expedition stands.
    static void refresh();
};
