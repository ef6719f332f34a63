/*
 * Builds a framed text tip and keeps it on the scene's message layer for as long as a PropInfoView
 * object lives, from its constructor to its destructor.
 */
#include "modules/pet/PropInfoView.h"

#include "game/data/ItemData.h"
#include "scenes/MainScene.h"
#include "stage/widgets/image.h"
#include "stage/widgets/text.h"

namespace {

std::shared_ptr<stage::Node> makeTip(const std::string& words)
{
    constexpr double width = 210, textWidth = 185, edge = 10;
    const auto text = std::make_shared<stage::Text>(words, stage::TextStyle{.size = 18});
    text->setSize({textWidth, 0});
    const auto ground = std::make_shared<stage::Image>("images/NewUi/BackGround/bg_beijing10a.png");
    ground->setSlices({20, 20, 20, 20});
    // The text has its fixed width by now, so its height can be read and the frame made to fit: a
    // text 60 high gives a ground 80 high.
    ground->setSize({width, text->size().height + 2 * edge});
    ground->setAnchor({0, 1});
    ground->addChild(text);
    text->setAnchor({0, 1});
    text->setPosition(edge, ground->size().height - edge);
    ground->setName("PropInfoView");
    return ground;
}

}  // namespace

PropInfoView::PropInfoView(const stage::Node& icon, const PropsData& prop) : tip_(makeTip(prop.intro()))
{
    constexpr stage::Vec2 beside{10, 10};
    tip_->setPosition(icon.boxInScene().centre() + beside);
    MainScene::getMsgLayer().addChild(tip_);
}

PropInfoView::~PropInfoView() { tip_->dispose(); }
