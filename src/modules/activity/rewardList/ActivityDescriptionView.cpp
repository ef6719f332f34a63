#include "modules/activity/rewardList/ActivityDescriptionView.h"

#include <sstream>

#include "protocol/game_model_const.h"
#include "protocol/services/activite.h"
#include "stage/draw/rich_text.h"
#include "utils/ItemUtils.h"
#include "utils/TextColors.h"

namespace {

using Const = protocol::GameModelConst;
using Asked = protocol::PlayerActiviteService;

class ActivityDescriptionView : public Cell {
public:
    ActivityDescriptionView(
        int activity, const std::string& background, const std::string& hero, protocol::Request<protocol::ActivityPeriodVo> period)
        : Cell("JCHDFuBenJingJiChang")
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
    constexpr double width = 300;
    area.content().removeAllChildren();
    std::vector<std::shared_ptr<stage::RichText>> rules;
    double height = 0;
    std::istringstream lines(getActivityDocs(activity));
    for (std::string line; std::getline(lines, line);) {
        const auto& rule = rules.emplace_back(std::make_shared<stage::RichText>(width));
        rule->addText(line, {.size = 20, .fill = textColor::black});
        height += rule->size().height;
    }
    area.setInnerSize({area.size().width, height});
    double top = area.innerSize().height;
    for (const auto& rule : rules) {
        rule->setAnchor({0, 1});
        rule->setPosition((area.size().width - width) / 2, top);
        top -= rule->size().height;
        area.content().addChild(rule);
    }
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
