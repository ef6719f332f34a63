// What the client takes of a phone, counted where everything is taken: programs that link this have an allocator that counts, and SDL's own renderer
// for a graphics card. Its textures lie in the heap like everything else, so they count. It paints nothing, for that would be the card's work.
#pragma once
#include <atomic>

namespace gauge {

extern std::atomic<long> held;    // bytes in use, by client and server; stays 0 with the sanitizers
extern std::atomic<long> most;    // their highest number, until it is set back
extern std::atomic<long> served;  // of those in use, what was taken while the server worked: see ServersTurn
extern long textures;             // bytes of them
extern int drawn;                 // frames that the card was asked for

/// Before the client starts.
void takeCard();

}  // namespace gauge
