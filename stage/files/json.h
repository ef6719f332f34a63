// JSON as the files, web answers and native calls carry it. Whoever looks inside includes nlohmann/json.hpp, which is costly to compile.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>

namespace stage {

using Json = nlohmann::json;

/// An object or a list; nothing for broken text or any other value.
std::optional<Json> parseJson(std::string_view text);

/// Text that is not valid UTF-8 is mended, not refused.
std::string writeJson(const Json& value);

}  // namespace stage
