#include "modules/setting/SettingModule.h"

#include "modules/setting/NoticeView.h"
#include "scenes/SceneManager.h"
#include "stage/log.h"

void SettingModule::openSettingView() { stage::log("SettingView"); }
void SettingModule::openNoticeView() { stage::log("NoticeView"); }
void SettingModule::openNoticeView(const std::vector<Notice>& notices) { SceneManager::addUI(std::make_shared<NoticeView>(notices)); }
