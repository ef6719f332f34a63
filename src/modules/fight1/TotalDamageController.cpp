#include "modules/fight1/TotalDamageController.h"

#include "game/base/GameScreen.h"
#include "utils/ArtisticNumUtil.h"

TotalDamageController::TotalDamageController() : Sprite("images/NewUi/Battle/bg_zongshanghai.png")
{
    setPosition(GameScreen::SCENE_WIDTH / 2, GameScreen::SCENE_HEIGHT - 100);
    setVisible(false);
}

void TotalDamageController::addDamage(std::int64_t amount)
{
    setVisible(true);
    if (number_) number_->dispose();
    total_ += amount;
    number_ = addChild(ArtisticNumUtil::getNomalNum(total_));
    number_->setPosition(size().width / 2 + 15, size().height / 2);
    number_->run(stage::sequence({stage::scaleTo(0.2, 1.5), stage::scaleTo(0.1, 1)}));
}

void TotalDamageController::hide()
{
    total_ = 0;
    setVisible(false);
}
