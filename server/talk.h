// What players write to each other.
#pragma once

#include "protocol/services/chat.h"
#include "server/player.h"

namespace server {

/// The text as others may read it. Refuses what is too long, and what leaves nothing.
std::string wordsOf(const std::string& text, std::size_t limit);
/// Refuses a name that others would read as another one, or not at all.
void requireReadable(const std::string& name);
std::size_t lengthOf(const std::string& text);  // in characters

/// Messages, letters and applications, together so many a minute.
void countTalk(Player& player);

/// Who says it, and what.
protocol::PlayerChatNotify said(const Player& by, int channel, std::string words);
void tellWorld(Game& game, const protocol::PlayerChatNotify& message);
bool areFriends(const Player& player, const Player& other);

}  // namespace server
