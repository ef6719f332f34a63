#pragma once
#include "game/data/ActivityTables.h"
#include "game/data/AdventureTables.h"
#include "game/data/ArenaTables.h"
#include "game/data/ChallengeTables.h"
#include "game/data/CoreTables.h"
#include "game/data/GuildTables.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemTables.h"
#include "game/data/LeisureTables.h"
#include "game/data/ShopTables.h"

// clang-format off
/// Every table. Its rows are the struct of the same name, and its file has that name too.
#define GAME_TABLES(TABLE) \
    TABLE(GameConstData) TABLE(ModuleOpenData) TABLE(TextData) TABLE(EffectTypeData) TABLE(NpcData) TABLE(ExpData) TABLE(SceneData) \
    TABLE(ItemData) TABLE(ItemObtainData) \
    TABLE(HeroAdvanceData) TABLE(AdvanceEffortData) TABLE(KarmaData) TABLE(SkillData) TABLE(WarSoulProduceData) TABLE(EquipSuitData) \
    TABLE(PetTameData) TABLE(DecomposeData) \
    TABLE(ChapterData) TABLE(SectionData) TABLE(IntervalData) TABLE(FightScenarioData) TABLE(QuestScenarioData) \
    TABLE(ExpeditionBoxData) TABLE(ExpeditionRivalData) TABLE(ExpeditionStageData) TABLE(TrialConditionData) TABLE(TrialRewardData) \
    TABLE(FloorConditionData) TABLE(QiuRewardData) \
    TABLE(AthleticsExchangeData) TABLE(ContestExchangeData) TABLE(ContestRefreshData) TABLE(ContestRewardData) TABLE(SiteAwardData) TABLE(SiteData) \
    TABLE(GuildAdventureData) TABLE(GuildPropsData) TABLE(GuildTemplateData) TABLE(GuildTreasureData) TABLE(GuildUpgradeData) TABLE(TempleRewardsData) \
    TABLE(ShopPropsData) TABLE(BlackMarketData) TABLE(VipData) TABLE(VipGiftBagData) TABLE(HeroRecruitedData) TABLE(MammonExtraData) \
    TABLE(OnceRechargeData) TABLE(AccumulateData) TABLE(ConsumptionData) \
    TABLE(ActiviteData) TABLE(AccumulateLoginData) TABLE(GradeGiftBagData) TABLE(GrowUpPlanData) TABLE(NewYearData) TABLE(OnLineGiftBagData) \
    TABLE(OpenServiceGiftBagData) TABLE(SignInData) TABLE(TimeLimitHeroData) TABLE(ValentineData) TABLE(DailyTaskAwardData) TABLE(DailyTaskData) \
    TABLE(DownloadGiftData) TABLE(DownloadTextData) \
    TABLE(ConstellationData) TABLE(FeastAchievementData) TABLE(FeastAdditionData) TABLE(FeastOddsData) TABLE(FeastUpgradeData) \
    TABLE(HomeAwardData) TABLE(HomeLightAwardData) TABLE(HomeSelectData)

/// The kinds of item, which share the table ItemData.
#define ITEM_KINDS(KIND) \
    KIND(PropsData) KIND(HeroData) KIND(HeroDebrisData) KIND(EquipData) KIND(EquipDebrisData) KIND(PetData) KIND(PetDebrisData) KIND(WarSoulData)

/// Tables without a getter of their own: the server asks for their rows with getData.
#define SERVER_TABLES(TABLE) TABLE(MonsterData)
// clang-format on

template <class Row> inline constexpr const char* tableName = "";
#define TABLE_NAME(Row) template <> inline constexpr const char* tableName<Row> = #Row;
GAME_TABLES(TABLE_NAME)
SERVER_TABLES(TABLE_NAME)
#undef TABLE_NAME
