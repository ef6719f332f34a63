#include "modules/playerUpdate/PlayerLevelUpgradeManager.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "publicUi/fightResultView/FightResultWindow.h"
#include "scenes/SceneManager.h"

namespace {

class BossSummary : public Window {
public:
    BossSummary(const protocol::QiuEndVo& end, std::function<void()> confirmed) : Window("QiuFightCompleteResultView", "MoWangJiangLi")
    {
        setText("text_jishashu", end.killer.empty() ? "暂无" : end.killer);
        setNumber("text_gongjishu", end.damage);
        setNumber("text_shanghaishu", end.ranking);
        setNumber("text_yinliangshu", end.silver);
        setNumber("text_weiwangshu", end.prestige);
        onTap("Btn_QueDing", [this, confirmed = std::move(confirmed)] {
            if (confirmed) confirmed();
            close();
        });
        fightResult::play(layout(), {"Guang", "QiZhi", "XingXing", "BiaoTi"});
    }
};

}  // namespace

void QiuFightCompleteResultView::showResult(const protocol::QiuEndVo& end, std::function<void()> confirmed)
{
    PlayerLevelUpgradeManager::checkUpgradeView();  // this window lies above that one
    SceneManager::addUI(std::make_shared<BossSummary>(end, std::move(confirmed)));
}
