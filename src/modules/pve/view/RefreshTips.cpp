#include "modules/pve/view/RefreshTips.h"

#include <fmt/format.h>

#include "game/rules/Items.h"
#include "game/rules/Prices.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

class ResetOffer : public Window {
public:
    explicit ResetOffer(int sectionDataId) : Window("RefreshTips", "ShuaXin")
    {
        setText("Text_WenBen01", "消耗1个");
        setText("Text_WenBen02", fmt::format("（当前拥有{}个）", PackageManager::getInstance().getPropsNum(rules::sectionToken)));
        setText("Text_WenBen03", fmt::format("或{}", rules::sectionResetPrice));
        onTap("Btn_QueDing", [this, sectionDataId] { resetSection(sectionDataId); });
        closeOn("Btn_QuXiao");
    }

private:
    void resetSection(int sectionDataId)
    {
        askBusy(
            protocol::AdventureService::resetSectionTimesRequest(sectionDataId),
            [this](const protocol::SectionPtr& section) {
                close();
                PlayerAdventureManager::getInstance().updateSection(section);
            },
            [this](const protocol::AppException* error) {
                close();
                ErrorMessageManager::showError(error);
            });
    }
};

}  // namespace

void RefreshTips::show(int sectionDataId) { SceneManager::addUI(std::make_shared<ResetOffer>(sectionDataId)); }
