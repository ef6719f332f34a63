#include "stage/files/json.h"

#include <nlohmann/json.hpp>

namespace stage {

std::optional<Json> parseJson(std::string_view text)
{
    Json value = Json::parse(text, nullptr, false);
    if (!value.is_structured()) return {};
    return value;
}

std::string writeJson(const Json& value) { return value.dump(-1, ' ', false, Json::error_handler_t::replace); }

}  // namespace stage
