#include "modules/fight1/FightScene.h"

#include <fmt/format.h>

#include "game/base/GameScreen.h"
#include "modules/fight/config/ConfigManager.h"
#include "modules/fight1/ScenePointConfig.h"
#include "scenes/SceneManager.h"
#include "stage/draw/pictures.h"
#include "stage/draw/sprite.h"
#include "stage/draw/still.h"
#include "stage/puppets/figure.h"
#include "stage/puppets/figures.h"
#include "utils/ShakeUtil.h"

namespace {

enum Layer { Far, Ground, Actors, Effects, Numbers, Controls, Mask };

std::string folderOf(const FightMapConfig& map) { return fmt::format("fightmap/{}/", map.id); }

/// Calls back once, after as many reports as were asked for.
std::function<void()> afterAll(std::size_t count, std::function<void()> done)
{
    return [left = std::make_shared<std::size_t>(count), done = std::move(done)] {
        if (--*left == 0) done();
    };
}

}  // namespace

FightScene::FightScene() : View("FightScene")
{
    setName("mainScene");
    farLayer_ = addLayer(Far), bgLayer_ = addLayer(Ground), actorLayer_ = addLayer(Actors);
    effLayer_ = addLayer(Effects), numberLayer_ = addLayer(Numbers), uiLayer_ = addLayer(Controls);
    blackMash_ = addChild(std::make_shared<stage::ColorLayer>(stage::Color{0, 0, 0}, 200, stage::App::get().designSize()), Mask);
    blackMash_->setVisible(false);
}

void FightScene::onEnter() { SceneManager::setLoadFinish(true); }

std::shared_ptr<stage::Node> FightScene::addLayer(int z)
{
    const auto layer = addChild(std::make_shared<stage::Node>(), z);
    layer->setSize({GameScreen::SCENE_WIDTH, GameScreen::SCENE_HEIGHT});
    return layer;
}

void FightScene::loadMap(int mapId, std::function<void()> ready)
{
    constexpr int meadow = 1002;
    const FightMapConfig* map = ConfigManager::getMapConfig(mapId);
    if (!map && mapId_ == 0) map = ConfigManager::getMapConfig(meadow);
    if (!map) return ready();
    takeDown();
    mapId_ = map->id;
    const auto held = std::make_shared<Pictures>();
    const auto loaded = afterAll(std::size_t(std::count_if(map->map.begin(), map->map.end(), [](const auto& name) { return !name.empty(); })),
        [this, map, held, ready = std::move(ready)] {
            build(*map, held);
            ready();
        });
    for (const std::string& name : map->map)
        if (!name.empty())
            stage::App::get().pictures().load(
                folderOf(*map) + name,
                [held, loaded](const std::string&, bool, const stage::PictureRef& picture) {
                    held->push_back(picture);
                    loaded();
                },
                this);
    addItems(*map);
}

void FightScene::takeDown()
{
    for (const auto& piece : std::exchange(pieces_, {})) piece->dispose();
}

void FightScene::put(const std::shared_ptr<stage::Node>& piece, stage::Node& layer, int z)
{
    layer.addChild(piece, z);
    pieces_.push_back(piece);
}

/// Nearly all of a picture of the battle never moves: it is drawn as one, and the card needs no more of it. The ground shows itself again while it
/// shakes.
void FightScene::build(const FightMapConfig& map, const std::shared_ptr<Pictures>& loaded)
{
    const auto sprite = [&map](std::size_t number, double edge) {
        const auto made = std::make_shared<stage::Sprite>(map.map[number].empty() ? "" : folderOf(map) + map.map[number]);
        made->setAnchor({0.5, edge});
        made->setPosition(GameScreen::SCENE_WIDTH / 2, edge * GameScreen::SCENE_HEIGHT);
        return made;
    };
    constexpr double upper = 1, lower = 0;
    const auto behind = [sprite, loaded] {
        const auto all = std::make_shared<stage::Node>();
        all->addChild(sprite(0, upper)), all->addChild(sprite(1, upper)), all->addChild(sprite(2, lower));
        loaded->clear();
        return all;
    };
    put(std::make_shared<stage::Still>(behind), *farLayer_, 1);
    ground_ = sprite(2, lower);
    ground_->setVisible(false);
    put(ground_, *bgLayer_, 3);
    put(sprite(3, lower), *effLayer_, 4);
    if (map.lomo.empty()) return;
    const auto haze = std::make_shared<stage::Sprite>(folderOf(map) + map.lomo);
    haze->setPosition(GameScreen::centre());
    put(haze, *uiLayer_, 1);
}

/// They come when they are loaded; the fight does not wait for them.
void FightScene::addItems(const FightMapConfig& map)
{
    for (std::size_t i = 0; i < map.items.size(); ++i) {
        if (map.items[i].empty()) continue;
        const std::string path = folderOf(map) + "eff/" + map.items[i];
        stage::App::get().figures().load(
            path,
            [this, path, i, &map](double progress) {
                if (progress < 1 || mapId_ != map.id) return;
                const auto item = std::make_shared<stage::Figure>(stage::App::get().figures().loadNow(path));
                item->setPosition(GameScreen::centre() + stage::Vec2{double(map.itemX[i]), double(map.itemY[i])});
                put(item, map.itemTop[i] ? *effLayer_ : *bgLayer_, 5);
                item->play();
            },
            this);
    }
}

void FightScene::end()
{
    const std::vector<std::shared_ptr<stage::Node>> layers = children();
    stage::Canvas& canvas = stage::App::get().canvas();
    if (onStage() && canvas.drawCount() > 0) {  // otherwise nobody has seen it
        const std::vector<std::weak_ptr<stage::Node>> seen(layers.begin(), layers.end());
        const auto draw = [seen, &canvas] {
            for (const auto& each : seen)
                if (const auto layer = each.lock()) drawTree(canvas, *layer);
        };
        addChild(std::make_shared<stage::Sprite>(canvas.take(draw)))->setPosition(GameScreen::centre());
    }
    for (const auto& layer : layers) {
        layer->dispose();
        layer->removeAllChildren();
    }
    pieces_.clear(), ground_ = nullptr;
}

void FightScene::addActor(std::shared_ptr<stage::Node> actor)
{
    sort(*actor);
    const int z = actor->z();
    actorLayer_->addChild(std::move(actor), z);
}

void FightScene::sort(stage::Node& actor) { actor.setZ(ScenePointConfig::zOfFighter(actor.position().y)); }

void FightScene::addEff(std::shared_ptr<stage::Node> effect, double footY, bool overAll)
{
    constexpr int overFighters = 10;
    actorLayer_->addChild(std::move(effect), (overAll ? overFighters : 0) + ScenePointConfig::zOfEffect(footY));
}

void FightScene::onTap(std::function<void()> handler)
{
    const auto touch = std::make_shared<stage::TouchListener>();
    touch->swallow = false;
    touch->began = [](const stage::Touch&) { return true; };
    touch->ended = [handler = std::move(handler)](const stage::Touch&) { handler(); };
    actorLayer_->addTouchListener(touch);
}

void FightScene::shakeScene()
{
    constexpr double seconds = 0.1;
    ShakeUtil::getInstance().shake(*bgLayer_, 4, 4, seconds);
    ground_->stopActions();
    ground_->run(stage::sequence({stage::show(), stage::wait(seconds), stage::hide()}));
}

void FightScene::showBlackMash(std::function<void()> ended)
{
    blackMash_->setVisible(true);
    blackMash_->run(stage::sequence({stage::fadeOut(1), stage::hide(), stage::call(std::move(ended))}));
}
