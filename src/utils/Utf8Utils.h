// Texts counted and cut by characters.
#pragma once
#include <string>
#include <string_view>
#include <vector>

struct Utf8Utils {
    static std::size_t utf8len(std::string_view text);
    /// `count` characters from the one numbered `start`, counted from 1.
    static std::string utf8sub(std::string_view text, int start, int count);
    static std::vector<std::string_view> characters(std::string_view text);
};
