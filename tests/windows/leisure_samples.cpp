#include "manager/PlayerManager.h"
#include "modules/feast/FeastModule.h"
#include "modules/home/HomeModule.h"
#include "modules/starGuy/StarGuyModule.h"
#include "protocol/game_model_const.h"
#include "samples.h"

namespace {

const Samples leisure([] {
    const auto highEnough = [](protocol::PlayerInfo& player) { player.level = 60; };
    const auto woman = [](protocol::PlayerInfo& player) { player.sex = protocol::GameModelConst::HeroData_HERO_FEMALE; };
    return std::vector<Sample>{
        {"FeastView", "", FeastModule::openFeastView},
        {"FeastView", "bonuses", FeastModule::openFeastView, "btn_xianshishuxing"},
        {"FeastView", "achievements", FeastModule::openFeastView, "btn_chengjiu"},
        {"FeastView", "heroes", FeastModule::openFeastView, "btn_yingxiong"},
        {"HomeView", "", [=] { openAs(highEnough, HomeModule::openHomeView); }},
        {"HomeView", "prizes", [=] { openAs(highEnough, HomeModule::openHomeView); }, "Btn_LingQuJiangLi"},
        {"StarGuyView", "man", StarGuyModule::openStarGuyView},
        {"StarGuyView", "woman", [=] { openAs(woman, StarGuyModule::openStarGuyView); }},
    };
});

}  // namespace
