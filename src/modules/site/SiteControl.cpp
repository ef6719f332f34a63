#include "modules/site/SiteControl.h"

#include <fmt/format.h>

#include "game/data/AdventureTables.h"
#include "game/data/ArenaTables.h"
#include "game/data/DataCache.h"
#include "game/rules/Site.h"
#include "manager/ErrorMessageManager.h"
#include "manager/FightEntryManager.h"
#include "modules/site/SiteModule.h"
#include "modules/site/model/SiteModel.h"
#include "protocol/services/fight.h"
#include "publicUi/UsePropGetAwardWindow.h"

using protocol::SiteService;

namespace {

SiteModel& model() { return SiteModel::getInstance(); }

void received(const protocol::SiteHarvestVo& harvest)
{
    model().updateSpecialtyInfo(harvest);
    const auto site = DataCache::getSiteData(harvest.siteId);
    UsePropGetAwardWindow::showView(
        harvest.harvestItems, [name = site ? site->siteName : ""] { ErrorMessageManager::showTip(name + "生成了新的特产！生产完成就可以收获啦！"); });
}

}  // namespace

void SiteControl::getSiteVO()
{
    ServiceAction::makeRequest(SiteService::getSiteRequest(), [](const protocol::SiteInfoVo& territory) { model().setSiteVo(territory); });
}

void SiteControl::upgradeSiteRequest(int siteId, std::function<void()> done)
{
    getInstance().upgrade_.ask(SiteService::upgradeSiteRequest(siteId), [done = std::move(done)](const protocol::SitePtr& city) {
        if (city) model().setSiteUpgradeVo(*city);
        done();
    });
}

void SiteControl::cleanUpdgradeTimeRequest(int siteId)
{
    ServiceAction::makeRequest(SiteService::cleanUpdgradeTimeRequest(siteId), [](const protocol::SitePtr& city) {
        if (city) model().setSiteUpgradeVo(*city);
        model().addHammers(-1);
        ErrorMessageManager::showTip(fmt::format("加速{}分钟！", rules::hammerTime / 60'000));
    });
}

void SiteControl::buyHammerRequest()
{
    getInstance().purchase_.ask(SiteService::buyHammerRequest(rules::hammersInPurchase), [] {
        model().countHammerPurchase();
        model().addHammers(rules::hammersInPurchase);
    });
}

void SiteControl::harvestRequest(int siteId) { getInstance().harvest_.ask(SiteService::harvestRequest(siteId), received); }

void SiteControl::attackRequest(int siteId)
{
    getInstance().attack_.ask(SiteService::attackRequest(siteId), [siteId](const protocol::SiteAttackVo& answer) {
        const auto site = DataCache::getSiteData(siteId);
        const auto guard = site ? DataCache::getSectionData(site->sectionId) : nullptr;
        if (guard) SiteModule::tips = fmt::format("成功战胜【{}】，占领【{}】！", guard->name, site->siteName);
        FightEntryManager::enterFight(answer);
    });
}

void SiteControl::impressRequest(int siteId, std::function<void()> done)
{
    getInstance().exaction_.ask(SiteService::impressRequest(siteId), [done = std::move(done)](const protocol::SiteHarvestVo& harvest) {
        done();
        received(harvest);
    });
}
