#include "modules/lineup/view/HeroHeadPageView.h"

#include "game/data/ItemData.h"
#include "game/rules/Limits.h"
#include "manager/EffectManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/hero/HeroModule.h"
#include "modules/lineup/model/LineUpModel.h"
#include "modules/lineup/view/HeroSelect.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "stage/draw/pictures.h"
#include "utils/ItemUtils.h"

using Guide = GuideParamsData::arrayView;
using Whose = HeroLineUpMainView::DATA_TYPE;

HeroHeadPageView::HeroHeadPageView(stage::Widget& window) : ViewPart(window)
{
    pages().setDraggable(false);
    const auto picture = stage::takeOut(find<stage::Image>("ic_juese"));
    for (int place = 1; place <= rules::mainSlots; ++place) {
        const auto page = std::make_shared<stage::Panel>(pages().size());
        const auto image = page->addChild(stage::copy(*picture));
        image->setPosition(page->size().width / 2, page->size().height - image->size().height / 2);  // his name stands at his feet
        pages_.push_back({image, {}});
        pages().add(page);
    }
    pages().onTurned([](int) { GuideController::reGuide(); });
    onTap("PageView_zhenrong", [this] { imgClick(); });
    GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_heroInfo, pages());
}

void HeroHeadPageView::refresh()
{
    for (int place = 1; place <= rules::mainSlots; ++place) showHero(place);
}

/// Loaded before the page is turned to, so that the turn does not wait for it.
void HeroHeadPageView::showHero(int place)
{
    Page& page = pages_.at(std::size_t(place) - 1);
    const protocol::PlayerHeroPtr hero = LineUpModel::getInstance().getPlayerHeroVoByLineNum(place);
    const HeroData* row = hero ? &PlayerHeroManager::dataOf(*hero) : nullptr;
    const std::string path = row ? ItemUtils::getHeroBigIcon(*row) : "images/NewUi/BackGround/bg_biaoqian09.png";
    if (std::exchange(page.path, path) == path) return;
    stage::App::get().pictures().load(
        path,
        [&page](const std::string& loaded, bool, const stage::PictureRef& picture) {
            if (loaded == page.path) page.image->setPicture(picture);
        },
        page.image.get());
}

void HeroHeadPageView::updateSelected()
{
    const int page = LineUpModel::getInstance().getSelectedIndex() - 1;
    pages().turnTo(page);
    if (glow_) std::exchange(glow_, nullptr)->dispose();
    const auto hero = LineUpModel::getInstance().getSelectedVo();
    glow_ = hero ? EffectManager::getCardEffect(PlayerHeroManager::dataOf(*hero).rarity()) : nullptr;
    if (!glow_) return;
    constexpr double amongItems = 0.88;  // made for a card: here its light stays between the two columns of what he carries
    glow_->setScale(amongItems);
    find("eff_kapai").addChild(glow_);
}

void HeroHeadPageView::imgClick()
{
    const LineUpModel& model = LineUpModel::getInstance();
    const auto choose = [place = model.getSelectedIndex()] { HeroSelect::showHeroSelectView(place); };
    if (const auto hero = model.getSelectedVo())
        HeroModule::showHeroInfo(hero, model.ifPlayerData() ? Whose::myPlayer : Whose::otherPlayer, choose, HeroModule::Links::On);
    else if (model.ifPlayerData()) choose();
    GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_heroInfo);
}
