#pragma once

/// The chat.
struct ChatModule {
    /// On one of GameModelConst's PlayerChatNotify_CHANNEL_ ones, the world's at first.
    static void openChatView(int channel = 1);
};
