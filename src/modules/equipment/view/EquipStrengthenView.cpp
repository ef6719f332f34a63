/*
 * Raises the level of one piece, by a single step or by an automatic run. strengthen sends one
 * request, play shows the gained levels one after the other, and goOn then asks for the next step
 * or ends the run. goal_ steers this: above 0 a run is on, and setting it to 0 lets the step under
 * way finish and stops there. effect_ marks steps that are still playing and holds back further
 * requests until they are through.
 */
#include <algorithm>
#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/EquipColumns.h"
#include "game/rules/Equipment.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "manager/PlayerManager.h"
#include "modules/equipment/EquipModule.h"
#include "modules/equipment/model/EquipmentModel.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "protocol/services/item.h"
#include "publicUi/RarityCard.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"

namespace {

using Guide = GuideParamsData::equipStrengthView;
using protocol::EquipUpgradeVo;

constexpr int levelsAtOnce = 10;  // of automatic strengthening

/// A piece gains levels for silver. Automatic strengthening asks for one step after the other, so that a tap ends it where it is.
class EquipStrengthenView : public Window {
public:
    explicit EquipStrengthenView(const protocol::PackItemVo& item)
        : Window("EquipStrengthenView", "ZhuangBeiQiangHua"),
          row_(*DataCache::getEquipData(item.itemId)),
          card_(layout(), {.picture = "ic_zhuangbei"}),
          item_(item)
    {
        closeOn("btn_fanhui");
        onTap("btn_qianghua", [this] { strengthen("btn_qianghua"); });
        onTap("btn_zidongqianghua", [this] {
            goal_ = goal();
            strengthen("btn_zidongqianghua");
        });
        setAutomatic(false);
        onTap("Panel_dianji", [this] { goal_ = 0; });  // anywhere, also on "stop"
        onTap("btn_guanbi", [this] {
            close();
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_close);
        });
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_close, find("btn_guanbi"));
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);

        card_.show(row_);
        setText("text_meiji", EquipmentModel::getEquipAddAtt(row_));
        showItem();
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { showAgain(); });
        listen(PlayerManager::getInstance(), PlayerManager::PLAYER_SILVER_UPDATE, [this] { setNumber("text_yongyou", me::silver()); });
        setNumber("text_yongyou", me::silver());
    }

private:
    void showAgain()
    {
        // If the piece has left the pack, the window goes on showing the one it has.
        if (const protocol::PackItemPtr now = EquipmentModel::getEquip(item_.extension->id)) item_ = *now;
        showItem();
    }

    void showItem()
    {
        const int level = item_.extension->level;
        setText("text_dengji", fmt::format("{} -> {}", level, level + 1));
        setText("text_shuxing", EquipmentModel::getEquipAtt(item_));
        setNumber("text_yinliang", rules::strengthenPrice(row_, level));
        // During a run the estimate stays as it was at the start, since it covers the run as a
        // whole.
        if (goal_) return;
        // At level 23 with a highest level of 28 this is 5, and at 28 it is 0, which leaves the
        // text empty. The text says "at most" because one step can gain several levels.
        const int levels = goal() - level;
        setText(
            "text_zidong", levels ? fmt::format("自动强化{}级：最多花费银两{}", levels, rules::strengthenPrice(row_, level, level + levels)) : "");
    }

    int goal() const
    {
        const int level = item_.extension->level;
        // At level 23 the goal is 33 if the player's level allows 60, 28 if it allows 28, and 23
        // if it allows only 20. The lower bound keeps the goal from falling below the piece.
        return std::clamp(rules::highestStrengthen(me::level()), level, level + levelsAtOnce);
    }
    bool affordable() const { return me::silver() >= rules::strengthenPrice(row_, item_.extension->level); }

    void strengthen(std::string_view button)
    {
        // While steps play, item_ is behind the server, so its level and price are not yet those
        // of the next step.
        if (effect_) return;
        if (!affordable()) {
            rest();
            return ErrorMessageManager::showError("银两不足");
        }
        setAutomatic(goal_ > 0);
        askOnce(
            button, protocol::ItemService::equipUpgradeRequest(item_.extension->id, false), [this](const EquipUpgradeVo& result) { play(result); },
            [this](const protocol::AppException* error) {
                ErrorMessageManager::showError(error);
                // Without this a failed request would leave the goal set and the stop button on
                // show.
                rest();
            });
    }

    /// "Stop" stands where the guide points: it must not ask for that.
    void setAutomatic(bool on)
    {
        GuideViewManager& guided = GuideViewManager::getInstance();
        if (on) guided.unRegistWidget(Guide::windowId, Guide::widget_strength);
        else guided.registWidget(Guide::windowId, Guide::widget_strength, find("btn_zidongqianghua"));
        setVisibleOf("btn_zidongqianghua", !on);
        for (const char* widget : {"btn_tingzhi", "Panel_dianji"}) setVisibleOf(widget, on);
    }

    /// The next step of automatic strengthening, or its end. Only then does the guide go on: it would close the window over the other steps.
    void goOn()
    {
        // A step can pass the goal: from 32 with a goal of 33, a gain of 2 ends at 34. So the run
        // stops at or above the goal, not just on it.
        if (item_.extension->level < goal_ && affordable()) return strengthen("btn_zidongqianghua");
        rest();
        GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_strength);
    }

    void rest()
    {
        goal_ = 0;
        setAutomatic(false);
        showItem();
    }

    void play(const EquipUpgradeVo& result)
    {
        const auto finish = [this, equipment = result.equipment] {
            // The piece from the server replaces the values added up during the steps; if the
            // answer holds none, those values stay.
            if (equipment) item_ = *equipment;
            showItem();
            goOn();
        };
        steps_ = result.addLevels;
        if (steps_.empty()) {
            // With no level gained the piece would still be below the goal, and goOn would send
            // the same request over and over.
            goal_ = 0;
            return finish();
        }
        // Each call uses up the first entry of steps_. With gains of 1 and 2 at level 10 the
        // window shows 11, then 13.
        const auto step = [this, finish](bool last) {
            showStep(steps_.front());
            steps_.erase(steps_.begin());
            if (!last) return;
            // effect_ must be null before finish, because goOn may call strengthen, which returns
            // at once while effect_ is set.
            std::exchange(effect_, nullptr)->dispose();
            finish();
        };
        effect_ = find("eff_kapai").addChild(EffectManager::getArmature(EffectManager::EFFECT_NAME_UPGRADE, int(steps_.size()), step));
    }

    void showStep(int levels)
    {
        std::vector<AttrChange> gains;
        item_.extension.own().level += levels;
        for (std::size_t i = 0; i < row_.mainAttrIds().size(); ++i) {
            if (row_.mainAttrIds()[i] <= 0) continue;
            // An addition of 2.5 for each level and a step of 2 levels give 5, which is added to
            // the effect with the same id and shown as moving text.
            const double gain = row_.equip().mainAttrLevelAdditions[i] * levels;
            gains.push_back({double(row_.mainAttrIds()[i]), 0, gain});
            for (protocol::EffectVo& effect : item_.extension.own().effects)
                if (effect.effectDataId == row_.mainAttrIds()[i]) effect.value += gain;
        }
        showItem();
        ErrorMessageManager::showMoveText(gains);
        showResult(levels);
    }

    /// How far this step went. The next one begins anew.
    void showResult(int levels)
    {
        stage::Widget& panel = find("Panel_jieguo");
        setVisibleOf("txt_baoji", levels > 1);
        setNumber("AtlasLabel_dengji", levels);
        // The animation of the previous step may still be running. Stopping it can leave the panel
        // enlarged, so the scale is set back to 1.
        panel.stopActions();
        panel.setScale(1);
        panel.run(stage::sequence({stage::show(), stage::scaleTo(0.1, 1.1), stage::wait(0.8), stage::hide(), stage::scaleTo(0, 1)}));
    }

    // Refers to the row in the tables, which must outlive the window.
    const EquipData& row_;
    RarityCard card_;
    protocol::PackItemVo item_;            // as the window shows it: the pack is ahead while the steps play
    std::vector<int> steps_;               // levels gained by each that is still to be seen
    std::shared_ptr<stage::Node> effect_;  // as long as the steps play
    int goal_ = 0;                         // the level at which automatic strengthening ends, 0 while it rests
};

}  // namespace

void EquipModule::showEquipStrengthenView(const protocol::PackItemPtr& equipment)
{
    SceneManager::addUI(std::make_shared<EquipStrengthenView>(*equipment));
}
