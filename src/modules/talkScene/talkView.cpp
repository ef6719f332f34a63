#include "modules/talkScene/talkView.h"

#include <algorithm>
#include <fmt/format.h>

#include "game/base/GameScreen.h"
#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "game/data/ScenarioTables.h"
#include "manager/PlayerManager.h"
#include "modules/pve/PVEManager.h"
#include "protocol/game_model_const.h"
#include "protocol/services/adventure.h"
#include "protocol/services/fight.h"
#include "protocol/services/player.h"
#include "scenes/MainScene.h"
#include "scenes/View.h"
#include "stage/draw/pictures.h"
#include "stage/draw/sprite.h"
#include "stage/log.h"
#include "utils/ItemUtils.h"

namespace {

constexpr auto lowerBand = "images/talk/talkBg2.png", upperBand = "images/talk/talkBg1.png", namePlate = "images/talk/talkName.png",
               light = "images/talk/talkLight.png";
constexpr auto playerHimself = "0";
constexpr int secondsToRead = 5, darkness = 153;
constexpr double slideIn = 0.05, slideOut = 0.1, fade = 0.05;
constexpr double speakerSize = 1.5, belowScene = 124;  // of the portrait: so he reaches from his knees to the upper band
constexpr double plumes = 22;                          // the player's rise so much higher

void openChapters() { PVEManager::openAcventureList(protocol::GameModelConst::ChapterData_TYPE_NORMAL); }

bool endsInFight(const QuestScenarioData& line) { return line.stepType == QuestScenarioData::STEP_TYPE_SECTION_FIGHT; }

/// The veil, the two bands and the speaker. It shows either a whole scene or single lines, for which it may stay up.
class TalkPanel : public stage::Node, ViewTools {
public:
    TalkPanel() : ViewTools(lifetime())
    {
        setName("talkView");
        const auto touches = std::make_shared<stage::TouchListener>();
        touches->began = [](const stage::Touch&) { return true; };
        touches->ended = [this](const stage::Touch&) { advance(); };
        addTouchListener(touches);
    }

    void play(std::vector<QuestScenarioData> scene)
    {
        scene_ = std::move(scene);
        place_ = 0;
        heard_ = nullptr;
        std::vector<std::string> portraits;
        for (const QuestScenarioData& line : scene_) portraits.push_back(talkView::portraitOf(line.actorAvater));
        load(std::move(portraits), [this] { goTo(0); });
    }

    void say(const protocol::TalkInst& line, std::function<void()> heard)
    {
        if (speaking_) return;
        speaking_ = true;
        scene_.clear();
        heard_ = std::move(heard);
        last_ = line.last != 0;
        load({talkView::portraitOf(line.avatar)}, [this, line] { show(line.avatar, line.name, line.content); });
    }

    /// A scene that had come to its last line counts as told.
    void end()
    {
        heard_ = nullptr;
        if (std::exchange(last_, true) && leaving_) return;
        leave();
    }
    bool leaving() const { return leaving_; }

private:
    /// Also those of later lines, so that nobody waits for them. One that cannot be loaded is left out.
    void load(std::vector<std::string> portraits, std::function<void()> then)
    {
        for (const char* part : {lowerBand, upperBand, namePlate, light}) portraits.emplace_back(part);
        const auto loaded = pictures_ = std::make_shared<std::vector<stage::PictureRef>>();
        for (const std::string& path : portraits)
            stage::App::get().pictures().load(
                path,
                [this, loaded, count = portraits.size(), then](const std::string&, bool, const stage::PictureRef& picture) {
                    loaded->push_back(picture);
                    if (loaded == pictures_ && loaded->size() == count) then();
                },
                this);
    }

    void build()
    {
        veil_ = addChild(
            std::make_shared<stage::ColorLayer>(stage::Color{0, 0, 0}, 0, stage::Size{GameScreen::SCENE_WIDTH, GameScreen::SCENE_HEIGHT}), 1);

        light_ = addChild(std::make_shared<stage::Sprite>(light), 1);
        light_->setOpacity(0);
        lower_ = addChild(std::make_shared<stage::Sprite>(lowerBand), 2);
        const double wide = GameScreen::SCENE_WIDTH / lower_->size().width, high = std::min(wide, 1.0);  // wide screens see as much of the scene
        lower_->setScale(wide, high);
        lower_->setAnchor({0, 0});
        height_ = lower_->size().height * high;
        lower_->setPosition(0, -height_);
        upper_ = addChild(std::make_shared<stage::Sprite>(upperBand), 2);
        upper_->setScale(wide, high);
        upper_->setAnchor({0, 0});
        upper_->setPosition(0, GameScreen::SCENE_HEIGHT);

        stage::TextStyle style;
        style.size = 20;
        style.least = 17;  // for long lines on narrow screens
        style.shadowOffset = {1, -1};
        text_ = addChild(std::make_shared<stage::Label>("", style), 4);
        text_->setAnchor({0, 1});
        text_->setAlign(stage::Align::Left, stage::Rise::Top);
        text_->setBox({GameScreen::SCENE_WIDTH / 3, height_ - 40});

        speaker_ = addChild(std::make_shared<stage::Node>(), 3);
        every(1, [this] { tick(); });
    }

    void goTo(std::size_t place)
    {
        place_ = place;
        const QuestScenarioData& line = scene_[place];
        last_ = true;
        if (endsInFight(line)) {
            if (const auto section = DataCache::getSectionData(std::atoi(line.stepTarget.c_str())))
                PVEManager::openScenery(section->chapterDataId, section->id);
            return leave();
        }
        if (!line.stepTarget.empty() && line.stepTarget != "0") {
            openChapters();
            return leave();
        }
        show(line.actorAvater, line.actorName, line.content);
    }

    void show(const std::string& avatar, const std::string& name, const std::string& content)
    {
        const bool first = !veil_;
        if (first) build();
        const bool own = avatar == playerHimself;
        const auto player = PlayerManager::getInstance().getPlayerInfo();
        const auto speak = [this, own, content, portrait = talkView::portraitOf(avatar), name = own && player ? player->name : name] {
            text_->setPosition(own ? GameScreen::SCENE_WIDTH / 2 + 15 : 60, height_ - 30);
            text_->setText(content);
            showSpeaker(own, portrait, name);
            onScreen_ = true;
        };
        if (!first) return speak();
        left_ = secondsToRead;
        veil_->run(stage::fadeTo(slideIn, darkness));
        upper_->run(stage::moveTo(slideIn, {0, GameScreen::SCENE_HEIGHT - upper_->size().height * upper_->scaleY()}));
        lower_->run(stage::sequence({stage::moveTo(slideIn, {0, 0}), stage::call(speak)}));
    }

    void showSpeaker(bool own, const std::string& portrait, const std::string& name)
    {
        speaker_->removeAllChildren();
        speaker_->setOpacity(255);
        const auto picture = speaker_->addChild(std::make_shared<stage::Sprite>(portrait), 1);
        const auto plate = speaker_->addChild(std::make_shared<stage::Sprite>(namePlate), 2);
        plate->setPosition(0, plate->size().height / 2);
        picture->setAnchor({0.5, 0});
        picture->setPosition(0, -(belowScene + (own ? plumes : 0)) * speakerSize);
        picture->setScale(own ? speakerSize : -speakerSize, speakerSize);  // others look towards the player
        stage::TextStyle style;
        style.font = "kai";
        style.size = 32;
        style.fill = {0, 0, 0};
        style.edge = {255, 255, 255};
        style.edgeWidth = 2;
        const auto label = plate->addChild(std::make_shared<stage::Label>(name, style));
        label->setPosition(plate->size().width / 2, plate->size().height / 2);
        const double aside = plate->size().width * 2 / 3;
        speaker_->setPosition(GameScreen::SCENE_WIDTH / 2 + (own ? -aside : aside), 20);
        light_->setPosition(speaker_->position().x, (height_ + upper_->position().y) / 2);
        light_->run(stage::fadeTo(fade, 255));
    }

    /// A line that nobody taps away passes by itself; those that come on a panel already up do not.
    void tick()
    {
        if (left_ > 0 && --left_ == 0) advance();
    }

    void advance()
    {
        if (!onScreen_) return;
        onScreen_ = false;
        if (place_ + 1 >= scene_.size()) return leave();
        left_ = secondsToRead;
        goTo(place_ + 1);
    }

    void leave()
    {
        onScreen_ = speaking_ = false;
        left_ = 0;
        leaving_ = last_;
        if (!veil_) return close();
        for (stage::Node* seen : {speaker_.get(), static_cast<stage::Node*>(light_.get())}) seen->run(stage::fadeOut(fade));
        run(stage::sequence({stage::wait(fade), stage::call([this] { last_ ? slideAway() : makeRoom(); })}));
    }

    /// For the next line.
    void makeRoom()
    {
        text_->setText("");
        speaker_->removeAllChildren();
        if (const auto heard = std::exchange(heard_, nullptr)) heard();
    }

    void slideAway()
    {
        text_->setText("");
        veil_->run(stage::fadeOut(slideOut));
        upper_->run(stage::moveTo(slideOut, {0, GameScreen::SCENE_HEIGHT}));
        lower_->run(stage::sequence({stage::moveTo(slideOut, {0, -height_ - 50}), stage::call([this] { close(); })}));
    }

    void close()
    {
        dispose();
        if (!scene_.empty() && place_ + 1 == scene_.size() && !endsInFight(scene_.back()))
            ServiceAction::makeRequest(protocol::ScenarioService::submitRequest(scene_.back().id), {}, [](const protocol::AppException*) {});
        if (const auto heard = std::exchange(heard_, nullptr)) heard();
    }

    std::vector<QuestScenarioData> scene_;  // none for single lines
    std::size_t place_ = 0;
    std::function<void()> heard_;
    bool speaking_ = false;  // a single line
    bool last_ = false;      // the panel leaves with this line
    bool leaving_ = false;
    bool onScreen_ = false;  // the line, and so taps count
    int left_ = 0;           // seconds

    std::shared_ptr<std::vector<stage::PictureRef>> pictures_;  // of what is told now
    std::shared_ptr<stage::ColorLayer> veil_;
    std::shared_ptr<stage::Sprite> lower_, upper_, light_;
    std::shared_ptr<stage::Label> text_;
    std::shared_ptr<stage::Node> speaker_;
    double height_ = 0;  // of the lower band
};

stage::Weak<TalkPanel> up;

std::shared_ptr<TalkPanel> panel()
{
    auto there = up.lock();
    if (!there || there->leaving()) up = there = MainScene::getMsgLayer().addChild(std::make_shared<TalkPanel>());
    return there;
}

}  // namespace

void talkView::play(int scenarioId)
{
    std::vector<QuestScenarioData> scene;
    std::ranges::copy_if(DataCache::getDataList<QuestScenarioData>(), std::back_inserter(scene),
        [scenarioId](const QuestScenarioData& line) { return line.sameId == scenarioId; });
    if (!scene.empty()) return panel()->play(std::move(scene));
    stage::log(fmt::format("no scene {}", scenarioId));
    openChapters();
}

void talkView::playWithScript(const protocol::TalkInst& line, std::function<void()> heard) { panel()->say(line, std::move(heard)); }

void talkView::termination()
{
    if (const auto there = up.lock()) there->end();
}

std::string talkView::portraitOf(const std::string& avatar)
{
    const auto player = PlayerManager::getInstance().getPlayerInfo();
    if (avatar != playerHimself) return ItemUtils::getHeroBigIcon(avatar);
    return ItemUtils::getHeroBigIcon(std::to_string(player ? player->sex : 1));
}
