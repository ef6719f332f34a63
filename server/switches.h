#pragma once

#include "server/game.h"

namespace server {

/// What a test, or somebody at the keyboard, can make the server do:
///   refuse ACTION SN [PARAM ...]  the next request of that action gets this error
///   delay ACTION SECONDS          the next request of that action is dealt with so much later; others pass it
///   drop [REASON]                 ends all links, with the gateway's reason if one is given
///   hide                          the next list of services is empty
///   expire                        the next relogin is refused
///   push CLASS JSON               everybody gets this notice
///   set FIELD VALUE               changes a field of the players' records
///   give ITEM COUNT               puts an item into the players' packs
class Switches {
public:
    explicit Switches(Game& game) : game_(game) {}

    /// Throws std::invalid_argument with the reason when the line makes no sense.
    void run(const std::string& line);
    bool takeHidden() { return std::exchange(hidden_, false); }

private:
    void push(const std::string& className, const std::string& json);

    Game& game_;
    bool hidden_ = false;
};

/// A `set` or `give` line for one player.
void changePlayer(Player& player, const std::string& line);

}  // namespace server
