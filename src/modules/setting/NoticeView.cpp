#include "modules/setting/NoticeView.h"

#include <algorithm>

#include "modules/setting/NoticeItem.h"
#include "utils/SpareRoom.h"

NoticeView::NoticeView(const std::vector<Notice>& notices) : Window("NoticeView", "YouXiGongGao"), room_(find("ScrollView_GongGao").size().height)
{
    closeOn("Btn_JinRuYouXi");
    if (!notices.empty()) updateNotice(notices);  // else they are still on their way
}

void NoticeView::updateNotice(const std::vector<Notice>& notices)
{
    constexpr double gap = 8, innerWidth = 465, least = 160, glimpse = 160;
    auto& scroll = find<stage::ScrollView>("ScrollView_GongGao");
    for (const auto& old : std::vector(scroll.content().children())) old->dispose();

    std::vector<std::shared_ptr<NoticeItem>> items;
    double needed = 0, room = room_;
    static const std::vector<Notice> noNews{{"今日无事", "水泊风平浪静，没有新的公告。"}};
    for (const Notice& notice : notices.empty() ? noNews : notices) {
        const auto item = std::make_shared<NoticeItem>();
        item->setText(notice.title, notice.content);
        needed += item->getContenHeight() + (items.empty() ? 0 : gap);
        items.push_back(item);
        if (needed + gap <= room_ && needed > room_ - glimpse) room = needed + gap;  // rather than a piece of the next one
    }
    giveUpRoom(layout(), scroll, scroll.size().height - std::clamp(needed, least, room));
    scroll.setInnerSize({innerWidth, needed});
    double top = scroll.innerSize().height;
    for (const auto& item : items) {
        top -= item->getContenHeight();
        item->setPosition(0, top);
        scroll.content().addChild(item);
        top -= gap;
    }
    scroll.jumpToStart();
}
