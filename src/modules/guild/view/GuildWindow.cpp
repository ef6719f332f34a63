#include "modules/guild/view/GuildWindow.h"

#include <fmt/format.h>

#include "publicUi/CommonHintWindow.h"

using protocol::GuildService;
using Status = protocol::GuildUpgradeStatusVo;

const GuildBuilding GuildBuilding::saloon{1, "聚义堂", &Status::saloonLevel, &Status::saloonStatus, &Status::saloon};
const GuildBuilding GuildBuilding::shop{2, "客栈", &Status::shopLevel, &Status::shopStatus, &Status::shop};
const GuildBuilding GuildBuilding::temple{3, "关公庙", &Status::templeLevel, &Status::templeStatus, &Status::temple};

GuildWindow::GuildWindow(std::string name, const std::string& layout) : Window(std::move(name), layout)
{
    whenOutdated([this] { updataGuildData(); });
}

void GuildWindow::updataGuildData()
{
    ask(GuildService::getPlayerGuildRequest(), [](const protocol::PlayerGuildVo& guild) { model().setGuildData(guild); });
}

void GuildWindow::needGuildData()
{
    if (!model().getGuildData()) updataGuildData();
}

void GuildWindow::upgrade(std::string_view button, const GuildBuilding& building)
{
    const Status& status = model().getGuildData()->upgradeStatus;
    const std::string question = fmt::format("消耗{}点山寨建设度将{}升级到{}级！", status.*building.cost, building.name, status.*building.level + 1);
    const auto confirm = [this, button, code = building.code] {
        askOnce(button, GuildService::guildUpgradeRequest(code), [this] { updataGuildData(); });
    };
    CommonHintWindow::showWindow(guarded(confirm), {}, question);
}

bool GuildWindow::mayUpgrade(const GuildBuilding& building) const
{
    return model().manages() && model().getGuildData()->upgradeStatus.*building.status != 0;
}

void GuildWindow::showBuilding(const GuildBuilding& building, std::string_view costText)
{
    const auto& guild = model().getGuildData();
    setVisibleOf("btn_shengji", mayUpgrade(building));
    onTap("btn_shengji", [this, &building] { upgrade("btn_shengji", building); });
    if (!guild) return;
    const int cost = guild->upgradeStatus.*building.cost;
    setNumber("text_jiansheduno", guild->upgradeStatus.totalConstruction);
    setNumber("text_dengjino", guild->upgradeStatus.*building.level);
    setText(costText, cost > 0 ? std::to_string(cost) : "--");
    setText("text_gongxianno", fmt::format("{}/{}", guild->surplusContribute, guild->totalContribute));
}
