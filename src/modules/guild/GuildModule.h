#pragma once

struct GuildModule {
    /// The player's guild, or those that could be joined.
    static void openGuildView();
};
