#pragma once
#include "protocol/services/chat.h"
#include "scenes/View.h"

/// One message: the player's own stand at the right, all others at the left.
class ChatListItem : ViewPart {
public:
    explicit ChatListItem(stage::Widget& row) : ViewPart(row) {}

    void setItemData(const protocol::PlayerChatNotify& message);
    /// A tap on the speaker's picture.
    void setClickCallBack(std::function<void(const protocol::PlayerChatNotify&)> clicked) { clicked_ = std::move(clicked); }

private:
    void showWords(bool own);
    void addFriendLink(stage::Widget& words);

    protocol::PlayerChatNotify message_;
    std::function<void(const protocol::PlayerChatNotify&)> clicked_;
};
