#include "utils/CommonUtils.h"

#include "stage/clock.h"
#include "stage/log.h"

std::vector<std::string> CommonUtils::string_split(std::string_view text, char separator)
{
    std::vector<std::string> pieces;
    for (std::size_t at = text.find(separator); at != std::string_view::npos; at = text.find(separator)) {
        pieces.emplace_back(text.substr(0, at));
        text.remove_prefix(at + 1);
    }
    pieces.emplace_back(text);
    return pieces;
}

void CommonUtils::logMemory() { stage::log("memory1:" + std::to_string(stage::memoryKilobytes())); }
