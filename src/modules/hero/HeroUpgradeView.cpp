#include <array>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/rules/Heroes.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "modules/hero/HeroModule.h"
#include "modules/hero/HeroSelectListView.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "protocol/services/player.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/RarityCard.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"
#include "utils/ActionUtils.h"
#include "utils/ItemUtils.h"

namespace {

using Guide = GuideParamsData::heroUpgradeView;
using Heroes = HeroSelectListView::Heroes;
using protocol::HeroService;
using protocol::PlayerHeroPtr;
using protocol::PreLevelUpVo;

constexpr int slots = 6, fiveLevels = 5;

const protocol::PlayerInfo& player() { return *PlayerManager::getInstance().getPlayerInfo(); }

template <class Hero> std::array<int, 5> numbersOf(const Hero& hero)
{
    return {hero.life, hero.attack, hero.physicalDefence, hero.magicDefence, hero.speed};
}

/// A hero learns from others, who are used up, or from star soul.
class HeroUpgradeView : public Window {
public:
    explicit HeroUpgradeView(const PlayerHeroPtr& hero)
        : Window("HeroUpgradeView", "JueSeShengJi"),
          heroId_(hero->playerHeroId),
          card_(layout(), {.name = "text_mingzi01", .grade = "txt_pingji"}),
          materials_(find("Panel_cailiaoxuanze"), slots, heroId_, [this](const Heroes& chosen) { showMaterials(chosen); })
    {
        onTap("btn_fanhui", [this] { close(); });
        guided("btn_close_nor", Guide::widget_close, [this] { close(); });
        onTap("btn_putong", [this] { showNormalUpgrade(); });
        guided("btn_xinghun", Guide::widget_starSoul, [this] { showStarUpgrade(); });
        for (int slot = 1; slot <= slots; ++slot) {
            onTap(fmt::format("ic_dikuang{:02}", slot), [this] { materials_.openList(); });
            ActionUtils::ActionTint(find(fmt::format("chx_jia{:02}", slot - 1)));
        }
        guided("ic_dikuang01", Guide::widget_material, [this] { materials_.openList(); });
        guided("btn_zidongqianghua", Guide::widget_autoAdd, [this] { showMaterials(materials_.autoSelect()); });
        guided("btn_shengji", Guide::widget_upgrade, single([this] { upgrade(); }));
        onTap("btn_yiji", [this] { upgradeBySpirit(1); });
        guided("btn_wuji", Guide::widget_fiveLevels, [this] { upgradeBySpirit(fiveLevels); });
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        ActionUtils::ActionTint(find("pb_petexp1"));
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] {
            showNow();
            materials_.reset();
            if (find("Panel_xhshengji").visible()) showStar();
        });
        showHero(*hero);
        showNormalUpgrade();
    }

private:
    void guided(std::string_view button, int guideWidget, std::function<void()> deed)
    {
        onTap(button, [deed = std::move(deed), guideWidget] {
            deed();
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, guideWidget);
        });
        GuideViewManager::getInstance().registWidget(Guide::windowId, guideWidget, find(button));
    }

    void showHero(const protocol::PlayerHeroVo& hero)
    {
        hero_ = hero;
        row_ = &PlayerHeroManager::dataOf(hero);
        card_.showHero(*row_, hero.name);
        setNumber("text_dengji01", hero.level);
        find<stage::ProgressBar>("pb_petexp").setPercent(percent(hero));
        showNext(hero);
    }

    std::int64_t needed(int level) const
    {
        return row_->hero().maxExp > 0 ? row_->hero().maxExp : PlayerHeroManager::getNextLevelNeedExp(row_->rarity(), level, row_->quality());
    }
    template <class Hero> double percent(const Hero& hero) const
    {
        const std::int64_t whole = needed(hero.level);
        return whole > 0 ? 100.0 * double(hero.exp) / double(whole) : 100;
    }

    /// What the hero would gain.
    template <class Hero> void showNext(const Hero& next)
    {
        const auto now = numbersOf(hero_), then = numbersOf(next);
        for (std::size_t i = 0; i < now.size(); ++i) {
            stage::Widget& line = find(fmt::format("Panel_shuxing{:02}", i + 1));
            find<stage::Text>(line, "text_shuxing02").setNumber(now[i]);
            find<stage::Text>(line, "text_shuxing03").setText(fmt::format("+{}", then[i] - now[i]));
        }
        tooHigh_ = next.level > player().level;
        setText("text_dengji02", fmt::format("+{}", next.level - hero_.level));
        find<stage::ProgressBar>("pb_petexp1").setPercent(next.level > hero_.level ? 100 : percent(next));
    }

    /// What has come of the hero.
    void showNow()
    {
        const PlayerHeroPtr hero = PlayerHeroManager::getInstance().getPlayerHeroVo(heroId_);
        hero ? showHero(*hero) : close();
    }

    void showRisen()
    {
        const int before = hero_.level;
        showNow();
        showUpgradeText(hero_.level - before);
        find("eff_kapai").addChild(EffectManager::playeArmatureOneTime(EffectManager::EFFECT_NAME_UPGRADE, true));
    }

    void showUpgradeText(int levels)
    {
        stage::Widget& panel = find("Panel_eff");
        setVisibleOf("text_tishengdengji", levels > 0);
        setVisibleOf("AtlasLabel_241", levels > 0);
        setNumber("AtlasLabel_241", levels);
        panel.stopActions();
        panel.setScale(1);
        panel.run(stage::sequence({stage::show(), stage::scaleTo(0.1, 1.1), stage::wait(0.8), stage::hide(), stage::scaleTo(0, 1)}));
    }

    // ------------------------------------------------------------ with other heroes

    void showNormalUpgrade() { showTab(true); }

    void showTab(bool normal)
    {
        for (const char* widget : {"Panel_ptshengji", "ic_putong", "btn_xinghun"}) setVisibleOf(widget, normal);
        for (const char* widget : {"Panel_xhshengji", "ic_xinghun", "btn_putong"}) setVisibleOf(widget, !normal);
        showMaterials({});
    }

    void showMaterials(const Heroes& heroes)
    {
        std::int64_t exp = 0;
        std::vector<std::string> ids, fighters;
        for (std::size_t slot = 0; slot < slots; ++slot) {
            stage::Widget& holder = find(fmt::format("Panel_icjuese{:02}", slot + 1));
            holder.removeAllChildren();
            if (slot >= heroes.size()) continue;
            const protocol::PlayerHeroVo& hero = *heroes[slot];
            exp += PlayerHeroManager::getInstance().getHeroTotalExp(hero.playerHeroId);
            ids.push_back(hero.playerHeroId.text());
            if (rules::fights(PlayerHeroManager::dataOf(hero))) fighters.push_back(hero.name);
            const auto face = holder.addChild(std::make_shared<stage::Image>(ItemUtils::getSmallIcon(PlayerHeroManager::dataOf(hero))));
            face->setSize(holder.size());
            face->setAnchor({0, 0});
        }
        fed_ = heroes.size() == 1 ? heroes[0]->playerHeroId : protocol::Id(fmt::format("{}", fmt::join(ids, ",")));
        leaving_ = fmt::format("{}", fmt::join(fighters, "、"));
        stage::Widget& panel = find("Panel_ptshengji");
        find<stage::Text>(panel, "text_yinliang").setNumber(exp);
        find<stage::Text>(panel, "text_jingyan").setNumber(exp);
        showNext(hero_);
        if (heroes.empty()) return;
        ask(HeroService::preLevelUpRequest(heroId_, fed_), [this, fed = fed_](const PreLevelUpVo& next) {
            if (fed == fed_) showNext(next);
        });
    }

    void upgrade()
    {
        if (tooHigh_) return ErrorMessageManager::showError("英雄等级不能超过玩家等级");
        if (fed_.none()) return ErrorMessageManager::showError("请选择升级材料");
        if (leaving_.empty()) return feed();
        CommonHintWindow::showWindow(guarded([this] { feed(); }), {}, fmt::format("{}会被炼化，不再归来。确定用来升级吗？", leaving_));
    }

    void feed()
    {
        askOnce("btn_shengji", HeroService::levelUpHeroRequest(heroId_, fed_), [this] {
            showRisen();
            materials_.reset();
        });
    }

    // ------------------------------------------------------------ with star soul

    void showStarUpgrade()
    {
        if (row_->hero().baseExp > 0) return ErrorMessageManager::showError("该英雄暂未开启星魂升级");
        showTab(false);
        showStar();
    }

    std::int64_t missingExp() const { return needed(hero_.level) - hero_.exp; }

    void showStar()
    {
        stage::Widget& panel = find("Panel_xhshengji");
        for (const char* text : {"text_xuyao", "text_yinliang", "text_jingyan"}) find<stage::Text>(panel, text).setNumber(missingExp());
        setNumber("text_yongyou", player().spirit);
        showFiveLevels();
        setText("text_dengji02", player().spirit >= missingExp() ? "+1" : "+0");  // until the server tells it
        ask(
            HeroService::preLevelUpBySpiritRequest(heroId_),
            [this](const PreLevelUpVo& next) {
                if (find("Panel_xhshengji").visible()) showNext(next);
            },
            [](const protocol::AppException*) {});
    }

    /// As many of them as he can pay and the player's level allows.
    void showFiveLevels()
    {
        const std::int64_t purse = std::min<std::int64_t>(player().spirit, player().silver);
        std::int64_t price = 0;
        int levels = 0;
        for (; levels < fiveLevels && hero_.level + levels < player().level; ++levels) {
            const std::int64_t next = levels ? needed(hero_.level + levels) : missingExp();
            if (price + next > purse) break;
            price += next;
        }
        setText("text_wuji", levels ? fmt::format("升五级：现在能升{}级，花费星魂和银两各{}", levels, price) : "");
    }

    void upgradeBySpirit(int times)
    {
        if (missingExp() > player().spirit) return ErrorMessageManager::showError("星魂不够本次升级");
        if (missingExp() > player().silver) return ErrorMessageManager::showError("银两不够本次升级");
        if (tooHigh_) return ErrorMessageManager::showError("英雄等级不能超过玩家等级");
        const auto risen = guarded([this] {
            showRisen();
            showStar();
        });
        bySpirit_.ask(HeroService::levelUpBySpiritRequest(heroId_, times), [heroId = heroId_, risen](const PlayerHeroPtr& hero) {
            PlayerHeroManager::getInstance().updateHeroVo({protocol::GameModelConst::PlayerHeroNotify_OPT_TYPE_UPDATE, heroId, hero});
            risen();
        });
    }

    const protocol::Id heroId_;
    protocol::PlayerHeroVo hero_;  // as the window shows him: the record itself changes before the answers come
    const HeroData* row_ = nullptr;
    RarityCard card_;
    HeroSelectListView materials_;
    protocol::Id fed_;      // as the server wants it: the id of one hero, or a text of several
    std::string leaving_;   // the names of those among them who could fight
    bool tooHigh_ = false;  // he would rise above the player
    OneRequest bySpirit_;   // no notice tells of its outcome: the answer counts, also when the window has closed
};

}  // namespace

void HeroModule::openUpgrade(const PlayerHeroPtr& hero)
{
    if (View* former = SceneManager::getUIByName("HeroUpgradeView")) SceneManager::removeUI(*former);
    SceneManager::addUI(std::make_shared<HeroUpgradeView>(hero));
}
