/*
 * Each result function here writes one line to the log and returns. The parameters have no names
 * because nothing reads them: no window opens, nothing is asked of the server, and a `leave` that
 * was passed in is not called.
 */
#include "publicUi/fightResultView/FightResultViews.h"

#include "stage/log.h"

void NormalFightWinResultView::showResult(const FightPtr&, std::function<void()>) { stage::log("NormalFightWinResultView"); }
void NormalFightWinResultView::showTrialTowerResult(const FightPtr&, std::function<void()>) { stage::log("NormalFightWinResultView: trial tower"); }
void NormalFightLoseResultView::showResult(const FightPtr&, std::function<void()>) { stage::log("NormalFightLoseResultView"); }
void NormalFightLoseResultView::showResult(const FightPtr&, const DuelResult&, std::function<void()>)
{
    stage::log("NormalFightLoseResultView: duel");
}
void RunescapeFifhtWinResultView::showResult(const DuelResult&, std::function<void()>) { stage::log("RunescapeFifhtWinResultView"); }

void MultiFightResultView::showResult(const protocol::SectionRewardVo&) { stage::log("MultiFightResultView"); }
