#pragma once
#include "protocol/services/qiu.h"
#include "scenes/View.h"

/// Who has done the boss the most damage.
class KillsRankView : ViewPart {
public:
    explicit KillsRankView(stage::Widget& panel);
    void setData(const std::vector<protocol::QiuRankVo>& ranks);
    void setVisible(bool visible) { widgets().setVisible(visible); }

private:
    void add(const protocol::QiuRankVo& rank);

    stage::ListView& list_;
};
