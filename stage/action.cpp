#include "stage/action.h"

#include <limits>

#include "stage/node.h"

namespace stage {
namespace {

constexpr double close = 0.0005;  // thirty steps of 1/30 s are not exactly a second
constexpr int endless = std::numeric_limits<int>::max();

class Over : public RunningAction {
public:
    Over(double seconds, std::function<std::function<void(double)>(Node&)> start) : seconds_(seconds), start_(std::move(start)) {}

    std::optional<double> step(Node& node, double seconds, const bool&) override
    {
        if (!change_) change_ = start_(node);
        elapsed_ += seconds;
        const bool ended = elapsed_ + close >= seconds_;
        change_(ended ? 1 : elapsed_ / seconds_);
        if (!ended) return std::nullopt;
        return std::max(0.0, elapsed_ - seconds_);
    }

private:
    double seconds_, elapsed_ = 0;
    std::function<std::function<void(double)>(Node&)> start_;
    std::function<void(double)> change_;
};

class Call : public RunningAction {
public:
    explicit Call(std::function<void(Node&)> function) : function_(std::move(function)) {}
    std::optional<double> step(Node& node, double seconds, const bool&) override
    {
        function_(node);
        return seconds;
    }

private:
    std::function<void(Node&)> function_;
};

/// One after the other. Time that is left over goes into the next one, so that long sequences keep their total time.
class Sequence : public RunningAction {
public:
    Sequence(std::vector<Action> actions, int times) : actions_(std::move(actions)), times_(times) {}

    std::optional<double> step(Node& node, double seconds, const bool& stopped) override
    {
        bool used = false;  // an endless round that takes no time waits for the next frame
        while (!stopped) {
            if (at_ == actions_.size()) {
                if (times_ != endless && --times_ <= 0) return seconds;
                at_ = 0;
                if (times_ == endless && !used) return std::nullopt;
                used = false;
            }
            if (!current_) current_ = actions_[at_]();
            const std::optional<double> left = current_->step(node, seconds, stopped);
            if (!left) return std::nullopt;
            used = used || *left < seconds;
            seconds = *left;
            current_.reset();
            ++at_;
        }
        return std::nullopt;
    }

private:
    std::vector<Action> actions_;
    int times_;
    std::size_t at_ = 0;
    std::unique_ptr<RunningAction> current_;
};

class Together : public RunningAction {
public:
    explicit Together(const std::vector<Action>& actions)
    {
        for (const Action& action : actions) running_.push_back(action());
    }

    std::optional<double> step(Node& node, double seconds, const bool& stopped) override
    {
        double least = seconds;
        for (auto& each : running_) {
            if (!each || stopped) continue;
            if (const auto left = each->step(node, seconds, stopped)) least = std::min(least, *left), each.reset();
        }
        if (std::any_of(running_.begin(), running_.end(), [](const auto& each) { return each != nullptr; })) return std::nullopt;
        return least;
    }

private:
    std::vector<std::unique_ptr<RunningAction>> running_;
};

Action at(std::function<void(Node&)> function)
{
    return [function = std::move(function)] { return std::make_unique<Call>(function); };
}

double mix(double from, double to, double share) { return from + (to - from) * share; }

Action rounds(std::vector<Action> actions, int times)
{
    return [actions = std::move(actions), times] { return std::make_unique<Sequence>(actions, times); };
}

}  // namespace

Action over(double seconds, std::function<std::function<void(double)>(Node&)> start)
{
    return [seconds, start = std::move(start)] { return std::make_unique<Over>(seconds, start); };
}

Action moveTo(double seconds, Vec2 place)
{
    return over(seconds,
        [place](Node& node) { return [&node, from = node.position(), place](double share) { node.setPosition(from + (place - from) * share); }; });
}

Action moveBy(double seconds, Vec2 way)
{
    return over(seconds, [way](Node& node) { return [&node, from = node.position(), way](double share) { node.setPosition(from + way * share); }; });
}

Action place(Vec2 place)
{
    return at([place](Node& node) { node.setPosition(place); });
}

Action scaleTo(double seconds, double scale) { return scaleTo(seconds, scale, scale); }

Action scaleTo(double seconds, double x, double y)
{
    return over(seconds, [x, y](Node& node) {
        return
            [&node, x, y, fromX = node.scaleX(), fromY = node.scaleY()](double share) { node.setScale(mix(fromX, x, share), mix(fromY, y, share)); };
    });
}

Action scaleBy(double seconds, double factor)
{
    return over(seconds, [factor](Node& node) {
        return [&node, factor, x = node.scaleX(), y = node.scaleY()](
                   double share) { node.setScale(x * mix(1, factor, share), y * mix(1, factor, share)); };
    });
}

Action rotateBy(double seconds, double degrees)
{
    return over(seconds,
        [degrees](Node& node) { return [&node, degrees, from = node.rotation()](double share) { node.setRotation(from + degrees * share); }; });
}

Action fadeTo(double seconds, int opacity)
{
    return over(seconds, [opacity](Node& node) {
        return [&node, opacity, from = node.opacity()](double share) { node.setOpacity(int(std::lround(mix(from, opacity, share)))); };
    });
}

Action fadeIn(double seconds) { return fadeTo(seconds, 255); }
Action fadeOut(double seconds) { return fadeTo(seconds, 0); }

Action tintTo(double seconds, Color tint)
{
    return over(seconds, [tint](Node& node) {
        return [&node, tint, from = node.tint()](double share) {
            const auto part = [share](std::uint8_t a, std::uint8_t b) { return std::uint8_t(std::lround(mix(a, b, share))); };
            node.setTint({part(from.r, tint.r), part(from.g, tint.g), part(from.b, tint.b)});
        };
    });
}

Action jump(double seconds, double height, int hops)
{
    return over(seconds, [height, hops](Node& node) {
        return [&node, height, hops, from = node.position()](double share) {
            const double hop = std::fmod(share * hops, 1.0);
            node.setPosition(from + Vec2{0, share >= 1 ? 0 : height * 4 * hop * (1 - hop)});
        };
    });
}

Action turnBy(double seconds, double degrees)
{
    return over(
        seconds, [degrees](Node& node) { return [&node, degrees, from = node.turn()](double share) { node.setTurn(from + degrees * share); }; });
}

Action wait(double seconds)
{
    return over(seconds, [](Node&) { return [](double) {}; });
}

Action call(std::function<void()> function)
{
    return at([function = std::move(function)](Node&) { function(); });
}

Action show()
{
    return at([](Node& node) { node.setVisible(true); });
}

Action hide()
{
    return at([](Node& node) { node.setVisible(false); });
}

Action removeSelf()
{
    return at([](Node& node) { node.removeFromParent(); });
}

Action sequence(std::vector<Action> actions) { return rounds(std::move(actions), 1); }

Action together(std::vector<Action> actions)
{
    return [actions = std::move(actions)] { return std::make_unique<Together>(actions); };
}

Action repeat(Action action, int times) { return rounds({std::move(action)}, times); }
Action forever(Action action) { return rounds({std::move(action)}, endless); }

}  // namespace stage
