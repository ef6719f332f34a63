#include "publicUi/Tabs.h"

Tabs::Tabs(stage::Widget& window, std::vector<Tab> tabs, std::function<void(int)> opened)
    : ViewPart(window), tabs_(std::move(tabs)), opened_(std::move(opened))
{
    for (const Tab& page : tabs_)
        for (int i = 0; i < int(tabs_.size()); ++i)
            if (auto* button = stage::seek<stage::Widget>(find(page.page), tabs_[std::size_t(i)].button))  // the open one may be a mere picture
                button->onTap([this, i] { open(i); });
}

void Tabs::open(int tab)
{
    if (tab == current_) return;
    current_ = tab;
    for (int i = 0; i < int(tabs_.size()); ++i) setVisibleOf(tabs_[std::size_t(i)].page, i == tab);
    if (opened_) opened_(tab);
}
