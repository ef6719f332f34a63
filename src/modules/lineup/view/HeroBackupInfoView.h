#pragma once
#include "scenes/View.h"

/// The second tab: six backups, and the bonds of all heroes in the line-up.
class HeroBackupInfoView : ViewPart {
public:
    explicit HeroBackupInfoView(stage::Widget& panel);
    void refresh();

private:
    void showPlace(int place);
    void showBonds();
    void itemClick(int place);
};
