#include "modules/playerUpdate/HeroFightUpgradeView.h"
#include "samples.h"

namespace {

void withLevel(int level)
{
    openAs([level](auto& player) { player.level = level, player.energy = 1999; }, [] { HeroFightUpgradeView::show(); });
}

const Samples levelUp([] {
    return std::vector<Sample>{
        {"HeroFightUpgradeView", "short", [] { withLevel(2); }},
        {"HeroFightUpgradeView", "long", [] { withLevel(100); }},
    };
});

}  // namespace
