/*
 * Maps the type of a guide step to a test whether it can be played now and a function that plays
 * it. The click steps look up their target, point the mask layer at it and let the girl speak; a
 * notice waits for a tap anywhere, and the other two kinds bring up the city. The start functions
 * dereference what the test has found, so the test has to have passed just before.
 */
#include "publicUi/newguider/GuideStepExcutors.h"

#include <algorithm>
#include <map>

#include "game/data/GuideTables.h"
#include "modules/mainCity/MainView3.h"
#include "modules/mainCity/mainCityFactory.h"
#include "modules/mainCity/view/NpcView.h"
#include "modules/pve/PVEManager.h"
#include "publicUi/newguider/GuideController.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideNames.h"
#include "publicUi/newguider/GuideNeeds.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderView.h"
#include "publicUi/newguider/NewSystemView.h"
#include "scenes/BusyScene.h"

namespace {

void pointAt(stage::Node& target, const GuideStepData& step)
{
    // The mask must know its target before the words come up, since showContent asks it for the
    // place that the bubble may not cover.
    GuideMaskLayer::getInstance().guideToWidget(target, GuideViewManager::getInstance().getTopWindow(), step.maskType);
    GuiderView::hide();
    if (!step.words.empty()) GuiderView::showContent(GuideNeeds::wordsOf(step), step.babyPosition);
}

bool always(const GuideStepData&) { return true; }

// There is nothing to wait for, so the step passes as soon as the city is shown.
void gotoMainCity(const GuideStepData&)
{
    mainCityFactory::getMainViewController().showView();
    GuideController::passStep();
}

/// It passes with the end of its window.
void newSystem(const GuideStepData& step)
{
    // The city comes first, because the window reports its end under the number of mainView.
    mainCityFactory::getMainViewController().showView();
    NewSystemView::showView(step);
}

// ------------------------------------------------------------ what the player reads

/// What comes up over it, such as a success, is read first.
bool windowOnTop(const GuideStepData& step)
{
    GuideViewManager& windows = GuideViewManager::getInstance();
    return !BusyScene::shown() && windows.getTopWindowId() == GuideNames::window(step.windowId) && GuideMaskLayer::reachable(windows.getTopWindow());
}

void notice(const GuideStepData& step)
{
    GuideMaskLayer::getInstance().wait();
    GuiderView::showContent(GuideNeeds::wordsOf(step), step.babyPosition);
    // The delay is in seconds; the step passes with the first tap after it.
    GuiderView::juseMask(step.delay, GuideController::passStep);
}

// ------------------------------------------------------------ what he taps

stage::Widget* widgetOf(const GuideStepData& step)
{
    // Either name may be unknown to the tables; the answer is then null, as it is for a button
    // that has not been entered or is gone.
    const auto window = GuideNames::window(step.windowId), widget = GuideNames::widget(step.windowId, step.widgetId);
    return window && widget ? GuideViewManager::getInstance().getWidget(*window, *widget) : nullptr;
}

/// Out of the folded row of the city, or to the middle of the list in which it stands, as far as that goes.
void bringIntoSight(stage::Node& target)
{
    if (MainView3* city = mainCityFactory::getMainViewController().view(); city && city->isAncestorOf(target)) city->showButtons();
    stage::ScrollArea* list = nullptr;
    // The walk upwards stops at the nearest list, so with nested lists only the inner one is
    // moved.
    for (stage::Node* around = target.parent(); around && !list; around = around->parent()) list = dynamic_cast<stage::ScrollArea*>(around);
    if (!list) return;
    const stage::Rect box = target.boxInScene(), room = list->boxInScene();
    const stage::Vec2 way = box.centre() - room.centre();
    // A list with nothing to scroll would lead to a division by zero below, and a target that is
    // wholly in sight stays where it is.
    if (list->range() <= 0 || room.meet(box) == box) return;
    // The distance in the scene is scaled to the list's own size. Heights grow upwards, so a
    // target below the middle has a negative way.y and needs a higher percentage. With a room 300
    // high, a list of size 600 and way.y at -50, this gives 100 points; over a range of 400 that
    // is 25 percent more.
    const double points = list->sideways() ? way.x / room.width * list->size().width : -way.y / room.height * list->size().height;
    list->jumpTo(std::clamp(list->percent() + 100 * points / list->range(), 0.0, 100.0));
}

void normalClick(const GuideStepData& step)
{
    stage::Widget& widget = *widgetOf(step);
    // Scrolling comes before pointing, so that the mask is given the button where it ends up.
    bringIntoSight(widget);
    pointAt(widget, step);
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
    // The step is captured by reference and compared by address, so its row has to stay where it
    // is until the call comes. By then the person may have left or another step may be playing,
    // hence both are looked at again.
    mainCityFactory::getMainViewController().view()->guideTo(step.npcId, [&step] {
        NpcView* person = npcOf(step);
        if (person && GuideController::getCurrentStep() == &step) pointAt(person->getView(), step);
    });
}

// The first two rows switch repeats off, since playing them again would pass a step twice or open
// a second window. The others only point or speak, and keep the default.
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
