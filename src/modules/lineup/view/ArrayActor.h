#pragma once
#include <functional>
#include <memory>

#include "protocol/services/common.h"
#include "stage/node.h"

namespace stage {
class Figure;
}

/// A hero's figure, which follows the finger.
class ArrayActor : public stage::Node {
public:
    struct Drag {
        std::function<bool(const ArrayActor&, stage::Vec2 scene)> meant;  // of several whom a touch meets, the one who follows it
        std::function<void(ArrayActor&)> moved, ended;
    };
    ArrayActor(const protocol::PlayerHeroVo& hero, Drag drag);

    /// The figure that shows the hero, for loading.
    static std::string figureOf(const protocol::PlayerHeroVo& hero);
    /// The hero standing by, or running: one of ActionIDConst.
    static std::shared_ptr<stage::Figure> moving(const protocol::PlayerHeroVo& hero, int action);

    const protocol::Id playerHeroId;

    /// Where he is held, in his parent.
    stage::Vec2 finger() const { return finger_; }

    int getPos() const { return seat_; }
    /// Figures on higher rings stand before the others.
    void setPos(int seat)
    {
        seat_ = seat;
        setZ(seat);
    }

private:
    void listenToTouches();

    const Drag drag_;
    int seat_ = 0;
    bool dragged_ = false;
    stage::Vec2 standPoint_, finger_;
};
