// Which tables there are. Whoever reads columns includes the header that describes the rows.
#pragma once

// clang-format off
/// Every table. Its rows are the struct of the same name, and its file has that name too.
#define GAME_TABLES(TABLE) \
    TABLE(GameConstData) TABLE(ModuleOpenData) TABLE(TextData) TABLE(EffectTypeData) TABLE(NpcData) TABLE(ExpData) TABLE(SceneData) \
    TABLE(ItemData) TABLE(ItemObtainData) \
    TABLE(HeroAdvanceData) TABLE(AdvanceEffortData) TABLE(KarmaData) TABLE(SkillData) TABLE(WarSoulProduceData) TABLE(EquipSuitData) \
    TABLE(PetTameData) TABLE(DecomposeData) \
    TABLE(ChapterData) TABLE(SectionData) TABLE(IntervalData) TABLE(FightScenarioData) TABLE(QuestScenarioData) \
    TABLE(GuideGroupData) TABLE(GuideStepData) \
    TABLE(ExpeditionBoxData) TABLE(ExpeditionRivalData) TABLE(ExpeditionStageData) TABLE(TrialConditionData) TABLE(TrialRewardData) \
    TABLE(FloorConditionData) TABLE(QiuRewardData) \
    TABLE(AthleticsExchangeData) TABLE(ContestExchangeData) TABLE(ContestRefreshData) TABLE(ContestRewardData) TABLE(SiteAwardData) TABLE(SiteData) \
    TABLE(GuildAdventureData) TABLE(GuildPropsData) TABLE(GuildTemplateData) TABLE(GuildTreasureData) TABLE(GuildUpgradeData) TABLE(TempleRewardsData) \
    TABLE(ShopPropsData) TABLE(BlackMarketData) TABLE(VipData) TABLE(VipGiftBagData) TABLE(HeroRecruitedData) TABLE(MammonExtraData) \
    TABLE(OnceRechargeData) TABLE(AccumulateData) TABLE(ConsumptionData) TABLE(PaymentData) \
    TABLE(ActiviteData) TABLE(AccumulateLoginData) TABLE(GradeGiftBagData) TABLE(GrowUpPlanData) TABLE(NewYearData) TABLE(OnLineGiftBagData) \
    TABLE(OpenServiceGiftBagData) TABLE(SignInData) TABLE(TimeLimitHeroData) TABLE(ValentineData) TABLE(GeodeBoxData) TABLE(DailyTaskAwardData) TABLE(DailyTaskData) \
    TABLE(DownloadGiftData) TABLE(DownloadTextData) \
    TABLE(ConstellationData) TABLE(FeastAchievementData) TABLE(FeastAdditionData) TABLE(FeastOddsData) TABLE(FeastUpgradeData) \
    TABLE(HomeAwardData) TABLE(HomeLightAwardData) TABLE(HomeSelectData)

/// The kinds of item, which share the table ItemData.
#define ITEM_KINDS(KIND) \
    KIND(PropsData) KIND(HeroData) KIND(HeroDebrisData) KIND(EquipData) KIND(EquipDebrisData) KIND(PetData) KIND(PetDebrisData) KIND(WarSoulData)

/// Tables without a getter of their own: the server asks for their rows with getData.
#define SERVER_TABLES(TABLE) \
    TABLE(MonsterData) TABLE(TalkData) TABLE(AthleticsRewardData) TABLE(DuelChestData) TABLE(NoticeData) TABLE(GiftCodeData)
// clang-format on

#define DECLARE(Row) struct Row;
GAME_TABLES(DECLARE)
SERVER_TABLES(DECLARE)
#undef DECLARE
#define DECLARE(Kind) using Kind = ItemData;
ITEM_KINDS(DECLARE)
#undef DECLARE
