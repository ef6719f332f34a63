#pragma once
struct NumberUtils {
    /// Cut after so many decimals, never rounded.
    static double toFixed(double number, int decimals);
};
