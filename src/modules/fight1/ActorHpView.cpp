#include "modules/fight1/ActorHpView.h"

ActorHpView::ActorHpView(int camp)
{
    const auto add = [this](const char* picture) {
        const auto sprite = addChild(std::make_shared<stage::Sprite>(picture));
        sprite->setAnchor({0, 0});
        return sprite;
    };
    setSize(add("images/NewUi/Battle/pb_xue00.png")->size());
    setAnchor({0.5, 0.5});
    bar_ = add(camp == 0 ? "images/NewUi/Battle/pb_xue02.png" : "images/NewUi/Battle/pb_xue01.png");
    full_ = bar_->size();
}

void ActorHpView::changeHP(std::int64_t hp, std::int64_t limit)
{
    const double share = limit > 0 ? std::clamp(double(hp) / double(limit), 0.0, 1.0) : 0;
    bar_->setVisible(share > 0);
    bar_->setCut(stage::Rect{0, 0, full_.width * share, full_.height});
}
