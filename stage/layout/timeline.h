// The movements that a layout file describes.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "stage/layout/widget.h"
#include "stage/lifetime.h"
#include "stage/node.h"

namespace stage {

class Widget;

/// Those of one copy of a layout; they end with it. Until its first play a widget stays as the file has it, and after the end it
/// holds the last frame.
class Timelines {
public:
    explicit Timelines(Widget& root);

    /// From its start. `ended` is called once when it ends by itself, also when there is no such timeline.
    void play(const std::string& name, std::function<void()> ended = {}, bool loop = false);
    void setLoop(const std::string& name, bool loop);
    void stop(const std::string& name);
    void stopAll() { playing_.clear(); }
    bool playing(const std::string& name) const;
    bool has(const std::string& name) const;

private:
    struct Part {
        Weak<Widget> widget;
        const std::vector<layout::Track>* tracks;
        std::shared_ptr<const void> data;  // keeps the tracks
        Vec2 home;                         // from which moves count
    };
    struct Playing {
        std::string name;
        std::vector<Part> parts;
        double frame = 0, length = 0;
        bool loop = false, over = false;
        std::function<void()> ended;
    };
    void step(double seconds);
    static void show(const Playing& playing);

    Widget& root_;
    std::vector<std::shared_ptr<Playing>> playing_;
    bool moving_ = false;
};

}  // namespace stage
