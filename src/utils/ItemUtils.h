// How an item, a hero or a star stone is dressed by its rarity, and where its pictures are.
#pragma once
#include <memory>
#include <string>

#include "game/data/DataCache.h"
#include "stage/node.h"

struct ItemUtils {
    static stage::Color getNameColor(int rarity);
    static stage::Color getStarStoneNameColor(int grade);
    static std::string getStarStoneTextBgIcon(int grade);

    // Frames and labels by rarity.
    static std::string getItemCard(int rarity);
    static std::string getItemCardFront(int rarity);  // lies over who is seen on the card
    static std::string getHeroCardPinji(int rarity);
    static std::string getHeroCardMzc(int rarity);
    static std::string getTextBgIcon(int rarity);
    static std::string getMaxTextBgIcon(int rarity);
    static std::string getNewBigStarPath(int rarity);
    static std::shared_ptr<stage::Node> getNewBigStar(int rarity);  // its origin is the badge's lower left corner
    static std::string getOccupationIcon(int occupation);

    // Pictures by the `icon` column. The item ones also look among the heroes; what is nowhere shows a tip and is empty.
    static std::string getHeroSmallIcon(const std::string& icon) { return "images/hero/small/" + icon + ".jpg"; }
    static std::string getHeroBigIcon(const std::string& icon) { return "images/hero/big/" + icon + ".png"; }
    static std::string getHeroBigIcon(const HeroData& hero);  // `resAvatar` only says how he moves: several share one
    static std::string getItemSmallIcon(const std::string& icon);
    static std::string getSmallIcon(const ItemData& item);  // of any item or hero, in the colour of its rarity
    static std::string getItemBigIcon(const std::string& icon);
    static std::string getChapterBg(const std::string& res) { return "images/chapter/cbg/" + res + ".png"; }
    static std::string getSceneryBg(const std::string& res) { return "images/chapter/sbg/" + res + ".png"; }
    static std::string getMainViewVipIcon(int level);
    static std::string getRoleViewVipIcon(int level);
    static std::string getPlusIcon() { return "images/NewUi/Icon/icon_jia.png"; }
    static std::string getBottomIcon() { return "images/NewUi/Icon/icon_tubiaokuang02.png"; }
    static std::string getRenPointIcon() { return "images/NewUi/Icon/icon_tishi.png"; }

    /// Stars in a row, the first `lit` of them gold.
    static std::shared_ptr<stage::Node> getStar(int lit, int total = 0);
    static std::shared_ptr<stage::Node> getBigStar(int lit, int total = 0);
    /// The same in the middle of a layout's panel, in place of those that were there, and no larger than it.
    static void showStars(stage::Node& panel, int lit, int total = 0);

    /// Any kind of item, or nothing.
    static Found<ItemData> getItemData(int id) { return DataCache::getItemData(id); }
    static Found<ItemData> getItemData(const std::string& id);
};
