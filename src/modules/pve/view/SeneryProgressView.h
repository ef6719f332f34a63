// The star bar of a chapter's map, and the chests along it.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "protocol/services/adventure.h"
#include "scenes/View.h"

/// One star chest. They count from 0.
class SeneryBoxItem : ViewPart {
public:
    SeneryBoxItem(stage::Widget& panel, int index, const protocol::NormalChapterPtr& chapter);

private:
    void showStatus(int status);

    std::shared_ptr<stage::Node> glow_;
};

/// Shows the stars that the player had when he opened the map.
class SeneryProgressView : ViewPart {
public:
    SeneryProgressView(stage::Widget& map, const protocol::NormalChapterPtr& chapter);

private:
    std::vector<std::unique_ptr<SeneryBoxItem>> boxs_;
};

/// What a star chest holds. The player takes it once he has the stars.
struct SeneryBoxRewardView {
    static void showView(const protocol::NormalChapterPtr& chapter, int index, std::function<void()> taken);
};
