#include "modules/lineup/view/HeroSelect.h"

#include "modules/hero/HeroModule.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/services/hero.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

void HeroSelect::showHeroSelectView(int place)
{
    const auto free = [](const HeroModule::Heroes& all) {
        HeroModule::Heroes heroes;
        std::ranges::copy_if(all, std::back_inserter(heroes), [](const auto& hero) { return hero->lineup == 0; });
        return heroes;
    };
    HeroModule::selectHero(free, [place](const protocol::PlayerHeroPtr& hero, View& picker) {
        ServiceAction::makeRequest(protocol::FormationService::lineupRequest(place, hero->playerHeroId), [open = stage::Weak<View>(&picker)] {
            if (const auto shown = open.lock()) SceneManager::removeUI(*shown);
        });
    });
}
