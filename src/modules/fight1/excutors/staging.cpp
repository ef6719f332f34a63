// What the story does with a fight.
#include "modules/fight1/Battle.h"
#include "modules/fight1/excutors/excutors.h"

namespace excutors {

void play(Battle&, const TalkInst&, const Done& done) { done(); }
void play(Battle&, const GuideSkillInst&, const Done& done) { done(); }
void play(Battle&, const BlackSceneInst&, const Done& done) { done(); }
void play(Battle&, const ChangeSceneResInst&, const Done& done) { done(); }
void play(Battle&, const EscapeFromSceneInst&, const Done& done) { done(); }
void play(Battle&, const TransformInst&, const Done& done) { done(); }

}  // namespace excutors
