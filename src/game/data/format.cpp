/*
 * Copies the text in one pass, filling placeholders: "%d%% of %s" with "7" and "x" gives "7% of
 * x"; inserted values aren't scanned again.
 */
#include "game/data/format.h"

std::string fillText(std::string_view text, const std::vector<std::string>& values)
{
    std::string result;
    auto value = values.begin();
    for (std::size_t at = 0; at < text.size(); ++at) {
        const char kind = text[at] == '%' && at + 1 < text.size() ? text[at + 1] : 0;
        if (kind == '%') result += '%', ++at;
        else if ((kind == 'd' || kind == 's') && value != values.end()) result += *value++, ++at;
        else result += text[at];
    }
    return result;
}
