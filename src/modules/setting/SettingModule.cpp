#include "modules/setting/SettingModule.h"

#include "stage/log.h"

void SettingModule::openSettingView() { stage::log("SettingView"); }
void SettingModule::openNoticeView() { stage::log("NoticeView"); }
