// Colours of texts that the code sets. TextFieldUtils::setColor and inColor keep them readable wherever they stand.
#pragma once
#include "stage/geometry.h"

namespace textColor {
inline constexpr stage::Color white{255, 255, 255}, black{0, 0, 0}, brown{74, 44, 28};  // brown is the kit's running text on paper
inline constexpr stage::Color green{0, 255, 0}, red{255, 0, 0}, purple{255, 0, 255}, yellow{255, 255, 0};
inline constexpr stage::Color holds{0, 128, 0};                         // a bonus that is in force
inline constexpr stage::Color enough{0, 255, 2}, lacking{255, 94, 51};  // what is owned, beside what is needed
}  // namespace textColor
