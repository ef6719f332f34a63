#include <fmt/format.h>

#include "game/data/ActivityTables.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/ModuleOpenManager.h"
#include "modules/dailyTask/DailyTaskListItem.h"
#include "modules/dailyTask/DailyTaskModel.h"
#include "modules/dailyTask/DailyTaskModule.h"
#include "modules/equipment/EquipModule.h"
#include "modules/feast/FeastModule.h"
#include "modules/friends/FriendsModule.h"
#include "modules/home/HomeModule.h"
#include "modules/pve/PVEManager.h"
#include "modules/qiu/QiuModule.h"
#include "modules/snatch/SnatchModule.h"
#include "modules/sports/SportsModule.h"
#include "modules/starStone/StarStoneModule.h"
#include "modules/trialTower/TrialTower.h"
#include "protocol/game_model_const.h"
#include "protocol/services/daily_task.h"
#include "publicUi/AttainPropsWindow.h"
#include "scenes/SceneManager.h"
#include "utils/TextFieldUtils.h"

namespace {

using Const = protocol::GameModelConst;
using protocol::DailyTaskInfo;
using protocol::TaskInfoVo;

constexpr int fullScore = 100;

struct Chest {
    const char *panel, *points;
};
constexpr Chest chests[] = {{"Panel_greedbaoxiang", "text_30"}, {"Panel_purplebaoxiang", "text_60"}, {"Panel_redbaoxiang", "text_100"}};

void openActivityDungeons()
{
    if (ModuleOpenManager::checkOpen(Const::ModuleOpenData_ID_ADVENTURE_ACTIVITY)) PVEManager::openAcventureList(Const::ChapterData_TYPE_ACTIVE);
}

/// Where each task is done, by the rows of DailyTaskData.
const std::map<int, void (*)()> places = {
    {1, FeastModule::openFeastView},
    {2, TrialTower::show},
    {3, FriendsModule::openFriendsView},
    {4, EquipModule::showEquipView},
    {5, StarStoneModule::openWarSoulView},
    {6, HomeModule::openHomeView},
    {7, openActivityDungeons},
    {8, [] { SportsModule::openSports(SportsModule::Page::Challenge, 0); }},
    {9, [] { SnatchModule::openSnathcView(); }},
    {10, [] { PVEManager::openAcventureList(Const::ChapterData_TYPE_NORMAL); }},
    {11, [] { PVEManager::openAcventureList(Const::ChapterData_TYPE_ELITE); }},
    {12, QiuModule::openQiuView},
};

/// What is still to do comes first, and of that what brings most.
std::vector<TaskInfoVo> sorted(std::vector<TaskInfoVo> tasks)
{
    std::erase_if(tasks, [](const TaskInfoVo& task) { return !DataCache::getDailyTaskData(task.id); });
    std::ranges::stable_sort(tasks, {}, [](const TaskInfoVo& task) {
        const DailyTaskData& row = *DataCache::getDailyTaskData(task.id);
        return std::pair(task.finishTimes >= row.needTimes, -row.integral);
    });
    return tasks;
}

class DailyTaskView : public Window {
public:
    DailyTaskView() : Window("DailyTaskView", "MeiRiRenWu"), list_(find<stage::ListView>("ListView_renwuneirong"))
    {
        closeOn("btn_guanbi");
        list_.setTemplate(stage::takeOut(find("bg_renwuneiyong")));
        for (int chest = 0; chest < int(std::size(chests)); ++chest)
            find(find(chests[chest].panel), "btn_nothing").onTap([this, chest] { getAward(chest); });
        updateData({0, {0, 0, 0}, {}});
        whenOutdated([this] { initData(); });
        initData();
    }

private:
    void initData()
    {
        ask(protocol::DailyTaskService::getDailyTaskRequest(), [this](const DailyTaskInfo& tasks) { updateData(tasks); });
    }

    void updateData(const DailyTaskInfo& tasks)
    {
        score_ = tasks.integral;
        opened_ = tasks.gotAwardInfo;
        opened_.resize(std::size(chests));
        setText("Label_dangqianjifen", fmt::format("{}/{}", score_, fullScore));
        find<stage::ProgressBar>("pb_jingyan").setPercent(100.0 * score_ / fullScore);
        setBoxState();
        list_.removeAll();
        for (const TaskInfoVo& task : sorted(tasks.taskInfo))
            DailyTaskListItem(list_.append()).setData(*DataCache::getDailyTaskData(task.id), task.finishTimes, [this, id = task.id] { goTask(id); });
    }

    void setBoxState()
    {
        for (std::size_t i = 0; i < std::size(chests); ++i) {
            const auto award = DataCache::getDailyTaskAwardData(int(i) + 1);
            if (!award) continue;
            stage::Widget& panel = find(chests[i].panel);
            TextFieldUtils::customTextRarityOutline(find<stage::Text>(panel, chests[i].points), std::to_string(award->integral));
            const bool ready = !opened_[i] && score_ >= award->integral;
            find(panel, "btn_baoxiang01").setVisible(!opened_[i] && !ready);
            find(panel, "btn_baoxiang02").setVisible(ready);
            find(panel, "btn_baoxiang03").setVisible(opened_[i]);
            stage::Widget& open = find(panel, "btn_baoxiang02");
            if (!ready || !open.children().empty()) continue;
            open.addChild(EffectManager::getArmature(EffectManager::EFFECT_NAME_CHAPTER_BOX), -1)
                ->setPosition(open.size().width / 2, open.size().height / 2);
        }
    }

    void getAward(int chest)
    {
        const auto award = DataCache::getDailyTaskAwardData(chest + 1);
        if (!award) return;
        std::vector<protocol::DropItemVo> items;
        for (std::size_t i = 0; i < award->itemId.size(); ++i)
            if (award->itemId[i]) items.push_back({award->itemId[i], award->count[i]});
        const auto state = opened_[std::size_t(chest)] ? AttainPropsWindow::AWARD_STATE_GOT
            : score_ >= award->integral                ? AttainPropsWindow::AWARD_STATE_CANGET
                                                       : AttainPropsWindow::AWARD_STATE_CANNOTGET;
        AttainPropsWindow::showWindow(items, AttainPropsWindow::TITLE_TYPE_DAILYTASK, guarded([this, chest] { claim(chest); }), state);
    }

    void claim(int chest)
    {
        askOnce("Panel_baoxiang", protocol::DailyTaskService::getAwardRequest(chest), [this, chest] {
            opened_[std::size_t(chest)] = 1;
            setBoxState();
            DailyTaskModel::getInstance().dispatchEvent(DailyTaskModel::NOTIFY_GET_DAILYTASK_AWARD_DONE);
            if (View* rewards = SceneManager::getUIByName("AttainPropsWindow")) SceneManager::removeUI(*rewards);
            ErrorMessageManager::showTip("领取奖励成功！");
        });
    }

    void goTask(int id)
    {
        const auto place = places.find(id);
        if (place == places.end()) return;
        place->second();
        close();
    }

    stage::ListView& list_;
    int score_ = 0;
    std::vector<int> opened_;  // of the chests
};

}  // namespace

void DailyTaskModule::openDailyTaskView() { SceneManager::addUI(std::make_shared<DailyTaskView>()); }
