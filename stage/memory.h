// The program's memory, as far as the system sees it.
#pragma once

namespace stage {

/// From then on large pieces go back to the system once they are free. Left to itself the library keeps ever more of them.
void returnLargeMemory();
/// So do the small ones that are free now and lie between others. Takes a few milliseconds: for where nobody waits.
void returnScatteredMemory();

}  // namespace stage
