#include "modules/fight/fightScript/ScriptFight.h"

#include <nlohmann/json.hpp>

#include "protocol/json.h"
#include "protocol/services/fight.h"
#include "stage/app.h"
#include "stage/files/files.h"

FightPtr scriptFight(const std::string& id)
{
    const auto script = stage::App::get().files().readJson("fight/script_" + id + ".json");
    return script ? std::make_shared<protocol::FightVo>(protocol::fromJson<protocol::FightVo>(*script)) : nullptr;
}
