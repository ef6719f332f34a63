#include "modules/fight1/SkillActionView.h"

#include <algorithm>

#include "game/base/GameScreen.h"
#include "game/data/HeroTables.h"
#include "modules/fight1/Battle.h"
#include "stage/draw/pictures.h"
#include "stage/draw/sprite.h"
#include "utils/ItemUtils.h"

namespace {

constexpr double comes = 0.1, stays = 0.5, fades = 0.2;
constexpr double hero = 0.4, besideHero = 0.44, name = 0.6;  // of the width
constexpr double linesReach = 1200;                          // across a screen of this width
constexpr double blade = 242, margin = 20;                   // what heroes hold reaches that far beyond their middle

std::shared_ptr<stage::Node> flyIn(std::shared_ptr<stage::Node> node, double from, double to)
{
    const double middle = GameScreen::SCENE_HEIGHT / 2;
    node->setPosition(from * GameScreen::SCENE_WIDTH, middle);
    node->run(stage::sequence({stage::moveTo(comes, {to * GameScreen::SCENE_WIDTH, middle}), stage::wait(stays), stage::fadeOut(fades)}));
    return node;
}

/// Grows while the hero comes.
std::shared_ptr<stage::Node> disc()
{
    const auto disc = std::make_shared<stage::Sprite>("images/NewUi/Battle/bg_texie.png");
    disc->setScale(0.5);
    disc->run(stage::scaleTo(2 * comes, 1));
    return disc;
}

/// From beside the hero to the edge of the screen, however wide that is.
std::shared_ptr<stage::Node> band()
{
    const auto band = std::make_shared<stage::Sprite>("images/NewUi/Battle/bg_texieming.png");
    band->setAnchor({0, 0.5});
    band->setScale(std::max(1.0, (1 - besideHero) * GameScreen::SCENE_WIDTH / band->size().width), 1);
    return band;
}

/// It begins where the hero's weapon ends, and stays on the screen.
std::shared_ptr<stage::Node> nameOf(const SkillData& skill)
{
    constexpr double least = 50;
    const double begin = std::max(least, (hero - name) * GameScreen::SCENE_WIDTH + blade);
    const auto place = std::make_shared<stage::Node>();
    const auto letters = place->addChild(ArtisticNumUtil::getArtisticSkillWord(skill.name));
    letters->setAnchor({0, 0.5});
    letters->setPosition(begin, 0);
    letters->setScale(std::min(1.4, ((1 - name) * GameScreen::SCENE_WIDTH - begin - margin) / letters->size().width));
    return place;
}

}  // namespace

void SkillActionView::setup(Battle& battle, const HeroData& who, const SkillData& skill, std::function<void()> done)
{
    const auto show = [&battle, &skill, done = std::move(done)](const std::string&, bool, const stage::PictureRef& picture) {
        const auto view = battle.scene().uiLayer().addChild(std::make_shared<stage::Node>());
        view->addChild(std::make_shared<stage::ColorLayer>(stage::Color{0, 0, 0}, 200, stage::App::get().designSize()));
        const auto burst = view->addChild(battle.effects.only("effs/skill/jinengtexie"));
        burst->setPosition(GameScreen::centre());
        burst->setScale(3 * std::max(1.0, GameScreen::SCENE_WIDTH / linesReach));
        burst->play();
        view->addChild(flyIn(disc(), 0, hero));
        view->addChild(flyIn(band(), 1, besideHero));  // behind him: it hides neither his hands nor what they hold
        view->addChild(flyIn(std::make_shared<stage::Sprite>(picture), 0, hero));
        view->addChild(flyIn(nameOf(skill), 1, name));
        battle.controls().stepAside(true);
        battle.after(comes + stays + fades, [&battle, view, burst, done] {
            battle.controls().stepAside(false);
            burst->removeFromParent();
            view->dispose();
            done();
        });
    };
    stage::App::get().pictures().load(ItemUtils::getHeroBigIcon(who), show, battle.lifetime());
}
