/*
 * Shows the bonuses of one piece and has the server reroll them. The state is fetched before the
 * window is built, and each later answer ends in updateEquipData, which switches between the panel
 * for refining and the one for a waiting result. A refine request carries the ticked kind and a
 * count; its effect plays first, and only then does the result appear. While playing_ is set,
 * refine and replace do nothing. Refining again and discarding both pass through lose, which may
 * ask the player first.
 */
#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "manager/EffectManager.h"
#include "manager/Me.h"
#include "manager/PackageManager.h"
#include "manager/PlayerManager.h"
#include "modules/equipment/EquipModule.h"
#include "modules/equipment/model/EquipmentModel.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/services/item.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/RarityCard.h"
#include "scenes/SceneManager.h"

namespace {

using Const = protocol::GameModelConst;
using protocol::EquipRefinedVo;
using protocol::ItemService;

/// One bonus: what the piece has, and what refining would make of it.
class EquipRefinedAttrItem : ViewPart {
public:
    explicit EquipRefinedAttrItem(stage::Widget& row) : ViewPart(row) {}

    void setData(const protocol::RefinedAttrVo& bonus, bool waits)
    {
        setText("text_jichu", bonus.baseValue > 0 ? fmt::format("{}", bonus.baseValue) : "");
        const bool greatest = bonus.maxValue == Const::RefinedAttrVo_IS_MAX_VALUE;
        write("text_jiacheng", fmt::format("(+{}", bonus.refinedValue));
        // changeValue has two meanings here: while a result waits it is the difference, written as
        // +12, -5 or +0, and otherwise it is the maximum that the bonus can reach.
        write("text_zhuangtai",
            greatest    ? "已达到最大值"
                : waits ? fmt::format("{}{}", bonus.changeValue >= 0 ? "+" : "", bonus.changeValue)
                        : fmt::format("最大{}", bonus.changeValue));
        // Only a rise that still waits for a decision gets the better colour. A fall, no change
        // and a maximum all get the other one.
        find<stage::Text>("text_zhuangtai").setColor(waits && !greatest && bonus.changeValue > 0 ? better : notBetter);
        setVisibleOf("icon_jiantou", waits && bonus.changeValue != 0);
        find<stage::Image>("icon_jiantou")
            .setPicture(bonus.changeValue > 0 ? "images/NewUi/Icon/icon_shuxingjiantou01.png" : "images/NewUi/Icon/icon_shuxingjiantou02.png");
        // Comes after the texts are written, because their lengths decide where the parts of the
        // row stand.
        find<stage::Panel>("Panel_jiacheng").setLine(stage::Panel::Line::Row);
    }

private:
    static constexpr stage::Color better{0, 180, 0}, notBetter{139, 0, 2};

    /// The bracket follows right after the words.
    void write(std::string_view text, const std::string& words)
    {
        auto& label = find<stage::Text>(text);
        label.setFree();
        label.setText(words);
    }
};

/// Rerolls the bonuses of a piece. The result waits until the player takes or leaves it.
class EquipRefinedView : public Window {
public:
    // The piece must have an extension and a row in the tables, since both are dereferenced during
    // construction.
    EquipRefinedView(const protocol::PackItemVo& item, const EquipRefinedVo& state)
        : Window("EquipRefinedView", "ZhuangBeiXiLian"), card_(layout(), {.picture = "ic_zhuangbei"}), ownId_(item.extension->id)
    {
        closeOn("btn_guanbi");
        showPiece(item);
        // The rows must exist before updateEquipData fills them at the end of the constructor.
        for (int i = 1; i <= 4; ++i) rows_.push_back(std::make_unique<EquipRefinedAttrItem>(find(rowName(i))));
        // The new state of the box is ignored: a tap on the ticked box ticks it again, so one kind
        // is always chosen.
        for (const auto& [box, kind] : kinds) find<stage::CheckBox>(box).onChange([this, chosen = kind](bool) { choose(chosen); });
        choose(Const::EquipRefinedVo_SILVER_REFINED_TYPE);
        const std::pair<const char*, int> buttons[] = {{"btn_xilian01", 1}, {"btn_xilian02", 5}, {"btn_xilian03", 10}};
        for (const auto& [button, times] : buttons) onTap(button, [this, tapped = button, count = times] { refine(tapped, count); });
        // times_ is read when the refining starts, not when the button is set up, so it repeats
        // the count of the result on show.
        onTap("btn_zaixilian", [this] { lose([this] { refine("btn_zaixilian", times_); }); });
        onTap("btn_quxiao", [this] { lose([this] { replace("btn_quxiao", discard); }); });
        onTap("btn_tihuan", [this] { replace("btn_tihuan", accept); });
        // An answer may have been lost with the connection, so the state is asked for again.
        // lastRefinedTimes brings back the count for the button that refines again.
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] {
            ask(ItemService::preEquipRefinedRequest(ownId_), [this](const EquipRefinedVo& now) { updateEquipData(now, now.lastRefinedTimes); });
        });
        for (const auto* event : {&PlayerManager::PLAYER_GOLD_UPDATE, &PlayerManager::PLAYER_SILVER_UPDATE})
            listen(PlayerManager::getInstance(), *event, [this] { showPurse(); });  // he may have bought some
        listen(PackageManager::getInstance(), PackageManager::UPDATE_PROPS_PACKAGE, [this] { showPurse(); });
        updateEquipData(state, state.lastRefinedTimes);
    }

private:
    // The values go to the server as 0 and 1, so the order of the names matters.
    enum Choice { accept, discard };
    static constexpr std::pair<const char*, int> kinds[] = {{"cb_xilianshi", Const::EquipRefinedVo_ORDINARY_REFINED_TYPE},
        {"cb_yinliang", Const::EquipRefinedVo_SILVER_REFINED_TYPE}, {"cb_yuanbao", Const::EquipRefinedVo_ADVANCED_REFINED_TYPE}};
    static std::string rowName(int row) { return fmt::format("Panel_shuxing{:02}", row); }

    void showPiece(const protocol::PackItemVo& item)
    {
        const EquipData& row = *DataCache::getEquipData(item.itemId);
        card_.show(row);
        setNumber("text_dengji", item.extension->level);
        setNumber("text_xiaohao", 1);
        setNumber("text_yinliangjia", Const::EquipRefinedVo_ONCE_REFINED_NEED_SILVER);
        setNumber("text_yuanbaojia", Const::EquipRefinedVo_ONCE_REFINED_NEED_GOLD);
    }

    /// The last one counts, and it alone is ticked.
    void choose(int kind)
    {
        kind_ = kind;
        for (const auto& [box, its] : kinds) find<stage::CheckBox>(box).setTicked(its == kind);
    }

    void updateEquipData(const EquipRefinedVo& state, int times)
    {
        const bool waits = state.replace == Const::EquipRefinedVo_NOTREPLACE;
        setVisibleOf("Panel_xilian", !waits);
        setVisibleOf("Panel_dengdai", waits);
        // Rows without a bonus are hidden, and bonuses beyond the last row are not drawn. Widget
        // names count from 1, so index 2 belongs to Panel_shuxing03.
        for (std::size_t i = 0; i < rows_.size(); ++i) {
            const bool shown = i < state.refinedAttrs.size();
            setVisibleOf(rowName(int(i) + 1), shown);
            if (!shown) continue;
            find<stage::Image>(fmt::format("txt_shuxing{:02}", i + 1))
                .setPicture(EquipmentModel::getEquipEffectTypeIcon(state.refinedAttrs[i].attrId));
            rows_[i]->setData(state.refinedAttrs[i], waits);
        }
        const auto rises = [](const protocol::RefinedAttrVo& bonus) { return bonus.changeValue > 0; };
        const auto falls = [](const protocol::RefinedAttrVo& bonus) { return bonus.changeValue < 0; };
        // Changes of +3 and 0 are worth keeping; +3 with -1, or nothing but zeros, are not. Once
        // no result waits this is false, so lose does not ask.
        worthKeeping_ = waits && std::ranges::any_of(state.refinedAttrs, rises) && std::ranges::none_of(state.refinedAttrs, falls);
        // Only 5 and 10 have a picture of their own; another count, such as 0, is taken as 1.
        times_ = times == 5 || times == 10 ? times : 1;
        find<stage::Image>("txt_zaixilian").setPicture(fmt::format("images/NewUi/Text/text_axilian0{}.png", times_ == 10 ? 3 : times_ == 5 ? 2 : 1));
        showPurse();
    }

    void showPurse()
    {
        setNumber("text_yinliang", me::silver());
        setNumber("text_yuanbao", me::gold());
        setNumber("text_xilianshi", PackageManager::getInstance().getPropsNum(Const::EquipRefinedVo_REFINED_STONE_ID));
    }

    /// What lets the waiting result go. One that takes nothing from the piece would go by a stray tap only.
    void lose(std::function<void()> deed)
    {
        // During the effect the deed is called at once and returns by itself because of playing_.
        // So no question comes up that would judge the previous result by worthKeeping_.
        if (playing_ || !worthKeeping_) return deed();
        CommonHintWindow::showWindow(guarded(std::move(deed)), {}, "这次洗炼只升不降，还没有保留，真的不要了吗？");
    }

    void refine(std::string_view button, int times)
    {
        if (playing_) return;
        askOnce(button, ItemService::equipRefinedRequest(ownId_, kind_, times), [this, times](const EquipRefinedVo& state) {
            // Set before the effect starts, so that no tap can refine again or decide on a result
            // that is not on show yet. The end of the effect must clear it, or the buttons would
            // stay without effect.
            playing_ = true;
            // The callback keeps its own copy of the state, because the effect ends later than
            // this handler.
            find("eff_kapai")
                .addChild(EffectManager::playeArmatureOneTime(EffectManager::EFFECT_NAME_EQUIP_REFINED, true, [this, state, times](stage::Figure&) {
                    playing_ = false;
                    updateEquipData(state, times);
                }));
        });
    }

    void replace(std::string_view button, Choice choice)
    {
        if (playing_) return;
        // Either choice settles the waiting result, so the count goes back to 1.
        askOnce(button, ItemService::replaceRefinedRequest(ownId_, choice), [this](const EquipRefinedVo& state) { updateEquipData(state, 1); });
    }

    RarityCard card_;
    const protocol::Id ownId_;
    std::vector<std::unique_ptr<EquipRefinedAttrItem>> rows_;
    int kind_ = 0;
    int times_ = 1;              // of the result that waits
    bool worthKeeping_ = false;  // some bonuses would rise, and none fall
    bool playing_ = false;       // the result is there, but not to be seen yet
};

}  // namespace

void EquipModule::showEquipRefinedView(const protocol::PackItemPtr& equipment)
{
    ServiceAction::makeRequest(ItemService::preEquipRefinedRequest(equipment->extension->id), [equipment](const EquipRefinedVo& state) {
        // The former window goes only when the answer has come. Two windows under one name could
        // not be told apart by getUIByName.
        if (View* former = SceneManager::getUIByName("EquipRefinedView")) SceneManager::removeUI(*former);
        SceneManager::addUI(std::make_shared<EquipRefinedView>(*equipment, state));
    });
}
