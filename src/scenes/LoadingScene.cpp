#include "scenes/LoadingScene.h"

#include <array>
#include <fmt/format.h>

#include "game/base/GameScreen.h"
#include "game/sdk/MySDK.h"
#include "manager/EffectManager.h"
#include "manager/PlayerManager.h"
#include "manager/UIManager.h"
#include "protocol/services/player.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/BusyScene.h"
#include "scenes/LoadingTipsData.h"
#include "stage/draw/pictures.h"
#include "stage/layout/layouts.h"
#include "stage/puppets/figures.h"
#include "utils/CommonUtils.h"

namespace {

constexpr auto runner = "actor/actor_1111/actor_1111";
constexpr double room = 60;  // that he needs on either side
constexpr std::array heroes = {"101", "122", "126", "161", "103", "148"};
constexpr std::size_t heroOfBeginners = 3;
constexpr int levelOfRandomHeroes = 7;

stage::Weak<LoadingScene>& current()
{
    static stage::Weak<LoadingScene> one;
    return one;
}

int playerLevel()
{
    const auto player = PlayerManager::getInstance().getPlayerInfo();
    return player ? player->level : 0;
}

}  // namespace

bool LoadingSceneFactory::canShow()
{
    try {
        return stage::App::get().layouts().isWhole("load") && std::make_shared<LoadingScene>(nullptr);
    } catch (const std::exception&) {
        return false;
    }
}

std::shared_ptr<LoadingScene> LoadingSceneFactory::show(std::function<void()> ready, std::optional<SceneManager::sceneType> next)
{
    const auto scene = std::make_shared<LoadingScene>(std::move(ready));
    current() = scene;
    SceneManager::setLoadFinish(false);
    SceneManager::setCurrentSceneType(next);
    scene->holdUntilAdded();
    scene->prepare();
    MySDK::hideToolBar();
    return scene;
}

void LoadingSceneFactory::callOff()
{
    if (const auto scene = current().lock()) scene->dispose();
}

void LoadingSceneFactory::progress(double percent)
{
    if (const auto scene = current().lock()) scene->progress(percent);
}

LoadingScene::LoadingScene(std::function<void()> ready) : View("LoadingScene", "load"), ready_(std::move(ready))
{
    setPosition(GameScreen::centre());
    for (const char* later : {"eff_00", "eff_guangdian", "text_tips", "Label_5_0", "Image_101", "bg_mingcheng"}) find(later);
    auto& strip = find("eff_loading");
    strip.setSize({GameScreen::SCENE_WIDTH, strip.size().height});
}

void LoadingScene::prepare()
{
    stage::App::get().figures().load(
        runner,
        [this](double progress) {
            if (progress < 1) return;
            runner_ = layout().addChild(std::make_shared<stage::Figure>("actor_1111"));
            runner_->play("actor_1111");
            find("eff_00").setVisible(false);
            EffectManager::playIn(find("Panel_feng"), "eff_yefeng");
            this->progress(0);
            showTip();
            loadPictures();
        },
        this);
}

void LoadingScene::showTip()
{
    const int level = playerLevel();
    setText("text_tips", level > 0 ? LoadingTipsData::choose(level) : "");
}

void LoadingScene::loadPictures()
{
    const int level = playerLevel();
    const std::size_t hero = level < levelOfRandomHeroes ? heroOfBeginners : std::size_t(stage::App::get().random(0, int(heroes.size()) - 1));
    auto& nameplate = find("bg_mingcheng");
    const std::array<std::pair<stage::Image*, std::string>, 2> pictures = {{
        {&find<stage::Image>("Image_101"), fmt::format("images/hero/big/{}.png", heroes[hero])},
        {&find<stage::Image>(nameplate, "bg_moshui"), fmt::format("images/NewUi/denglu/txt_{}.png", heroes[hero])},
    }};
    const auto left = std::make_shared<std::size_t>(pictures.size());
    for (const auto& [image, path] : pictures)
        stage::App::get().pictures().load(
            path,
            [this, left, shown = image](const std::string&, bool, const stage::PictureRef& picture) {
                shown->setPicture(picture);
                if (--*left == 0) open();
            },
            this);
}

void LoadingScene::open()
{
    BusyScene::hide();
    SceneManager::showScene(std::static_pointer_cast<View>(shared_from_this()));
    GuideViewManager::getInstance().registWindow(GuideParamsData::loadingView::windowId, *this);
    CommonUtils::logMemory();
    if (ready_) std::exchange(ready_, nullptr)();
}

void LoadingScene::progress(double percent)
{
    if (!runner_) return;  // somebody still loads for the screen before this one
    shown_ = std::max(shown_, std::min(100, int(percent)));
    setText("Label_5_0", fmt::format("{}%", shown_));
    const double x = GameScreen::SCENE_WIDTH * shown_ / 100;
    auto& light = find("eff_guangdian");
    auto& strip = find("eff_loading");
    light.setPosition(x, light.position().y);
    strip.setPosition(x, strip.position().y);
    runner_->setPosition(std::clamp(x, room, GameScreen::SCENE_WIDTH - room), strip.position().y);

    if (preloaded_ || percent <= 20 || percent >= 80) return;
    preloaded_ = true;
    UIManager::clearPool();
}

void LoadingScene::setTipString(const std::string& text)
{
    if (const auto scene = current().lock()) scene->setText("text_tips", text);
}

void LoadingScene::onDispose() { ready_ = nullptr; }
