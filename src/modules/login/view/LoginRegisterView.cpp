#include "modules/login/view/LoginRegisterView.h"

#include "modules/login/LoginFactory.h"

// The fields' names end with a blank.
LoginRegisterView::LoginRegisterView(stage::Widget& panel)
    : ViewPart(panel), name_(find<stage::TextField>("Text_shuruzhanghao ")), password_(find<stage::TextField>("Textqingshurumina "))
{
    name_.setText(LoginFactory::getLoginModel().getPlayerName());
    password_.setText(LoginFactory::getLoginModel().getPlayerPassworld());
    onTap("btn_guanbi", [this] { close(); });
    onTap("btn_zhuce", [this] {
        const std::string name = refused_ ? name_.text() : "";  // whoever was turned away with a new name goes on with it
        clear();
        name_.setText(name);
        showMode(true);
    });
    onTap("btn_denglu", [this] {
        refused_ = true;  // else the game goes on, without this panel
        LoginFactory::getLoginControler().login(name_.text(), password_.text());
    });
    onTap("btn_chuangjianbingdenglu", [this] { LoginFactory::getLoginControler().register_(name_.text(), password_.text()); });
    showMode(false);
}

void LoginRegisterView::showMode(bool registering)
{
    registering_ = registering;
    for (const char* widget : {"txt_dneglu02", "btn_denglu", "btn_zhuce"}) setVisibleOf(widget, !registering);
    for (const char* widget : {"txt_zhuce02", "btn_chuangjianbingdenglu"}) setVisibleOf(widget, registering);
}

void LoginRegisterView::close()
{
    clear();
    if (registering_) showMode(false);
    else hide();
}

void LoginRegisterView::clear()
{
    refused_ = false;
    name_.setText("");
    password_.setText("");
}
