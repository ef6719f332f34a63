// Timed changes of a node. All run at even speed; what they call must not count on anything but the node itself being there.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "stage/geometry.h"

namespace stage {

class Node;

/// An action under way. A step takes the seconds that it needs and gives back the rest once it has ended, nothing while it runs.
class RunningAction {
public:
    virtual ~RunningAction() = default;
    virtual std::optional<double> step(Node& node, double seconds, const bool& stopped) = 0;
};

/// A recipe: it can be run on any number of nodes.
using Action = std::function<std::unique_ptr<RunningAction>()>;

Action moveTo(double seconds, Vec2 place);
Action moveBy(double seconds, Vec2 way);
Action place(Vec2 place);
Action scaleTo(double seconds, double scale);
Action scaleTo(double seconds, double x, double y);
Action scaleBy(double seconds, double factor);
Action rotateBy(double seconds, double degreesClockwise);
Action fadeTo(double seconds, int opacity);
Action fadeIn(double seconds);
Action fadeOut(double seconds);
Action tintTo(double seconds, Color tint);
Action jump(double seconds, double height, int hops);  // ends where it began
Action turnBy(double seconds, double degrees);         // about the upright axis, see Node::setTurn
Action wait(double seconds);
Action call(std::function<void()> function);
Action show();
Action hide();
Action removeSelf();

/// Any other property: `start` reads the node and gives back what to do at each share from 0 to 1.
Action over(double seconds, std::function<std::function<void(double share)>(Node&)> start);

Action sequence(std::vector<Action> actions);
Action together(std::vector<Action> actions);
Action repeat(Action action, int times);
Action forever(Action action);

}  // namespace stage
