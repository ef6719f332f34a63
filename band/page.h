// Page: everything that the band can play, for who listens for the first time.
#pragma once
#include <string>

namespace band {

/// Writes <folder>/index.html, with a picture of every sound and a copy of what has been played already; each instrument plays a phrase alone.
void writePage(const std::string& scores, const std::string& sounds, const std::string& folder);  // throws std::runtime_error

}  // namespace band
