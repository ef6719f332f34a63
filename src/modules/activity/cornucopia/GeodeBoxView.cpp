#include "modules/activity/cornucopia/GeodeBoxView.h"

#include "manager/ErrorMessageManager.h"
#include "modules/activity/model/ActivityModel.h"
#include "modules/activity/rewardList/ActivityDescriptionView.h"
#include "protocol/game_model_const.h"

using protocol::GeodeBoxVo;

GeodeBoxView::GeodeBoxView() : Cell("JCHDJuBaoPenTanBao")
{
    showActivityDocs(find<stage::ScrollView>("ScrollView_NeiRong"), protocol::GameModelConst::ActiviteVo_ACTIVITE_CORNUCOPIA_ID);
    show({});
    box_.reset();
    listen(ActivityModel::getInstance(), ActivityModel::GEODE_BOX_UPDATE, [this](const GeodeBoxVo& box) { show(box); });
    onTap("Btn_TanBao", [this] {
        if (!box_) return;
        if (box_->haveTimes <= 0) return ErrorMessageManager::showTip("您没有探宝次数了！");
        GeodeBoxView2::open(*box_);
    });
    ask(protocol::PlayerActiviteService::cornucopiaInfoRequest(0),
        [](const GeodeBoxVo& box) { ActivityModel::getInstance().dispatchEvent(ActivityModel::GEODE_BOX_UPDATE, box); });
}

void GeodeBoxView::show(const GeodeBoxVo& box)
{
    box_ = box;
    setNumber("Text_JiFen", box.integral);
    setNumber("Text_YiTanBao", box.takeTimes);
    setNumber("Text_KeTanBao", box.haveTimes);
    setText("Text_Time01", box.startAt);
    setText("Text_Time02", box.endAt);
}
