#include <fmt/format.h>

#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "manager/PlayerHeroManager.h"
#include "modules/hero/BondText.h"
#include "modules/hero/HeroModule.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "protocol/services/hero.h"
#include "publicUi/PackVo.h"
#include "publicUi/RarityCard.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "stage/log.h"
#include "utils/SpareRoom.h"
#include "utils/TextColors.h"

namespace {

using Guide = GuideParamsData::heroInfoView;
using Whose = HeroLineUpMainView::DATA_TYPE;
using protocol::PlayerHeroPtr;

constexpr int leastRarityToAdvance = 4;

class HeroInfoView : public Window {
public:
    HeroInfoView(Whose whose, std::function<void()> exchange, HeroModule::Links links)
        : Window("HeroInfoView", "RenWuShuoMing"), whose_(whose), links_(links), card_(layout(), {.quality = "text_pinzhi01"})
    {
        closeOn("btn_close_nor");
        onTap("btn_genghuan", [this, exchange = std::move(exchange)] {
            if (exchange) exchange();
            close();
        });
        lead("btn_shengji", Guide::widget_upgrade, HeroModule::openUpgrade);
        lead("btn_jinjie", Guide::widget_playerAdvance2, HeroModule::openAdvance);
        if (whose == Whose::otherPlayer) reachDown(find("ScrollView"), find("btn_jinjie"));
        setVisibleOf("eff_kapai", links != HeroModule::Links::None);  // who is still in fragments has no glow
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        listen(PlayerHeroManager::getInstance(), PlayerHeroManager::HERO_SINGLE_UPDATE, [this](const PlayerHeroPtr& hero) {
            if (hero_->playerHeroId == hero->playerHeroId) showHeroInfo(hero);
        });
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] {
            if (const PlayerHeroPtr now = PlayerHeroManager::getInstance().getPlayerHeroVo(hero_->playerHeroId)) showHeroInfo(now);
        });
    }

    void showHeroInfo(const PlayerHeroPtr& hero)
    {
        hero_ = hero;
        const auto row = DataCache::getHeroData(hero->heroId);
        if (!row) return;
        card_.showHero(*row, hero->name);
        showAttributes(*row);
        showButtons(*row);
        showSkills(*row);
        showBonds(*row);
        showTalents(*row);
        setText("text_miaoshu", row->intro());
        fitHeight("text_miaoshu");
        lineUp();
    }

private:
    /// To a window above this one, which stays and shows what has changed.
    void lead(std::string_view button, int guideWidget, void (*open)(const PlayerHeroPtr&))
    {
        onTap(button, [this, open, guideWidget] {
            open(hero_);
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, guideWidget);
        });
        GuideViewManager::getInstance().registWidget(Guide::windowId, guideWidget, find(button));
    }

    void showAttributes(const HeroData& row)
    {
        const protocol::PlayerHeroVo& hero = *hero_;
        const std::pair<const char*, int> numbers[] = {{"text_pinzhi02", row.quality()}, {"text_dengji", hero.level}, {"text_wuli", hero.force},
            {"text_zhili", hero.intelligence}, {"text_tili", hero.health}, {"text_shengming", hero.life}, {"text_gongji", hero.attack},
            {"text_sudu", hero.speed}, {"text_wufang", hero.physicalDefence}, {"text_fafang", hero.magicDefence}};
        for (const auto& [text, number] : numbers) setNumber(text, number);
    }

    void showButtons(const HeroData& row)
    {
        const bool own = whose_ != Whose::otherPlayer;
        setVisibleOf("btn_genghuan", own && !row.hero().player);
        setVisibleOf("btn_shengji", own && !row.hero().player);
        setVisibleOf("btn_jinjie", own && (row.hero().player || row.rarity() >= leastRarityToAdvance));
    }

    void showSkills(const HeroData& row)
    {
        for (std::size_t i = 0; i < row.hero().skillDataIds.size(); ++i) {
            const std::string name = fmt::format("text_jineng{:02}", i + 1);
            const auto skill = DataCache::getSkillData(row.hero().skillDataIds[i]);
            auto& line = find<stage::Text>(name);
            line.setVisible(skill);
            if (!skill) continue;
            line.setText(fmt::format("【{}】{}", skill->name, skill->description));
            line.setColor(std::ranges::count(hero_->skillDataIds, skill->id) ? BondText::active : BondText::idle);
            fitHeight(name);
        }
    }

    void showBonds(const HeroData& row)
    {
        auto& list = find<stage::ListView>("ListView_yuanfen");
        list.removeAll();
        std::vector<int> ids(row.hero().karmaDataIds.begin(), row.hero().karmaDataIds.end());
        std::ranges::sort(ids);
        for (const int id : ids) {
            if (id <= 0) continue;
            if (const auto bond = DataCache::getKarmaData(id))
                list.append(std::make_shared<BondText>(*bond, std::ranges::count(hero_->karmaIdList, id) > 0, list.size().width, links_));
            else stage::log(fmt::format("[{}]出现不存在的缘分:{}", row.name(), id));
        }
        list.fitRows();
    }

    void showTalents(const HeroData& row)
    {
        auto& list = find<stage::ListView>("ListView_tianfu");
        list.removeAll();
        for (std::size_t i = 0; i < row.hero().advanceNatures.size(); ++i) {
            const int id = row.hero().advanceNatures[i], level = int(i) + 1;
            if (id <= 0) continue;
            const auto talent = DataCache::getAdvanceEffortData(id);
            if (!talent) {
                stage::log(fmt::format("[{}]出现不存的天赋,id为:{}", hero_->name, id));
                continue;
            }
            const bool unlocked = level <= hero_->advanceLevel;
            const stage::TextStyle words{.size = 18, .fill = unlocked ? BondText::active : textColor::black};
            const stage::TextStyle condition{.size = 18, .fill = textColor::purple, .weight = 0.4};  // an edge would fill so small signs
            auto& line = list.append(std::make_shared<stage::RichText>(list.size().width));
            line.addText(talent->name, words);
            line.addText(fmt::format("(进阶{}级{})", level, unlocked ? "" : "解锁"), condition);
            line.addText(talent->desc, words);
        }
        list.fitRows();
    }

    /// As high as its words need, at the width that the layout gives.
    void fitHeight(std::string_view text)
    {
        auto& line = find<stage::Text>(text);
        line.setSize({line.size().width, 0});
    }

    void lineUp()
    {
        auto& lines = find<stage::Panel>("Panel_shuoming");
        auto& area = find<stage::ScrollView>("ScrollView");
        lines.setLine(stage::Panel::Line::Column);
        lines.fitLine();
        area.setInnerSize(lines.size());
        lines.setPosition(0, area.innerSize().height - lines.size().height);
    }

    const Whose whose_;
    const HeroModule::Links links_;
    RarityCard card_;
    PlayerHeroPtr hero_;
};

}  // namespace

void HeroModule::showHeroInfo(const PlayerHeroPtr& hero, Whose whose, std::function<void()> exchange, Links links)
{
    const auto card =
        std::make_shared<HeroInfoView>(whose, std::move(exchange), links == Links::On && whose == Whose::otherPlayer ? Links::Off : links);
    card->showHeroInfo(hero);
    SceneManager::addUI(card);
    GuideController::reGuide();
}

void HeroModule::showDebrisInfo(const HeroDebrisData& debris) { showHeroInfo(PackVo::createHeroVo(debris), Whose::otherPlayer, {}, Links::None); }
