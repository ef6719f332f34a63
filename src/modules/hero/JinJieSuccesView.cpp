#include "modules/hero/JinJieSuccesView.h"

#include <fmt/format.h>

#include "game/base/GameScreen.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "manager/PlayerHeroManager.h"
#include "modules/hero/HeroModule.h"
#include "protocol/services/hero.h"
#include "publicUi/RarityCard.h"
#include "scenes/CoversView.h"
#include "scenes/SceneManager.h"

namespace {

using protocol::PlayerHeroVo;

const RarityCard::Names cardNames{.picture = "Ic_JueSe",
    .name = "text_zhuangbeimingcheng",
    .quality = "Text_PingJi",
    .grade = "Bg_PingJi",
    .plate = "Bg_MingCheng",
    .frame = "Ic_KaPai",
    .badge = "Ic_XingXing",
    .occupation = "ic_zhiye"};

class Advanced : public Window, public CoversWindows {
public:
    Advanced(const PlayerHeroVo& before, const PlayerHeroVo& after)
        : Window("JinJieSuccesView", "JingJieChengGong"), heroId_(after.playerHeroId), card_(layout(), cardNames)
    {
        const HeroData& row = PlayerHeroManager::dataOf(after);
        card_.showHero(row, after.name);
        showNumbers("Text_ShuXing", before);
        showNumbers("Text_JShuXing", after);
        showTalent(row, after.advanceLevel);
        setVisibleOf("Text_ShengXing", row.rarity() > PlayerHeroManager::dataOf(before).rarity());
        setText("Text_ShengXing", fmt::format("主角升为{}星品质", row.rarity()));
        coverScene(find("Panel_HeiDi"));
        for (const char* movement : {"BiaoTi", "XingXing", "QiZhi", "Guang"}) layout().timelines().play(movement);
        closeAnywhere();
    }

private:
    void showNumbers(const char* column, const PlayerHeroVo& hero)
    {
        int line = 0;
        for (const int number : {hero.advanceLevel, hero.life, hero.attack, hero.physicalDefence, hero.magicDefence})
            setNumber(fmt::format("{}{:02}", column, ++line), number);
    }

    void showTalent(const HeroData& row, int advanceLevel)
    {
        const bool reached = advanceLevel > 0 && advanceLevel <= int(row.hero().advanceNatures.size());
        const int id = reached ? row.hero().advanceNatures[std::size_t(advanceLevel) - 1] : 0;
        const auto talent = id > 0 ? DataCache::getAdvanceEffortData(id) : nullptr;
        setText("Text_MiaoShu01", talent ? talent->name : "无");
        setText("Text_MiaoShu02", talent ? talent->desc : "");
    }

    void coverScene(stage::Widget& shade)
    {
        const stage::Size window = layout().size();
        shade.setSize({GameScreen::GAME_WIDTH, GameScreen::GAME_HEIGHT});
        shade.setPosition((window.width - GameScreen::GAME_WIDTH) / 2, (window.height - GameScreen::GAME_HEIGHT) / 2);
    }

    /// A touch that ends anywhere leads back to where the hero advances.
    void closeAnywhere()
    {
        const auto touch = std::make_shared<stage::TouchListener>();
        touch->began = [](const stage::Touch&) { return true; };
        touch->ended = [this](const stage::Touch&) {
            if (const auto hero = PlayerHeroManager::getInstance().getPlayerHeroVo(heroId_)) HeroModule::openAdvance(hero);
            close();
        };
        const auto cover = addChild(std::make_shared<stage::Node>(), 1);
        cover->addTouchListener(touch);
    }

    const protocol::Id heroId_;
    RarityCard card_;
};

}  // namespace

void JinJieSuccesView::show(const PlayerHeroVo& before, const PlayerHeroVo& after) { SceneManager::addUI(std::make_shared<Advanced>(before, after)); }
