#include "modules/starStone/view/StarStoneIntroView.h"

#include "libs/Array.h"
#include "modules/starStone/model/StarStoneModel.h"
#include "modules/starStone/view/StarStoneIconCell.h"
#include "modules/starStone/view/looks.h"
#include "utils/ItemUtils.h"
#include "utils/TextColors.h"

namespace {

/// Its template goes, which has the name of the panel for the stones.
stage::ListView& typesIn(stage::Widget& panel)
{
    auto& list = stage::find<stage::ListView>(panel, "ListView_HuaDong");
    list.setTemplate(stage::takeOut(stage::find(panel, "Panel_TuBiao")));
    return list;
}

}  // namespace

StarStoneIntroView::StarStoneIntroView(stage::Widget& panel)
    : ViewPart(panel),
      types_(typesIn(find("Panel_HuaDong"))),
      stones_(find("Panel_TuBiao")),
      description_(find("Panel_NeiRong").addChild(std::make_shared<stage::Text>("", stage::TextStyle{.size = 20, .fill = textColor::black})))
{
    const stage::Size room = find("Panel_NeiRong").size();
    description_->setAnchor({0, 0});
    description_->setAlign(stage::Align::Left);
    description_->setSize(room);
    for (int type = 1; type <= starStone::types; ++type) addType(type);
    setSelectType(1);
}

void StarStoneIntroView::addType(int type)
{
    stage::Widget& row = types_.append();
    find<stage::Image>(row, "Icon_DiKuang01").setPicture(starStone::typeIcon(type));
    find<stage::Image>(row, "Txt_MingCheng").setPicture(starStone::typeNamePicture(type));
    row.onTap([this, type] { setSelectType(type); });
}

void StarStoneIntroView::setSelectType(int type)
{
    for (int each = 1; each <= starStone::types; ++each) find(*types_.row(each - 1), "Bg_XuanZhong").setVisible(each == type);
    stage::Widget& picture = find("Panel_TuBiaoJieShao");
    find<stage::Image>(picture, "Icon_DiKuang01").setPicture(starStone::typeIcon(type));
    starStone::showTypeLight(find(picture, "Panel_Eff"), type);
    setText("Text_MingCheng", starStone::typeName(type));
    find<stage::Image>("Bg_BiaoQian").setPicture(ItemUtils::getStarStoneTextBgIcon(type));
    description_->setText(starStone::typeDescription(type));

    const auto rows = Array::toArray(StarStoneModel::getStarStoneData(type), StarStoneIconPanelCell::inRow);
    stones_.lazyLoad(rowsOf<StarStoneIconPanelCell>([count = int(rows.size())] { return count; },
        [rows](StarStoneIconPanelCell& row, int index) { row.setDatas(rows[std::size_t(index)]); }, stones_.table().size().width,
        StarStoneIconCell::Tap::openInfo));
}
