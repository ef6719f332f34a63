#pragma once
#include <functional>

#include "stage/draw/picture.h"

namespace protocol {
struct TalkInst;
}

/// The story's dialogues. As long as one is shown, it takes every touch.
struct talkView {
    /// A scene of QuestScenarioData over whatever is on the screen. The server hears of its end.
    static void play(int scenarioId);
    /// A single line; `heard` is called when the player has passed it. Ignored while another one is shown.
    static void playWithScript(const protocol::TalkInst& line, std::function<void()> heard);
    /// Ends the dialogue, if one plays. Nobody hears a line's end.
    static void termination();

    /// The picture of somebody who is going to speak: whoever holds it has the line at once.
    static std::string portraitOf(const std::string& avatar);
};
