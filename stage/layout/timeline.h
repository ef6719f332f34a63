// The movements that a layout file describes.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "stage/widgets/widget.h"

namespace stage {

namespace layout {
struct Track;
}

/// Those of one copy of a layout; they end with it. Until its first play a widget stays as the file has it, and after the end it holds the
/// last frame.
class Timelines {
public:
    explicit Timelines(Widget& root) : root_(root) {}

    /// From its start. `ended` is called once when it ends by itself, and in the next frame if there is no such timeline.
    void play(const std::string& name, std::function<void()> ended = {});
    void setLoop(const std::string& name, bool loop);  // also while it plays
    void stop(const std::string& name);                // everything stays as it is at that moment

private:
    struct Moved {
        Vec2 home, shown;  // where moves count from; where the last one put it
    };
    struct Part {
        Weak<Widget> widget;
        const std::vector<layout::Track>* tracks;  // of the widget's own layout, which it keeps
        double length() const;
    };
    struct Playing {
        std::string name;
        std::vector<Part> parts;
        std::function<void()> ended;
        double frame = 0, length = 0;
    };
    void gather(Widget& widget, const std::string& name, std::vector<Part>& parts) const;
    void show(const Playing& playing);
    void step(double seconds);

    Widget& root_;
    std::vector<std::shared_ptr<Playing>> playing_;  // the last one started wins
    std::set<std::string> looping_;
    std::map<const Widget*, Moved> moved_;
    bool stepping_ = false;
};

}  // namespace stage
