#pragma once
#include <functional>
#include <optional>

#include "modules/site/model/SiteModel.h"
#include "publicUi/Cell.h"

/// A city on the map: what it is, makes and waits for. A tap leads on. One that is not open yet lies under clouds.
class SiteBuildView : public Cell {
public:
    /// `raised` is called when the city has one level more.
    SiteBuildView(int siteId, std::function<void()> raised);

    /// The record has changed.
    void refresh();
    /// A second has gone by.
    void tick();

private:
    protocol::Optional<const SiteModel::City&> city() const { return SiteModel::getInstance().getCity(siteId_); }
    void showKnives(bool shown);
    void showHammer(bool shown);
    void showSpecialty(protocol::Optional<const SiteModel::City&> city);
    void celebrate(int level);
    void enter();
    void enterSpecialty();

    const int siteId_;
    const std::function<void()> raised_;
    std::optional<bool> knives_, hammer_;  // whether they strike
    int level_ = 0;                        // of the city, once it is held
};
