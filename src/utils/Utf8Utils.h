// Texts counted and cut by characters, and numbers shortened for display.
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

struct NumberUtils {
    /// Cut after so many decimals, never rounded.
    static double toFixed(double number, int decimals);
};

struct CommonUtils {
    /// Empty pieces stay; an empty text gives one empty piece.
    static std::vector<std::string> string_split(std::string_view text, char separator);
};
