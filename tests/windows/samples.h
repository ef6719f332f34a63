#pragma once
#include <functional>
#include <string>
#include <vector>

/// A window as a player can see it.
struct Sample {
    std::string window;  // its name for SceneManager
    std::string values;  // what it shows, for messages and pictures
    std::function<void()> open;
};

/// Every window of the client, with the shortest and the longest values. To be read after a login.
std::vector<Sample> windowSamples();
/// The first one of that window, if no values are named.
void openSample(const std::string& window, const std::string& values = {});
