#pragma once
#include <string>

/// The platform that the client runs on: "ios", "android", "windows", "mac" or "unknown".
struct GameSystem {
    static const std::string& platform();
    static bool isIOS() { return platform() == "ios"; }
    static bool isAndroid() { return platform() == "android"; }
    static bool isComputer() { return platform() == "windows" || platform() == "mac"; }
};
