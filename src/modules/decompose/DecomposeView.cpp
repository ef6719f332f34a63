#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/rules/Furnace.h"
#include "game/rules/Heroes.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/ModuleOpenManager.h"
#include "modules/activity/ActivityModule.h"
#include "modules/decompose/DecomposeIcon.h"
#include "modules/decompose/DecomposeModule.h"
#include "modules/decompose/DecomposeTipsWindow.h"
#include "modules/decompose/MaterialView.h"
#include "modules/fetchWayShow/FetchWayView.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "protocol/game_model_const.h"
#include "protocol/services/decompose.h"
#include "protocol/services/hero.h"
#include "publicUi/AttainPropsWindow.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"

namespace {

using Guide = GuideParamsData::lianHuaView;
using Model = DecomposeModel;
using protocol::DecomposeService;

/// Two pages: one melts down what nobody needs, the other brings a hero back to the start.
class DecomposeView : public Window {
public:
    DecomposeView()
        : Window("DecomposeView", "LianHua"),
          picker_(find("Panel_cailiao"), [this] { showPages(); }),
          tabs_(layout(), {{"Panel_lianhua", "btn_lianhua"}, {"Panel_chongsheng", "btn_chongsheng"}}, [this](int) { clear(); })
    {
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_shopper, find("btn_heishi"));
        closeOn("btn_guanbi");
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { close(); });
        onTap("btn_heishi", [this] {
            ActivityModule::openView(ActivityModule::KEY_BLACK_STORE);
            close();
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_shopper);
        });
        onTap("btn_bangzhu", [this] { showHelp(); });
        find(find("Panel_bangzhu"), "btn_queding").onTap([this] { setVisibleOf("Panel_bangzhu", false); });
        const std::pair<const char*, Model::Kind> fillers[] = {{"btn_tianjiayingxiong", Model::VIEW_TYPE_SELECT_HERO},
            {"btn_tianjiazhuangbei", Model::VIEW_TYPE_SELECT_EQUIP}, {"btn_tianjiabaowu", Model::VIEW_TYPE_SELECT_PET}};
        for (const auto& [button, kind] : fillers)
            onTap(button, [this, chosen = kind] {
                picker_.addMaterials(chosen);
                showSlots();
            });
        onSingleTap("btn_kaishilianhua", [this] { decompose(); });
        onSingleTap("btn_kaishichongsheng", [this] { reborn(); });
        for (const stage::Vec2 place : {stage::Vec2{137, 354}, {224, 195}, {420, 137}, {619, 195}, {687, 354}}) addSlot("Panel_lianhua", place);
        addSlot("Panel_chongsheng", {420, 137});
        EffectManager::playIn(find("Panel_huohou"), "eff_luhuo");
        EffectManager::playIn(find("Panel_huoqian"), "eff_luyan");
        EffectManager::playIn(find("Panel_lingguang"), "eff_lianhuaguang");
        for (int i = 1; i <= rules::mostMelted; ++i) EffectManager::playIn(find(fmt::format("ic_huoliu{:02}", i)), fmt::format("eff_huoliu{:02}", i));
        tabs_.open(Model::VIEW_TYPE_DECOMPOSE);
    }

private:
    Model::Page page() const { return Model::Page(tabs_.current()); }

    void addSlot(std::string_view page, stage::Vec2 place)
    {
        const auto slot = find(page).addChild(std::make_shared<DecomposeIcon>([this] {
            setVisibleOf("Panel_yemian", false);
            picker_.showMaterialView();
        }));
        slot->setPosition(place);
        slots_.push_back(slot);
    }

    void showHelp()
    {
        setVisibleOf("Panel_bangzhu", true);
        setVisibleOf("Panel_lianhuashuoming", page() == Model::VIEW_TYPE_DECOMPOSE);
        setVisibleOf("Panel_chongshengshuoming", page() == Model::VIEW_TYPE_REBORM);
    }

    void clear()
    {
        picker_.restore(page());
        showSlots();
    }

    void showPages()
    {
        setVisibleOf("Panel_yemian", true);
        showSlots();
    }

    /// They hold what would be sent. From each that is filled metal runs to the fire; whoever is to begin anew stands in the lotus.
    void showSlots()
    {
        const auto materials = picker_.materials();
        const bool melts = page() == Model::VIEW_TYPE_DECOMPOSE;
        for (std::size_t i = 0; i < slots_.size(); ++i) {
            const std::size_t place = melts ? i : i - rules::mostMelted;  // the last one is on the other page
            slots_[i]->setDecomposeData(
                place < materials.size() ? &materials[place] : nullptr, melts ? DecomposeIcon::Advance::Hidden : DecomposeIcon::Advance::Shown);
        }
        for (int i = 0; i < rules::mostMelted; ++i) setVisibleOf(fmt::format("ic_huoliu{:02}", i + 1), melts && i < std::ssize(materials));
        find("Panel_huohou").setScale(0.7 + 0.08 * double(materials.size()));  // what is fed grows
        const auto reborn = !melts && !materials.empty() ? DataCache::getHeroData(materials[0].hero->heroId) : nullptr;
        find<stage::Image>("ic_juese").setPicture(reborn ? ItemUtils::getHeroBigIcon(*reborn) : "");
        setNumber("text_yuanbao", !melts && !materials.empty() ? rules::priceOfReturn(*materials[0].hero) : 0);
    }

    void decompose()
    {
        const std::string ids = picker_.ids();
        if (ids.empty()) return ErrorMessageManager::showError("请添加需要炼化的装备/英雄/宝物");
        std::vector<const ItemData*> precious, fighters;
        for (const Model::Material& material : picker_.materials()) {
            if (Model::precious(*material.row, picker_.kind())) precious.push_back(material.row);
            if (material.hero && rules::fights(*material.row)) fighters.push_back(material.row);
        }
        const auto send = [this, ids, kind = picker_.kind()] { sendDecompose(kind, ids); };
        if (precious.empty() && fighters.empty()) return send();
        const auto question = std::make_shared<DecomposeTipsWindow>(picker_.kind(), precious.empty() ? fighters : precious, guarded(send));
        question_ = std::shared_ptr<View>(question);
        SceneManager::addUI(question);
    }

    void sendDecompose(Model::Kind kind, const std::string& ids)
    {
        const auto request = kind == Model::VIEW_TYPE_SELECT_HERO ? DecomposeService::decomposeHerosRequest(ids)
            : kind == Model::VIEW_TYPE_SELECT_EQUIP               ? DecomposeService::decomposeItemsRequest(ids)
                                                                  : DecomposeService::decomposePetsRequest(ids);
        askOnce("btn_kaishilianhua", request,
            [this](const protocol::DropItemsVo& won) { showGains("Panel_lianhua", 0.5, won, AttainPropsWindow::TITLE_TYPE_DECOMPOSE); });
    }

    void reborn()
    {
        const auto materials = picker_.materials();
        if (materials.empty()) return ErrorMessageManager::showError("请添加需要重生的英雄");
        askOnce("btn_kaishichongsheng", DecomposeService::rebirthHeroRequest(materials[0].id.text()),
            [this](const protocol::DropItemsVo& won) { showGains("Panel_chongsheng", 0.6, won, AttainPropsWindow::TITLE_TYPE_REBORM); });
    }

    void showGains(std::string_view page, double height, const protocol::DropItemsVo& won, AttainPropsWindow::Title title)
    {
        stage::Widget& panel = find(page);
        const auto flash = panel.addChild(EffectManager::playeArmatureOneTime(
            EffectManager::EFFECT_NAME_DECOMPOSE, true, [items = won.dropItems, title](auto&) { AttainPropsWindow::showWindow(items, title); }));
        flash->setPosition(panel.size().width / 2, panel.size().height * height);
        clear();
    }

    /// Without the furnace nothing could be melted down.
    void onDispose() override
    {
        if (const auto question = question_.lock()) SceneManager::removeUI(*question);
    }

    MaterialView picker_;
    Tabs tabs_;
    std::vector<std::shared_ptr<DecomposeIcon>> slots_;
    stage::Weak<View> question_;
};

}  // namespace

void DecomposeModule::openDecompose()
{
    if (!ModuleOpenManager::checkOpen(protocol::GameModelConst::ModuleOpenData_ID_DECOMPOSE)) return;
    if (FetchWayView::isOpened()) SceneManager::removeAllUI();
    SceneManager::addUI(std::make_shared<DecomposeView>());
}
