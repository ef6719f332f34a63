#pragma once
#include "protocol/game_model_const.h"
#include "scenes/View.h"
#include "stage/puppets/figure.h"

/// The panel in which the player makes a role: man or woman, and a name.
class LoginCreatePlayer : public ViewPart {
public:
    explicit LoginCreatePlayer(stage::Widget& panel);
    void open();
    void hide() { widgets().setVisible(false); }

private:
    void swipe(stage::Phase phase);
    void switchGender();
    stage::TextField& name() { return find<stage::TextField>("text_shuruxingming"); }
    void askName();
    void create();

    std::shared_ptr<stage::Figure> ribbon_;
    std::string proposed_;  // the name that stands there, unless the player has written his own
    int gender_ = protocol::GameModelConst::HeroData_HERO_MALE;
    bool switching_ = false, swiped_ = false;
};
