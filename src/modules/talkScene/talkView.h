#pragma once
#include <functional>

#include "protocol/services/fight.h"

/// The story's dialogues.
struct talkView {
    /// A scene of QuestScenarioData over whatever is on the screen.
    static void play(int scenarioId);
    /// A line within a fight.
    static void playWithScript(const protocol::TalkInst& line, std::function<void()> finished);
    /// Ends the dialogue, if one plays.
    static void termination();
};
