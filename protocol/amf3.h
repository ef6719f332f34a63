#pragma once

#include <optional>

#include "protocol/value.h"

namespace protocol {

/// One message in the published AMF3 format. A record with a class name becomes a typed object, one without a plain object.
std::string encodeAmf3(const Value& value);

/// Nothing when the bytes are not exactly one valid message. Whole floating numbers come back as whole numbers and dates as
/// their milliseconds; XML, byte arrays and other kinds that no message uses are refused.
std::optional<Value> decodeAmf3(std::string_view bytes);

}  // namespace protocol
