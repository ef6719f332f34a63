#include "utils/ShakeUtil.h"

#include "stage/app.h"

void ShakeUtil::shake(stage::Node& node, int rangeX, int rangeY, double seconds)
{
    if (const auto shaken = entity_.lock(); !update_ || shaken.get() != &node) rest_ = node.position();
    entity_ = stage::Weak<stage::Node>(&node);
    rangeX_ = rangeX, rangeY_ = rangeY;
    if (update_) return;
    stage::App& app = stage::App::get();
    update_ = app.scheduler().every(0, [this, &app] {
        if (const auto shaken = entity_.lock()) shaken->setPosition(app.random(-rangeX_, rangeX_), app.random(-rangeY_, rangeY_));
    });
    app.scheduler().once(seconds, [this] { stop(); });
}

void ShakeUtil::stop()
{
    if (const auto shaken = entity_.lock()) shaken->setPosition(rest_);
    stage::App::get().scheduler().remove(std::exchange(update_, 0));
    entity_ = {};
}
