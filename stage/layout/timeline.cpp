#include "stage/layout/timeline.h"

#include "stage/app.h"
#include "stage/layout/origin.h"
#include "stage/log.h"

namespace stage {

constexpr double framesPerSecond = 30;

double Timelines::Part::length() const
{
    double longest = 0;
    for (const layout::Track& track : *tracks) longest = std::max(longest, track.length());
    return longest;
}

void Timelines::gather(Widget& widget, const std::string& name, std::vector<Part>& parts) const
{
    if (widget.origin_)
        if (const auto& own = widget.origin_->source->timelines; own.contains(name)) parts.push_back({&widget, &own.at(name)});
    for (const auto& child : widget.content().children())
        if (auto* inner = dynamic_cast<Widget*>(child.get())) gather(*inner, name, parts);
}

void Timelines::play(const std::string& name, std::function<void()> ended)
{
    stop(name);
    const auto playing = std::make_shared<Playing>(Playing{name, {}, std::move(ended), 0, 0});
    gather(root_, name, playing->parts);
    for (const Part& part : playing->parts) playing->length = std::max(playing->length, part.length());
    playing_.push_back(playing);
    show(*playing);
    if (!std::exchange(stepping_, true)) App::get().addMover([this](double seconds) { step(seconds); }, &root_);
}

void Timelines::setLoop(const std::string& name, bool loop)
{
    if (loop) looping_.insert(name);
    else looping_.erase(name);
}

void Timelines::stop(const std::string& name)
{
    std::erase_if(playing_, [&](const auto& each) { return each->name == name; });
}

void Timelines::show(const Playing& playing)
{
    using Property = layout::Track::Property;
    for (const Part& part : playing.parts) {
        const auto widget = part.widget.lock();
        if (!widget) continue;
        for (const layout::Track& track : *part.tracks) {
            const auto [value, second] = track.at(playing.frame);
            if (track.property == Property::Scale) widget->setScale(value);
            else if (track.property == Property::Turn) widget->setRotation(value);
            else if (track.property == Property::Opacity) widget->setOpacity(int(std::lround(value)));
            else {
                Moved& moved = moved_[widget.get()];
                if (widget->position() != moved.shown) moved.home = widget->position();  // the code has given it another place
                moved.shown = moved.home + Vec2{value, second};
                widget->setPosition(moved.shown);
            }
        }
    }
}

void Timelines::step(double seconds)
{
    if (!root_.onStage()) return;
    for (const auto& playing : std::vector(playing_)) {
        if (std::find(playing_.begin(), playing_.end(), playing) == playing_.end()) continue;
        playing->frame += seconds * framesPerSecond;
        const bool loops = looping_.contains(playing->name) && playing->length > 0;
        const bool over = !loops && playing->frame > playing->length - 0.01;
        playing->frame = loops ? std::fmod(playing->frame, playing->length) : std::min(playing->frame, playing->length);
        show(*playing);
        if (!over) continue;
        std::erase(playing_, playing);
        if (playing->ended) guard(playing->ended);
        if (root_.disposed()) return;
    }
}

}  // namespace stage
