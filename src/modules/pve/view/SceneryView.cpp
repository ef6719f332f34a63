#include "modules/pve/view/SceneryView.h"

#include <fmt/format.h>

#include "game/base/GameScreen.h"
#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "modules/lineup/HeroArrayView.h"
#include "modules/pve/PVEManager.h"
#include "modules/pve/view/ArrowLine.h"
#include "modules/pve/view/marks.h"
#include "protocol/game_model_const.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "stage/draw/pictures.h"
#include "stage/draw/sprite.h"
#include "utils/ArtisticNumUtil.h"
#include "utils/ItemUtils.h"

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::sceneryView;

namespace {

enum Layer { ground, ring, arrows, points, light };  // of the map

constexpr double roomAfterLast = 110;

/// First the map's.
std::vector<std::string> picturesOf(const protocol::NormalChapterVo& chapter)
{
    std::vector<std::string> paths{ItemUtils::getSceneryBg(DataCache::getChapterData(chapter.chapterDataId)->resMap), "fonts/chapter_name.png"};
    for (const protocol::SectionPtr& section : chapter.sections)
        if (const auto row = DataCache::getSectionData(section->sectionDataId)) paths.push_back(ItemUtils::getHeroSmallIcon(row->icon));
    return paths;
}

}  // namespace

SceneryView::SceneryView(protocol::NormalChapterPtr chapter, int sectionDataId)
    : Window("SceneryView", "JuDian"),
      vo_(std::move(chapter)),
      sceneryId_(sectionDataId),
      scroll_(find<stage::ScrollView>("ScrollView_judian")),
      map_(find<stage::Panel>("Panel_judianditu")),
      won_(map_.addChild(std::make_shared<stage::Resting>(map_.size()))),
      pointTemplate_(stage::takeOut(find("Panel_judian"))),
      arrowTemplate_(stage::takeOut(find("Panel_judianjiantou"))),
      progress_(layout(), vo_)
{
    placeCorners();
    onTap("btn_fanhui", [this] {
        PVEManager::openAcventureList(Const::ChapterData_TYPE_NORMAL, vo_->chapterDataId);
        close();
        GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_return);
    });
    onTap("btn_zhenrong", HeroArrayView::openView);
    onTap("btn_weikaifang", [] { ErrorMessageManager::showError("功能暂未开放，敬请期待"); });
    scroll_.onReached([this] { scroll_.setDraggable(!GuideMaskLayer::getInstance().guiding()); });

    GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_return, find("btn_fanhui"));
    setHandler([this](stage::NodeEvent event) {
        if (event != stage::NodeEvent::EnteringFinished) return;
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);  // after the city, for which it may have waited
        GuiderManager::getInstance().checkActive();
    });
}

/// Small screens have smaller panels; each keeps to its corner.
void SceneryView::placeCorners()
{
    for (const char* corner : {"Panel_shang", "Panel_zuoshang", "Panel_zuoxia", "Panel_youxia"}) find(corner).setScale(GameScreen::UI_SCALE);
}

void SceneryView::loadPictures(const protocol::NormalChapterVo& chapter)
{
    for (const std::string& path : picturesOf(chapter)) stage::App::get().pictures().load(path, [](const auto&...) {});
}

void SceneryView::showScenery()
{
    holdUntilAdded();
    const std::vector<std::string> paths = picturesOf(*vo_);
    pictures_.resize(paths.size());
    for (std::size_t i = 0; i < paths.size(); ++i)
        stage::App::get().pictures().load(
            paths[i],
            [this, i](const std::string&, bool, const stage::PictureRef& picture) {
                pictures_[i] = picture;
                if (++loaded_ == pictures_.size()) open();
            },
            this);
}

void SceneryView::open()
{
    won_->content().addChild(std::make_shared<stage::Sprite>(pictures_.front()), Layer::ground)->setAnchor({0, 0});
    showInMiddle(find("eff_guang"), ArtisticNumUtil::getArtisticChapterName(DataCache::getChapterData(vo_->chapterDataId)->name));
    refreshPoint();
    listenToStory();
    SceneManager::addUI(std::static_pointer_cast<View>(shared_from_this()));
}

void SceneryView::listenToStory()
{
    using Story = PlayerAdventureManager;
    const auto changed = [this](const protocol::NormalChapterPtr& chapter) {
        if (chapter->chapterDataId != vo_->chapterDataId) return;
        vo_ = chapter;
        refreshPoint();
    };
    listen(Story::getInstance(), Story::PLAYER_NORMAL_CHAPTER_UPDATE, changed);
    listen(Story::getInstance(), Story::PLAYER_NORMAL_CHAPTER_ADD, changed);
    listen(Story::getInstance(), Story::PLAYER_SECTION_UPDATE_UPDATE, [this](const protocol::SectionPtr& section) {
        if (const auto point = sections_.find(section->sectionDataId); point != sections_.end()) point->second->refreshStar(section);
        won_->changed();
    });
}

void SceneryView::refreshPoint()
{
    for (const auto& line : std::exchange(arrowLines_, {})) line->dispose();
    for (const auto& [id, point] : std::exchange(sections_, {})) point->view().dispose();

    auto sections = vo_->sections;
    std::ranges::sort(sections, {}, &protocol::SectionVo::sectionDataId);
    for (const protocol::SectionPtr& section : sections) addPoint(section);
    won_->changed();

    setText("text_xingxing01", fmt::format("{}/{}", vo_->star, DataCache::getChapterData(vo_->chapterDataId)->starTotal));
    const double end = sections_.empty() ? 0 : sections_.rbegin()->second->place().x + roomAfterLast;
    scroll_.setInnerSize({std::max(end, GameScreen::SCENE_WIDTH), GameScreen::SCENE_HEIGHT});
    gotoSection();
}

void SceneryView::addPoint(const protocol::SectionPtr& section)
{
    if (!DataCache::getSectionData(section->sectionDataId) || getSection(section->sectionDataId)) return;
    SceneryPointItem* before = sections_.empty() ? nullptr : sections_.rbegin()->second.get();
    stage::Node& home = section->star > 0 ? won_->content() : map_;  // the way to a section that waits is moving
    const auto point = home.addChild(stage::copy(*pointTemplate_), Layer::points);
    point->setVisible(true);
    auto item = std::make_unique<SceneryPointItem>(*point, section);
    if (before) {
        const auto line = std::make_shared<ArrowLine>(*arrowTemplate_, before->place(), item->place());
        if (section->star == 0) line->setActive();
        arrowLines_.push_back(home.addChild(line, Layer::arrows));
    }
    sections_[section->sectionDataId] = std::move(item);
}

void SceneryView::gotoSection()
{
    const bool won = vo_->status == Const::ChapterVo_STATUS_PASS;
    if (focus_) focus_->setVisible(!won && !sections_.empty());
    if (sections_.empty()) return;
    SceneryPointItem& newest = *sections_.rbegin()->second;
    if (!won && !focus_) focus_.emplace(map_, Layer::ring, Layer::light);
    if (focus_) focus_->setPosition(newest.place(), newest.face());
    if (!checkGuideSection(sceneryId_)) scrollTo(newest);
}

SceneryPointItem* SceneryView::getSection(int sectionDataId)
{
    const auto found = sections_.find(sectionDataId);
    return found == sections_.end() ? nullptr : found->second.get();
}

SceneryPointItem* SceneryView::checkGuideSection(int sectionDataId)
{
    SceneryPointItem* point = getSection(sectionDataId);
    if (point) scrollTo(*point);
    return point;
}

/// To the middle of the screen, as far as the map goes.
void SceneryView::scrollTo(SceneryPointItem& point)
{
    const double range = scroll_.range();
    if (range > 0) scroll_.jumpTo((point.place().x - GameScreen::SCENE_WIDTH / 2) / range * 100);
}
