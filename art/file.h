// Files: what a canvas holds, packed small.
#pragma once
#include <string>

#include "art/paint.h"

namespace art {

/// By the file's ending: a PNG of at most 256 colours, or a JPEG. Appears at its place only when it is complete.
void save(const Canvas& canvas, const std::string& file);
void saveText(const std::string& text, const std::string& file);

}  // namespace art
