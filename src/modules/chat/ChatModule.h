#pragma once

/// The chat.
struct ChatModule {
    /// On the world channel.
    static void openChatView();
};
