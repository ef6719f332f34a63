#include "modules/activity/rewardList/ActivityDescriptionView.h"

#include "protocol/game_model_const.h"
#include "protocol/services/activite.h"
#include "utils/ItemUtils.h"

namespace {

using Const = protocol::GameModelConst;
using Asked = protocol::PlayerActiviteService;

class ActivityDescriptionView : public Cell {
public:
    ActivityDescriptionView(
        int activity, const std::string& background, const std::string& hero, protocol::Request<protocol::ActivityPeriodVo> period)
        : Cell("publish/JCHDFuBenJingJiChang.json")
    {
        find<stage::Image>("Bg_LeiJiChongZhi").setPicture("images/NewUi/BackGround/" + background + ".png");
        find<stage::Image>("Item_126").setPicture(ItemUtils::getHeroBigIcon(hero));
        showActivityDocs(find<stage::ScrollView>("ScrollView_NeiRong"), activity);
        for (const char* text : {"Text_Time01", "Text_Time02"}) setText(text, "");
        ask(std::move(period), [this](const protocol::ActivityPeriodVo& run) {
            setText("Text_Time01", run.startAt);
            setText("Text_Time02", run.endAt);
        });
    }
};

}  // namespace

void showActivityDocs(stage::ScrollView& area, int activity)
{
    area.content().removeAllChildren();
    const auto text = std::make_shared<stage::Text>(getActivityDocs(activity), stage::TextStyle{.size = 20, .fill = {0, 0, 0}});
    text->setAlign(stage::Align::Left, stage::Rise::Top);
    text->setSize({area.size().width, 0});
    text->setAnchor({0, 1});
    area.setInnerSize({area.size().width, text->size().height});
    text->setPosition(0, area.innerSize().height);
    area.content().addChild(text);
}

ActivityPage makeDoubleDungeonsPage()
{
    return std::make_shared<ActivityDescriptionView>(
        Const::ActiviteVo_ACTIVITE_DOUBLE_ADVENTURE_ID, "bg_shuangbeifuben", "127", Asked::doubleIntervalRequest());
}
ActivityPage makeDoubleArenaPage()
{
    return std::make_shared<ActivityDescriptionView>(
        Const::ActiviteVo_ACTIVITE_DOUBLE_ATHLETICS_ID, "bg_jingjichang", "144", Asked::doubleAthleticsRequest());
}
ActivityPage makeAllDungeonsPage()
{
    return std::make_shared<ActivityDescriptionView>(
        Const::ActiviteVo_ACTIVITE_ALL_INTERVAL_ID, "bg_jingyingfubenkai", "127", Asked::allIntervalRequest());
}
