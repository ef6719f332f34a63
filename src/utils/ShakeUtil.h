#pragma once
#include "libs/Singleton.h"
#include "stage/node.h"

/// Shakes one node at a time about its parent's origin, where shaken nodes rest.
class ShakeUtil : public Singleton<ShakeUtil> {
public:
    /// While a shake runs its time goes on unchanged: another node takes the first one's place, which stays where it was.
    void shake(stage::Node& node, int rangeX, int rangeY, double seconds);

private:
    void stop();

    stage::Weak<stage::Node> entity_;
    stage::Vec2 rest_;
    int rangeX_ = 0, rangeY_ = 0;
    int update_ = 0;  // the timer of the shake under way
};
