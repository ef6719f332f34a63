#pragma once
#include <map>

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/site.h"

/// What the server last told of the territory, and what time has made of it since.
class SiteModel : public Singleton<SiteModel>, public PlayerState {
public:
    // Sent over the app's events.
    static constexpr const char* GET_SITE_DATA = "GET_SITE_DATA";
    static constexpr const char* NEW_CITY_OPEN_NOTIFY = "NEW_CITY_OPEN_NOTIFY";
    static constexpr const char* SITE_UPGRADE_NOTIFY = "SITE_UPGRADE_NOTIFY";
    static constexpr const char* CITY_SPECIALTY_UPDATE = "CITY_SPECIALTY_UPDATE";
    static constexpr const char* UPDATE_HAMMER_NUMBER = "UPDATE_HAMMER_NUMBER";

    /// The record, with its count-downs as moments of the clock.
    struct City {
        protocol::SiteVo vo;
        std::int64_t upgradeEnd = 0, readyAt = 0;

        std::int64_t upgradeLeft() const;
        std::int64_t specialtyLeft() const;
        bool hasSpecialty() const;
    };

    void setSiteVo(const protocol::SiteInfoVo& territory);
    void setSiteUpgradeVo(const protocol::SiteVo& city);
    void updateSpecialtyInfo(const protocol::SiteHarvestVo& harvest);
    // Before the first answer there is no map to change: it brings them.
    void addNewCityVo(const protocol::SitePtr& city);
    void setCitySpecialtyVo(const protocol::OutputNotify& specialty);

    /// By id. Those that are not open yet are missing.
    const std::map<int, City>& cities() const { return cities_; }
    protocol::Optional<const City&> getCity(int siteId) const;
    int totalLevel() const;
    /// The upgrade that was under way is over: one level more.
    void endUpgrade(int siteId);

    // They come by themselves up to a limit.
    int hammers();
    std::int64_t untilHammer() const;  // 0 at the limit
    void addHammers(int count);
    int hammerPurchases() const { return purchases_; }
    void countHammerPurchase() { ++purchases_; }
    int exactions() const { return exactions_; }
    void countExaction() { ++exactions_; }

    void forget() override;

private:
    void keep(const protocol::SiteVo& city);

    bool loaded_ = false;
    std::map<int, City> cities_;
    int hammers_ = 0, purchases_ = 0, exactions_ = 0;
    std::int64_t nextHammerAt_ = 0;
};
