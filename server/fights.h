#pragma once

#include "protocol/services/common.h"
#include "server/fight/battle.h"
#include "server/player.h"

namespace server {

constexpr int ordinaryFight = 1;  // FightVo.type

/// A fight that its player watches round by round.
struct OpenFight {
    fight::Battle battle;
    int revives = 0;
};

/// What is known of the fight that a player began last; the reward asks for it.
struct LastFight {
    static constexpr auto className = "LastFight";
    int type = 0;  // FightVo_TYPE_
    int sectionDataId = 0;
    int difficulty = 0;
    int seed = 0;
    bool skippable = false;
    std::vector<protocol::DropItemVo> spoils;  // for a victory
    fight::Outcome outcome;
    bool settled = false;  // what it brought has been given
};
BOOST_DESCRIBE_STRUCT(LastFight, (), (type, sectionDataId, difficulty, seed, skippable, spoils, outcome, settled))

/// Where the player has won besides the story.
struct WonPlaces {
    static constexpr auto className = "WonPlaces";
    std::vector<int> sections;
};
BOOST_DESCRIBE_STRUCT(WonPlaces, (), (sections))

/// The six who fight for this player, on their seats. Whoever watches his own leader calls him by no id.
std::vector<fight::Fighter> lineUpOf(const Player& player, bool watching);

/// Refuses when one of the packs that so many victories could fill is full.
void requireRoomForSpoils(const Player& player, const SectionData& section, int victories = 1);
/// Begins a fight in a section; whoever was in another one has left it.
protocol::FightVo beginFight(Player& player, const SectionData& section, int type, int difficulty = 1);
/// The open fight, for a change: a copy, so that a refusal leaves him in the former one. Refuses when there is none.
OpenFight& openFight(Player& player);
/// The next instructions of the open fight, or all that are left. Its end is noted.
fight::Insts playOn(Player& player, bool toTheEnd = false);

/// Whether the fight was won as this floor of the tower asks.
bool meets(const FloorConditionData& floor, const fight::Outcome& outcome);

/// Who has lost his line can't play on: the server does, to the end.
void endOpenFight(Player& player);
/// Gives what the last fight has won, if nobody has asked for it: the line had broken.
void payWaitingReward(Player& player);
/// What a victory will bring. The same seed always brings the same; an activity brings one thing, or two with luck.
std::vector<protocol::DropItemVo> spoilsOf(const SectionData& section, int seed);
bool isHero(const protocol::DropItemVo& item);  // or a fragment of one

/// A whole fight at once: against `lineUpOf` somebody else, or the last of the `troopsOf` a place.
struct Duel {
    protocol::FightVo record;
    fight::Battle battle;  // as it ended
};
Duel fightOut(Player& player, std::vector<fight::Fighter> enemies, int sectionDataId);
/// The same where not everybody of the line-up fights, or not as he usually is.
Duel fightOut(Game& game, const fight::Battle::Sides& sides, int sectionDataId);

}  // namespace server
