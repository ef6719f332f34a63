/*
 * Enters the windows of the setting and gm modules; SettingView stands twice, the second time with
 * the button whose box is to be seen too.
 */
#include "modules/gm/gm.h"
#include "modules/setting/ExchangeView.h"
#include "modules/setting/SettingModule.h"
#include "samples.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

const Samples settings([] {
    return std::vector<Sample>{
        {"SettingView", "", SettingModule::openSettingView},
        {"SettingView", "handbook", SettingModule::openSettingView, "Btn_TuJian"},
        {"ExchangeView", "", ExchangeView::showView},
        {"GmView", "", [] { SceneManager::addUI(gm::getInstance()); }},
    };
});

}  // namespace
