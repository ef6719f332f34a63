#include "modules/pve/view/NewSectionDifficultItem.h"

#include <fmt/format.h>

#include "game/data/AdventureTables.h"
#include "game/rules/Items.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "manager/FightEntryManager.h"
#include "manager/Me.h"
#include "manager/ModuleOpenManager.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "modules/pve/view/RefreshTips.h"
#include "protocol/game_model_const.h"
#include "publicUi/CentralErrorWindows.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "utils/DisplayObjectUtils.h"
#include "utils/NumberUtils.h"

using Const = protocol::GameModelConst;

namespace {

constexpr int sweeping = Const::ModuleOpenData_ID_FIGHT_MULTI_TIMES;

int paidSweeps()
{
    const auto adventure = PlayerAdventureManager::getInstance().getPlayerAdventureVo();
    return PackageManager::getInstance().getPropsNum(rules::sweepTicket) + (adventure ? adventure->sweepFreeCount : 0);
}

}  // namespace

NewSectionDifficultItem::NewSectionDifficultItem(stage::Widget& row, int difficulty) : ViewPart(row), difficulty_(difficulty)
{
    onTap("btn_zhandou", [this] { fight(); });
    onTap("btn_lianzhan", [this] { sweep(); });
}

void NewSectionDifficultItem::setData(const protocol::SectionPtr& section)
{
    section_ = section;
    data_ = DataCache::getSectionData(section->sectionDataId);
    widgets().setVisible(data_ && difficulty_ <= data_->difficulty);
    if (!data_) return;
    setNumber("text_yinbi", rules::onDifficulty(difficulty_, data_->rewardSilver));
    setNumber("text_xinghun", rules::onDifficulty(difficulty_, data_->rewardSpirit));

    const bool won = section->star >= difficulty_, open = section->star >= difficulty_ - 1;
    setVisibleOf("ic_xingxing", won);
    setVisibleOf("btn_lianzhan", won);
    find("btn_zhandou").setEnabled(open);
    const std::string key = "difficulty" + std::to_string(difficulty_);
    if (open) DisplayObjectUtils::cancelDisplayGray(&widgets(), key);
    else DisplayObjectUtils::setDisplayGray(&widgets(), key);
    showRuns();
}

void NewSectionDifficultItem::showRuns()
{
    if (!data_) return;
    const int paid = paidSweeps(), now = paid > 0 ? std::min(paid, runs()) : runs();
    std::string words = now > 0 ? fmt::format("扫荡{}次", now) : "扫荡";
    if (!ModuleOpenManager::isModuleOpen(sweeping)) words = fmt::format("{}级扫荡", ModuleOpenManager::getOpenMOduleLevel(sweeping));
    find<stage::Button>("btn_lianzhan").setText(words);
}

int NewSectionDifficultItem::timesLeft() const { return data_->dailyTimes - section_->dailyTimes; }

int NewSectionDifficultItem::runs() const
{
    const int staminaFor = data_->needStamina > 0 ? me::stamina() / data_->needStamina : rules::mostSweeps;
    return std::min({rules::mostSweeps, timesLeft(), staminaFor});
}

void NewSectionDifficultItem::fight()
{
    if (timesLeft() <= 0) return RefreshTips::show(data_->id);
    FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, data_->id, difficulty_);
}

/// Without free sweeps and tickets it takes gold.
void NewSectionDifficultItem::sweep()
{
    if (!ModuleOpenManager::checkOpen(sweeping)) return;
    if (timesLeft() <= 0) return RefreshTips::show(data_->id);
    if (runs() <= 0) return NeedMoreStaminaAndEnergyWindow::showWindow(NeedMoreStaminaAndEnergyWindow::NEED_MORE_STAMINA);
    if (paidSweeps() > 0) return sendSweep();
    CommonHintWindow::showWindow(
        guarded([this] { sendSweep(); }), {}, fmt::format("扫荡卷或扫荡令不足，消耗{}元宝可以扫荡{}次！", runs() * rules::sweepPrice, runs()));
}

void NewSectionDifficultItem::sendSweep()
{
    for (const auto& [pack, full] : PackageManager::getInstance().checkPackageSize().packs)
        if (full) return PackFullTipWindow::showWindow(pack);
    askBusy(protocol::AdventureService::fightMultiTimesRequest(data_->id, difficulty_), [](const auto& sweep) {
        if (sweep) MultiFightResultView::showResult(*sweep);
    });
}
