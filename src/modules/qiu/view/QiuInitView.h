#pragma once
#include "protocol/services/qiu.h"
#include "publicUi/CountDown.h"
#include "scenes/View.h"

/// Before the boss comes: how it went last time, and how long it will be.
class QiuInitView : ViewPart {
public:
    explicit QiuInitView(stage::Widget& panel) : ViewPart(panel), toStart_(find<stage::Text>("text_daojitime")) {}
    void setData(const protocol::QiuVo& boss);
    void setVisible(bool visible) { widgets().setVisible(visible); }

private:
    CountDown toStart_;
};
