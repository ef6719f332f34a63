#pragma once

struct GiftModule {
    /// The award centre's icon in the main city hops while something waits there.
    static void updateAwardIcon(bool waiting);
};
