#include "publicUi/Rewards.h"

#include <algorithm>

#include "game/data/ItemData.h"
#include "game/rules/Rules.h"
#include "publicUi/IconPanel.h"

namespace {

std::shared_ptr<IconPanel> iconOf(const protocol::DropItemVo& reward)
{
    const auto icon = std::make_shared<IconPanel>();
    if (const auto item = DataCache::getItemData(reward.itemDataId)) icon->setData(*item, reward.count);
    return icon;
}

}  // namespace

Rewards::Items Rewards::inBag(const PropsData& bag) { return rules::giftContents(bag); }

void Rewards::fillRow(stage::Widget& row, const Items& items, int inRow)
{
    const double room = row.size().width / inRow;
    double left = 0;
    for (const protocol::DropItemVo& item : items) {
        const auto icon = row.addChild(iconOf(item));
        const double scale = std::min(1.0, room / icon->size().width);  // a name must not cover the next one
        icon->setScale(scale);
        icon->setPosition(left + (room - icon->size().width * scale) / 2, 0);
        left += room;
    }
}

void Rewards::fillScroll(stage::ScrollView& scroll, const std::vector<Block>& blocks, int inRow)
{
    constexpr double icon = 130, gap = 10;
    const double width = scroll.size().width, rowHeight = std::min(icon, width / inRow);
    double depth = 0;
    std::vector<std::pair<std::shared_ptr<stage::Widget>, double>> lines;  // with the depth of their lower edges
    const auto add = [&](const std::shared_ptr<stage::Widget>& line) { lines.emplace_back(line, depth += line->size().height); };
    for (const Block& block : blocks) {
        if (depth > 0) depth += gap;
        if (block.heading) add(block.heading);
        for (auto first = block.items.begin(); first != block.items.end();) {
            const auto last = first + std::min<std::ptrdiff_t>(inRow, block.items.end() - first);
            const auto row = std::make_shared<stage::Panel>(stage::Size{width, rowHeight});
            fillRow(*row, {first, last}, inRow);
            add(row);
            first = last;
        }
    }
    scroll.setInnerSize({width, depth});
    for (const auto& [line, lower] : lines) {
        line->setPosition(0, scroll.innerSize().height - lower);
        scroll.content().addChild(line);
    }
}

void Rewards::showLarge(stage::ScrollView& scroll, const Items& items)
{
    constexpr double larger = 1.3, gap = 1.08;
    const stage::Size room = scroll.size();
    scroll.setInnerSize(room);
    for (std::size_t i = 0; i < items.size(); ++i) {
        const auto icon = scroll.content().addChild(iconOf(items[i]));
        const stage::Size size = icon->size();
        const double scale = std::min({larger, room.height / size.height, room.width / (double(items.size()) * gap * size.width)});
        const double step = std::max(gap * size.width * scale, std::min(190.0, room.width / double(items.size())));
        const double middle = room.width / 2 + (double(i) - double(items.size() - 1) / 2) * step;
        icon->setScale(scale);
        icon->setPosition(middle - size.width * scale / 2, (room.height - size.height * scale) / 2);
    }
}

void Rewards::append(stage::ListView& list, const Items& items)
{
    for (const protocol::DropItemVo& item : items) list.append(iconOf(item));
}
