#include "publicUi/GetHeroWindow.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/HeroLooks.h"
#include "game/rules/Prices.h"
#include "manager/EffectManager.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/SoundManager.h"
#include "modules/activity/model/ActivityModel.h"
#include "modules/hero/HeroModule.h"
#include "modules/store/StoreControl.h"
#include "protocol/services/hero.h"
#include "publicUi/PackVo.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/layout/timeline.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

using protocol::GameModelConst;
using protocol::RecruitedResultVo;

namespace {

class GotHero : public Window {
public:
    GotHero() : Window("GetHeroWindow", "ZhaoMuHaoHan"), flash_(EffectManager::getArmature(EffectManager::EFFECT_NAME_ENLIST_HERO, 0))
    {
        find("Panel_eff").addChild(flash_)->setScale(2);
        onTap("btn_chakanhaohan", [this] { HeroModule::showHeroInfo(hero_, HeroLineUpMainView::DATA_TYPE::otherPlayer); });
        onTap("btn_tuichu", [this] {
            close();
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_exit);
        });
        listen(PackageManager::getInstance(), PackageManager::UPDATE_PROPS_PACKAGE, [this] { showTokens(); });
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_exit, find("btn_tuichu"));
    }

    void showRecruited(const RecruitedResultVo& recruited)
    {
        const bool forToken = recruited.type == GameModelConst::PlayerShopVo_CONSTHAOHAN;
        showPrice(forToken ? 0 : recruited.type == GameModelConst::PlayerShopVo_CONSTHERO ? rules::heroPrice.one : rules::starGeneralPrice.one);
        setVisibleOf("Panel_haohanpingzheng", forToken);
        setText("text_xiaohaoshu", PackageManager::getPropsName(StoreControl::ENLIS_PROPS_ID) + "x1");
        showTokens();
        const bool counted = recruited.type == GameModelConst::PlayerShopVo_CONSTSTAR;
        showSureHero(counted ? "五星星将" : "", recruited.nextCount);
        onSingleTap("btn_jixuzhaohuan", [this, kind = recruited.type] {
            StoreControl::getInstance().recruitedRequest(kind, 1, guarded([this](const RecruitedResultVo& next) { showRecruited(next); }),
                guarded([this](const auto* error) { closeIfCut(error); }));
        });
        if (!recruited.playerHeroVos.empty()) present(recruited.playerHeroVos.front());
    }

    void showDrawn(const HeroData& hero, bool canContinue)
    {
        showPrice(canContinue ? rules::limitedHeroPrice : 0);
        setVisibleOf("Panel_haohanpingzheng", false);
        showSureHero("限时星将", ActivityModel::getInstance().getBuyTimes());
        showContinue(canContinue);
        onSingleTap("btn_jixuzhaohuan", [this] {  // the hero comes as a notice
            askOnce(
                "btn_jixuzhaohuan", protocol::ActiviteService::extractHeroRequest(1),
                [](const protocol::LimitHeroVo& draw) {
                    ActivityModel::getInstance().dispatchEvent(ActivityModel::NOTIFY_UPDATE_LIMITHERO_VIEW, draw);
                },
                [this](const auto* error) { closeIfCut(error); });
        });
        present(PackVo::createHeroVo(hero));
    }

    void showRisen(const protocol::PlayerHeroPtr& hero)
    {
        showPrice(0);
        setVisibleOf("Panel_haohanpingzheng", false);
        showSureHero("", 0);
        setVisibleOf("Panel_jincibichu", true);
        setText("text_bichu02", fmt::format("主角升为{}星品质", DataCache::getHeroData(hero->heroId)->rarity()));
        showContinue(false);
        present(hero);
    }

private:
    using Guide = GuideParamsData::chouJiangtView;

    void showTokens() { setNumber("text_yongyoushu", PackageManager::getInstance().getPropsNum(StoreControl::ENLIS_PROPS_ID)); }

    void showPrice(int gold)
    {
        setVisibleOf("ic_yuanbao", gold > 0);
        setText("text_yuanbaoshu", gold > 0 ? std::to_string(gold) : "");
    }

    void showContinue(bool possible)
    {
        setVisibleOf("btn_jixuzhaohuan", possible);
        find<stage::Panel>("Panel_AnNiu").setLine(stage::Panel::Line::Row);
    }

    /// Every so many recruits one brings such a hero for sure.
    void showSureHero(const std::string& who, int recruitsLeft)
    {
        setVisibleOf("Panel_xiacibichu", !who.empty() && recruitsLeft > 0);
        setVisibleOf("Panel_jincibichu", !who.empty() && recruitsLeft <= 0);
        find<stage::Text>("text_cishu").setNumber(recruitsLeft);
        setText("text_bichu01", "位后必得" + who);
        setText("text_bichu02", "下一位必得" + who);
    }

    void present(const protocol::PlayerHeroPtr& hero)
    {
        hero_ = hero;
        flash_->play();
        setText("text_juesemingcheng_0", hero->name);
        const auto row = DataCache::getHeroData(hero->heroId);
        if (!row) return;
        find<stage::Image>("icon_xing").setPicture(ItemUtils::getNewBigStarPath(row->rarity()));
        find<stage::Image>("bg_mingchengdi").setPicture(ItemUtils::getMaxTextBgIcon(row->rarity()));
        std::string nickname = TextFieldUtils::getErectionString(row->looks().nickname);
        if (!nickname.empty()) nickname.pop_back();  // the last line break would push it out of the middle
        setText("text_juesemingcheng", nickname);
        setVisibleOf("Panel_chuohao", !nickname.empty());
        setText("text_chenghao", row->looks().starName);
        setText("text_paihang", row->looks().starIntro);
        find<stage::Image>("ic_juese").setPicture(ItemUtils::getHeroBigIcon(*row));
        const auto soft = [](std::uint8_t part) { return std::uint8_t((part + 2 * 255) / 3); };
        const stage::Color name = ItemUtils::getNameColor(row->rarity()), light{soft(name.r), soft(name.g), soft(name.b)};
        flash_->setTint(light);
        find("eff_guang").setTint(light);
        layout().timelines().play("XianShen");  // the light, then the hero, then who he is
        if (!row->looks().phrasesSound.empty()) playSound(row->looks().phrasesSound);
    }

    protocol::PlayerHeroPtr hero_;
    EffectManager::FigurePtr flash_;
};

}  // namespace

void GetHeroWindow::showRecruited(const RecruitedResultVo& recruited)
{
    const auto window = std::make_shared<GotHero>();
    window->showRecruited(recruited);
    SceneManager::addUI(window);
}

void GetHeroWindow::showDrawn(int heroId, bool canContinue)
{
    const auto hero = DataCache::getHeroData(heroId);
    if (!hero) return;
    if (auto* open = dynamic_cast<GotHero*>(SceneManager::getUIByName("GetHeroWindow"))) return open->showDrawn(*hero, canContinue);
    const auto window = std::make_shared<GotHero>();
    window->showDrawn(*hero, canContinue);
    SceneManager::addUI(window);
}

void GetHeroWindow::showRisen()
{
    const auto window = std::make_shared<GotHero>();
    window->showRisen(PlayerHeroManager::getInstance().getMyHero());
    SceneManager::addUI(window);
}
