// Which calls led to an error.
#pragma once
#include <string>

namespace stage {

/// From now on, every error remembers where it was thrown.
void traceErrors(bool on);

/// The calls that led to the error being handled or, outside of any, here: one a line.
std::string traceOfError();

}  // namespace stage
