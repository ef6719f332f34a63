#include "modules/hero/HeroItem.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "manager/EffectManager.h"
#include "manager/Me.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/hero/HeroModule.h"
#include "protocol/services/hero.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "utils/ItemUtils.h"

using Guide = GuideParamsData::heroListView;

HeroItem::HeroItem(stage::Widget& cell)
    : HeroCell(cell, {"ic_tubiao", "Text_yingxiongmingzi", "Bg_mingchen", "text_lvshuzi"}),
      newMark_(cell.addChild(std::make_shared<stage::Image>("images/NewUi/Text/text_new.png"))),
      arrowPlace_(find("eff_shengji").position())
{
    newMark_->setAnchor({0, 1});
    newMark_->setPosition(0, cell.size().height);
}

void HeroItem::setData(const protocol::PlayerHeroPtr& hero)
{
    const HeroData& row = PlayerHeroManager::dataOf(*hero);
    show(*hero, row);
    newMark_->setVisible(PlayerHeroManager::getInstance().isAddHeros(hero->playerHeroId));
    setText("text_zizhi", fmt::format("+{}", hero->advanceLevel));
    ItemUtils::showStars(find("Panel_XingXing"), row.rarity());
    setVisibleOf("text_yishangzhen", hero->lineup != 0);
    PackageManager::isUpgrade(find("eff_shengji"), hero->level, 1, arrowPlace_);

    stage::Widget& picture = find("ic_tubiao");
    EffectManager::showVipGlow(picture, row.hero().player ? me::vipLevel() : 0);
    if (row.hero().player) GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_playerAdvance1, picture);
    picture.onTap([hero] {
        HeroModule::showHeroInfo(hero, HeroLineUpMainView::DATA_TYPE::myPlayer, {}, HeroModule::Links::On);
        GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_playerAdvance1);
    });
}
