#include "modules/store/EnlistHeroView.h"

#include "game/rules/Prices.h"
#include "manager/EffectManager.h"
#include "manager/PackageManager.h"
#include "modules/store/StoreControl.h"
#include "modules/store/StoreFactory.h"
#include "modules/store/StoreModel.h"
#include "publicUi/GetHeroWindow.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::shopView;

EnlistHeroView::EnlistHeroView(stage::Widget& page)
    : ViewPart(page),
      hero_{Const::PlayerShopVo_CONSTHERO, find<stage::Text>("text_timezhaomu01"), CountDown(find<stage::Text>("text_timezhaomu01"), "", "后免费")},
      star_{Const::PlayerShopVo_CONSTSTAR, find<stage::Text>("text_timezhaomu02"), CountDown(find<stage::Text>("text_timezhaomu02"), "", "后免费")}
{
    setText("text_haohanpingzheng", PackageManager::getPropsName(StoreControl::ENLIS_PROPS_ID) + "x1");
    setNumber("text_yuanbaoshu02", rules::heroPrice.one);
    setNumber("text_yuanbaoshu03", rules::starGeneralPrice.one);
    recruit("btn_zhaomu01", Const::PlayerShopVo_CONSTHAOHAN, Guide::widget_heroZhaoMu1);
    recruit("btn_zhaomu02", Const::PlayerShopVo_CONSTHERO, Guide::widget_heroZhaoMu);
    onTap("btn_zhaomu03", [] {
        if (StoreModel::getInstance().getStoreVo()) StoreFactory::openEnlistStarWillView();
    });
    onTap("btn_zhaomuyulan", StoreFactory::openEnlistPreviewView);
    for (const auto& [place, rarity] : {std::pair{"eff_kapai_l", Const::ItemData_RARITY_BLUE}, {"eff_kapai_z", Const::ItemData_RARITY_PURPLE}})
        find(place).addChild(EffectManager::getCardEffect(rarity));
    listen(StoreModel::getInstance(), StoreModel::ENLIS_INFO_UPDATE, [this] { showData(); });
    listen(PackageManager::getInstance(), PackageManager::UPDATE_PROPS_PACKAGE, [this] { showData(); });
    showData();
}

/// Nothing is for sale before the shop has told its prices.
void EnlistHeroView::recruit(std::string_view button, int kind, int guideWidget)
{
    GuideViewManager::getInstance().registWidget(Guide::windowId, guideWidget, find(button));
    onTap(button, [kind, guideWidget] {
        if (!StoreModel::getInstance().getStoreVo()) return;
        StoreControl::getInstance().recruitedRequest(kind, 1, [guideWidget](const protocol::RecruitedResultVo& recruited) {
            GetHeroWindow::showRecruited(recruited);
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, guideWidget);
        });
    });
}

void EnlistHeroView::showData()
{
    const auto& shop = StoreModel::getInstance().getStoreVo();
    setVisibleOf("Image_30", shop && shop->firstBuyStar != 0);
    setVisibleOf("text_lanseshouchou", shop && shop->firstBuyHero != 0);
    setNumber("text_yongyou", PackageManager::getInstance().getPropsNum(StoreControl::ENLIS_PROPS_ID));
    for (Wait* wait : {&hero_, &star_})
        if (shop) show(*wait);
        else wait->text.setText("");
}

void EnlistHeroView::show(Wait& wait)
{
    const std::int64_t left = StoreModel::getInstance().untilFree(wait.kind);
    const auto free = [&wait] { wait.text.setText("可免费招募1次"); };
    wait.countDown.start(left, free);
    if (left <= 0) free();
}
