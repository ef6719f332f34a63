#pragma once
#include <functional>
#include <string>

class TestApp;

/// The packs, heroes and money of the player who is logged in, and what his guild has built, as the server has kept them. What he sees otherwise
/// is told to `fail`.
std::string belongings(TestApp& app, const std::function<void(const std::string&)>& fail);
