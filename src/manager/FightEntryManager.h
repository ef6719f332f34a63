// The one door to every fight: it asks the server where that is needed, plays the fight, and shows what follows from it.
#pragma once
#include <functional>
#include <string>
#include <variant>

#include "libs/Singleton.h"
#include "modules/fight1/FightFactory.h"
#include "net/kt9/OneRequest.h"
#include "protocol/services/athletics.h"
#include "protocol/services/expedition.h"
#include "protocol/services/qiu.h"
#include "protocol/services/site.h"
#include "protocol/services/snatch.h"

class FightEntryManager : public Singleton<FightEntryManager> {
public:
    enum FightType { FIGHTTYPE_NORMAL = 1, FIGHTTYPE_ELITE = 3, FIGHTTYPE_ACTIVEFB = 8 };
    /// The difficulty is that of a normal section, from 1.
    static void requestFight(FightType type, int sectionDataId, int difficulty = 1);

    /// A fight of the story that the server knows nothing of.
    static void requestScriptFight(const std::string& scriptId);
    static void requestScriptFight(int scriptId) { requestScriptFight(std::to_string(scriptId)); }

    /// `ended` is called before the result is shown. False when another fight has been asked for.
    static bool requestTrialTowerFight(const protocol::FightVo& fight, std::function<void()> ended = {});

    /// A fight that came with the answer of another feature: arena, raid, world boss, territory, expedition. False when no battle begins.
    using Answer =
        std::variant<protocol::AthleticsPrizeVo, protocol::SnatchResultVo, protocol::QiuFightResultVo, protocol::SiteAttackVo, protocol::FightVo>;
    static bool enterFight(const Answer& answer, std::function<void()> ended = {});

    /// Lets the next fight in.
    static void reset() { getInstance().busy_ = false; }

private:
    static bool refuse();
    static void play(const FightPtr& fight, FightSceneController::EndCallback ended);
    static void failed();

    OneRequest request_;
    bool busy_ = false;  // a fight that came with an answer is played, or one has just failed
};
