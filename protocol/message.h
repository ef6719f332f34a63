#pragma once

#include "protocol/convert.h"

namespace protocol {

struct Amf3Request {
    static constexpr auto className = "Amf3Request";
    std::string action;  // service, dot, method
    List params;
    int serial = 0;  // from 1, rising by 1
};
BOOST_DESCRIBE_STRUCT(Amf3Request, (), (action, params, serial))

struct Amf3Response {
    static constexpr auto className = "Amf3Response";
    int serial = 0;  // of the request
    Value result;
};
BOOST_DESCRIBE_STRUCT(Amf3Response, (), (serial, result))

/// Also comes under the name `otherClassName`, and means the same then.
struct AppException {
    static constexpr auto className = "AppException";
    static constexpr auto otherClassName = "AppExceptionVo";
    int serial = 0;                 // of the request
    int sn = 0;                     // TextData row
    List params;                    // fill the "{}" of its text, in order
    Optional<std::string> rawText;  // shown instead when present
};
BOOST_DESCRIBE_STRUCT(AppException, (), (serial, sn, params, rawText))

}  // namespace protocol
