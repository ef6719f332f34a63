#pragma once
#include <string>
#include <string_view>
#include <vector>

struct CommonUtils {
    /// Empty pieces stay; an empty text gives one empty piece.
    static std::vector<std::string> string_split(std::string_view text, char separator);
    /// What the app uses now, in the log.
    static void logMemory();
};
