#include "modules/login/view/LoginCreatePlayer.h"

#include "modules/login/LoginFactory.h"
#include "protocol/services/player.h"
#include "stage/puppets/figures.h"
#include "utils/ItemUtils.h"

using Const = protocol::GameModelConst;
using protocol::PlayerService;

LoginCreatePlayer::LoginCreatePlayer(stage::Widget& panel) : ViewPart(panel)
{
    stage::Widget& place = find("Panel_piaodai");
    ribbon_ =
        place.addChild(std::make_shared<stage::Figure>(stage::App::get().figures().loadNow("images/login/chuangjian_piaodai/chuangjian_piaodai")));
    ribbon_->setPosition(place.size().width / 2, place.size().height / 2);
    find<stage::Image>("hero_nan").setPicture(ItemUtils::getHeroBigIcon("1"));
    find<stage::Image>("hero_nv").setPicture(ItemUtils::getHeroBigIcon("2"));
    onTap("btn_zuo", [this] { switchGender(); });
    onTap("btn_you", [this] { switchGender(); });
    find("Panel_huadong").onTouch([this](stage::Widget&, stage::Phase phase, const stage::Touch&) { swipe(phase); });
    onTap("btn_suiji_nor", [this] { askName(); });
    onTap("btn_chuangjianjuese", [this] { create(); });
}

void LoginCreatePlayer::open()
{
    widgets().setVisible(true);
    ribbon_->play();
    askName();
}

void LoginCreatePlayer::swipe(stage::Phase phase)
{
    if (phase == stage::Phase::Moved) swiped_ = true;
    else if (std::exchange(swiped_, false) && phase == stage::Phase::Ended) switchGender();
}

/// The one figure leaves and the other comes. Until it stands there, touches do nothing.
void LoginCreatePlayer::switchGender()
{
    if (std::exchange(switching_, true)) return;
    const bool male = gender_ == Const::HeroData_HERO_FEMALE;
    gender_ = male ? Const::HeroData_HERO_MALE : Const::HeroData_HERO_FEMALE;
    find<stage::Image>("ic_nan").setPicture(male ? "images/NewUi/denglu/txt_man.png" : "images/NewUi/denglu/txt_woman.png");
    widgets().timelines().play(male ? "hero02" : "hero01", [this] { switching_ = false; });
    if (name().text() == proposed_) askName();
}

void LoginCreatePlayer::askName()
{
    ask(PlayerService::randomNameRequest(gender_), [this](const protocol::RandomNameVo& answer) {
        name().setText(answer.name);
        proposed_ = name().text();
    });
}

void LoginCreatePlayer::create()
{
    askBusy(PlayerService::createRoleRequest(name().text(), 1, gender_), [] { LoginFactory::getLoginModel().loginSuccess(); });
}
