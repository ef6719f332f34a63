#include "utils/Utf8Utils.h"

#include <algorithm>

std::vector<std::string_view> Utf8Utils::characters(std::string_view text)
{
    std::vector<std::string_view> all;
    while (!text.empty()) {
        const auto first = static_cast<unsigned char>(text.front());
        const std::size_t length = first >= 240 ? 4 : first >= 224 ? 3 : first >= 192 ? 2 : 1;
        all.push_back(text.substr(0, length));
        text.remove_prefix(std::min(length, text.size()));
    }
    return all;
}

std::size_t Utf8Utils::utf8len(std::string_view text) { return characters(text).size(); }

std::string Utf8Utils::utf8sub(std::string_view text, int start, int count)
{
    const auto all = characters(text);
    std::string part;
    for (int i = std::max(0, start - 1); count > 0 && i < int(all.size()); ++i, --count) part += all[std::size_t(i)];
    return part;
}
