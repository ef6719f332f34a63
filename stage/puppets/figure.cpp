#include "stage/puppets/figure.h"

#include <cmath>

#include "stage/app.h"
#include "stage/log.h"
#include "stage/puppets/figures.h"

namespace stage {
namespace {

constexpr double close = 0.015;  // frames: steps of a thirtieth do not add up exactly
constexpr int lengthWithoutData = 15;

Transform transformOf(const BonePlace& bone)
{
    const double angle = radians(-bone.turn), cosine = std::cos(angle), sine = std::sin(angle);
    return {cosine * bone.scaleX, sine * bone.scaleX, -sine * bone.scaleY, cosine * bone.scaleY, bone.x, bone.y};
}

}  // namespace

Figure::Figure(const std::string& name) : Figure(App::get().figures().get(name))
{
    if (!puppet_) log("figure that is not loaded: " + name);
}

Figure::Figure(std::shared_ptr<const Puppet> puppet) : puppet_(std::move(puppet)) { reset(); }

void Figure::reset()
{
    Node::reset();
    playing_ = false, speed_ = 1, hidden_.clear();
    onMovement_ = nullptr, onFrame_ = nullptr;
    if (!puppet_) return;
    setSize(puppet_->size);
    if (puppet_->size.width > 0 && puppet_->size.height > 0)
        setAnchor({puppet_->origin.x / puppet_->size.width, puppet_->origin.y / puppet_->size.height});
}

void Figure::play(const std::string& movement, Repeat repeat)
{
    movement_ = puppet_ ? puppet_->movement(movement) : nullptr;
    name_ = movement_ ? movement_->name : movement;
    repeats_ = repeat == Repeat::Always || (repeat == Repeat::AsMade && movement_ && movement_->loop);
    before_ = movement_ && movement_->blend > 0 ? pose_ : std::vector<BonePlace>{};
    frame_ = first_ = 0, nextEvent_ = 0;
    playing_ = true, started_ = false;
    ++playNumber_;
    pose();
    App::get().figures().start(*this);
}

void Figure::skip(double frames)
{
    if (!movement_ || movement_->length <= 0) return;
    frame_ = first_ = std::fmod(frame_ + frames, movement_->length);
    while (nextEvent_ < movement_->events.size() && movement_->events[nextEvent_].frame < frame_) ++nextEvent_;
    pose();
}

void Figure::tell(MovementEvent::Kind kind)
{
    if (onMovement_) guard(std::function(onMovement_), *this, MovementEvent{kind, name_});
}

bool Figure::reportFrames(double until)
{
    const long number = playNumber_;
    while (movement_ && nextEvent_ < movement_->events.size() && movement_->events[nextEvent_].frame <= until + close) {
        const Puppet::Event& event = movement_->events[nextEvent_++];
        if (onFrame_) guard(std::function(onFrame_), *this, FrameEvent{event.bone, event.name, event.frame, event.frame + speed_ - 1});
        if (!playing_ || number != playNumber_ || disposed()) return false;
    }
    return true;
}

void Figure::advance(double seconds)
{
    const long number = playNumber_;
    const auto changed = [&] { return !playing_ || number != playNumber_ || disposed(); };
    if (!started_) {  // the first frame of a movement is seen before time passes
        started_ = true;
        tell(MovementEvent::Started);
        if (!changed()) reportFrames(0);
        return;
    }
    const int length = movement_ ? movement_->length : lengthWithoutData;
    for (double target = frame_ + seconds * Puppet::rate * speed_;;) {
        if (!reportFrames(std::min(target, double(length)))) return;
        if (target + close < length) {
            frame_ = target;
            break;
        }
        if (!repeats_) {
            frame_ = length;
            pose();
            playing_ = false;
            return tell(MovementEvent::Completed);
        }
        target = std::max(0.0, target - length);
        frame_ = 0, nextEvent_ = 0;
        before_.clear();
        tell(MovementEvent::LoopCompleted);
        if (changed()) return;
    }
    pose();
}

void Figure::pose()
{
    if (!movement_) return pose_.clear();
    pose_.resize(puppet_->bones.size());
    const double share = before_.size() == pose_.size() ? (frame_ - first_) / movement_->blend : 1;
    for (std::size_t i = 0; i < pose_.size(); ++i) {
        pose_[i] = movement_->place(i, frame_);
        if (share < 1) pose_[i] = between(before_[i], pose_[i], share);
    }
}

void Figure::showBone(std::string_view name, bool shown)
{
    const int bone = puppet_ ? puppet_->bone(name) : -1;
    if (bone < 0) return;
    hidden_.resize(puppet_->bones.size());
    hidden_[std::size_t(bone)] = !shown;
}

std::vector<Transform> Figure::places() const
{
    std::vector<Transform> places(pose_.size());
    const Transform origin{1, 0, 0, 1, puppet_ ? puppet_->origin.x : 0, puppet_ ? puppet_->origin.y : 0};
    for (std::size_t i = 0; i < places.size(); ++i) {
        const int parent = puppet_->bones[i].parent;
        places[i] = (parent < 0 ? origin : places[std::size_t(parent)]) * transformOf(pose_[i]);
    }
    return places;
}

Vec2 Figure::bonePosition(std::string_view name) const
{
    const int bone = puppet_ && !pose_.empty() ? puppet_->bone(name) : -1;
    if (bone < 0) return {};
    const Transform place = places()[std::size_t(bone)];
    return {place.tx, place.ty};
}

void Figure::draw(Canvas& canvas, const Brush& brush)
{
    if (pose_.empty()) return;
    const std::vector<Transform> all = places();
    for (const std::size_t i : puppet_->drawn) {
        if (pose_[i].opacity <= 0 || (i < hidden_.size() && hidden_[i])) continue;
        const Puppet::Bone& bone = puppet_->bones[i];
        Brush own = brush;
        own.place = brush.place * all[i];
        own.opacity *= pose_[i].opacity / 255;
        own.additive = own.additive || bone.additive;
        canvas.picture(*puppet_->picture, bone.source, {-bone.pivot.x, -bone.pivot.y, bone.size.width, bone.size.height}, own);
    }
}

}  // namespace stage
