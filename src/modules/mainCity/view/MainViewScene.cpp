/*
 * Loads and builds the street step by step, telling the loading scene how far it is. load() asks
 * for the pictures, build() lays out the layers when the last has answered, and showNpcs() loads
 * the figures, places the people and calls complete_. The width follows from the person farthest
 * to the right, so neither it nor getNpcById() is of use before these steps are done.
 */
#include "modules/mainCity/view/MainViewScene.h"

#include <array>
#include <cmath>

#include "game/base/GameScreen.h"
#include "game/data/CityTables.h"
#include "game/data/DataCache.h"
#include "manager/LoadResourceManager.h"
#include "modules/mainCity/view/NpcView.h"
#include "scenes/LoadingScene.h"
#include "stage/app.h"
#include "stage/draw/parallax.h"
#include "stage/draw/pictures.h"
#include "stage/draw/sprite.h"
#include "stage/puppets/figure.h"
#include "stage/puppets/figures.h"

namespace {

// The order is that of paths below, and parts, standing last, is their number.
enum Part { Hills, Roofs, Paving, Stalls, parts };
constexpr std::array<const char*, parts> paths = {
    "publish/main/bg_zhucheng05.jpg", "publish/main/bg_zhucheng04.png", "publish/main/roadTile.png", "main/bg_zhucheng06.png"};

constexpr double beyondTheLast = 450, roadHeight = 480;
constexpr auto life = "main/street/street";  // lanterns in the wind, smoke and petals
constexpr double middleOfLife = 320;
constexpr double overlap = 2;  // of pieces side by side: rounded to pixels they would leave a gap at some widths
constexpr double kerb = 150;   // the table's places lie so much above the feet

/// A finger can pull the street past its ends, and a window can be wider than a picture: there it goes on as in a mirror.
std::shared_ptr<stage::Node> endless(const stage::PictureRef& picture)
{
    const auto row = std::make_shared<stage::Node>();
    // The middle piece is added last so that it lies over the edges of the mirrored ones. For a
    // picture 1000 wide these stand at -998 and 998.
    for (const int side : {-1, 1, 0}) {
        const auto piece = row->addChild(std::make_shared<stage::Sprite>(picture));
        piece->setPosition(side * (picture->size().width - overlap), 0);
        if (side) piece->setScale(-1, 1);
    }
    return row;
}

double farthest()
{
    double x = 0;
    for (const NpcData& npc : DataCache::getDataList<NpcData>()) x = std::max(x, double(npc.x));
    return x;
}

}  // namespace

void MainViewScene::load()
{
    // Sized before the first request, so that each answer can go to its own place in whatever
    // order they come.
    pictures_.resize(parts);
    for (std::size_t part = 0; part < parts; ++part)
        stage::App::get().pictures().load(
            paths[part],
            [this, part](const std::string&, bool, const stage::PictureRef& picture) {
                pictures_[part] = picture;
                // Failed pictures count as well, since the flag is not looked at; otherwise one
                // missing file would hold up the city for good.
                ++loaded_;
                // Gives 15, 30 and 45, and stays at 45 for the fourth picture; the figures go on
                // from 60.
                LoadingSceneFactory::progress(15.0 * double(std::min<std::size_t>(loaded_, 3)));
                if (loaded_ == parts) build();
            },
            this);
}

void MainViewScene::build()
{
    width_ = farthest() + beyondTheLast;
    const auto road = std::make_shared<stage::Node>();
    road->setSize({width_, roadHeight});
    road->setAnchor({0.5, 0.5});
    const auto lay = [&](Part part, double x) {
        const auto piece = road->addChild(std::make_shared<stage::Sprite>(pictures_[part]));
        piece->setAnchor({0, 0});
        piece->setPosition(x, 0);
    };
    // A finger can pull the street past its ends: there it goes on.
    if (const double step = pictures_[Paving]->size().width - overlap; step > 0) {
        const double pull = GameScreen::SCENE_WIDTH / 2, end = std::max({width_, GameScreen::SCENE_WIDTH, 4 * step}) + pull;
        // Starts at a whole number of steps left of 0, so that one tile begins exactly at 0. With
        // a pull of 480 and a step of 254 that is two steps, at -508.
        for (double x = -std::ceil(pull / step) * step; x < end; x += step) lay(Paving, x);
    }
    lay(Stalls, (width_ - pictures_[Stalls]->size().width) / 2);

    const auto layers = addChild(std::make_shared<stage::Parallax>(), 1);
    layers->addLayer(endless(pictures_[Hills]), 1, {0.2, 0}, {960, 480});
    layers->addLayer(endless(pictures_[Roofs]), 2, {0.3, 0}, {960, 400});
    // The road moves at full speed, the hills at a fifth of it. Its anchor is its middle, so at
    // half its width it begins at 0, and places on it agree with those of the people.
    layers->addLayer(road, 3, {1, 0}, {width_ / 2, roadHeight / 2});
    // Nothing waits for this figure: the people are requested right after, and it joins the road
    // whenever it has come.
    stage::App::get().figures().load(
        life,
        [this, road](double progress) {
            if (progress < 1) return;
            const auto moving = road->addChild(std::make_shared<stage::Figure>("street"), 1);
            moving->setPosition(width_ / 2, middleOfLife);
            moving->play();
        },
        this);
    showNpcs();
}

void MainViewScene::showNpcs()
{
    std::vector<std::string> figures;
    for (const NpcData& npc : DataCache::getDataList<NpcData>()) figures.push_back(NpcView::figureOf(npc));
    LoadResourceManager::loadAssetsTable(
        figures,
        [this](double share) {
            // The figures fill the last 40 percent, so half of them give 80. The people are made
            // only when the share reaches 1, as this is called for progress too.
            LoadingSceneFactory::progress(60 + 40 * share);
            if (share < 1) return;
            for (const NpcData& npc : DataCache::getDataList<NpcData>()) {
                npcs_.push_back(addChild(std::make_shared<NpcView>(npc), 2));
                npcs_.back()->setPosition(npc.x, npc.y - kerb);
            }
            // Comes after the loop, so that whoever is told can already find the people by id.
            complete_();
        },
        this);
}

// Null for an unknown id and until the figures are loaded. The street keeps the ownership.
NpcView* MainViewScene::getNpcById(int npcId)
{
    for (const auto& npc : npcs_)
        if (npc->getId() == npcId) return npc.get();
    return nullptr;
}
