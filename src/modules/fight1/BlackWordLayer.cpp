#include "modules/fight1/BlackWordLayer.h"

#include <algorithm>

#include "game/base/GameScreen.h"
#include "stage/app.h"
#include "stage/draw/label.h"

namespace {

constexpr double lineWidth = 640;

/// In the middle of the upper or the lower half; others stand on the middle line.
void place(const protocol::CaptionVo& caption, stage::Node& text)
{
    const double quarter = GameScreen::SCENE_HEIGHT / 4;
    const bool upper = caption.pos == 1, lower = caption.pos == 3;
    text.setAnchor({0.5, upper || lower ? 0.5 : 0});
    text.setPosition(GameScreen::centre() + stage::Vec2{0, upper ? quarter : lower ? -quarter : 0});
}

}  // namespace

void BlackWordLayer::show(stage::Node& layer, std::vector<protocol::CaptionVo> words, std::function<void()> done)
{
    layer.addChild(std::make_shared<BlackWordLayer>(std::move(words), std::move(done)), 1000)->showNext();
}

BlackWordLayer::BlackWordLayer(std::vector<protocol::CaptionVo> words, std::function<void()> done)
    : words_(std::move(words)),
      done_(std::move(done)),
      mask_(addChild(std::make_shared<stage::ColorLayer>(stage::Color{0, 0, 0}, 255, stage::App::get().designSize()))),
      block_(std::make_shared<stage::TouchListener>())
{
    std::stable_sort(words_.begin(), words_.end(), [](const auto& a, const auto& b) { return a.index < b.index; });
    mask_->setOpacity(0);
    block_->began = [](const stage::Touch&) { return true; };
    stage::App::get().touches().addFixed(-1000, block_, this);
}

void BlackWordLayer::showNext()
{
    const auto then = stage::call([this] { showNext(); });
    if (mask_->opacity() == 0) return mask_->run(stage::sequence({stage::fadeIn(1), then}));
    if (next_ == words_.size())
        return mask_->run(stage::sequence({stage::fadeOut(1), stage::call([this] {
                                               const auto done = std::move(done_);
                                               dispose();
                                               done();
                                           })}));
    const protocol::CaptionVo& caption = words_[next_++];
    stage::TextStyle style;
    style.font = "kai";
    style.size = 32;
    const auto text = addChild(std::make_shared<stage::Label>(caption.text, style));
    text->setBox({lineWidth, 0});
    text->setAlign(stage::Align::Centre);
    place(caption, *text);
    text->setOpacity(0);
    text->run(stage::sequence({stage::fadeIn(1), stage::wait(caption.showSecond), stage::fadeOut(1), then, stage::removeSelf()}));
}
