#include <algorithm>

#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/PropsColumns.h"
#include "manager/Me.h"
#include "manager/PlayerManager.h"
#include "modules/snatch/model/SnatchModel.h"
#include "protocol/services/fight.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "samples.h"
#include "scenes/SceneManager.h"

namespace {

using protocol::DropItemVo;

/// As many drops as a victory can bring, or a sweep's run.
std::vector<DropItemVo> spoils(int amount, int count)
{
    std::vector<DropItemVo> list;
    for (const ItemData& item : DataCache::getDataList<ItemData>())
        if (int(list.size()) < amount && !item.props().virtual_ && item.name().size() >= 12) list.push_back({item.id(), count});
    return list;
}

const SectionData& longestSection(int firstId, int lastId)
{
    const auto length = [&](const SectionData& section) { return section.id >= firstId && section.id <= lastId ? section.name.size() : 0; };
    return *std::ranges::max_element(DataCache::getDataList<SectionData>(), {}, length);
}

/// There is no battle to leave, and the city is there.
const auto stay = [] { SceneManager::setLoadFinish(true); };

FightPtr fightIn(int sectionDataId)
{
    const auto fight = std::make_shared<protocol::FightVo>();
    fight->sectionDataId = sectionDataId;
    return fight;
}

protocol::SectionRewardVo wonIn(const SectionData& section, int difficulty, std::int64_t amount, std::vector<DropItemVo> drops)
{
    const protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
    return {section.id, difficulty, amount, amount / 10, amount / 10, player.level, player.exp, std::move(drops), {}, {}, false, false};
}

void sweep(int runs, int dropsInRun, std::int64_t amount)
{
    auto reward = wonIn(longestSection(1, 112), 3, amount, {});
    reward.dropItemsMultiple.emplace(runs, spoils(dropsInRun, 99));
    MultiFightResultView::showResult(reward);
}

void winActivity()
{
    const SectionData& section = longestSection(4006, 4017);
    NormalFightWinResultView::showResult(
        fightIn(section.id), protocol::IntervalRewardVo{section.id, 0, 0, 0, me::level(), 1, drops(1, 1), {}, 0}, stay);
}

protocol::AthleticsPrizeVo arenaFight()
{
    protocol::AthleticsPrizeVo prize;
    for (const DropItemVo& item : drops(3, 99'999)) prize.prizes.push_back({item.itemDataId, item.count, prize.prizes.size() == 1});
    prize.silver = 999'999;
    prize.exp = prize.prestige = 99'999;
    prize.power = prize.rivalPower = 12'345'678;
    prize.rivalName = "天下第一大英雄哥";
    prize.playerLevel = me::level();
    return prize;
}

protocol::SnatchResultVo raid(int fragment)
{
    SnatchModel::getInstance().setSnatchPlayer({"1", true, 1, 30, "花荣", {}, 0, 1});
    protocol::SnatchResultVo result;
    result.petDebrisDataId = fragment;
    result.dropItems = drops(3, 1);
    result.energy = 2;
    result.playerLevel = me::level();
    return result;
}

const Samples fightResults([] {
    return std::vector<Sample>{
        {"NormalFightWinResultView", "nothing",
            [] { NormalFightWinResultView::showResult(fightIn(1), wonIn(*DataCache::getSectionData(1), 1, 0, {}), stay); }},
        {"NormalFightWinResultView", "most",
            [] {
                const SectionData& section = longestSection(1, 112);
                NormalFightWinResultView::showResult(fightIn(section.id), wonIn(section, 3, 999'999, spoils(13, 999)), stay);
            }},
        {"NormalFightWinResultView", "activity", winActivity},
        {"NormalFightWinResultView", "tower",
            [] {
                NormalFightWinResultView::showResult(fightIn(6001), protocol::TrialPrizeVo{true, true, 300, 0, 10, me::level(), 1, {}, {}}, stay);
            }},
        {"MultiFightResultView", "one run", [] { sweep(1, 1, 50); }},
        {"MultiFightResultView", "five runs", [] { sweep(5, 13, 999'999); }},
        {"GodsGiftView", "one", [] { GodsGiftView::showView(drops(1, 1)); }},
        {"GodsGiftView", "many", [] { GodsGiftView::showView(drops(8, 99)); }},
        {"CombleResultView", "", [] { CombleResultView::showView(drops(1, 1).front()); }},
        {"NormalFightLoseResultView", "section",
            [] { NormalFightLoseResultView::showResult(fightIn(1), wonIn(longestSection(1, 112), 3, 0, {}), stay); }},
        {"NormalFightLoseResultView", "tower", [] { NormalFightLoseResultView::showResult(fightIn(6001), protocol::TrialPrizeVo{}, stay); }},
        {"NormalFightLoseResultView", "arena", [] { NormalFightLoseResultView::showResult(fightIn(8001), DuelResult(arenaFight()), stay); }},
        {"NormalFightLoseResultView", "raid", [] { NormalFightLoseResultView::showResult(fightIn(8002), DuelResult(raid(0)), stay); }},
        {"RunescapeFifhtWinResultView", "arena", [] { RunescapeFifhtWinResultView::showResult(arenaFight(), stay); }},
        {"RunescapeFifhtWinResultView", "raid", [] { RunescapeFifhtWinResultView::showResult(raid(0)); }},
        {"RunescapeFifhtWinResultView", "fragment", [] { RunescapeFifhtWinResultView::showResult(raid(longestItem("PetDebrisData").id()), stay); }},
        {"QiuFightCompleteResultView", "nobody", [] { QiuFightCompleteResultView::showResult({}); }},
        {"QiuFightCompleteResultView", "most",
            [] {
                QiuFightCompleteResultView::showResult({"天下第一大英雄哥", 9'876'543'210, 1234, 1'234'567, 99'999});
            }},
    };
});

}  // namespace
