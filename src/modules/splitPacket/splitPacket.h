#pragma once

/// The window that downloads the second resource pack, for a reward.
struct splitPacket {
    /// Opens it where this build came without the pack; one at a time.
    static void offer();
};
