#pragma once
#include <optional>

#include "libs/Singleton.h"

/// The veil that lets the player touch only what the guide points at.
class GuideMaskLayer : public Singleton<GuideMaskLayer> {
public:
    bool guiding() const { return false; }
    /// A guided widget was released; chapters and sections have a window only. The guide goes on if it waits for that one.
    void guideClickSucces(std::optional<int> /*windowId*/ = {}, std::optional<int> /*widgetId*/ = {}) {}
};
