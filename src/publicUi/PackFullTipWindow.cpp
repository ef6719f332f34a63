#include <fmt/format.h>
#include <optional>

#include "game/rules/Rules.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PackageManager.h"
#include "modules/decompose/DecomposeModule.h"
#include "modules/hero/HeroModule.h"
#include "modules/pet/PetModule.h"
#include "publicUi/CentralErrorWindows.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

using protocol::GameModelConst;

namespace {

constexpr int packFull = 20013;  // the text for packs that only the server can make larger

/// What helps against a full pack: making the things in it stronger from one another, or taking them apart.
struct Remedy {
    const char* message;
    const char* button = nullptr;
    void (*open)() = nullptr;
    bool decompose = false;
};

std::optional<Remedy> remedyFor(int packType)
{
    switch (packType) {
    case GameModelConst::GridPackVo_PACK_TYPE_PET:
        return Remedy{"您的宝物背包已满，请清理", "升级", [] { PetModule::openPetView(PetModule::Page::Treasures); }};
    case GameModelConst::GridPackVo_PACK_TYPE_PROPS:
        return Remedy{"您的道具背包已满，请清理", "整理", [] { PetModule::openPetView(PetModule::Page::Props); }};
    case GameModelConst::GridPackVo_PACK_TYPE_EQUIP: return Remedy{"您的装备背包已满，请清理", nullptr, nullptr, true};
    case GameModelConst::GridPackVo_PACK_TYPE_HERO: return Remedy{"您的英雄背包已满，请清理", "升级", HeroModule::openHeroView, true};
    default: return {};
    }
}

class PackFull : public Window {
public:
    PackFull(int packType, const Remedy& remedy) : Window("PackFullTipWindow", "BeiBaoManTiShi")
    {
        setText("Txt_TiShi", remedy.message);
        setVisibleOf("Button_QiangHua", remedy.open);
        setVisibleOf("Button_LianHua", remedy.decompose);
        find<stage::Panel>("Panel_AnNiu").setLine(stage::Panel::Line::Row);
        if (remedy.open) find<stage::Button>("Button_QiangHua").setText(remedy.button);
        closeAnd("Button_QiangHua", remedy.open);
        closeAnd("Button_LianHua", DecomposeModule::openDecompose);
        closeOn("Btn_GuanBi");
        offerExpansion(packType);
    }

private:
    void closeAnd(std::string_view button, void (*open)())
    {
        onTap(button, [this, open] {
            close();
            open();
        });
    }

    void offerExpansion(int packType)
    {
        const protocol::PackSizeVo now = PackageManager::getInstance().getPackSize(packType);
        const rules::Expansion terms = rules::expansion(packType, now.expandTimes);
        setText("Txt_KuoChong", fmt::format("容量+{}", terms.slots));
        setNumber("Txt_YuanBao", terms.gold);
        setUsable("Button_KuoChong", terms.limit > now.size);
        onTap("Button_KuoChong", [this, packType] { PackageManager::getInstance().expand(packType, guarded([this](auto*) { close(); })); });
    }
};

}  // namespace

void PackFullTipWindow::showWindow(int packType)
{
    static stage::Weak<View> open;
    const auto remedy = remedyFor(packType);
    if (!remedy) return ErrorMessageManager::showError(ErrorMessageManager::toText(packFull, {}));
    if (open) return;
    const auto window = std::make_shared<PackFull>(packType, *remedy);
    open = std::shared_ptr<View>(window);
    SceneManager::addUI(window);
}
