#include "modules/activity/ActivityModule.h"

#include <fmt/format.h>

#include "modules/activity/model/ActivityModel.h"
#include "publicUi/GetHeroWindow.h"
#include "stage/log.h"

void ActivityModule::openView(int page) { stage::log(fmt::format("ActivityView: {}", page)); }

void ActivityModule::setHero(const protocol::GetHeroNotify& notice)
{
    ActivityModel& model = ActivityModel::getInstance();
    model.setBuyTimes(notice.times5star);
    GetHeroWindow::showDrawn(notice.heroId, model.getIsLimitHeroByGold());
}
