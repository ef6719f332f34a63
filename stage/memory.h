// The program's memory, as far as the system sees it.
#pragma once

namespace stage {

/// From then on what one thread has let go serves the others, too, pictures included: the first touch of fresh memory takes longer than all that
/// is done with it. Left to itself the library keeps some for each thread, and ever more of it.
void reuseMemory();
/// What is free now and lies between other pieces goes back to the system. Takes a few milliseconds: for where nobody waits.
void returnScatteredMemory();

}  // namespace stage
