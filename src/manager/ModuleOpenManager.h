#pragma once

/// Whether the player's level is high enough for a feature. The ids are GameModelConst's ModuleOpenData_ID_ ones.
struct ModuleOpenManager {
    static bool isModuleOpen(int featureId);
    /// Tells from which level on it is open.
    static void showTip(int featureId);
    /// Both: true when it is open, else the player is told.
    static bool checkOpen(int featureId);
    static int getOpenMOduleLevel(int featureId);
};
