#pragma once
#include <memory>
#include <string>

#include "game/data/DataCache.h"
#include "scenes/View.h"

/// The big card of a hero or an item: its picture in a frame, with badge, grade, name and glow by its rarity.
class RarityCard : ViewPart {
public:
    /// What the parts are called in the layout.
    struct Names {
        std::string picture = "ic_juese", name = "text_mingzi", quality = "text_pinzhi", grade = "txt_pinji", plate = "bg_mingzi";
        std::string frame = "ic_kapai", badge = "icon_xingxing", occupation = "icon_dao";  // only heroes have one
    };
    explicit RarityCard(stage::Widget& window) : RarityCard(window, Names{}) {}
    RarityCard(stage::Widget& window, Names names) : ViewPart(window), names_(std::move(names)) {}

    /// A piece of equipment or a treasure. Its name stands over what the window tells of it, too.
    void show(const ItemData& item);
    void showThing(const ItemData& item);  // on the card alone
    /// By the name that his player calls him.
    void showHero(const ItemData& hero, const std::string& name);

private:
    void draw(const std::string& image, const std::string& path);
    void showRarity(const ItemData& item, const std::string& name);

    const Names names_;
    std::shared_ptr<stage::Node> glow_;
};
