// What the small helpers do to nodes.
#include "core_test.h"
#include "libs/UnderLineLabel.h"
#include "manager/EffectManager.h"
#include "stage/files/files.h"
#include "utils/DisplayObjectUtils.h"
#include "utils/ItemUtils.h"
#include "utils/ShakeUtil.h"

TEST_F(CoreTest, ANodeShakenTwiceComesToRestWhereItWas)
{
    const auto node = view->addChild(std::make_shared<stage::Node>());
    node->setPosition(20, 10);
    ShakeUtil::getInstance().shake(*node, 6, 6, 0.1);
    // 0.07 is less than the 0.1 of the shake, so the second shake starts while the node is still
    // out of its place.
    play.step(0.07);
    // During the shake the node moves within 6 of its parent's origin, not around (20, 10).
    EXPECT_LE(std::max(std::abs(node->position().x), std::abs(node->position().y)), 6);
    ShakeUtil::getInstance().shake(*node, 4, 4, 0.1);
    play.step(0.1);
    // The second shake began at a displaced position, so the place of rest has to be the one from
    // before the first shake.
    EXPECT_EQ(node->position(), (stage::Vec2{20, 10}));
}

TEST_F(CoreTest, GreyReachesTheChildrenAndGoesByItsKey)
{
    stage::Node button;
    const auto picture = button.addChild(std::make_shared<stage::Node>());
    // The grey is set under a key and can be taken back under that same key alone. "other" leaves
    // it, and the child follows the button both times.
    DisplayObjectUtils::setDisplayGray(&button, "chest");
    EXPECT_TRUE(picture->grey());
    DisplayObjectUtils::cancelDisplayGray(&button, "other");
    EXPECT_TRUE(picture->grey());
    DisplayObjectUtils::cancelDisplayGray(&button, "chest");
    EXPECT_FALSE(picture->grey());
    // A null node is accepted and ignored.
    DisplayObjectUtils::setDisplayGray(nullptr, "chest");
}

TEST_F(CoreTest, AnUnderlinedWordIsClickedWhereItStands)
{
    const auto link = view->addChild(std::make_shared<UnderLineLabel>());
    link->setString("查看更多...");
    int clicks = 0;
    link->setOnClick([&] { ++clicks; });
    const stage::Vec2 middle = link->boxInScene().centre();
    // Hands the three phases straight to the label and returns the running total of clicks, not
    // the clicks of this touch. So the 1 in all three checks means that the first touch counted
    // and the other two added nothing.
    const auto touch = [&](stage::Vec2 from, stage::Vec2 way) {
        link->onTouchEvent(stage::Phase::Began, {1, from, from});
        link->onTouchEvent(stage::Phase::Moved, {1, from, from + way});
        link->onTouchEvent(stage::Phase::Ended, {1, from, from + way});
        return clicks;
    };
    EXPECT_EQ(touch(middle, {3, 3}), 1);
    // A finger that slides by 15 is no click, while a slip of (3, 3) still was.
    EXPECT_EQ(touch(middle, {15, 0}), 1);
    // The touch begins 40 above the middle, outside the word.
    EXPECT_EQ(touch(middle + stage::Vec2{0, 40}, {}), 1);
}

TEST_F(CoreTest, EveryEffectHasItsFigure)
{
    using Effects = EffectManager;
    std::vector<Effects::FigurePtr> all;
    for (const char* name :
        {Effects::EFFECT_NAME_UPGRADE, Effects::EFFECT_NAME_SNATCH_COMPOUND, Effects::EFFECT_NAME_PET_UPGRADE, Effects::EFFECT_NAME_DECOMPOSE,
            Effects::EFFECT_NAME_EQUIP_REFINED, Effects::EFFECT_NAME_PLAYER_UPGRADE, Effects::EFFECT_NAME_CHAPTER_BOX,
            Effects::EFFECT_NAME_GUIDE_FINGER, Effects::EFFECT_NAME_ENLIST_HERO, Effects::EFFECT_NAME_MAIN_HERO, Effects::EFFECT_NAME_MAIN_FUBEN,
            Effects::EFFECT_NAME_FEAST, Effects::EFFECT_NAME_HOME_PLANT, Effects::EFFECT_NAME_HOME_PLANT_PRO, Effects::EFFECT_NAME_HOME_PLANT_PRO_1,
            Effects::EFFECT_NAME_HOME_PLANT_GER_REWAR, Effects::EFFECT_NAME_BUY_VIP_RECOMMEND, Effects::EFFECT_NAME_PAY})
        all.push_back(Effects::getArmature(name));
    // The range is wider than some of the kinds, and a getter answers null where it has no effect.
    for (int kind = 0; kind <= 6; ++kind)  // rarities, kinds of star stones, kinds of sparks
        for (const auto& made : {Effects::getCardEffect(kind), Effects::getEquipSuitEffect(kind), Effects::getStarStoneTypeEffect(kind),
                 Effects::getHomeEffect(kind), Effects::getHeroEnlist10(kind)})
            if (made) all.push_back(made);
    std::size_t glows = 0;
    // Asks for 100 x 7 = 700 pairs, of which 75 have a glow, as many as fifteen types with five
    // qualities give. The other pairs must answer null instead of failing.
    for (int type = 0; type < 100; ++type)
        for (int quality = 0; quality <= 6; ++quality)
            if (const auto glow = Effects::getStarStoneEffect(type, quality)) all.push_back(glow), ++glows;
    EXPECT_EQ(glows, 15u * 5);
    for (const auto& figure : all) {
        EXPECT_TRUE(figure->puppet());
        // The figures come back already playing, for nobody here has called play().
        EXPECT_TRUE(figure->playing());
    }
}

TEST_F(CoreTest, EffectsTellOfTheirEnds)
{
    // The callback is called at the end of each of the three rounds, with true at the last one.
    std::vector<bool> ends;
    const auto repeated =
        view->addChild(EffectManager::getArmature(EffectManager::EFFECT_NAME_MAIN_HERO, 3, [&](bool last) { ends.push_back(last); }));
    bool held = false;
    // held becomes true only if the callback runs while the figure still has its parent. It stays
    // false if the callback never comes or comes after the removal.
    const auto flash = view->addChild(EffectManager::playeArmatureOneTime(
        EffectManager::EFFECT_NAME_UPGRADE, true, [&](stage::Figure& played) { held = played.parent() != nullptr; }));
    // Two different ends are awaited: the repeated figure stops playing, and the flash takes
    // itself off the view.
    ASSERT_TRUE(play.until([&] { return !repeated->playing() && !flash->parent(); }, 30));
    EXPECT_EQ(ends, (std::vector{false, false, true}));
    EXPECT_TRUE(held) << "its caller hears of the end first";
}

TEST_F(CoreTest, EveryPictureOfARarityIsThere)
{
    std::set<std::string> paths = {ItemUtils::getPlusIcon(), ItemUtils::getBottomIcon(), ItemUtils::getRenPointIcon()};
    // -1 and numbers beyond the last rarity must still give the path of a file that exists. The
    // VIP getters are not asked for negative levels, so -1 becomes 0 there.
    for (int kind = -1; kind <= 14; ++kind)  // rarities, grades, occupations and VIP levels, and what is none
        for (const auto& path : {ItemUtils::getStarStoneTextBgIcon(kind), ItemUtils::getItemCard(kind), ItemUtils::getHeroCardPinji(kind),
                 ItemUtils::getHeroCardMzc(kind), ItemUtils::getTextBgIcon(kind), ItemUtils::getMaxTextBgIcon(kind),
                 ItemUtils::getNewBigStarPath(kind), ItemUtils::getOccupationIcon(kind), ItemUtils::getMainViewVipIcon(std::max(0, kind)),
                 ItemUtils::getRoleViewVipIcon(std::max(0, kind))})
            paths.insert(path);
    for (const std::string& path : paths) EXPECT_TRUE(play.app().files().exists(path)) << path;
}

TEST_F(CoreTest, AnIconIsLookedForAmongTheHeroesToo)
{
    EXPECT_EQ(ItemUtils::getItemSmallIcon("101"), "images/hero/small/101.jpg");
    // No message may stand yet, so the text read at the end must come from the failed search
    // below.
    EXPECT_FALSE(play.look("text_tishineirong"));
    // An unknown name gives an empty path, and the player is told which picture was missing.
    EXPECT_EQ(ItemUtils::getItemBigIcon("nowhere"), "");
    EXPECT_EQ(play.textOf("text_tishineirong"), "不存在图片nowhere ");
}
