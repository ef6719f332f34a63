#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "manager/FightEntryManager.h"
#include "manager/TouchManager.h"
#include "modules/expedition/ExpeditionFactory.h"
#include "modules/expedition/model/ExpeditionModel.h"
#include "modules/lineup/HeroArrayView.h"
#include "protocol/services/fight.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"

using Service = protocol::ExpeditionService;

namespace {

/// Who guards a stage.
class ExpeditionFightView : public Window {
public:
    explicit ExpeditionFightView(int stage) : Window("ExpeditionFightView", "YZZhanDou")
    {
        for (const char* later : {"bg_pingzhi", "text_yizhansheng", "Btn_BuZheng", "Btn_zhandou"}) setVisibleOf(later, false);
        setText("Text_JueSeName", "");
        onTap("Btn_BuZheng", HeroArrayView::openView);
        onTap("Btn_zhandou", [this, stage] {
            askOnce("Btn_zhandou", Service::challengeRequest(stage), [](const protocol::FightVo& fight) { FightEntryManager::enterFight(fight); });
        });
        closeOn("Btn_GuanBi");
        TouchManager::addTouchNode(*this, find("bg_01"));
        ask(Service::rivalInfoRequest(stage), [this, stage](const protocol::ExpeditionRivalVo& rival) { showPlayeInfo(rival, stage); });
    }

private:
    void showPlayeInfo(const protocol::ExpeditionRivalVo& rival, int stage)
    {
        constexpr int rarityOfNobody = 2;
        const auto leader = rival.heroDataIds.empty() ? nullptr : DataCache::getHeroData(rival.heroDataIds.front());
        setText("Text_JueSeName", rival.name);
        find<stage::Image>("bg_pingzhi").setPicture(ItemUtils::getTextBgIcon(leader ? leader->rarity() : rarityOfNobody));
        setVisibleOf("bg_pingzhi", true);
        showHeroes(rival.heroDataIds);

        const auto& record = ExpeditionModel::getInstance().getExpeditionVo();
        const bool won = record && stage < record->expeditionLevel;
        setVisibleOf("text_yizhansheng", won);
        setVisibleOf("Btn_BuZheng", !won);
        setVisibleOf("Btn_zhandou", !won);
    }

    void showHeroes(const std::vector<int>& heroDataIds)
    {
        constexpr stage::Vec2 first{50, 80};
        double left = first.x;
        for (const int id : heroDataIds) {
            const auto hero = DataCache::getHeroData(id);
            if (!hero) continue;
            const auto frame = find("Panel_Load").addChild(std::make_shared<stage::Image>("images/NewUi/Icon/icon_tubiaokuang01.png"));
            frame->setPosition(left, first.y);
            left += frame->size().width;
            const auto face = frame->addChild(std::make_shared<stage::Image>(ItemUtils::getSmallIcon(*hero)));
            face->setPosition(frame->size().width / 2, frame->size().height / 2);
        }
    }
};

}  // namespace

void ExpeditionFactory::openExpeditionFightView(int stage)
{
    if (!SceneManager::getUIByName("ExpeditionFightView")) SceneManager::addUI(std::make_shared<ExpeditionFightView>(stage));
}
