// Breaking a text into lines.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace stage {

/// Takes the next character off a text. Bytes that are no UTF-8 read as U+FFFD.
char32_t nextCharacter(std::string_view& text);

/// Between any two Chinese characters, and at blanks in Latin text. A word that is wider than a whole line breaks where it must.
/// No character is left alone at the end of a paragraph.
/// `used` is what stands in the first line already; an empty first line means that nothing more fitted there.
std::vector<std::string> wrap(std::string_view text, double width, const std::function<double(std::string_view)>& widthOf, double used = 0);

}  // namespace stage
