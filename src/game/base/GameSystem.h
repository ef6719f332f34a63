#pragma once
#include <string>

/// The platform that the client runs on: "ios", "android", "windows", "mac" or "unknown".
struct GameSystem {
    static const std::string& platform() { return name(); }
    /// For tests: as if the client ran there.
    static void pretend(const std::string& platform) { name() = platform; }
    static bool isIOS() { return platform() == "ios"; }
    static bool isAndroid() { return platform() == "android"; }
    static bool isComputer() { return platform() == "windows" || platform() == "mac"; }

private:
    static std::string& name();
};
