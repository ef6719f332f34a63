#pragma once

#include "server/game.h"

namespace server {

/// What a test, or somebody at the keyboard, can make the server do:
///   refuse ACTION SN [PARAM ...]  the next request of that action gets this error
///   delay ACTION SECONDS          the next request of that action is dealt with so much later; others pass it
///   lose ACTION                   the next request of that action is carried out, but the line ends before the answer, unless that is an error
///   drop [REASON]                 ends all links, with the gateway's reason if one is given
///   hide                          the next list of services is empty
///   expire                        the next relogin is refused
///   push CLASS JSON               everybody gets this notice
///   set FIELD VALUE               changes a field of the players' records
///   give ITEM COUNT               puts an item into the players' packs
///   reach SECTION                 the players have won the story, or the tower, up to there
///   pay GOODS                     the players have paid for that, such as gold_100
///   rival NAME                    in the arena he stands next above the players
///   activity ID on|off            begins or ends a row of ActiviteData before its time
///   as NAME ACTION [PARAM ...]    somebody else does that: a player by his name or his account's
///   clock DAY HH:MM               on to that moment; the day is a weekday such as Fri, or a date such as 2027-02-28
///   seed N                        for whatever chance decides next
/// A text with blanks stands in double quotes, and so does one that is a number.
class Switches {
public:
    explicit Switches(Game& game) : game_(game) {}

    /// Throws std::invalid_argument with the reason when the line makes no sense.
    void run(const std::string& line);
    bool takeHidden() { return std::exchange(hidden_, false); }

private:
    const Player& playerIn(std::istream& words);
    void runAs(std::istream& words);
    void push(const std::string& className, const std::string& json);

    Game& game_;
    bool hidden_ = false;
};

/// A `set`, `give`, `reach` or `pay` line for one player.
void changePlayer(Player& player, const std::string& line);

}  // namespace server
