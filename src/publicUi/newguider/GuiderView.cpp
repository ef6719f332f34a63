/*
 * Shows the guide's words in a corner of the screen, and a dark layer that waits for a tap. Both
 * hang in the guider layer of the main scene, which owns them; only weak references are kept here,
 * so they may vanish with the scene. Showing either one again ends its predecessor, and hide ends
 * both.
 */
#include "publicUi/newguider/GuiderView.h"

#include <algorithm>
#include <array>

#include "game/base/GameScreen.h"
#include "manager/UIManager.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "scenes/MainScene.h"
#include "stage/widgets/widgets.h"

namespace {

struct Corner {
    const char* panel;
    double x, y;  // shares of the screen
};
constexpr std::array<Corner, 4> corners = {
    {{"Panel_DuiBai01", .2, .8}, {"Panel_DuiBai02", .8, .8}, {"Panel_DuiBai01", .2, .2}, {"Panel_DuiBai02", .8, .2}}};

stage::Weak<stage::Node> bubble, notice;

bool meet(const stage::Rect& a, const stage::Rect& b)
{
    // The comparisons are strict, so boxes that only share an edge do not meet.
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

void end(stage::Weak<stage::Node>& node)
{
    if (const auto there = node.lock()) there->dispose();
    node = {};
}

}  // namespace

void GuiderView::showContent(const std::string& words, int corner)
{
    end(bubble);
    const auto layout = UIManager::getUIByName("XinShouZhiYin");
    layout->setScale(GameScreen::UI_SCALE);
    layout->setAnchor({0, 0});
    layout->setPosition(0, 0);
    // The words lie at 1, above the dark layer at 0, and so stay bright during a notice.
    MainScene::getGuiderLayer().addChild(layout, 1);
    bubble = std::static_pointer_cast<stage::Node>(layout);

    const auto target = GuideMaskLayer::getInstance().pointedAt();
    const auto speakIn = [&](const Corner& place) {
        // Corners share their panels, two to each, so all are hidden before the one for this place
        // is moved and shown.
        for (const Corner& each : corners) stage::find(*layout, each.panel).setVisible(false);
        stage::Widget& panel = stage::find(*layout, place.panel);
        panel.setVisible(true);
        panel.setPosition(GameScreen::GAME_WIDTH * place.x, GameScreen::GAME_HEIGHT * place.y);
        stage::find<stage::Text>(panel, "Text_NeiRong").setText(words);
        return !target || !meet(panel.boxInScene(), *target);
    };
    // Numbers out of range go to the nearest corner: 0 becomes 1 and 7 becomes 4, which is index
    // 3.
    const Corner& wanted = corners[std::size_t(std::clamp(corner, 1, 4)) - 1];
    // Each try really moves the panel, and the search stops at the first corner that leaves the
    // target free, with the words already there. If none does, the last try is undone by speaking
    // in the wanted corner again.
    if (!speakIn(wanted) && std::ranges::none_of(corners, speakIn)) speakIn(wanted);
}

void GuiderView::juseMask(double delay, std::function<void()> read)
{
    end(notice);
    const auto layer =
        std::make_shared<stage::ColorLayer>(stage::Color{0, 0, 0}, 100, stage::Size{GameScreen::SCENE_WIDTH, GameScreen::SCENE_HEIGHT});
    const auto touches = std::make_shared<stage::TouchListener>();
    // The touch has to be claimed here for its end to be reported.
    touches->began = [](const stage::Touch&) { return true; };
    // The moment is fixed when the layer is built: a delay of 1.5 makes taps count from 1500
    // milliseconds on. Earlier ones are swallowed without effect.
    touches->ended = [read = std::move(read), due = stage::App::get().clock().milliseconds() + std::int64_t(delay * 1000)](const stage::Touch&) {
        if (stage::App::get().clock().milliseconds() < due) return;
        hide();
        read();
    };
    layer->setName("guideNotice");
    layer->addTouchListener(touches);
    MainScene::getGuiderLayer().addChild(layer, 0);
    notice = std::static_pointer_cast<stage::Node>(layer);
}

void GuiderView::hide() { end(bubble), end(notice); }
