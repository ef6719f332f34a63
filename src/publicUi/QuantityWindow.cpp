#include "publicUi/QuantityWindow.h"

QuantityWindow::QuantityWindow(std::string cname, const std::string& layoutPath) : Window(std::move(cname), layoutPath)
{
    for (const auto& [button, step] : {std::pair{"btn_jia", 1}, {"btn_jiashi", 10}, {"btn_jian", -1}, {"btn_jianshi", -10}})
        onTap(button, [this, more = step] { setCount(count_ + more); });
    closeOn("btn_quxiao");
    closeOn("btn_close_nor");
    onTap("btn_ok", [this] {
        if (count_ < 1) return tellLimit();
        if (!confirm_) return;
        confirm_(count_);
        close();
    });
}

void QuantityWindow::start(int maximum, std::function<void(int count)> confirm)
{
    maximum_ = std::max(0, maximum);
    confirm_ = std::move(confirm);
    setCount(1);
}

void QuantityWindow::setCount(int count)
{
    if (count > maximum_) tellLimit();
    count_ = std::min(std::max(1, count), maximum_);
    find<stage::Text>("text_goumaishuliang").setNumber(count_);
    showCount(count_);
}
