// What the recordings and the fights agree on.
#pragma once

namespace rules {

/// The recording of a blow begins with the swing; so many seconds later it lands.
constexpr double blowAt = 2.0 / 3;

}  // namespace rules
