#pragma once
#include <optional>

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/notifications.h"
#include "protocol/services/site.h"

/// What the server last told of the territory.
class SiteModel : public Singleton<SiteModel>, public PlayerState {
public:
    // Sent over the app's events.
    static constexpr const char* NEW_CITY_OPEN_NOTIFY = "NEW_CITY_OPEN_NOTIFY";
    static constexpr const char* CITY_SPECIALTY_UPDATE = "CITY_SPECIALTY_UPDATE";

    void addNewCityVo(protocol::SitePtr city);
    void setCitySpecialtyVo(const protocol::OutputNotify& specialty);
    protocol::SitePtr getNewCityVo() const { return newCity_; }
    const std::optional<protocol::OutputNotify>& getCitySpecialtyVo() const { return specialty_; }
    void forget() override { newCity_.reset(), specialty_.reset(); }

private:
    protocol::SitePtr newCity_;
    std::optional<protocol::OutputNotify> specialty_;
};
