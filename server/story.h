#pragma once

#include "protocol/services/adventure.h"
#include "server/calendar.h"

struct SectionData;

namespace server {

class Player;

/// The adventure of a player who has won everything up to this normal chapter; the next one is open.
protocol::PlayerAdventureVo storyAfter(int passedChapters);

struct Adventure : protocol::PlayerAdventureVo {
    static constexpr auto className = "Adventure";
    Adventure() : PlayerAdventureVo(storyAfter(0)) {}
};
BOOST_DESCRIBE_STRUCT(Adventure, (protocol::PlayerAdventureVo), ())

struct FreeSweeps {
    static constexpr auto className = "FreeSweeps";
    static constexpr int most = 5;
    static constexpr std::int64_t untilReturn = 4 * spans::hour;
    int left = most;
    std::int64_t backAt = 0;  // all of them; 0 while none is missing

    void use(int count, std::int64_t now);
    bool due(std::int64_t now) const { return backAt && backAt <= now; }
};
BOOST_DESCRIBE_STRUCT(FreeSweeps, (), (left, backAt))

/// As the client is told, with the free sweeps.
protocol::PlayerAdventureVo adventureOf(Player& player);

/// The scene that opens the chapter waits for the player, if there is one.
void awaitScene(Player& player, int chapterDataId);

/// A section of the story as the player has reached it.
struct Reached {
    protocol::ChapterPtr chapter;
    protocol::NormalChapterPtr normal;  // the same one, null for elite chapters
    protocol::SectionPtr section;
};
/// Refuses when the player has not come there yet.
Reached reached(Player& player, int sectionDataId);

/// What a victory was for the story.
struct Step {
    bool firstWin = false;  // of this difficulty
    bool firstPass = false, firstPassChapter = false;
};
/// The player has won this difficulty. Stars rise, and whatever waited for them opens; the client is told.
Step advance(Player& player, const SectionData& section, int difficulty);

}  // namespace server
