#include "modules/talkScene/talkView.h"

#include <fmt/format.h>

#include "stage/log.h"

void talkView::play(int scenarioId) { stage::log(fmt::format("talkView: play {}", scenarioId)); }
void talkView::termination() {}
