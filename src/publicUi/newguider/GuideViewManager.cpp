/*
 * Records the open windows in the order of their opening, and their buttons by window and widget
 * number, and finds them again for the guide. It owns none of them: an entry holds a plain pointer
 * beside a life that tells when the object is gone. Windows that are gone are dropped before a
 * lookup, while a button's life is checked when it is asked for.
 */
#include "publicUi/newguider/GuideViewManager.h"

#include <algorithm>

void GuideViewManager::registWindow(int windowId, stage::Node& window)
{
    dropGone();
    windows_.push_back({windowId, &window, &window});
}

void GuideViewManager::unRegistWindow(int windowId)
{
    // Two windows open under the same number both go, together with the buttons entered for it.
    std::erase_if(windows_, [&](const Entry& entry) { return entry.id == windowId; });
    std::erase_if(widgets_, [&](const auto& entry) { return entry.first.first == windowId; });
}

/// Also before another one opens: windows come and go all day, and most players have no guide any more.
void GuideViewManager::dropGone()
{
    std::erase_if(windows_, [](const Entry& entry) { return entry.life.gone(); });
}

stage::Node* GuideViewManager::getWindow(int windowId)
{
    dropGone();
    const auto found = std::ranges::find(windows_, windowId, &Entry::id);
    return found == windows_.end() ? nullptr : found->window;
}

stage::Widget* GuideViewManager::getWidget(int windowId, int widgetId)
{
    const auto found = widgets_.find({windowId, widgetId});
    return found == widgets_.end() || found->second.life.gone() ? nullptr : found->second.widget;
}

std::optional<int> GuideViewManager::getTopWindowId()
{
    dropGone();
    if (windows_.empty()) return {};
    return windows_.back().id;
}

stage::Node* GuideViewManager::getTopWindow()
{
    dropGone();
    return windows_.empty() ? nullptr : windows_.back().window;
}
