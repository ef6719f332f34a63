#pragma once
#include "stage/node.h"

/// A slow warm pulse that marks an empty place for a material.
struct ActionUtils {
    static void ActionTint(stage::Node& node)
    {
        node.run(stage::forever(stage::sequence({stage::tintTo(0.5, {163, 123, 70}), stage::tintTo(0.5, {})})));
    }
    static void stopActionTint(stage::Node& node)
    {
        node.stopActions();
        node.setTint({});
    }
};
