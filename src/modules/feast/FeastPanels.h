// The three boxes over the feast: what a hero's favour brings, what the favour of all brings, and everybody who can be fed.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "game/data/DataCache.h"
#include "protocol/services/feast.h"
#include "publicUi/Tabs.h"
#include "scenes/View.h"
#include "utils/TableViewUtils.h"

/// A box with a long list, whose rows are copies of one panel.
class FeastPanel : protected ViewPart {
public:
    virtual ~FeastPanel() = default;

protected:
    struct Names {
        const char *list, *row, *close;
    };
    FeastPanel(stage::Widget& panel, const Names& names);

    /// From its top.
    void showRows(int count);
    void open() { widgets().setVisible(true); }
    void close() { widgets().setVisible(false); }

private:
    virtual void fill(stage::Widget& row, int index) = 0;

    const std::shared_ptr<stage::Widget> row_;
    TableViewUtils table_;
    int count_ = 0;
};

class AdditionPanel : FeastPanel {
public:
    explicit AdditionPanel(stage::Widget& panel);
    /// Of nobody the list is empty.
    void showAddition(const protocol::FeastHeroVo* guest);

private:
    void fill(stage::Widget& row, int index) override;

    std::vector<const FeastAdditionData*> additions_;
    int friendlyLevel_ = 0;
};

class AchievementPanel : FeastPanel {
public:
    explicit AchievementPanel(stage::Widget& panel);
    void showAchievement(int totalFriendlyLevel);

private:
    void fill(stage::Widget& row, int index) override;

    int total_ = 0;
};

class HeroListPanel : FeastPanel {
public:
    /// `choose` gets the HeroData id of the hero that has been tapped.
    HeroListPanel(stage::Widget& panel, std::function<void(int)> choose);
    void showHeroList();

private:
    void fill(stage::Widget& row, int index) override;
    void fillCell(stage::Widget& cell, const protocol::FeastHeroVo& guest);
    void initHeroList(int tab);

    const std::function<void(int)> choose_;
    std::vector<protocol::FeastHeroVo> heroes_;  // of the open tab
    Tabs tabs_;
};
