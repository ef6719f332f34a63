/*
 * Fetches the state of a treasure, shows its present step beside the following one, and sends the
 * request for that step on a tap. The state is fetched before the window is built, so the window
 * has data from the start. Later answers, to a tap or after a reconnect, go through setUpdateData,
 * which redraws both panels and keeps the present step in step_. tame() reads step_ before and
 * after that call to tell what has grown.
 */
#include <fmt/format.h>

#include "game/data/CoreTables.h"
#include "game/data/ItemData.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "modules/pet/Diamonds.h"
#include "modules/pet/PetModule.h"
#include "modules/pet/model/PetModel.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/game_model_const.h"
#include "protocol/services/item.h"
#include "publicUi/IconPanel.h"
#include "scenes/SceneManager.h"
#include "stage/app.h"
#include "utils/ItemUtils.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

namespace {

using protocol::ItemService;
using protocol::PackItemPtr;
using protocol::PetTameVo;
using protocol::TameAttrVo;

/// A treasure at the step that it has reached, beside the next one and its price.
class TreasureStrengthenView : public Window {
public:
    TreasureStrengthenView(const PackItemPtr& treasure, const PetTameVo& state)
        : Window("TreasureStrengthenView", "BaoWuQiangHua"),
          ownId_(treasure->extension->id),
          herb_(find("Panel_xiaohao").addChild(std::make_shared<IconPanel>(IconPanel::NEED, false)))
    {
        closeOn("btn_guanbi");
        onTap("btn_xunyang", [this] { tame(); });
        herb_->setTouchable(false);
        // The row is used without a test because openTreasureStrengthenView turns away a treasure
        // that has none. Any other way to build this window must check it too.
        const PetData& row = *DataCache::getPetData(treasure->itemId);
        for (const char* side : {now, next}) {
            stage::Widget& panel = find(side);
            find<stage::Image>(panel, "ic_tubiao").setPicture(ItemUtils::getItemSmallIcon(row.icon()));
            find<stage::Image>(panel, "bg_mingcheng").setPicture(ItemUtils::getTextBgIcon(row.rarity()));
            TextFieldUtils::setTextRarityOutline(find<stage::Text>(panel, "text_mingcheng"), row.rarity(), row.name());
        }
        setUpdateData(state);
        // The state on the screen may be out of date after a lost connection, so it is asked for
        // again and drawn like any other answer.
        listen(NetStateModel::RECONNECT_SUC_EVENT,
            [this] { ask(ItemService::prePetTameRequest(ownId_), [this](const PetTameVo& tamed) { setUpdateData(tamed); }); });
    }

private:
    static constexpr auto now = "Panel_dangqian", next = "Panel_xiaji";

    void setUpdateData(const PetTameVo& state)
    {
        // An answer without steps leaves the window and step_ as they were; front() and back()
        // below need at least one entry.
        if (state.tameAttrs.empty()) return;
        step_ = state.tameAttrs.front();
        showStep(now, step_);
        // With a single entry, front and back are the same one, and both panels show the same
        // step.
        showStep(next, state.tameAttrs.back());
        setNumber("text_yinliang", state.needSilver);
        TextFieldUtils::setColor(find<stage::Text>("text_yinliang"), me::silver() < state.needSilver ? textColor::red : textColor::black);
        // The list is used only if it has exactly three numbers. With {501, 3, 10} the item is
        // 501, and setData below gets 10 first and then 3. In any other case herb is null, so the
        // icon is hidden and the name is emptied.
        const auto herb = state.needCounts && state.needCounts->size() == 3 ? DataCache::getItemData(state.needCounts->at(0)) : nullptr;
        herb_->setVisible(herb);
        setText("text_cailiao", herb ? herb->name() : "");
        if (herb) herb_->setData(*herb, state.needCounts->at(2), state.needCounts->at(1));
    }

    void showStep(std::string_view side, const TameAttrVo& step)
    {
        stage::Widget& panel = find(side);
        const auto attribute = DataCache::getEffectTypeData(step.attrId);
        find<stage::Text>(panel, "text_xunyang").setText(fmt::format("+{}", step.tameLevel));
        find<stage::Image>(panel, "txt_shuxing").setText(attribute ? attribute->name : "");
        find<stage::Text>(panel, "text_shuxing").setText(fmt::format("+{}", step.attrValue));
        Diamonds::show(find(panel, "Panel_zuanshi"), step.tameLevel, 5);
    }

    void tame()
    {
        if (flash_) return;
        askOnce("btn_xunyang", ItemService::petTameRequest(ownId_), [this](const PetTameVo& state) {
            // This must be a copy taken before setUpdateData, which overwrites step_. If the
            // attribute was 40 and the answer says 55, the moving text gets 40 from here and 55
            // from the new step_.
            const TameAttrVo before = step_;
            setUpdateData(state);
            // The callback holds both steps by value, so it shows the right numbers without
            // reaching into the window.
            const auto flash = layout().addChild(
                EffectManager::playeArmatureOneTime(EffectManager::EFFECT_NAME_PET_UPGRADE, true, [before, after = step_](stage::Figure&) {
                    ErrorMessageManager::showMoveText({{double(before.attrId), before.attrValue, after.attrValue}});
                }));
            flash->setPosition(layout().size().width / 2, layout().size().height * 0.6);
            // From here on tame() returns at once, until the animation is gone and the weak
            // pointer is empty.
            flash_ = flash;
            stage::App::get().events().send(PetModel::PET_INFO_UPDATA);
        });
    }

    const protocol::Id ownId_;
    const std::shared_ptr<IconPanel> herb_;
    TameAttrVo step_;
    stage::Weak<stage::Figure> flash_;  // the next step waits for it
};

}  // namespace

void PetModule::openTreasureStrengthenView(const PackItemPtr& treasure)
{
    const auto row = DataCache::getPetData(treasure->itemId);
    // A treasure without a row is refused with the same message as one of too low a rarity, and no
    // request is sent.
    if (!row || row->rarity() < protocol::GameModelConst::ItemData_RARITY_BLUE) return ErrorMessageManager::showError("蓝色以上品质宝物才能强化！");
    ServiceAction::makeRequest(
        ItemService::prePetTameRequest(treasure->extension->id),
        [treasure](const PetTameVo& state) {
            // The former window goes only once the answer has come, so a failed request leaves it
            // in place. The new one carries the same name, by which it is found here the next
            // time.
            if (View* former = SceneManager::getUIByName("TreasureStrengthenView")) SceneManager::removeUI(*former);
            SceneManager::addUI(std::make_shared<TreasureStrengthenView>(treasure, state));
        },
        [](const protocol::AppException* error) { ErrorMessageManager::showError(error); });
}
