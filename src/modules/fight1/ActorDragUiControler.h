// Between two waves: the player moves his heroes to other seats, and may call a fallen one back.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "scenes/View.h"
#include "stage/draw/label.h"

class Actor;
class Battle;

class ActorDragUiControler : public View {
public:
    /// `done` is told when the player has pressed the button, or after half a minute.
    ActorDragUiControler(Battle& battle, std::function<void()> done);

    /// The heroes from seat 1 to 6 as the server wants them: "1,2,0,0,5,0".
    static std::string lineupOf(Battle& battle);

private:
    void onDispose() override;

    struct Seat {
        std::shared_ptr<stage::Node> circle, light;
    };
    void addSeat(int seat);
    void addButton();
    void addTouch(Actor& actor);
    int seatAt(stage::Vec2 point) const;  // 0 beside all of them
    void showSeat(int seat);
    void drop(Actor& actor, stage::Vec2 finger);
    void letGo();
    void tick();

    Battle& battle_;
    std::function<void()> done_;
    std::vector<Seat> seats_;
    std::vector<std::pair<Actor*, std::shared_ptr<stage::TouchListener>>> touches_;
    Actor* dragged_ = nullptr;
    std::shared_ptr<stage::Label> clock_;
    int timeCount_ = 30;
};

/// Asks whether a fallen hero shall come back for his price.
class ReviveWindow : public View {
public:
    ReviveWindow(int price, std::function<void()> revive);
};
