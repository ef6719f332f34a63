/*
 * Announces a newly opened system in a window with its picture, name and words, and points the
 * guide at the confirm button. A tap closes the window and opens the system if its name is in the
 * table. The guide step passes when the window is disposed of.
 */
#include "publicUi/newguider/NewSystemView.h"

#include <map>

#include "game/data/GuideTables.h"
#include "modules/decompose/DecomposeModule.h"
#include "modules/feast/FeastModule.h"
#include "modules/starGuy/StarGuyModule.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideParamsData.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

/// These open at once.
const std::map<std::string, void (*)()> systems = {
    {"星将", StarGuyModule::openStarGuyView}, {"宴会", FeastModule::openFeastView}, {"炼化", DecomposeModule::openDecompose}};

class NewSystem : public Window {
public:
    explicit NewSystem(const GuideStepData& step) : Window("NewSystemView", "XinXiTongKaiFang")
    {
        find<stage::Image>("Eff_GuangQuan").setPicture("images/guide/" + step.icon + ".png");
        setText("Txt_XiTong", "【" + step.name + "】");
        setText("Txt_NeiRong02", step.words);
        // The name is copied, so the tap does not depend on the step. A name that is not in the
        // table only closes the window.
        onTap("Btn_QueDing", [this, name = step.name] {
            close();
            if (const auto system = systems.find(name); system != systems.end()) system->second();
        });
        setHandler([this](stage::NodeEvent event) {
            // Pointing waits until the window has finished entering, when its button is in place.
            if (event != stage::NodeEvent::EnteringFinished) return;
            MainScene::setMaskLayerVisible(false);  // the guide's veil is dark enough
            GuideMaskLayer::getInstance().guideToWidget(find("Btn_QueDing"), this, GuideMaskLayer::MASK_TYPE_WINDOW_MASK);
        });
    }

private:
    // The click is reported for the city's number, as this window has none in GuideParamsData.
    void onDispose() override { GuideMaskLayer::getInstance().guideClickSucces(GuideParamsData::mainView::windowId); }
};

}  // namespace

void NewSystemView::showView(const GuideStepData& step) { SceneManager::addUI(std::make_shared<NewSystem>(step)); }
