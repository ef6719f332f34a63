#pragma once
#include "scenes/View.h"

/// The panel in which the player signs in with name and password, or makes an account.
class LoginRegisterView : public ViewPart {
public:
    explicit LoginRegisterView(stage::Widget& panel);
    void open() { widgets().setVisible(true); }
    void hide() { widgets().setVisible(false); }

private:
    void showMode(bool registering);
    void close();
    void clear();

    stage::TextField& name_;
    stage::TextField& password_;
    bool registering_ = false, refused_ = false;
};
