#include "modules/fight/config/ConfigManager.h"

#include <fmt/format.h>

#include "game/data/TableText.h"
#include "stage/app.h"
#include "stage/files/files.h"
#include "stage/log.h"

namespace {

std::string textOf(const std::string& file) { return stage::App::get().files().read("fight/" + file).value_or(""); }

template <class Row> const Row* find(std::vector<Row>& list, const char* file, int id)
{
    if (list.empty()) {
        std::vector<TableFault> faults;
        list = readTable<Row>(textOf(file), faults);
        for (const TableFault& fault : faults) stage::log(fmt::format("{}, line {}, column {}: {}", file, fault.line, fault.column, fault.what));
    }
    const auto found = std::find_if(list.begin(), list.end(), [&](const Row& row) { return row.id == id; });
    if (found != list.end()) return &*found;
    stage::log(fmt::format("{} has no {}", file, id));
    return nullptr;
}

}  // namespace

const ActorConfig* ConfigManager::getActorConfig(int avatar)
{
    auto& fighters = getInstance().fighters_;
    if (fighters.empty()) fighters = readFighters(textOf("fighters.txt"));
    const auto found = fighters.find(avatar);
    if (found != fighters.end()) return &found->second;
    stage::log(fmt::format("不存在这个文件 modules.fight.config.actor_{}", avatar));
    return nullptr;
}

const EffectConfig* ConfigManager::getEffectConfig(int effectId) { return find(getInstance().effects_, "effects.tsv", effectId); }
const FightMapConfig* ConfigManager::getMapConfig(int mapId) { return find(getInstance().maps_, "maps.tsv", mapId); }
