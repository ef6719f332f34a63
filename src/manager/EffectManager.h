// The animated effects of the interface: flashes, glows and sparks, each a new figure that already plays.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "stage/puppets/figure.h"

struct EffectManager {
    static constexpr auto EFFECT_NAME_UPGRADE = "Eff_ZhuangBeiShengJi";
    static constexpr auto EFFECT_NAME_SNATCH_COMPOUND = "Eff_ZhuangBeiShengJi";
    static constexpr auto EFFECT_NAME_PET_UPGRADE = "Eff_ZhuangBeiShengJi";
    static constexpr auto EFFECT_NAME_DECOMPOSE = "Eff_ZhuangBeiShengJi";
    static constexpr auto EFFECT_NAME_EQUIP_REFINED = "Eff_ZhuangBeiShengJi";
    static constexpr auto EFFECT_NAME_PLAYER_UPGRADE = "Eff_ZhuJiaoShengJi";
    static constexpr auto EFFECT_NAME_CHAPTER_BOX = "Eff_BaoXiangGuangXiao";
    static constexpr auto EFFECT_NAME_GUIDE_FINGER = "zhiyinshouzhi";
    static constexpr auto EFFECT_NAME_ENLIST_HERO = "Eff_YingXiongZhaoMu";
    static constexpr auto EFFECT_NAME_MAIN_HERO = "touxiangtubiao";
    static constexpr auto EFFECT_NAME_MAIN_FUBEN = "Eff_FuBenAnNiu";
    static constexpr auto EFFECT_NAME_FEAST = "Eff_YanHuiShengJi";
    static constexpr auto EFFECT_NAME_HOME_PLANT = "eff_huanraoguangxiao";
    static constexpr auto EFFECT_NAME_HOME_PLANT_PRO = "eff_jingyantiao";
    static constexpr auto EFFECT_NAME_HOME_PLANT_PRO_1 = "eff_jingyantiao_1";
    static constexpr auto EFFECT_NAME_HOME_PLANT_GER_REWAR = "eff_lingjiangguanzhu_2";
    static constexpr auto EFFECT_NAME_BUY_VIP_RECOMMEND = "eff_tuijianxiang";
    static constexpr auto EFFECT_NAME_PAY = "eff_chongzhibaoxiang";

    using FigurePtr = std::shared_ptr<stage::Figure>;

    /// Plays once, then calls back and stands still, or leaves its parent. `folder` lies below "publish/uieffs/" and ends in "/".
    static FigurePtr playeArmatureOneTime(
        const std::string& name, bool removeAtEnd, std::function<void(stage::Figure&)> onEnd = {}, const std::string& folder = {});

    static constexpr int asMade = -1;
    /// `loops`: as its data says, 0 once, or so many times. `onLoop` hears each end, with true for the last one, after which it stops.
    static FigurePtr getArmature(
        const std::string& name, int loops = asMade, std::function<void(bool last)> onLoop = {}, const std::string& folder = {});
    /// For ever, in the middle of a widget: what tells that a place is alive.
    static void playIn(stage::Node& place, const std::string& name);

    // Null where there is no effect for these.
    static FigurePtr getCardEffect(int rarity);
    static FigurePtr getEquipSuitEffect(int rarity);
    /// The own hero of a player with a high VIP level glows, wherever his picture is. Others do not.
    static void showVipGlow(stage::Node& picture, int vipLevel);
    /// Around a picture of any size.
    static void fitGlow(stage::Node& glow, const stage::Node& picture);
    static FigurePtr getStarStoneEffect(int effectType, int quality);
    static FigurePtr getStarStoneTypeEffect(int kind);
    static FigurePtr getHomeEffect(int kind, std::function<void()> onEnd = {});
    static FigurePtr getHeroEnlist10(int rarity);
};
