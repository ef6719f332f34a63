#include "modules/fight1/ActorDragUiControler.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "game/base/GameScreen.h"
#include "game/rules/Limits.h"
#include "modules/fight1/Battle.h"
#include "stage/draw/sprite.h"
#include "utils/TextColors.h"

namespace {

constexpr int ownCamp = 0;
constexpr double moveBack = 0.2;

std::shared_ptr<stage::Node> ring(const char* picture, stage::Vec2 place, stage::Node& layer)
{
    const auto sprite = layer.addChild(std::make_shared<stage::Sprite>(picture), 10);
    sprite->setPosition(place);
    return sprite;
}

}  // namespace

ActorDragUiControler::ActorDragUiControler(Battle& battle, std::function<void()> done) : View("ActorDragUi"), battle_(battle), done_(std::move(done))
{
    for (int seat = 1; seat <= rules::mainSlots; ++seat) addSeat(seat);
    for (Actor* actor : battle_.units.ownActors()) {
        if (actor->die()) actor->showReBorn();
        addTouch(*actor);
    }
    addButton();
    every(1, [this] { tick(); });
}

/// While all fighters are there: when the whole scene leaves, they may be gone before this.
void ActorDragUiControler::onDispose()
{
    letGo();  // time may run out with a hero in the hand
    for (const auto& [actor, touch] : touches_) actor->removeTouchListener(touch.get());
    for (const Seat& seat : seats_) seat.circle->dispose(), seat.light->dispose();
}

void ActorDragUiControler::addSeat(int seat)
{
    constexpr double aside[] = {10, 10, 0, -15, -15, 0};
    const stage::Vec2 place = ScenePointConfig::getPoint(seat, ownCamp) + stage::Vec2{aside[seat - 1], 0};
    stage::Node& ground = battle_.scene().bgLayer();
    seats_.push_back(
        {ring("images/NewUi/Battle/eff_buzhenguagnquan02.png", place, ground), ring("images/NewUi/Battle/eff_buzhenguagnquan03.png", place, ground)});
    seats_.back().circle->run(stage::forever(stage::sequence({stage::fadeTo(1, 50), stage::fadeTo(1, 255)})));
    seats_.back().light->setVisible(false);
}

void ActorDragUiControler::addButton()
{
    const auto button = addChild(std::make_shared<stage::Button>("images/NewUi/Battle/btn_kaizhan01.png"));
    button->setName("btn_kaizhan");
    button->setPressedPicture("images/NewUi/Battle/btn_kaizhan02.png");
    button->setPosition(GameScreen::centre());
    button->onTap([this] { std::exchange(done_, nullptr)(); });
    stage::TextStyle style;
    style.size = 36, style.fill = textColor::green, style.edgeWidth = 2;
    clock_ = button->addChild(std::make_shared<stage::Label>("", style));
    clock_->setPosition(button->size().width / 2, button->size().height + 24);
    style.size = 22, style.fill = {255, 253, 242};
    const auto hint = button->addChild(std::make_shared<stage::Label>("拖动好汉可以换位", style));
    hint->setPosition(button->size().width / 2, -22);
}

void ActorDragUiControler::tick()
{
    clock_->setText(std::to_string(timeCount_--));
    if (timeCount_ < 0 && done_) std::exchange(done_, nullptr)();
}

void ActorDragUiControler::addTouch(Actor& actor)
{
    const auto touch = std::make_shared<stage::TouchListener>();
    touch->began = [this, &actor](const stage::Touch& finger) {
        if (dragged_ || !actor.touchBox().contains(finger.start)) return false;
        dragged_ = &actor;
        return true;
    };
    touch->moved = [this, &actor](const stage::Touch& finger) {
        if (actor.die()) return;
        actor.setPosition(actor.seat() + finger.now - finger.start);
        showSeat(seatAt(finger.now));
    };
    touch->ended = [this, &actor](const stage::Touch& finger) { drop(actor, finger.now); };
    touch->cancelled = [this](const stage::Touch&) { letGo(); };
    actor.addTouchListener(touch);
    touches_.emplace_back(&actor, touch);
}

int ActorDragUiControler::seatAt(stage::Vec2 point) const
{
    for (int seat = 1; seat <= rules::mainSlots; ++seat) {
        const stage::Vec2 way = point - ScenePointConfig::getPoint(seat, ownCamp);
        if (std::abs(way.x) < 65 && way.y > -25 && way.y < 75) return seat;  // on the ring, or on who stands there
    }
    return 0;
}

void ActorDragUiControler::showSeat(int seat)
{
    for (std::size_t i = 0; i < seats_.size(); ++i) seats_[i].light->setVisible(int(i) + 1 == seat);
}

void ActorDragUiControler::drop(Actor& actor, stage::Vec2 finger)
{
    const std::vector<Actor*> own = battle_.units.ownActors();
    const auto other = std::ranges::find(own, seatAt(finger), [](const Actor* each) { return each->vo().position; });
    if (actor.die()) battle_.waves.offerRevive(actor);
    else if (other != own.end()) {
        const int seat = (*other)->vo().position;
        (*other)->takeSeat(actor.vo().position);
        actor.takeSeat(seat);
        (*other)->moveToTargetPoint(moveBack, (*other)->seat(), {});
    }
    letGo();
}

/// He runs to the seat that he has now.
void ActorDragUiControler::letGo()
{
    showSeat(0);
    if (Actor* actor = std::exchange(dragged_, nullptr)) actor->moveToTargetPoint(moveBack, actor->seat(), {});
}

std::string ActorDragUiControler::lineupOf(Battle& battle)
{
    std::vector<int> seats(rules::mainSlots);
    for (const Actor* actor : battle.units.ownActors())
        if (!actor->die()) seats.at(std::size_t(actor->vo().position) - 1) = actor->vo().id;
    return fmt::format("{}", fmt::join(seats, ","));
}

ReviveWindow::ReviveWindow(int price, std::function<void()> revive) : View("ReviveWindow", "TiShi03")
{
    setPosition(GameScreen::centre());
    setText("Txt_TiShi", fmt::format("你确定花费 {} 两复活吗？", price));
    onTap("Button_QueDing", [this, revive = std::move(revive)] {
        revive();
        dispose();
    });
    onTap("Button_QuXiao", [this] { dispose(); });
}
