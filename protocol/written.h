// What players write: names, messages, letters. It may be silly, but it can neither harm nor deceive whoever reads it.
#pragma once

#include "protocol/convert.h"

namespace protocol {

/// Only printable characters of GBK and European letters are ever left, without blanks at the ends.
enum class Writing {
    Name,    // no blanks at all
    Line,    // line breaks become blanks
    Letter,  // keeps them
};

/// What is left of a text when it is read by that rule, and no more than so many characters of it.
std::string cleaned(std::string_view text, Writing rule, std::size_t limit);

/// A text of a record that players have written, or may have written into. It is cleaned when it arrives, whoever sent it.
template <Writing rule, std::size_t limit> struct Written : std::string {
    Written() = default;
    Written(std::string text) : std::string(std::move(text)) {}
    Written(const char* text) : std::string(text) {}
};
using WrittenName = Written<Writing::Name, 8>;  // of a player or a guild
template <std::size_t limit> using WrittenLine = Written<Writing::Line, limit>;
using WrittenLetter = Written<Writing::Letter, 2000>;

template <Writing rule, std::size_t limit> struct Convert<Written<rule, limit>> {
    static bool read(const Value& value, Written<rule, limit>& target)
    {
        const auto* text = std::get_if<std::string>(&value);
        if (text) target = cleaned(*text, rule, limit);
        return text;
    }
    static Value write(const std::string& source) { return source; }
};

}  // namespace protocol
