#include "modules/friends/FriendsModule.h"
#include "samples.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

void open(const std::string& tapped)
{
    FriendsModule::openFriendsView();
    tapSoon("FriendsView", tapped);
}

void openBox(const char* box)
{
    FriendsModule::openFriendsView();
    stage::find(*SceneManager::getUIByName("FriendsView"), std::string_view(box)).setVisible(true);
}

const Samples friends([] {
    return std::vector<Sample>{
        {"FriendsView", "own", FriendsModule::openFriendsView},
        {"FriendsView", "others", [] { open("btn_tuijian"); }},
        {"FriendsView", "energy", [] { open("btn_huoli"); }},
        {"FriendsView", "one", [] { open("btn_hudong"); }},
        {"FriendsView", "delete", [] { openBox("Panel_shanchu"); }},
        {"FriendsView", "letter", [] { openBox("Panel_liuyan"); }},
    };
});

}  // namespace
