#include "publicUi/newguider/GuideViewManager.h"

#include <algorithm>

void GuideViewManager::registWindow(int windowId, stage::Node& window) { windows_.push_back({windowId, &window, &window}); }

void GuideViewManager::unRegistWindow(int windowId)
{
    std::erase_if(windows_, [&](const Entry& entry) { return entry.id == windowId; });
    std::erase_if(widgets_, [&](const auto& entry) { return entry.first.first == windowId; });
}

const std::vector<GuideViewManager::Entry>& GuideViewManager::open()
{
    std::erase_if(windows_, [](const Entry& entry) { return entry.life.gone(); });
    return windows_;
}

stage::Node* GuideViewManager::getWindow(int windowId)
{
    const auto found = std::ranges::find(open(), windowId, &Entry::id);
    return found == windows_.end() ? nullptr : found->window;
}

stage::Widget* GuideViewManager::getWidget(int windowId, int widgetId)
{
    const auto found = widgets_.find({windowId, widgetId});
    return found == widgets_.end() || found->second.life.gone() ? nullptr : found->second.widget;
}

std::optional<int> GuideViewManager::getTopWindowId()
{
    if (open().empty()) return {};
    return windows_.back().id;
}

stage::Node* GuideViewManager::getTopWindow() { return open().empty() ? nullptr : windows_.back().window; }
