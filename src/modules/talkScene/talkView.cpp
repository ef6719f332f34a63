#include "modules/talkScene/talkView.h"

#include <fmt/format.h>

#include "stage/log.h"

void talkView::play(int scenarioId) { stage::log(fmt::format("talkView: play {}", scenarioId)); }
void talkView::playWithScript(const protocol::TalkInst& line, std::function<void()> finished)
{
    stage::log("talkView: " + line.content);
    finished();
}
void talkView::termination() {}
