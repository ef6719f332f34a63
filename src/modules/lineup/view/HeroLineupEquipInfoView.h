#pragma once
#include <memory>
#include <vector>

#include "game/data/DataCache.h"
#include "modules/lineup/view/EquipItem.h"

/// The selected hero: his names, attributes and bonds, and what he carries.
class HeroLineupEquipInfoView : ViewPart {
public:
    explicit HeroLineupEquipInfoView(stage::Widget& panel);
    void refresh();
    void showCarried(bool shown);

private:
    void clear();
    void showHero(const protocol::PlayerHeroVo& hero);
    void showNames(const protocol::PlayerHeroVo& hero, const HeroData& row);
    void showBonds(const protocol::PlayerHeroVo& hero, const HeroData& row);
    void showPoints();

    std::vector<std::unique_ptr<EquipItem>> items_;  // by carry slot
};
