#include "art/layout/tidy.h"

#include <nlohmann/json.hpp>

namespace tool {
namespace {

constexpr int limit = 120;  // columns; a Chinese character takes two

int columns(const std::string& text)
{
    int count = 0;
    for (const unsigned char c : text) count += c < 0x80 ? 1 : c >= 0xe0 ? 2 : 0;
    return count;
}

std::string flat(const Json& value)
{
    if (!value.is_structured()) return value.dump();
    std::string text;
    for (const auto& [key, part] : value.items())
        text += (text.empty() ? "" : ", ") + (value.is_object() ? Json(key).dump() + ": " : "") + flat(part);
    return value.is_object() ? "{" + text + "}" : "[" + text + "]";
}

bool holdsLines(const Json& value) { return value.is_array() && !value.empty() && value[0].is_structured(); }

std::string write(const Json& value, int indent, int after);

std::string below(const Json& lines, int indent, int after)  // a list with one entry to a line
{
    std::string text;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        text += i ? ",\n" : "\n";
        text += std::string(std::size_t(indent), ' ') + write(lines[i], indent, i + 1 < lines.size() ? 1 : after + 2);
    }
    return "[" + text + " ]";
}

std::string write(const Json& value, int indent, int after)  // `after` more columns follow on the last line
{
    const std::string whole = flat(value);
    if (!value.is_structured() || indent + columns(whole) + after <= limit) return whole;
    if (value.is_array()) return below(value, indent + 2, after);
    std::string first, rest;  // what stays on the first line, and the children
    for (const auto& [key, part] : value.items()) {
        const bool group = first.empty() && holdsLines(part);  // {"row": [...]} becomes {"row": "", "has": [...]}
        if (group || !holdsLines(part)) first += (first.empty() ? "" : ", ") + Json(key).dump() + ": " + (group ? "\"\"" : flat(part));
        if (holdsLines(part)) rest += ", " + Json(group ? "has" : key).dump() + ": " + below(part, indent + 2, after + 1);
    }
    return "{" + first + rest + "}";
}

}  // namespace

std::string tidy(const Json& layout)
{
    if (!layout.contains("layout")) return write(layout, 0, 0) + "\n";
    std::string text;
    for (const auto& [key, part] : layout.items()) {  // pieces and samples of the file's own, one to a line, then the layout
        text += (text.empty() ? "{" : ",\n") + Json(key).dump() + ": ";
        if (key == "layout") {
            text += write(part, 0, 1);
            continue;
        }
        std::string entries;
        for (const auto& [name, entry] : part.items())
            entries += (entries.empty() ? "\n  " : ",\n  ") + Json(name).dump() + ": " + write(entry, 2, 1);
        text += "{" + entries + "\n}";
    }
    return text + "}\n";
}

}  // namespace tool
