#pragma once

#include <nlohmann/json.hpp>

#include "protocol/convert.h"

namespace protocol {

/// Records with a class name carry it as their first member "_class".
nlohmann::ordered_json jsonOfValue(const Value& value);
Value valueOfJson(const nlohmann::json& json);

template <class T> nlohmann::ordered_json toJson(const T& source) { return jsonOfValue(toValue(source)); }

/// What is missing or mistyped keeps its default.
template <class T> T fromJson(const nlohmann::json& json) { return fromValue<T>(valueOfJson(json)); }

/// For logs and test messages.
template <class T> std::string jsonText(const T& source)
{
    return toJson(source).dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}

}  // namespace protocol
