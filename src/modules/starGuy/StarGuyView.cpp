#include <array>
#include <fmt/format.h>

#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/LeisureTables.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "modules/starGuy/StarGuyModel.h"
#include "modules/starGuy/StarGuyModule.h"
#include "protocol/game_model_const.h"
#include "publicUi/GetHeroWindow.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/CoversView.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/draw/rich_text.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

namespace {

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::xingJiang;
using protocol::ConstellationVo;
using protocol::PlayerService;

constexpr auto litOrb = "eff_lvseqiu", litGlow = "eff_lvseguangbo";
constexpr auto nextOrb = "eff_huiseqiu01", nextGlow = "eff_huiseguangbo", laterOrb = "eff_huiseqiu02";
constexpr auto nextBeams = "eff_jingshu", nextIsLit = "eff_dianliang";
// From star to star: gold up to the last lit one, dashes behind it.
constexpr auto pastThread = "eff_xingxian00", nextThread = "eff_xingxian01", laterThread = "eff_xingxian02", farThread = "eff_xingxian03";
constexpr auto goldThread = "eff_jinxian";
constexpr std::array leaving = {litOrb, litGlow, nextBeams, nextThread, laterThread, farThread};  // while the stars move on
constexpr double fadeSeconds = 0.4, wanderSeconds = 0.8;
constexpr double flashSpeed = 1.5, flashTurn = -30;

struct Attribute {
    int id;
    const char *total, *picture;
};
constexpr std::array attributes = {
    Attribute{Const::EffectTypeData_EFFECT_TYPE_LIFE_LIMIT, "text_hp", "ghp"},  // also the picture of all that are not here
    Attribute{Const::EffectTypeData_EFFECT_TYPE_ATTACK, "text_atk", "gatk"},
    Attribute{Const::EffectTypeData_EFFECT_TYPE_SPEED, "text_spd", "gspd"},
    Attribute{Const::EffectTypeData_EFFECT_TYPE_PHYSICAL_DEFENSE, "text_def", "gdef"},
    Attribute{Const::EffectTypeData_EFFECT_TYPE_MAGIC_DEFENSE, "text_res", "gres"},
    Attribute{Const::EffectTypeData_EFFECT_TYPE_FORCE, "text_str", "gstr"},
    Attribute{Const::EffectTypeData_EFFECT_TYPE_INTELLIGENCE, "text_int", "gint"},
    Attribute{Const::EffectTypeData_EFFECT_TYPE_HEALTH, "text_con", "gcon"},
};

/// The sky of the player's own hero, who becomes stronger with every star.
class StarGuyView : public Window, public CoversView {
public:
    StarGuyView() : Window("StarGuyView", "XingJiang")
    {
        for (const char* widget : {litOrb, litGlow, nextOrb, nextGlow, laterOrb, goldThread, "text_shuxing01", "txt_shuxing", "text_shuxingzhi"})
            places_[widget] = find(widget).position();
        closeOn("btn_close_nor");
        onTap(nextOrb, [this] {
            getUpgradeData();
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_star1);
        });
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_star1, find(nextOrb));

        using Player = PlayerManager;
        for (const auto* event :
            {&Player::PLAYER_POWER_UPDATE, &Player::PLAYER_GOLD_UPDATE, &Player::PLAYER_SILVER_UPDATE, &Player::PLAYER_STAR_UPDATE})
            listen(Player::getInstance(), *event, [this] { setTopInfo(); });
        setTopInfo();
        showNothingYet();
        glow();
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { load(); });
        load();
    }

private:
    static const protocol::PlayerInfo& player() { return *PlayerManager::getInstance().getPlayerInfo(); }
    static bool woman() { return player().sex == Const::HeroData_HERO_FEMALE; }

    /// What the player's hero learns there, or nothing.
    static Found<SkillData> skillOf(const ConstellationData& star)
    {
        return DataCache::getSkillData(woman() ? star.eableFemaleSkillDataId : star.eableMaleSkillDataId);
    }

    void setName(std::string_view orb, const std::string& name) { find<stage::Text>(find(orb), "text_xingming").setText(name); }

    void load()
    {
        ask(PlayerService::getConstellationRequest(), [this](const ConstellationVo& stars) {
            StarGuyModel::getInstance().setGuyData(stars);
            if (!moving_) starSucces();
            GuideController::reGuide();
        });
    }

    void setTopInfo()
    {
        setNumber("text_zhandouli", player().power);
        setNumber("text_yuanbao", player().gold);
        find<stage::Text>(find("bg_beijing02"), "text_yinliang").setNumber(player().silver);
        setNumber("text_youxingxing", player().star);
    }

    void showNothingYet()
    {
        find<stage::Image>("bg_xingkong01").setPicture(fmt::format("images/NewUi/BackGround/bg_xingkong0{}.png", woman() ? 2 : 1));
        showLast(false);
        for (const char* widget : {pastThread, nextBeams, nextThread, laterThread, farThread}) setVisibleOf(widget, false);
        setName(litOrb, "无");
        setName(nextOrb, "【暂未开放】");
        setName(laterOrb, "");
        for (const Attribute& attribute : attributes) setText(attribute.total, "+0");
        showPrice(0, 0);
        for (const char* text : {"text_shuxing01", "text_shuxing02"}) setText(text, "");
        find(nextOrb).setTouchable(false);
        setVisibleOf("Panel_tishi", false);
    }

    void showLast(bool lit)
    {
        find<stage::Image>(litOrb).setPicture(fmt::format("images/NewUi/Button/btn_qiu0{}.png", lit ? 1 : 2));
        setVisibleOf(litGlow, lit);
    }

    void showPrice(int silver, int stars)
    {
        find<stage::Text>(find("Panel_jiage"), "text_yinliang").setNumber(silver);
        setNumber("text_xingxing02", stars);
    }

    void glow()
    {
        find(litGlow).run(stage::forever(stage::rotateBy(3, 360)));
        find(nextGlow).run(stage::forever(stage::sequence({
            stage::scaleTo(0.05, 0.5),
            stage::fadeIn(0.4),
            stage::together({stage::scaleTo(0.3, 1.2), stage::fadeOut(0.4)}),
        })));
        EffectManager::playIn(find(pastThread), "eff_xingxian");
        EffectManager::playIn(find(nextThread), "eff_xinglu");
    }

    // ------------------------------------------------------------ the stars as they are

    void starSucces()
    {
        const ConstellationVo& stars = StarGuyModel::getInstance().getGuyData();
        const int lit = stars.constellationId;
        const auto last = DataCache::getConstellationData(lit), next = DataCache::getConstellationData(lit + 1),
                   later = DataCache::getConstellationData(lit + 2);
        find(nextOrb).setTouchable(next);
        showLast(lit);
        if (last) {
            setName(litOrb, last->name);
            setBottomInfo(stars);
        }
        setVisibleOf(pastThread, lit > 1);
        for (const char* widget : {nextOrb, nextGlow, nextBeams, nextThread}) setVisibleOf(widget, next);
        for (const char* widget : {laterOrb, laterThread}) setVisibleOf(widget, later);
        setVisibleOf(farThread, DataCache::getConstellationData(lit + 3));
        setVisibleOf("Panel_quanliang", last && !next);
        setVisibleOf("Panel_jiage", next);
        if (later) setName(laterOrb, later->name);
        showPrice(next ? next->needSilver : 0, next ? next->needStar : 0);
        if (next) {
            setName(nextOrb, next->name);
            setProInfo(*next);
        } else {
            for (const char* text : {"text_shuxing01", "text_shuxing02"}) setText(text, "");
        }
        setTipInfo(last);
    }

    void setBottomInfo(const ConstellationVo& stars)
    {
        for (const Attribute& attribute : attributes) {
            const auto bonus = std::ranges::find(stars.effectes, attribute.id, &protocol::EffectVo::effectDataId);
            setText(attribute.total, fmt::format("+{}", bonus == stars.effectes.end() ? 0 : bonus->value));
        }
    }

    /// What the next star brings. A single thing stands right below it.
    void setProInfo(const ConstellationData& star)
    {
        std::vector<std::string> lines;
        for (std::size_t place = 0; place < star.effectyDataIds.size(); ++place)
            if (const auto attribute = DataCache::getEffectTypeData(star.effectyDataIds[place]))
                lines.push_back(fmt::format("{}+{}", attribute->name, star.effectValues[place]));
        if (const auto skill = lines.empty() ? skillOf(star) : nullptr) lines.push_back(skill->name);
        const bool two = lines.size() > 1;
        lines.resize(2);
        setText("text_shuxing01", lines[0]);
        setText("text_shuxing02", lines[1]);
        const stage::Vec2 own = places_["text_shuxing01"];
        find("text_shuxing01").setPosition(two ? own : stage::Vec2{places_[nextOrb].x, own.y});
    }

    static int ownRarity()
    {
        const auto row = DataCache::getHeroData(PlayerHeroManager::getInstance().getMyHeroDataId());
        return row ? row->rarity() : 0;
    }

    /// The next star with a skill or a higher quality: he may have advanced to that quality before.
    static Found<ConstellationData> goalAfter(const ConstellationData& star)
    {
        const auto goal = star.nextEnableCount ? DataCache::getConstellationData(star.id + star.nextEnableCount) : nullptr;
        return goal && !skillOf(*goal) && goal->eableRarity <= ownRarity() ? goalAfter(*goal) : goal;
    }

    /// How far it is to there.
    void setTipInfo(Found<ConstellationData> last)
    {
        stage::Widget& panel = find("Panel_tishi");
        const auto goal = last ? goalAfter(*last) : nullptr;
        panel.removeAllChildren();
        panel.setVisible(goal);
        if (!goal) return;
        const auto skill = skillOf(*goal);
        const auto tip = panel.addChild(std::make_shared<stage::RichText>());
        tip->addText(fmt::format("再点亮{}个星穴后主角{}", goal->id - last->id, skill ? "获得" : "可提升至"),
            TextFieldUtils::inColor(textColor::green, {.size = 25}));
        tip->addText(
            skill ? "技能" + skill->name : fmt::format("{}星品质", goal->eableRarity), TextFieldUtils::inColor(textColor::purple, {.size = 28}));
        tip->setPosition(panel.size().width / 2, panel.size().height / 2);
    }

    // ------------------------------------------------------------ a star is lit

    void getUpgradeData()
    {
        askOnce(nextOrb, PlayerService::constellationUpgradeRequest(), [this](const ConstellationVo& stars) {
            StarGuyModel::getInstance().setGuyData(stars);
            upGradeSucces();
        });
    }

    void upGradeSucces()
    {
        moving_ = true;
        find(nextOrb).setTouchable(false);
        const auto flash = layout().addChild(EffectManager::playeArmatureOneTime("Eff_XingShiDianLiang", true, [this](stage::Figure&) { moveOn(); }));
        flash->setSpeed(flashSpeed);
        flash->setRotation(flashTurn);
        flash->setPosition(places_[nextOrb]);
        find(nextIsLit).run(stage::sequence({stage::fadeOut(0), stage::show(), stage::fadeIn(fadeSeconds)}));
        if (StarGuyModel::getInstance().getGuyData().constellationId > 1) pullThread(fadeSeconds, 0, 1);
    }

    /// The gold reaches from the last star so far towards the next one.
    void pullThread(double seconds, double from, double to)
    {
        find(goldThread).run(stage::over(seconds, [=, start = places_[litOrb], middle = places_[goldThread]](stage::Node& thread) {
            thread.setVisible(true);
            return [=, &thread](double share) {
                const double length = from + (to - from) * share;
                thread.setScale(length, 1);
                thread.setPosition(start + (middle - start) * length);
            };
        }));
    }

    /// Each star takes the place of the one before.
    void moveOn()
    {
        for (const char* widget : leaving) find(widget).run(stage::fadeOut(fadeSeconds));
        if (find(goldThread).visible()) pullThread(wanderSeconds, 1, 0);
        find(laterOrb).run(stage::moveTo(wanderSeconds, places_[nextOrb]));
        find(nextGlow).run(stage::moveTo(wanderSeconds, places_[litOrb]));
        find(nextOrb).run(stage::sequence({stage::moveTo(wanderSeconds, places_[litOrb]), stage::call([this] { arrive(); })}));
        showBonus(0);
    }

    void arrive()
    {
        moving_ = false;
        for (const char* widget : leaving) find(widget).run(stage::fadeIn(0.01));
        for (const char* widget : {goldThread, nextIsLit}) setVisibleOf(widget, false);
        for (const char* widget : {nextOrb, nextGlow, laterOrb}) find(widget).setPosition(places_[widget]);
        starSucces();
        showBonus(1);
        tellReached();
    }

    /// Few stars bring more than a bonus.
    void tellReached()
    {
        const auto star = DataCache::getConstellationData(StarGuyModel::getInstance().getGuyData().constellationId);
        if (const auto skill = skillOf(*star)) ErrorMessageManager::showTip("主角学会技能：" + skill->name);
        if (ownRarity() > std::exchange(rarity_, ownRarity())) GetHeroWindow::showRisen();
    }

    /// One of the two bonuses of the new star rises and fades.
    void showBonus(std::size_t place)
    {
        const auto star = DataCache::getConstellationData(StarGuyModel::getInstance().getGuyData().constellationId);
        if (!star || star->effectyDataIds[place] <= 0) return;
        const auto known = std::ranges::find(attributes, star->effectyDataIds[place], &Attribute::id);
        const Attribute& attribute = known == attributes.end() ? attributes[0] : *known;
        find<stage::Image>("txt_shuxing").setPicture(fmt::format("images/NewUi/Text/text_{}.png", attribute.picture));
        setText("text_shuxingzhi", fmt::format("+{}", star->effectValues[place]));
        for (const char* widget : {"txt_shuxing", "text_shuxingzhi"}) {
            stage::Widget& rising = find(widget);
            const stage::Vec2 own = places_[widget];
            rising.stopActions();
            rising.setOpacity(0);
            rising.setPosition(own - stage::Vec2{0, 80});
            rising.run(stage::sequence(
                {stage::show(), stage::fadeIn(0.05), stage::moveTo(0.6, own + stage::Vec2{0, 40}), stage::fadeOut(0.1), stage::hide()}));
        }
    }

    std::map<std::string_view, stage::Vec2> places_;  // of what moves
    bool moving_ = false;
    int rarity_ = ownRarity();
};

}  // namespace

void StarGuyModule::openStarGuyView() { SceneManager::addUI(std::make_shared<StarGuyView>()); }
