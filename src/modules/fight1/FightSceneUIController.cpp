#include "modules/fight1/FightSceneUIController.h"

#include <fmt/format.h>

#include "game/base/GameScreen.h"
#include "game/data/HeroTables.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "modules/fight1/Battle.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "protocol/services/player.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuiderView.h"
#include "scenes/BusyScene.h"
#include "stage/draw/pictures.h"
#include "stage/draw/sprite.h"

namespace {

constexpr auto skillButtons = {"kengtianxingbao", "liuxingcanyue", "bahuangtianxie", "jinganghuti"};
constexpr std::size_t firstSkill = 0;
constexpr int levelOfAutoPlay = 7;
constexpr auto fullRage = "publish/uieffs/Eff_NuQiXu", chosenSkill = "publish/uieffs/Eff_JiNengZhiShi";

std::string iconOf(const std::string& skill, bool usable) { return fmt::format("images/NewUi/Button/btn_{}0{}.png", skill, usable ? 1 : 2); }

/// What he can spend: the fallen strike no more.
int rageOf(const Actor& leader) { return leader.die() ? 0 : leader.vo().rage; }

/// About its middle.
std::shared_ptr<stage::Node> lightOn(stage::Node& picture, const std::shared_ptr<stage::Figure>& light)
{
    picture.addChild(light);
    light->setPosition(picture.size().width / 2, picture.size().height / 2);
    light->play();
    return light;
}

}  // namespace

FightSceneUIController::FightSceneUIController(Battle& battle) : View("FightSceneUI", "zhandou"), battle_(battle)
{
    setPosition(GameScreen::centre());
    const auto player = PlayerManager::getInstance().getPlayerInfo();
    find<stage::Image>("ic_tou").setPicture(fmt::format("images/NewUi/zhucheng/ic_{}.png", player && player->sex == 1 ? "man" : "woman"));
    findSkills();
    onTap("txt_tuoguan01", [this] { toggleAuto(); });
    onTap("btn_tiaoguo", [this] { pass(); });
    onTap("txt_x1", [this] {
        const int speed = battle_.speed() % 3 + 1;
        battle_.setSpeed(speed);
        find<stage::Image>("txt_x1").setPicture(fmt::format("images/NewUi/Battle/txt_x{}.png", speed));
    });
    setVisibleOf("btn_tiaoguo", false);
    setVisibleOf("Panel_nuqi", false);
    setText("text_huihe02", "0/30");
    setNumber("text_kapai", 0);
    find<stage::ProgressBar>("pb_nuqi").setPercent(0);
    showAuto();
}

bool FightSceneUIController::Skill::usable(int rage) const { return data && data->useRage <= rage; }

void FightSceneUIController::findSkills()
{
    const auto hero = PlayerHeroManager::getInstance().getMyHero();
    for (const std::string name : skillButtons) {
        const std::size_t place = skills_.size() + 1;  // the ordinary attack has no button
        auto& button = find<stage::Button>(fmt::format("btn_skill0{}", place));
        const bool learned = hero && place < hero->skillDataIds.size();
        button.setPicture(iconOf(name, false));
        button.setEnabled(false);
        if (!learned) button.setOpacity(120);
        button.onTap([this, place] { guided_ ? guided() : use(place - 1); });
        skills_.push_back({&button, name, stage::App::get().pictures().get(iconOf(name, true)),
            learned ? DataCache::getSkillData(hero->skillDataIds[place]) : nullptr});
    }
}

void FightSceneUIController::runIn()
{
    auto& panel = find("Panel_nuqi");
    const stage::Vec2 place = panel.position();
    panel.setVisible(true);
    panel.setPosition(place.x, place.y - 1.5 * panel.size().height);
    panel.run(stage::moveTo(0.5, place));
}

void FightSceneUIController::isOnPlayScript()
{
    for (const char* name : {"Panel_nuqi", "txt_tuoguan01", "btn_tiaoguo", "Panel_kapai"}) setVisibleOf(name, false);
}

void FightSceneUIController::showPass()
{
    setVisibleOf("txt_tuoguan01", false);
    setVisibleOf("btn_tiaoguo", true);
}

void FightSceneUIController::hideCar() { setVisibleOf("Panel_kapai", false); }
void FightSceneUIController::updateRound(int round) { setText("text_huihe02", fmt::format("{}/30", round)); }
void FightSceneUIController::updateCard() { setNumber("text_kapai", ++cards_); }

void FightSceneUIController::stepAside(bool aside)
{
    find("Panel_nuqi").setOpacity(aside ? 0 : 255);
    for (const Skill& skill : skills_) skill.button->setTouchable(!aside);
}

void FightSceneUIController::rageUpdate()
{
    const Actor* leader = battle_.units.getPlayerHero();
    if (!leader) return;
    fillBar(*leader);
    if (selected_) return;
    if (battle_.autoFight() && !battle_.instructions.decided()) use(firstSkill);
    else showUsable(rageOf(*leader));
}

void FightSceneUIController::fillBar(const Actor& leader)
{
    constexpr double emptyBar = 25;
    const double share = leader.vo().rageLimit > 0 ? double(leader.vo().rage) / leader.vo().rageLimit : 0;
    auto& bar = find<stage::ProgressBar>("pb_nuqi");
    bar.setPercent(share * 100 + emptyBar);
    if (share < 1) return takeOff(flames_);
    if (flames_) return;
    flames_ = lightOn(bar, battle_.effects.only(fullRage));
}

void FightSceneUIController::showUsable(int rage)
{
    bool any = false;
    for (Skill& skill : skills_) {
        const bool affordable = skill.usable(rage), usable = affordable && !battle_.instructions.decided();
        any = any || affordable;
        skill.button->setPicture(iconOf(skill.picture, usable));
        skill.button->setEnabled(usable);
    }
    ActorBuffController& buffs = battle_.units.getPlayerHero()->getBuffController();
    if (any) buffs.addBuff(ActorBuffController::rageFull);
    else buffs.removeBuff(ActorBuffController::rageFull);
}

void FightSceneUIController::use(std::size_t skill)
{
    const Actor* leader = battle_.units.getPlayerHero();
    if (guided_ || selected_ || !leader || !skills_[skill].usable(rageOf(*leader))) return;
    const auto answered = [this](const protocol::UseSkillVo& used) {
        if (used.index >= 1 && std::size_t(used.index) <= skills_.size()) select(std::size_t(used.index) - 1);
    };
    skill_->ask(protocol::FightService::useSkillRequest(int(skill) + 1), guarded(answered), [](const protocol::AppException*) {});
}

/// The skill waits for the leader's turn.
void FightSceneUIController::select(std::size_t chosen)
{
    selected_ = true;
    for (std::size_t i = 0; i < skills_.size(); ++i) {
        skills_[i].button->setEnabled(false);
        skills_[i].button->setPicture(iconOf(skills_[i].picture, i == chosen));
    }
    pointer_ = lightOn(*skills_[chosen].button, battle_.effects.only(chosenSkill));
    if (Actor* leader = battle_.units.getPlayerHero()) {
        waiting_ = std::make_shared<stage::Sprite>(iconOf(skills_[chosen].picture, true));
        waiting_->setScale(0.3);
        lightOn(*waiting_, battle_.effects.make(chosenSkill));  // so small it would be lost among the feathers
        leader->showAngry(waiting_);
    }
}

void FightSceneUIController::takeOff(std::shared_ptr<stage::Node>& node)
{
    if (node) std::exchange(node, nullptr)->removeFromParent();
}

void FightSceneUIController::stopSkillSelect()
{
    selected_ = false;
    takeOff(pointer_), takeOff(waiting_);
    if (const Actor* leader = battle_.units.getPlayerHero()) showUsable(rageOf(*leader));  // also where nobody taps: what is spent looks spent
    rageUpdate();
}

void FightSceneUIController::showAuto()
{
    auto& toggle = find<stage::Image>("txt_tuoguan01");
    toggle.setText(battle_.autoFight() ? "取消托管" : "托管");
    toggle.setBright(me::level() >= levelOfAutoPlay);
}

void FightSceneUIController::toggleAuto()
{
    if (guided_) return;
    if (me::level() < levelOfAutoPlay && !battle_.autoFight()) return ErrorMessageManager::showTip(fmt::format("{}级开放托管", levelOfAutoPlay));
    battle_.setAutoFight(!battle_.autoFight());
    showAuto();
    if (!battle_.autoFight()) skill_ = std::make_unique<OneRequest>();  // what was asked for him does not hold the player back
    rageUpdate();
}

void FightSceneUIController::pass()
{
    if (guided_ || battle_.skipped) return;
    const auto skip = [this](const FightInstSynchController::Instructions& rest) {
        setUsable("btn_tiaoguo", false);  // the blow that is being struck goes on
        battle_.startPassFight(rest);
    };
    if (battle_.fight().mode != protocol::GameModelConst::FightVo_MODE_NORMAL) return skip({});
    askBusy(protocol::FightService::skipRequest(), [skip](const protocol::FightInstructionsVo& rest) { skip(rest.instructions); });
}

void FightSceneUIController::guideSkill(const protocol::GuideSkillInst& inst, std::function<void()> done)
{
    const Skill& skill = skills_[inst.skill >= 2 && inst.skill <= 4 ? std::size_t(inst.skill) - 1 : 0];
    auto& panel = find("Panel_nuqi");
    panel.setVisible(true);
    panel.setOpacity(0);
    panel.run(stage::sequence({stage::fadeIn(0.5), stage::call([this, &skill, inst, done = std::move(done)] {
                                   guided_ = done;
                                   for (const Skill& each : skills_) {
                                       const bool wanted = &each == &skill;
                                       each.button->setPicture(iconOf(each.picture, wanted));
                                       each.button->setEnabled(wanted);
                                       each.button->setOpacity(wanted ? 255 : 120);
                                   }
                                   pointer_ = lightOn(*skill.button, battle_.effects.only(chosenSkill));
                                   GuideMaskLayer::getInstance().guideToWidget(*skill.button, this, GuideMaskLayer::MASK_TYPE_WIDGET_MASK);
                                   GuiderView::showContent(inst.words, inst.babyPosition);
                               })}));
}

void FightSceneUIController::guided()
{
    takeOff(pointer_);
    endGuide();
    for (const Skill& skill : skills_) skill.button->setEnabled(false);
    after(0.5, [this] {
        setVisibleOf("Panel_nuqi", false);
        std::exchange(guided_, nullptr)();
    });
}

void FightSceneUIController::endGuide()
{
    GuideMaskLayer::getInstance().guideCompleted();
    GuiderView::hide();
}

void FightSceneUIController::onDispose()
{
    if (guided_) endGuide();
}
