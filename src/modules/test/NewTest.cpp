#include "modules/test/NewTest.h"

#include "game/base/GameScreen.h"
#include "scenes/SceneManager.h"

NewTest::NewTest(const std::string& text) : View("NewTest")
{
    const stage::Size scene{GameScreen::SCENE_WIDTH, GameScreen::SCENE_HEIGHT};
    addChild(std::make_shared<stage::ColorLayer>(stage::Color{0, 0, 0}, 230, scene))->setAnchor({0.5, 0.5});
    const auto words = addChild(std::make_shared<stage::Label>("SCRIPT ERROR: " + text));
    words->setFontSize(16);
    words->setBox({900, 480});
    words->setAlign(stage::Align::Left, stage::Rise::Top);
    words->setAnchor({0.5, 1});
    words->setPosition(0, scene.height / 2 - 10);
    const auto close = addChild(std::make_shared<stage::Image>("images/NewUi/Button/btn_guanbi01.png"));
    close->setName("关闭");
    close->setPosition(0, 60 - scene.height / 2);
    close->onTap([this] { SceneManager::removeUI(*this); });
}
