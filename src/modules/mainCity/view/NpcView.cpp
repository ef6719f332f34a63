/*
 * Shows one person of the street as a figure that moves in a loop, and opens a feature when it is
 * tapped. The table of errands, looked up by resPath, decides both what the tap opens and which
 * red dot the person bears; someone without an entry just stands there. Touches reach touched(),
 * which tells a tap from a drag before it calls runErrand().
 */
#include "modules/mainCity/view/NpcView.h"

#include <map>

#include "game/data/CityTables.h"
#include "manager/ModuleOpenManager.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/decompose/DecomposeModule.h"
#include "modules/feast/FeastModule.h"
#include "modules/guild/GuildModule.h"
#include "modules/home/HomeModule.h"
#include "modules/starGuy/StarGuyModule.h"
#include "modules/starStone/StarStoneModule.h"
#include "protocol/game_model_const.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideParamsData.h"

namespace {

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::mainView;

constexpr double longestTap = 3;  // what a finger may move
constexpr stage::Size tapArea{220, 180};

struct Errand {
    int redPoint;  // the server's id; 0 for none
    int feature;   // 0 where the feature itself tells whether it is open
    void (*open)();
    int guideWidget = 0;
};
/// By the figures, which the table gives as numbers.
const std::map<std::string, Errand> errands = {
    {"105", {Const::RedPointNotify_ID_WAR_SOUL, 0, StarStoneModule::openWarSoulView}},
    {"102", {Const::RedPointNotify_ID_CONSTELLATION, Const::ModuleOpenData_ID_CONSTELLATION, StarGuyModule::openStarGuyView, Guide::widget_starCeo}},
    {"112", {0, Const::ModuleOpenData_ID_FEAST, FeastModule::openFeastView, Guide::widget_party_npc}},
    {"145", {Const::RedPointNotify_ID_HOME, 0, HomeModule::openHomeView}},
    {"148", {Const::RedPointNotify_ID_GUILD_EXAMINEVERIFY, Const::ModuleOpenData_ID_GUILD, GuildModule::openGuildView}},
    {"165", {0, 0, DecomposeModule::openDecompose, Guide::widget_lianHua}},
};

void runErrand(const std::string& figure)
{
    const auto found = errands.find(figure);
    if (found == errands.end()) return;
    const Errand& errand = found->second;
    // A closed feature ends the errand here, so the guide hears of the tap only when something was
    // opened.
    if (errand.feature && !ModuleOpenManager::checkOpen(errand.feature)) return;
    errand.open();
    if (errand.guideWidget) GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, errand.guideWidget);
}

}  // namespace

NpcView::NpcView(const NpcData& npc) : npc_(npc)
{
    armature_ = addChild(std::make_shared<stage::Figure>(figureOf(npc)));
    armature_->play(figureOf(npc), stage::Figure::Repeat::Always);

    // The tap area is a panel of its own, the same for each figure. Anchored at the middle of its
    // lower edge, it reaches 110 to either side and 180 up from the person's place.
    clickSprite_ = addChild(std::make_shared<stage::Panel>(tapArea), 10);
    clickSprite_->setName("npc" + std::to_string(npc.id));
    clickSprite_->setAnchor({0.5, 0});
    clickSprite_->onTouch([this](stage::Widget&, stage::Phase phase, const stage::Touch& touch) { touched(phase, touch); });

    // One event serves all the people, and each asks for its own dot, so the number that comes
    // with it is ignored.
    RedPointNotifyManager& dots = RedPointNotifyManager::getInstance();
    dots.addEventListener(
        dots.RedPointNotify_ID_MAIN_CITY_NPC, [this](int) { showDot(); }, this);
    showDot();
}

int NpcView::getId() const { return npc_.id; }

// This is the place from the table, not that of the node, which MainViewScene sets lower by kerb.
stage::Vec2 NpcView::getGuidePoint() const { return {double(npc_.x), double(npc_.y)}; }

std::string NpcView::figureOf(const NpcData& npc) { return "actor_" + npc.resPath + "_9"; }

void NpcView::showDot()
{
    const auto found = errands.find(npc_.resPath);
    const int redPoint = found == errands.end() ? 0 : found->second.redPoint;
    // With 0, for no errand or one without a dot, the manager is not asked and the bone is hidden.
    armature_->showBone("point", redPoint && RedPointNotifyManager::getInstance().isHideOrShow3(redPoint).shown);
}

void NpcView::touched(stage::Phase phase, const stage::Touch& touch)
{
    if (phase == stage::Phase::Began) canClick_ = true;
    // Once a finger has gone farther than 3 from its start, the touch stays a drag until the next
    // one begins, even if it returns: 5 to the right and back opens nothing. So pulling the street
    // along by a person does not open the feature.
    if ((touch.now - touch.start).length() > longestTap) canClick_ = false;
    if (phase == stage::Phase::Ended && canClick_) runErrand(npc_.resPath);
}
