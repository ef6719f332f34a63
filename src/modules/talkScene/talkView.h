#pragma once

/// The story's dialogues.
struct talkView {
    /// A scene of QuestScenarioData over whatever is on the screen.
    static void play(int scenarioId);
    /// Ends the dialogue, if one plays.
    static void termination();
};
