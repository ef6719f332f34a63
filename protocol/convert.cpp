/*
 * Reads simple fields out of a Value and writes an Id back. A read looks only at the kinds it
 * accepts and touches its target only on success. The int read goes through the 64-bit one and
 * then checks the range, so it takes the same whole doubles and decimal texts; Id uses it for what
 * is not text.
 */
#include "protocol/convert.h"

#include <charconv>
#include <cmath>
#include <limits>

namespace protocol {
namespace {

bool readDecimal(const std::string& text, std::int64_t& target)
{
    std::int64_t number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be used up: "12a", an empty text and an overflow all fail.
    if (error != std::errc{} || end != text.data() + text.size()) return false;
    target = number;
    return true;
}

}  // namespace

bool Convert<bool>::read(const Value& value, bool& target)
{
    auto flag = std::get_if<bool>(&value);
    if (flag) target = *flag;
    return flag;
}

bool Convert<std::int64_t>::read(const Value& value, std::int64_t& target)
{
    if (auto whole = std::get_if<std::int64_t>(&value)) return target = *whole, true;
    if (auto text = std::get_if<std::string>(&value)) return readDecimal(*text, target);
    auto real = std::get_if<double>(&value);
    // NaN fails the comparison with itself, infinity the bound; 3.0 passes, 3.5 does not.
    if (!real || std::trunc(*real) != *real || std::abs(*real) >= 0x1p63) return false;
    target = static_cast<std::int64_t>(*real);
    return true;
}

bool Convert<int>::read(const Value& value, int& target)
{
    std::int64_t whole = 0;
    if (!Convert<std::int64_t>::read(value, whole)) return false;
    if (whole < std::numeric_limits<int>::min() || whole > std::numeric_limits<int>::max()) return false;
    target = static_cast<int>(whole);
    return true;
}

bool Convert<double>::read(const Value& value, double& target)
{
    // The check comes first, so infinity and NaN leave the target alone.
    if (auto real = std::get_if<double>(&value)) return std::isfinite(*real) && (target = *real, true);
    auto whole = std::get_if<std::int64_t>(&value);
    if (whole) target = static_cast<double>(*whole);
    return whole;
}

bool Convert<std::string>::read(const Value& value, std::string& target)
{
    auto text = std::get_if<std::string>(&value);
    if (text) target = *text;
    return text;
}

bool Convert<Id>::read(const Value& value, Id& target)
{
    if (auto text = std::get_if<std::string>(&value)) return target = Id(*text), true;
    std::int64_t number = 0;
    if (!Convert<std::int64_t>::read(value, number)) return false;
    target = Id(number);
    return true;
}

Value Convert<Id>::write(const Id& source)
{
    std::int64_t number = 0;
    // A number too large for 64 bits goes out as text.
    if (source.isNumber() && readDecimal(source.text(), number)) return number;
    return source.text();
}

}  // namespace protocol
