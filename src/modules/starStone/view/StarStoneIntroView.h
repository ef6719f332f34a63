#pragma once
#include "scenes/View.h"
#include "utils/TableViewUtils.h"

/// The five types of the horoscope, and what each of them can bring.
class StarStoneIntroView : ViewPart {
public:
    explicit StarStoneIntroView(stage::Widget& panel);

private:
    void addType(int type);
    void setSelectType(int type);

    stage::ListView& types_;
    TableViewUtils stones_;
    const std::shared_ptr<stage::Text> description_;
};
