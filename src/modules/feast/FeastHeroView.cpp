#include "modules/feast/FeastHeroView.h"

#include "game/base/GameScreen.h"
#include "game/data/ItemData.h"
#include "utils/ItemUtils.h"

namespace {

constexpr double shortestSwipe = 10;  // less is a trembling finger
constexpr double secondsOfHalf = 0.2;

}  // namespace

FeastHeroView::FeastHeroView(stage::Widget& window, std::function<bool(int)> hasNeighbour, std::function<void(int)> step)
    : ViewPart(window),
      hasNeighbour_(std::move(hasNeighbour)),
      step_(std::move(step)),
      picture_(find<stage::Image>("ic_juese")),
      restingPlace_(picture_.position())
{
    onTap("btn_zuo", [this] { slide(-1); });
    onTap("btn_you", [this] { slide(1); });
    picture_.onTouch([this](stage::Widget&, stage::Phase phase, const stage::Touch& touch) {
        if (phase != stage::Phase::Ended && phase != stage::Phase::Cancelled) return;
        const double way = touch.start.x - touch.now.x;
        if (std::abs(way) > shortestSwipe) slide(way > 0 ? 1 : -1);
    });
}

void FeastHeroView::refresh(Found<HeroData> hero) { picture_.setPicture(hero ? ItemUtils::getHeroBigIcon(*hero) : ""); }

/// He leaves at one side, and the next one comes in from the other.
void FeastHeroView::slide(int way)
{
    if (sliding_ || !hasNeighbour_(way)) return;
    sliding_ = true;
    const auto outside = [this](double screens) {
        return stage::Vec2{picture_.parent()->fromScene({screens * GameScreen::SCENE_WIDTH, 0}).x, restingPlace_.y};
    };
    const stage::Vec2 left = outside(-0.5), right = outside(1.5);
    picture_.run(stage::sequence({
        stage::moveTo(secondsOfHalf, way > 0 ? left : right),
        stage::place(way > 0 ? right : left),
        stage::call([this, way] { step_(way); }),
        stage::moveTo(secondsOfHalf, restingPlace_),
        stage::call([this] { sliding_ = false; }),
    }));
}
