// Colours of texts that the code sets. On paper they are those of the layouts' kit.
#pragma once
#include "stage/geometry.h"

namespace onPaper {
inline constexpr stage::Color words{74, 44, 28}, good{42, 122, 72}, bad{179, 38, 26}, rare{122, 52, 150};
}

/// And on whatever else is dark.
namespace onLacquer {
inline constexpr stage::Color words{255, 255, 255}, good{150, 235, 120}, bad{255, 120, 90}, rare{230, 165, 255};
}
