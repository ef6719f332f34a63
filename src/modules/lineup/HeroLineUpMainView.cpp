/*
 * Builds the line-up window and keeps its parts in step with LineUpModel. An entry point removes a
 * window that is still open, fills the model and then adds a new window, whose constructor already
 * reads the model. A tap on a place or an arrow goes to the model, and its HERO_SELECTED_CHANGE
 * event comes back to showSelected, which marks the place and redraws the hero page, the equipment
 * and the star stones. When the window is disposed of, it closes the model.
 */
#include "modules/lineup/HeroLineUpMainView.h"

#include "game/rules/Limits.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "modules/lineup/HeroArrayView.h"
#include "modules/lineup/model/LineUpModel.h"
#include "modules/lineup/view/HeroBackupInfoView.h"
#include "modules/lineup/view/HeroHeadPageView.h"
#include "modules/lineup/view/HeroLineupEquipInfoView.h"
#include "modules/lineup/view/LineUpLeftListItem.h"
#include "modules/lineup/view/StarStoneEquipView.h"
#include "protocol/services/hero.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"

namespace {

using Guide = GuideParamsData::arrayView;

class LineUpWindow : public Window {
public:
    LineUpWindow()
        : Window("HeroLineUpMainView", "ZhenRong"),
          page_(layout()),
          equipInfo_(find("Panel_zhenrong02")),
          starStones_(find("Panel_zhenrong02")),
          backupInfo_(find("Panel_houyuan"))
    {
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_close, find("btn_close_nor"));
        onTap("btn_close_nor", [this] {
            close();
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_close);
        });
        addPlaces();
        wireButtons();
        showTab(false);
        // Has to be in place before the refresh() at the end: that one selects the current place
        // again, and the event it causes is what first fills the selected hero's parts.
        listen(model(), LineUpModel::HERO_SELECTED_CHANGE, [this](int place) { showSelected(place); });
        // Somebody else's heroes come from the copy handed to open(), so changes to the player's
        // own list do not concern them.
        if (model().ifPlayerData()) listen(PlayerHeroManager::getInstance(), PlayerHeroManager::HERO_LIST_UPDATE, [this] { refresh(); });
        listen(model(), LineUpModel::EQUIP_POINT_UPDATE, [this] {
            showTabDots();
            for (const auto& place : places_) place->showDot();
        });
        listen(PlayerManager::getInstance(), PlayerManager::PLAYER_POWER_UPDATE, [this] { equipInfo_.refresh(); });  // it comes after the heroes
        refresh();
    }

    /// Moves the strip until the place is in sight. One that is stays where it is: the next tap finds its neighbours there.
    void showLeftListItem(int place)
    {
        auto& list = find<stage::ListView>("ListView_zuocehuadong");
        const double height = list.row(0)->size().height, seen = list.size().height, above = list.range() * list.percent() / 100;
        // A range of 0 or less means that nothing can scroll, and it would be a bad divisor below.
        // The 1 on either side lets a row count as seen in spite of rounding.
        if (list.range() <= 0 || ((place - 1) * height > above - 1 && place * height < above + seen + 1)) return;
        // Puts the row's end at the end of the visible part. With rows of 100, 350 in sight and a
        // range of 250, place 5 gives (500 - 350) / 250, so 60 percent; place 1 would be negative
        // and becomes 0.
        list.jumpTo(100 * std::max(0.0, place * height - seen) / list.range());
    }

private:
    static LineUpModel& model() { return LineUpModel::getInstance(); }

    void addPlaces()
    {
        auto& list = find<stage::ListView>("ListView_zuocehuadong");
        list.setTemplate(stage::takeOut(find("Panel_juese")));
        list.setArrow(false);  // there is a button below it
        list.onReached([&list] { list.setDraggable(!GuideMaskLayer::getInstance().guiding()); });
        for (int place = 1; place <= rules::mainSlots; ++place)
            places_.push_back(std::make_unique<LineUpLeftListItem>(list.append(), place, [this](int chosen) {
                // A tap on the strip also leads back from the backups to the heroes.
                showTab(false);
                model().changeSeleted(chosen);
            }));
    }

    void wireButtons()
    {
        const bool own = model().ifPlayerData();
        setVisibleOf("btn_buzheng", own);
        onTap("btn_zhuangbei", [this] { changeState(false); });
        onTap("btn_zhanhun", [this] { changeState(true); });
        // Takes over the state that open() has put into the model before the window was made.
        changeState(model().starStones());
        onTap("btn_buzheng", HeroArrayView::openView);
        onTap("btn_houyuan", [this] { showTab(true); });
        onTap("btn_zhenrong", [this] { showTab(false); });
        onTap("btn_huadong_up", [this] { step(-1); });
        onTap("btn_huadong_down", [this] { step(1); });
    }

    /// The hero's attributes stay, whatever else is shown of him.
    void changeState(bool starStones)
    {
        model().setStarStones(starStones);
        equipInfo_.showCarried(!starStones);
        // Both views sit on Panel_zhenrong02, so one has to go when the other comes.
        starStones_.setVisible(starStones);
        setVisibleOf("btn_zhanhun", !starStones);
        setVisibleOf("btn_zhuangbei", starStones);
    }

    void step(int way)
    {
        const int place = model().getSelectedIndex() + way;
        // Each way checks just the end it moves towards. With 4 open places, down from 4 gives 5
        // and does nothing, while up from a place beyond the open ones still works.
        if (way < 0 ? place >= 1 : place <= model().getOpenCount()) model().changeSeleted(place);
    }

    void showTab(bool backups)
    {
        backups_ = backups;
        for (const char* widget : {"Panel_zhenrong02", "ic_zhenrong", "btn_houyuan"}) setVisibleOf(widget, !backups);
        for (const char* widget : {"Panel_houyuan", "ic_houyuan", "btn_zhenrong"}) setVisibleOf(widget, backups);
        // Must follow the loops, since the first of them shows this button again. Without it there
        // is no way to the backups of another player.
        if (!model().ifPlayerData()) setVisibleOf("btn_houyuan", false);
        // refresh() leaves the backups out while they are hidden, so they are brought up to date
        // when they appear.
        if (backups) backupInfo_.refresh();
    }

    /// None for somebody else's heroes.
    void showTabDots()
    {
        setVisibleOf("ic_tab_tishi02", model().ifPlayerData() && model().anyDot());
        setVisibleOf("ic_tab_tishi01", model().ifPlayerData() && PlayerManager::getInstance().getBackUpableNew());
    }

    /// Somebody in the line-up may have changed.
    void refresh()
    {
        showTabDots();
        for (const auto& place : places_) place->refresh();
        page_.refresh();
        if (backups_) backupInfo_.refresh();
        // Selecting the same place again is intended: the event redraws everything that depends on
        // the selection, and the server is asked about this place before the others.
        model().changeSeleted(model().getSelectedIndex());
        if (model().ifPlayerData()) model().checkAll();
    }

    void showSelected(int place)
    {
        // Places count from 1, the vector from 0.
        for (int each = 1; each <= rules::mainSlots; ++each) places_[std::size_t(each) - 1]->setSelected(each == place);
        // The strip moves just when the selection really changes. A refresh selects the same place
        // again and must not pull the strip away from where the player has dragged it.
        if (std::exchange(selected_, place) != place) showLeftListItem(place);
        page_.updateSelected();
        equipInfo_.refresh();
        starStones_.refresh();
    }

    void onDispose() override { model().close(); }

    std::vector<std::unique_ptr<LineUpLeftListItem>> places_;
    HeroHeadPageView page_;
    HeroLineupEquipInfoView equipInfo_;
    StarStoneEquipView starStones_;
    HeroBackupInfoView backupInfo_;
    bool backups_ = false;
    // The place shown last, kept apart from the model's to notice a change. It starts at 1, which
    // is also what the model reports while nothing is selected.
    int selected_ = 1;
};

void open(protocol::Shared<const protocol::ShowPlayerVo> other, bool starStones = false)
{
    // The former window goes first because its disposal closes the model, which would wipe the
    // data set below.
    if (View* former = SceneManager::getUIByName("HeroLineUpMainView")) SceneManager::removeUI(*former);
    LineUpModel::getInstance().setData(std::move(other));
    // Has to follow setData(), which resets this flag.
    LineUpModel::getInstance().setStarStones(starStones);
    SceneManager::addUI(std::make_shared<LineUpWindow>());
    // Comes last, once the new window has registered its widgets for the guide.
    GuideController::reGuide();
}

}  // namespace

// An empty pointer stands for the player himself.
void HeroLineUpMainView::show() { open({}); }
void HeroLineUpMainView::showStarStones() { open({}, true); }
// The window works on its own copy, so the caller's object need not outlive the call.
void HeroLineUpMainView::showOtherPlayer(const protocol::ShowPlayerVo& player) { open(std::make_shared<protocol::ShowPlayerVo>(player)); }
