#include "manager/EffectManager.h"

#include <array>
#include <map>

#include "protocol/game_model_const.h"
#include "stage/app.h"
#include "stage/puppets/figures.h"

namespace {

using protocol::GameModelConst;
using stage::Figure;
using stage::MovementEvent;

EffectManager::FigurePtr make(const std::string& name, const std::string& folder)
{
    return std::make_shared<Figure>(stage::App::get().figures().loadNow("publish/uieffs/" + folder + name));
}

/// The glow of a star stone: quality 1 and 2, then 3, 4 and 5. The names are those of the files, with their odd beginnings.
const std::map<int, std::array<const char*, 4>> starStones = {
    {GameModelConst::EffectTypeData_EFFECT_TYPE_POISON_HURT, {"zhuzi9", "zhuzi9_lv", "eff_zhuzi9_lan", "zhuzi9_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_FINAL_LESS_DAMAGE, {"zhuzi4", "zhuzi4_lv", "zhuzi4_lan", "zhuzi4_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_MAGIC_ATTACK, {"eff_zhuzi7", "zhuzi7_lv", "eff_zhuzi7_lan", "zhuzi7_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_MAGIC_DEFENSE, {"zhuzi8", "zhuzi8_lv", "eff_zhuzi8_lan", "zhuzi8_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_ATTACK, {"zhuzi3", "zhuzi3_lv", "eff_zhuzi3_lan", "zhuzi3_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_PHYSICAL_DEFENSE, {"zhuzi10", "zhuzi10_lv", "eff_zhuzi10_lan", "zhuzi10_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_LIFE_LIMIT, {"zhuzi6", "zhuzi6_lv", "eff_zhuzi6_lan", "zhuzi6_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_PHYSICAL_ATTACK, {"eff_zhuzi2", "eff_zhuzi2_lv", "eff_zhuzi2_lan", "eff_zhuzi2_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_REMEDIED_BY, {"eff_zhuzi5", "zhuzi5_lv", "eff_zhuzi1_lan", "eff_zhuzi1_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_REMEDY, {"eff_zhuzi1", "eff_zhuzi1_lv", "eff_zhuzi1_lan", "eff_zhuzi1_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_WARSOUL_EXP, {"eff_zhuzi13", "eff_zhuzi13_lv", "eff_zhuzi13_lan", "eff_zhuzi13_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_FINAL_DAMAGE, {"eff_zhuzi15", "eff_zhuzi15_lv", "eff_zhuzi15_lan", "eff_zhuzi15_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_BURN_HURT, {"eff_zhuzi14", "eff_zhuzi14_lv", "eff_zhuzi14_lan", "eff_zhuzi14_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_BURN_EXEMPT, {"eff_zhuzi11", "eff_zhuzi11_lv", "eff_zhuzi11_lan", "eff_zhuzi11_zi"}},
    {GameModelConst::EffectTypeData_EFFECT_TYPE_POISON_EXEMPT, {"eff_zhuzi12", "eff_zhuzi12_lv", "eff_zhuzi12_lan", "eff_zhuzi12_zi"}},
};

}  // namespace

EffectManager::FigurePtr EffectManager::playeArmatureOneTime(
    const std::string& name, bool removeAtEnd, std::function<void(Figure&)> onEnd, const std::string& folder)
{
    const FigurePtr figure = make(name, folder);
    figure->setMovementHandler([removeAtEnd, onEnd = std::move(onEnd)](Figure& played, const MovementEvent& event) {
        if (event.kind != MovementEvent::Completed) return;
        if (onEnd) onEnd(played);
        if (removeAtEnd) played.removeFromParent();
    });
    figure->play("", Figure::Repeat::Once);
    return figure;
}

EffectManager::FigurePtr EffectManager::getArmature(
    const std::string& name, int loops, std::function<void(bool last)> onLoop, const std::string& folder)
{
    const FigurePtr figure = make(name, folder);
    if (onLoop)
        figure->setMovementHandler([loops, onLoop = std::move(onLoop), count = std::make_shared<int>(0)](Figure& played, const MovementEvent& event) {
            if (event.kind == MovementEvent::Started) return;
            const bool last = event.kind == MovementEvent::Completed || ++*count >= loops;
            if (last) played.stop();
            onLoop(last);
        });
    figure->play("", loops == asMade ? Figure::Repeat::AsMade : loops == 0 ? Figure::Repeat::Once : Figure::Repeat::Always);
    return figure;
}

void EffectManager::playIn(stage::Node& place, const std::string& name)
{
    place.addChild(getArmature(name))->setPosition(place.size().width / 2, place.size().height / 2);
}

EffectManager::FigurePtr EffectManager::getCardEffect(int rarity)
{
    if (rarity == GameModelConst::ItemData_RARITY_BLUE) return getArmature("eff_kapaixiaoguo_lan", asMade, {}, "eff_kapaixiaoguo_lan/");
    if (rarity == GameModelConst::ItemData_RARITY_PURPLE) return getArmature("eff_kapaixiaoguo", asMade, {}, "eff_kapaixiaoguo/");
    return nullptr;
}

EffectManager::FigurePtr EffectManager::getEquipSuitEffect(int rarity)
{
    if (rarity == GameModelConst::ItemData_RARITY_BLUE) return getArmature("eff_zhuangbeilanlizi", asMade, {}, "equipBlue/");
    if (rarity == GameModelConst::ItemData_RARITY_PURPLE) return getArmature("Eff_ZhuangBeiLanLiZi_ZiSe", asMade, {}, "equipPurple/");
    return getArmature("Eff_ZhuangBeiLanLiZi_LvSe", asMade, {}, "equipGreen/");
}

void EffectManager::showVipGlow(stage::Node& picture, int vipLevel)
{
    constexpr int vipWithoutGlow = 4;
    constexpr auto name = "vipGlow";
    if (stage::Node* shown = picture.childByName(name)) shown->dispose();
    if (vipLevel <= vipWithoutGlow) return;
    const auto glow = picture.addChild(getEquipSuitEffect(GameModelConst::ItemData_RARITY_BLUE));
    glow->setName(name);
    fitGlow(*glow, picture);
}

void EffectManager::fitGlow(stage::Node& glow, const stage::Node& picture)
{
    constexpr double madeFor = 100;
    glow.setScale(picture.size().width / madeFor);
    glow.setPosition(picture.size().width / 2, picture.size().height / 2);
}

EffectManager::FigurePtr EffectManager::getStarStoneEffect(int effectType, int quality)
{
    const auto glows = starStones.find(effectType);
    if (glows == starStones.end() || quality < 1 || quality > 5) return nullptr;
    const std::string name = glows->second[std::size_t(std::max(0, quality - 2))];
    return getArmature(name, asMade, {}, "starStone/" + name + "/");
}

EffectManager::FigurePtr EffectManager::getStarStoneTypeEffect(int kind)
{
    static constexpr std::array names = {"eff_kangjinlong", "eff_nvtufu", "eff_fangritu", "eff_xinyuehu", "eff_weihuohu"};
    if (kind < 1 || kind > int(names.size())) return nullptr;
    const std::string name = names[std::size_t(kind - 1)];
    return getArmature(name, asMade, {}, "starStone/" + name + "/");
}

EffectManager::FigurePtr EffectManager::getHomeEffect(int kind, std::function<void()> onEnd)
{
    if (kind != 1 && kind != 2) return nullptr;
    const std::string name = kind == 1 ? "eff_lizihuiqu" : "eff_lizibaozha";
    if (!onEnd) return getArmature(name, asMade, {}, name + "/");
    return getArmature(
        name, 1, [onEnd = std::move(onEnd)](bool) { onEnd(); }, name + "/");
}

EffectManager::FigurePtr EffectManager::getHeroEnlist10(int rarity)
{
    if (rarity != GameModelConst::ItemData_RARITY_BLUE && rarity != GameModelConst::ItemData_RARITY_PURPLE) return nullptr;
    const std::string name = rarity == GameModelConst::ItemData_RARITY_BLUE ? "eff_choujiang_putong" : "eff_choujiang_chaoji";
    return playeArmatureOneTime(name, true, {}, name + "/");
}
