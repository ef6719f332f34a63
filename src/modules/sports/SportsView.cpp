#include <fmt/format.h>

#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "manager/ModuleOpenManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "modules/sports/SportsControl.h"
#include "modules/sports/SportsModule.h"
#include "modules/sports/model/SportsModel.h"
#include "modules/sports/view/ExchangeListView.h"
#include "modules/sports/view/SportsListView.h"
#include "protocol/game_model_const.h"
#include "protocol/services/player.h"
#include "publicUi/AttainPropsWindow.h"
#include "publicUi/Tabs.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"

namespace {

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::jingJiListView;
using Page = SportsModule::Page;
using protocol::AthleticsMultiResultVo;
using protocol::AthleticsRivalVo;

void tellPrestige(const std::string& rank, std::int64_t prestige) { ErrorMessageManager::showTip(fmt::format("{}\n获得威望{}", rank, prestige)); }

/// The page of the best ten.
class RankListView : ViewPart {
public:
    explicit RankListView(stage::Widget& page) : ViewPart(page), list_(find<stage::ListView>("ListView_paihang"))
    {
        list_.setTemplate(stage::takeOut(find("Panel_paiming")));
    }

    /// Once: they stay as they were first shown.
    void setData(const std::vector<AthleticsRivalVo>& best)
    {
        if (list_.count() > 0) return;
        for (const AthleticsRivalVo& entry : best) {
            stage::Widget& row = list_.append();
            showPlace(row, entry);
            find(row, "btn_zhenrong").onTap([id = entry.id, robot = entry.robot] {
                if (robot) ErrorMessageManager::showTip("此人设置了保密，无法查看");
                else PlayerHeroManager::showPlayerInfo(id);
            });
        }
    }

private:
    stage::ListView& list_;
};

/// What several challenges at once have brought.
class SportsMultiTimesRequestView : ViewPart {
public:
    explicit SportsMultiTimesRequestView(stage::Widget& box) : ViewPart(box), list_(find<stage::ListView>("ListView_jieguo"))
    {
        list_.setTemplate(stage::takeOut(find("Panel_jieguohang")));
    }

    void setData(const AthleticsMultiResultVo& result)
    {
        widgets().setVisible(true);
        find<stage::Text>(find("btn_queding"), "text_cishu").setNumber(result.times);
        list_.removeAll();
        for (int time = 1; time <= result.times; ++time) {
            stage::Widget& row = list_.append();
            const auto write = [&](const char* text, const std::string& value) { find<stage::Text>(row, text).setText(value); };
            write("text_cishu", std::to_string(time));
            write("text_yinliang", fmt::format("+{}", result.silver));
            write("text_jingyan", fmt::format("+{}", result.exp));
            write("text_huoli", fmt::format("-{}", result.energy));
        }
        list_.jumpToStart();
        tellPrestige("您的排名不变", result.prestige * result.times);
        onTap("btn_queding", [this, items = result.dropItems] {
            AttainPropsWindow::showWindow(items);
            widgets().setVisible(false);
        });
    }

private:
    stage::ListView& list_;
};

class SportsView : public Window {
public:
    SportsView(Page page, std::optional<std::int64_t> prestigeWon)
        : Window("SportsView", "JingJi"),
          result_(find("Panel_wulian")),
          rivals_(find("Panel_jingji"), guarded([this](const AthleticsMultiResultVo& result) { result_.setData(result); })),
          goods_(find("Panel_duihuan")),
          best_(find("Panel_paihang")),
          rank_(find<stage::Text>("text_paiming")),
          prestige_(find<stage::Text>("text_weiwang")),
          energy_(find<stage::Text>("text_huoli")),
          left_(find<stage::Text>("text_daojishi")),
          toSettlement_(left_),
          tabs_(layout(), {{"Panel_jingji", "btn_jingji"}, {"Panel_duihuan", "btn_duihuan"}, {"Panel_paihang", "btn_paihang"}},
              [this](int) { showPage(); }),
          follows_(!prestigeWon),
          prestigeWon_(prestigeWon.value_or(0)),
          rankBefore_(arena().getPlayerCacheRank())
    {
        SportsControl::free();
        for (const char* stands : {"Panel_qizhi", "Panel_qizhi02"}) EffectManager::playIn(find(stands), "eff_qizhi");
        EffectManager::playIn(find("Panel_wuku"), "eff_wuku");
        for (stage::Text* text : {&rank_, &prestige_, &energy_, &left_}) text->setText("");
        listen(arena(), SportsModel::SPORTS_INFO_UPDATE, [this] { show(*arena().getSportsVo()); });
        listen(PlayerManager::getInstance(), PlayerManager::PLAYER_PRESTIGE_UPDATE, [this] {
            follows_ = false;
            updateInfo();
        });
        listen(PlayerManager::getInstance(), PlayerManager::PLAYER_ENERGY_UPDATE, [this] { updateInfo(); });
        listen(NetStateModel::RECONNECT_SUC_EVENT, SportsControl::free);
        whenOutdated(SportsControl::getAthleticsInfoRequest);
        closeOn("btn_guanbi");
        setHandler([this](stage::NodeEvent event) {
            if (event != stage::NodeEvent::EnteringFinished) return;
            entered_ = true;
            showPrestigeAward();
        });
        SportsControl::getAthleticsInfoRequest();
        tabs_.open(int(page) - 1);
    }

private:
    static SportsModel& arena() { return SportsModel::getInstance(); }

    void show(const protocol::AthleticsInfoVo& record)
    {
        answered_ = true;
        updateInfo();
        toSettlement_.start(arena().untilSettlement(), [this] {
            constexpr double untilPaid = 3;
            left_.setText("正在发奖中...");
            after(untilPaid, SportsControl::getAthleticsInfoRequest);
        });
        rivals_.setData(record.athleticsRivals);
        rivals_.refreshListView(list());
        showPage();
        showPrestigeAward();
    }

    SportsModel::List list() const { return follows_ ? SportsModel::List::Follows : SportsModel::List::Stays; }

    void updateInfo()
    {
        const protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
        prestige_.setNumber(player.prestige);
        energy_.setNumber(player.energy);
        const int rank = arena().getPlayerRank(player.id, list());
        if (!answered_ || rank == SportsModel::noRank) return;
        arena().setPlayerCacheRank(rank);
        rank_.setNumber(rank);
    }

    /// What needs the server's record is filled once it is there.
    void showPage()
    {
        const Page page = Page(tabs_.current() + 1);
        GuideViewManager::getInstance().unRegistWindow(Guide::windowId);
        if (page == Page::Challenge) rivals_.enterGuide();
        if (!answered_) return;
        if (page == Page::Exchange) goods_.setData();
        if (page == Page::Ranking) best_.setData(arena().getSportsVo()->frontTenRanking);
    }

    /// After a fight: once the player sees the window, and the server has told his new place.
    void showPrestigeAward()
    {
        if (!entered_ || !answered_ || prestigeWon_ <= 0) return;
        const protocol::Id& own = me::id();
        const int rank = arena().getPlayerRank(own);
        const bool risen = rank < rankBefore_;
        const auto list = risen ? SportsModel::List::Follows : SportsModel::List::Stays;
        arena().getPlayerRank(own, list);
        tellPrestige(risen ? fmt::format("您的排名上升到{}", rank) : "您的排名不变", std::exchange(prestigeWon_, 0));
        rivals_.refreshListView(list);
    }

    void onDispose() override
    {
        SportsControl::free();
        GuideViewManager::getInstance().unRegistWindow(Guide::windowId);
    }

    SportsMultiTimesRequestView result_;
    SportsListView rivals_;
    ExchangeListView goods_;
    RankListView best_;
    // Below the pages, whose rows have texts of the same names.
    stage::Text &rank_, &prestige_, &energy_, &left_;
    CountDown toSettlement_;
    Tabs tabs_;
    bool follows_;  // the list goes to the player's own place
    std::int64_t prestigeWon_;
    const int rankBefore_;
    bool entered_ = false, answered_ = false;
};

}  // namespace

void SportsModule::openSports(Page page, std::optional<std::int64_t> prestigeWon)
{
    if (ModuleOpenManager::checkOpen(Const::ModuleOpenData_ID_ATHLETICS)) SceneManager::addUI(std::make_shared<SportsView>(page, prestigeWon));
}
