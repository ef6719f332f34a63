#include "modules/site/model/SiteModel.h"

#include <algorithm>

#include "game/rules/Site.h"
#include "manager/Me.h"
#include "stage/app.h"

using protocol::SiteVo;

namespace {

std::int64_t now() { return stage::App::get().clock().milliseconds(); }
std::int64_t until(std::int64_t moment) { return std::max<std::int64_t>(0, moment - now()); }
void tell(const char* event) { stage::App::get().events().send(event); }

int hammerLimit() { return rules::hammerLimit(me::vipLevel()); }

}  // namespace

std::int64_t SiteModel::City::upgradeLeft() const { return vo.upgrade ? until(upgradeEnd) : 0; }
std::int64_t SiteModel::City::specialtyLeft() const { return until(readyAt); }
bool SiteModel::City::hasSpecialty() const
{
    return std::ranges::any_of(vo.outputItems, [](int item) { return item > 0; });
}

void SiteModel::keep(const SiteVo& city) { cities_[city.id] = {city, now() + city.upgradeCD, now() + city.outputCD}; }

void SiteModel::setSiteVo(const protocol::SiteInfoVo& territory)
{
    loaded_ = true;
    cities_.clear();
    for (const protocol::SitePtr& city : territory.sites)
        if (city) keep(*city);
    hammers_ = territory.hammer;
    nextHammerAt_ = hammers_ < hammerLimit() ? now() + (territory.addHammerCD > 0 ? territory.addHammerCD : rules::hammerTime) : 0;
    purchases_ = territory.buyHammerTimes;
    exactions_ = territory.impressTimes;
    tell(GET_SITE_DATA);
}

void SiteModel::setSiteUpgradeVo(const SiteVo& city)
{
    keep(city);
    tell(SITE_UPGRADE_NOTIFY);
}

void SiteModel::updateSpecialtyInfo(const protocol::SiteHarvestVo& harvest)
{
    setCitySpecialtyVo({.siteId = harvest.siteId,
        .outputItemId = harvest.nextOutputItemId,
        .outputItemNumber = harvest.nextOutputItemNumber,
        .typeIcon = harvest.nextTypeIcon,
        .outputCD = harvest.outputCD,
        .itemQuality = harvest.nextQuality});
}

void SiteModel::addNewCityVo(const protocol::SitePtr& city)
{
    if (loaded_ && !getCity(city->id)) keep(*city);
    tell(NEW_CITY_OPEN_NOTIFY);
}

void SiteModel::setCitySpecialtyVo(const protocol::OutputNotify& specialty)
{
    if (const auto city = cities_.find(specialty.siteId); city != cities_.end()) {
        SiteVo& vo = city->second.vo;
        vo.outputItems = specialty.outputItemId;
        vo.outputItemNumber = specialty.outputItemNumber;
        vo.typeIcon = specialty.typeIcon;
        vo.itemQuality = specialty.itemQuality;
        city->second.readyAt = now() + specialty.outputCD;
    }
    tell(CITY_SPECIALTY_UPDATE);
}

protocol::Optional<const SiteModel::City&> SiteModel::getCity(int siteId) const
{
    const auto city = cities_.find(siteId);
    if (city == cities_.end()) return {};
    return city->second;
}

int SiteModel::totalLevel() const
{
    int total = 0;
    for (const auto& [id, city] : cities_) total += city.vo.occupy ? city.vo.level : 0;
    return total;
}

void SiteModel::endUpgrade(int siteId)
{
    SiteVo& city = cities_.at(siteId).vo;
    city.upgrade = false;
    ++city.level;
}

int SiteModel::hammers()
{
    for (; nextHammerAt_ && hammers_ < hammerLimit() && now() >= nextHammerAt_; nextHammerAt_ += rules::hammerTime) ++hammers_;
    if (hammers_ >= hammerLimit()) nextHammerAt_ = 0;
    return hammers_;
}

std::int64_t SiteModel::untilHammer() const { return nextHammerAt_ ? until(nextHammerAt_) : 0; }

void SiteModel::addHammers(int count)
{
    hammers_ = std::max(0, hammers() + count);
    if (hammers_ >= hammerLimit()) nextHammerAt_ = 0;
    else if (!nextHammerAt_) nextHammerAt_ = now() + rules::hammerTime;
    tell(UPDATE_HAMMER_NUMBER);
}

void SiteModel::forget()
{
    loaded_ = false;
    cities_.clear();
    hammers_ = purchases_ = exactions_ = 0;
    nextHammerAt_ = 0;
}
