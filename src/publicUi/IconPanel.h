#pragma once
#include "game/data/DataCache.h"
#include "publicUi/Cell.h"

/// The icon of an item or a hero, as all lists of rewards, materials and prices show it. A tap tells what the thing is.
class IconPanel : public Cell {
public:
    static constexpr stage::Vec2 middle{65, 79};  // of the picture, above the name

    enum Mode { ICON = 1, COUNT, NEED };  // without a number, with "x5", or with "3/10": what is owned and what is needed
    explicit IconPanel(Mode mode = COUNT, bool withName = true);

    void setData(const ItemData& item, std::int64_t count = 0, std::int64_t need = 0);

    // In place of what the item's row says:
    void setNameString(const std::string& name);
    void setIcon(const std::string& picture);
    void setClickCallBack(std::function<void()> callback) { onClick_ = std::move(callback); }
    /// A tap tells where to get the item, and the icon says so.
    void justShowFectchView(bool on);

    /// The glow of an equipment suit; pieces of a suit have it anyway.
    void addEquipSuitEffect();
    void removeEquipSuitEffect();

    /// The mark of a fragment, or nothing.
    static std::string getBadge(const ItemData& item);

private:
    void showInformation();

    const Mode mode_;
    const ItemData* item_ = nullptr;
    std::function<void()> onClick_;
    std::shared_ptr<stage::Image> badge_, invitation_;
    std::shared_ptr<stage::Node> glow_;
};
