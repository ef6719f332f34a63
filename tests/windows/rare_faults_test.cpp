// Buttons that only some players have: what whoever is rich has long had, or has for one button only.
#include "button_faults.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "modules/activity/ActivityModule.h"
#include "modules/dailyTask/DailyTaskModule.h"
#include "modules/expedition/ExpeditionFactory.h"
#include "modules/gift/AwardCenterView.h"
#include "modules/guild/GuildModule.h"
#include "modules/hero/HeroModule.h"
#include "modules/pet/PetModule.h"
#include "modules/pet/model/PetModel.h"
#include "modules/starStone/StarStoneModule.h"
#include "modules/starStone/model/StarStoneModel.h"
#include "protocol/services/hero.h"

namespace {

struct Chance {
    const char* likeness;
    Sample sample;
    Way way;
};

struct RareFaults : ButtonFaults {
    RareFaults() { app.server().command("clock Fri 12:00"); }  // a meal is served

    /// Each player has another name for his guild. Once he is in one, there is no such window.
    void nameGuild()
    {
        GuildModule::openGuildView();
        settle();
        if (!app.look("GuildApplyView")) return;
        app.tap("GuildApplyView/btn_chuangjianshanzhai");
        app.type("GuildCreateView/text_shanzhaimingchen", fmt::format("水泊{}", logins()));
    }

    /// Whatever he learns, he has not come to his end.
    protocol::PlayerHeroPtr learner()
    {
        if (PackageManager::getInstance().getPropsNum(1003) < 1000)
            for (const char* gift : {"give 1003 9000", "give 3613 90", "give 3614 90"}) app.server().command(gift);
        settle();
        const auto heroes = PlayerHeroManager::getInstance().getHeroList();
        return *std::ranges::find(heroes->heroVos, 416, &protocol::PlayerHeroVo::heroId);
    }

    const std::vector<Chance> chances{
        {"new",
            {"ActivityView", "plan for sale",
                [this] {
                    app.server().command("set gold 1000");
                    ActivityModule::openView(2);
                }},
            {{"ActivityView", "Btn_GouMai"}}},
        {"new", {"ActivityView", "cake", [] { ActivityModule::openView(ActivityModule::KEY_EAT_SESAME_SEED_CAKE); }}, {{"ActivityView", "Btn_Chi"}}},
        {"new", {"MainView3", "online gift", [] {}}, {{"MainView3", "btn_zaixianlingqu_nor"}, {"AttainPropsWindow", "Btn_QueDing"}}},
        {"rich", {"DailyTaskView", "last chest", DailyTaskModule::openDailyTaskView},
            {{"DailyTaskView", "btn_nothing", 2}, {"AttainPropsWindow", "Btn_QueDing"}}},
        {"rich", {"AwardCenterView", "one award", AwardCenterView::open}, {{"AwardCenterView", "Btn_LingQu", 1}}},
        {"middle", {"GuildCreateView", "for gold", [this] { nameGuild(); }}, {{"GuildCreateView", "btn_yuanbaichuangjian"}}},
        {"middle", {"GuildCreateView", "for silver", [this] { nameGuild(); }}, {{"GuildCreateView", "btn_yinbichuangjian"}}},
        {"rich", {"GuildView", "building", GuildModule::openGuildView}, {{"GuildView", "btn_kezhanshengji"}, {"CommonHintWindow", "Button_QueDing"}}},
        {"rich",
            {"PosthouseView", "today's offers",
                [this] {
                    if (PlayerManager::getInstance().getPlayerInfo()->expeditionCard < 500) app.server().command("set expeditionCard 1000");
                    ExpeditionFactory::openExpeditionView();
                    settle();
                    app.tap("ExpeditionView/Btn_DuiHuan");
                }},
            {{"PosthouseView", "Btn_duihuan"}}},
        {"middle", {"HeroUpgradeView", "with heroes", [this] { HeroModule::openUpgrade(learner()); }},
            {{"HeroUpgradeView", "btn_zidongqianghua"}, {"HeroUpgradeView", "btn_shengji"}, {"CommonHintWindow", "Button_QueDing"}}},
        {"middle", {"HeroUpgradeView", "with star soul", [this] { HeroModule::openUpgrade(learner()); }, "btn_xinghun"},
            {{"HeroUpgradeView", "btn_yiji"}}},
        {"middle", {"JinJieView", "with all it takes", [this] { HeroModule::openAdvance(learner()); }}, {{"JinJieView", "btn_chongzhu"}}},
        {"rich",
            {"StarStoneUpgradeView", "the best",
                [] { StarStoneModule::openStarStoneUpgradeView(StarStoneModel::getInstance().getUpgradeMaterilVo().back()); }},
            {{"StarStoneUpgradeView", "Ic_Icon"}, {"StarStoneUpgradeView", "Btn_ShengJi"}}},
        {"middle",
            {"PetStrengthenView", "with food",
                [this] {
                    app.server().command("give 3615 6");
                    settle();
                    PetModule::openPetStrengthenView(PetModel::getSelectPet(6).front());
                }},
            {{"PetStrengthenView", "btn_zidong"}, {"PetStrengthenView", "btn_shengji"}}},
    };
};

TEST_P(RareFaults, LockNobodyOut)
{
    for (std::size_t i = std::size_t(GetParam()); i < chances.size(); i += parts) {
        const Chance& chance = chances[i];
        likeness = chance.likeness, enter();
        checkDoubleTap(chance.sample, chance.way);
        enter();
        const int before = purchases_;
        checkWay(chance.sample, chance.way);
        EXPECT_EQ(purchases_, before + 1) << chance.sample.window << " " << chance.sample.values;
    }
}

INSTANTIATE_TEST_SUITE_P(, RareFaults, testing::Range(0, Explorer::parts));

}  // namespace
