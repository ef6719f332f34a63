#pragma once
#include <fmt/format.h>
#include <string>
#include <string_view>
#include <vector>

/// Fills the "%d" and "%s" of a text in order and makes "%%" a percent sign. Texts of tables and servers are data:
/// whatever else they hold, and a place that no value is left for, stays as it is written.
std::string fillText(std::string_view text, const std::vector<std::string>& values);

template <class... Values> std::string formatText(std::string_view text, const Values&... values)
{
    return fillText(text, {fmt::to_string(values)...});
}
