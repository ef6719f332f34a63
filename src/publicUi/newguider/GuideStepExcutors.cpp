#include "publicUi/newguider/GuideStepExcutors.h"

#include <map>

#include "modules/lineup/HeroLineUpMainView.h"
#include "modules/mainCity/MainView3.h"
#include "modules/mainCity/mainCityFactory.h"
#include "modules/mainCity/view/NpcView.h"
#include "modules/pve/PVEManager.h"
#include "publicUi/newguider/GuideController.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideNames.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderView.h"
#include "publicUi/newguider/NewSystemView.h"

namespace {

using Line = GuideParamsData::arrayView;

void pointAt(stage::Node& target, const GuideStepData& step)
{
    GuideMaskLayer::getInstance().guideToWidget(target, GuideViewManager::getInstance().getTopWindow(), step.maskType);
    GuiderView::hide();
    if (!step.words.empty()) GuiderView::showContent(step.words, step.babyPosition);
}

bool always(const GuideStepData&) { return true; }

void gotoMainCity(const GuideStepData&)
{
    mainCityFactory::getMainViewController().showView();
    GuideController::passStep();
}

/// It passes with the end of its window.
void newSystem(const GuideStepData& step)
{
    mainCityFactory::getMainViewController().showView();
    NewSystemView::showView(step);
}

// ------------------------------------------------------------ what the player reads

bool windowOnTop(const GuideStepData& step) { return GuideViewManager::getInstance().getTopWindowId() == GuideNames::window(step.windowId); }

void notice(const GuideStepData& step)
{
    GuideMaskLayer::getInstance().wait();
    GuiderView::showContent(step.words, step.babyPosition);
    GuiderView::juseMask(step.delay, GuideController::passStep);
}

// ------------------------------------------------------------ what he taps

stage::Node* widgetOf(const GuideStepData& step)
{
    const auto window = GuideNames::window(step.windowId), widget = GuideNames::widget(step.windowId, step.widgetId);
    return window && widget ? GuideViewManager::getInstance().getWidget(*window, *widget) : nullptr;
}

void normalClick(const GuideStepData& step)
{
    const int window = *GuideNames::window(step.windowId), widget = *GuideNames::widget(step.windowId, step.widgetId);
    if (window == Line::windowId && widget >= Line::widget_hero2 && widget <= Line::widget_hero4) HeroLineUpMainView::showLeftListItem(widget);
    pointAt(*widgetOf(step), step);
}

void chapterClick(const GuideStepData& step) { pointAt(*PVEManager::getChapterItem(step.chapterId, true), step); }
void sectionClick(const GuideStepData& step) { pointAt(*PVEManager::getSectionPoint(step.sectionId, true), step); }

// ------------------------------------------------------------ whom he visits

NpcView* npcOf(const GuideStepData& step)
{
    MainView3* city = mainCityFactory::getMainViewController().view();
    return city ? city->getNpcById(step.npcId) : nullptr;
}

void npc(const GuideStepData& step)
{
    GuideMaskLayer::getInstance().holdTouches();
    GuiderView::hide();
    mainCityFactory::getMainViewController().view()->guideTo(step.npcId, [&step] {
        NpcView* person = npcOf(step);
        if (person && GuideController::getCurrentStep() == &step) pointAt(person->getView(), step);
    });
}

const std::map<std::string, GuideStepExcutor, std::less<>> excutors = {
    {"GOTO_MAINCITY", {always, gotoMainCity, false}},
    {"NEW_SYSTEM", {always, newSystem, false}},
    {"NOTICE", {windowOnTop, notice}},
    {"NORMAL_CLICK", {[](const GuideStepData& step) { return GuideMaskLayer::reachable(widgetOf(step)); }, normalClick}},
    {"CHAPTER_CLICK",
        {[](const GuideStepData& step) { return GuideMaskLayer::reachable(PVEManager::getChapterItem(step.chapterId)); }, chapterClick}},
    {"SECTION_CLICK",
        {[](const GuideStepData& step) { return GuideMaskLayer::reachable(PVEManager::getSectionPoint(step.sectionId)); }, sectionClick}},
    {"NPC", {[](const GuideStepData& step) { return npcOf(step) && GuideMaskLayer::reachable(&npcOf(step)->getView()); }, npc}},
};

}  // namespace

const GuideStepExcutor& GuideStepExcutor::of(const GuideStepData& step) { return excutors.at(step.type); }
