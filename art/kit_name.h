// The file of a picture that a layout names: "gold" is images/kit/gold.png, "seal 新" images/kit/seal-8f3c2a01.png.
// Depends on nothing, so that the client works out the name without the drawing library.
#pragma once
#include <cstdint>
#include <cstdio>
#include <string>
#include <string_view>

namespace art {

/// A plain name stands as it is. A recipe becomes its first word and a hash (FNV-1a, 32 bits) of the whole text.
inline std::string kitFile(std::string_view picture)
{
    const std::size_t blank = picture.find(' ');
    std::string name(picture.substr(0, blank));
    if (blank != std::string_view::npos) {
        std::uint32_t hash = 2166136261u;
        for (const char c : picture) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619u;
        char digits[10];
        std::snprintf(digits, sizeof digits, "-%08x", static_cast<unsigned>(hash));
        name += digits;
    }
    return "images/kit/" + name + ".png";
}

}  // namespace art
