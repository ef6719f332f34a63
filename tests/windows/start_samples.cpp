/*
 * Opens the two reconnect windows and the offer of a second pack as samples, the offer under a
 * pretended platform.
 */
#include "conf.h"
#include "game/base/GameSystem.h"
#include "modules/reconnect/view/ReconnectHintUI.h"
#include "modules/reconnect/view/ReconnectUI.h"
#include "modules/splitPacket/splitPacket.h"
#include "samples.h"
#include "scenes/SceneManager.h"

namespace {

void offerSecondPack()
{
    // Kept so that the real name can be put back; the pretence would otherwise outlast this
    // sample.
    const std::string platform = GameSystem::platform();
    GameSystem::pretend("android");
    // Both settings come before the offer.
    conf::getCurrent().split = 0;  // a build that came without it
    splitPacket::offer();
    GameSystem::pretend(platform);
}

const Samples start([] {
    return std::vector<Sample>{
        {"ReconnectHintUI", "", [] { SceneManager::addUI(std::make_shared<ReconnectHintUI>()); }},
        {"ReconnectUI", "", [] { SceneManager::addUI(std::make_shared<ReconnectUI>()); }},
        {"splitPacket", "", offerSecondPack},
    };
});

}  // namespace
