#include "stage/widgets/table_view.h"

#include "stage/log.h"

namespace stage {

void TableView::setSource(TableSource source)
{
    source_ = std::move(source);
    for (const auto& [index, cell] : shown_) cell->dispose();
    shown_.clear();
    spare_.clear();
    reload();
}

void TableView::reload()
{
    count_ = source_.count ? std::max(0, source_.count()) : 0;
    cell_ = source_.cellSize ? source_.cellSize() : Size{};
    const std::vector<std::pair<int, std::shared_ptr<Widget>>> old(shown_.begin(), shown_.end());
    arrange();
    for (const auto& [index, cell] : old) {
        const auto now = shown_.find(index);
        if (now == shown_.end() || now->second != cell) continue;
        put(*cell, index);
        guard(source_.fill, *cell, index);
    }
}

Size TableView::layOut() { return sideways() ? Size{length(), cell_.height} : Size{cell_.width, length()}; }

void TableView::put(Widget& cell, int index)
{
    const Size room = content().size();
    cell.setAnchor({0, 0});
    if (sideways()) cell.setPosition({index * cell_.width, (room.height - cell_.height) / 2});
    else cell.setPosition({(room.width - cell_.width) / 2, room.height - (index + 1) * cell_.height});
}

void TableView::moved()
{
    const double step = sideways() ? cell_.width : cell_.height, at = motion().at();
    int first = 0, last = -1;
    if (step > 0 && count_ > 0) {
        first = std::clamp(int(std::floor(at / step)), 0, count_);
        last = std::min(count_, int(std::ceil((at + extent()) / step))) - 1;
    }
    for (auto each = shown_.begin(); each != shown_.end();) {
        if (each->first >= first && each->first <= last) {
            ++each;
            continue;
        }
        each->second->removeFromParent();
        spare_.push_back(each->second);
        each = shown_.erase(each);
    }
    for (int index = first; index <= last; ++index) {
        if (shown_.contains(index)) continue;
        std::shared_ptr<Widget> cell;
        if (!spare_.empty()) cell = spare_.back(), spare_.pop_back();
        else if (source_.make) guard([&] { cell = source_.make(); });
        if (!cell) {
            source_.make = nullptr;  // it failed, and would do so again in every frame
            return;
        }
        shown_.emplace(index, cell);
        put(*cell, index);
        content().addChild(cell);
        guard(source_.fill, *cell, index);
    }
}

/// Of the content itself, which a short table leaves hanging from the top.
Vec2 TableView::offset()
{
    const double at = motion().at();
    return sideways() ? Vec2{-at, 0} : Vec2{0, at + extent() - length()};
}

void TableView::setOffset(Vec2 offset, double seconds)
{
    arrange();
    motion().go(sideways() ? -offset.x : offset.y - extent() + length(), seconds);
    place();
}

std::pair<Vec2, Vec2> TableView::offsetRange()
{
    const double room = extent() - length();
    if (sideways()) return {{std::min(0.0, room), 0}, {0, 0}};
    return {{0, room}, {0, std::max(0.0, room)}};
}

void TableView::eachCell(const std::function<void(Widget&, int)>& call)
{
    for (const auto& [index, cell] : std::map(shown_)) call(*cell, index);
}

Widget* TableView::cell(int index)
{
    const auto found = shown_.find(index);
    return found == shown_.end() ? nullptr : found->second.get();
}

std::shared_ptr<Widget> TableView::twin() const
{
    const auto fresh = like(std::make_shared<TableView>());
    imprintArea(*fresh);
    return fresh;
}

}  // namespace stage
