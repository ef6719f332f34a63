#include "utils/TableViewUtils.h"

TableViewUtils::TableViewUtils(stage::Widget& panel, bool sideways) : table_(std::make_shared<stage::TableView>())
{
    table_->setSize(panel.size());
    table_->setSideways(sideways);
    panel.addChild(table_);
    if (const auto* home = dynamic_cast<stage::Image*>(&panel)) none_ = home->text();
    tellNone();
}

void TableViewUtils::lazyLoad(stage::TableSource rows, int jumpIndex)
{
    getLength_ = rows.count, getSize_ = rows.cellSize;
    table_->setSource(std::move(rows));
    tellNone();
    table_->jumpToStart();
    jumpTo(jumpIndex);
}

void TableViewUtils::updateItems()
{
    table_->reload();
    tellNone();
}

void TableViewUtils::inPlace(const std::function<void()>& refill)
{
    const double seen = table_->percent() * table_->range();
    refill();
    table_->jumpTo(table_->range() > 0 ? seen / table_->range() : 0);
}

/// Once it is known what there is.
void TableViewUtils::tellNone()
{
    if (auto* home = dynamic_cast<stage::Image*>(table_->parent())) home->setText(getLength_ && getLength_() == 0 ? none_ : "");
}

void TableViewUtils::jumpTo(int index, double seconds)
{
    if (index <= 0 || !getLength_) return;
    const stage::Size row = getSize_(), room = table_->size();
    const double step = table_->sideways() ? row.width : row.height, extent = table_->sideways() ? room.width : room.height;
    if ((getLength_() - 1) * step > extent) table_->scrollTo(100 * index * step / table_->range(), seconds);
}
