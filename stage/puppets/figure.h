// One skeletal animation as a node.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "stage/node.h"
#include "stage/puppets/puppet.h"

namespace stage {

class Figure;

struct MovementEvent {
    enum Kind { Started, Completed, LoopCompleted };  // Completed when played once, LoopCompleted at each end when repeating
    Kind kind;
    std::string movement;
};

struct FrameEvent {
    std::string bone, name;
    int frame;       // at which the event sits
    double current;  // the same and the speed above 1: attacks at higher speeds wait for this number
};

/// Pools hold hundreds of these: a figure at rest costs nothing. One that has no data shows nothing, and still brings its end.
class Figure : public Node {
public:
    /// By the name of its data, see Figures.
    explicit Figure(const std::string& name);
    explicit Figure(std::shared_ptr<const Puppet> puppet);

    enum class Repeat { AsMade, Once, Always };
    /// From the start of a movement; "" is the first one. Nothing is reported within this call.
    void play(const std::string& movement = {}, Repeat repeat = Repeat::AsMade);
    /// Further on in what it has begun to play: many who stand side by side need not breathe in step. Events on the way are not reported.
    void skip(double frames);
    /// Keeps its pose and reports nothing more.
    void stop() { playing_ = false; }
    bool playing() const { return playing_; }
    /// 1, 1.5, 2 or 3; also holds for later movements.
    void setSpeed(double speed) { speed_ = speed; }
    double speed() const { return speed_; }

    /// One handler each; a new one replaces it.
    void setMovementHandler(std::function<void(Figure&, const MovementEvent&)> handler) { onMovement_ = std::move(handler); }
    void setFrameHandler(std::function<void(Figure&, const FrameEvent&)> handler) { onFrame_ = std::move(handler); }

    bool hasBone(std::string_view name) const { return puppet_ && puppet_->bone(name) >= 0; }
    void showBone(std::string_view name, bool shown);
    /// Where a bone's joint is now, in the figure's own points.
    Vec2 bonePosition(std::string_view name) const;

    const std::shared_ptr<const Puppet>& puppet() const { return puppet_; }
    void reset() override;

protected:
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    friend class Figures;
    void advance(double seconds);
    bool reportFrames(double until);  // false when a handler changed what is playing
    void tell(MovementEvent::Kind kind);
    void pose();
    std::vector<Transform> places() const;

    std::shared_ptr<const Puppet> puppet_;
    const Puppet::Movement* movement_ = nullptr;  // none for a figure without data, or a movement that does not exist
    std::string name_;                            // of the movement asked for
    std::vector<BonePlace> pose_, before_;
    std::vector<bool> hidden_;
    double speed_ = 1, frame_ = 0, first_ = 0;
    std::size_t nextEvent_ = 0;
    bool playing_ = false, started_ = false, repeats_ = false;
    long playNumber_ = 0;
    std::function<void(Figure&, const MovementEvent&)> onMovement_;
    std::function<void(Figure&, const FrameEvent&)> onFrame_;
};

}  // namespace stage
