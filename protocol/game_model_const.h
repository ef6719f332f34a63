/*
 * Holds compile-time constants and no state: small integers for record fields, a few ids and
 * amounts, and text keys. The numbers are written out one by one, so gaps stay where they are and
 * a new line shifts none of the others. They are plain int, like the fields that Convert<int>
 * reads, so the compiler does not notice when a constant of one group is used for another. Equal
 * numbers under different prefixes have nothing to do with each other.
 */
#pragma once

#include <string_view>

namespace protocol {

/// What the two ends mean by the numbers in their records, and the keys of table rows that the code names.
/// Named after the record or table that the value belongs to.
struct GameModelConst {
    // Runs from 1 to 11 without a gap. 0 has no name, so a zeroed field matches none of these.
    static constexpr int ActiviteVo_ACTIVITE_TIMELIMITHERO_ID = 1;
    static constexpr int ActiviteVo_ACTIVITE_DOUBLE_ADVENTURE_ID = 2;
    static constexpr int ActiviteVo_ACTIVITE_DOUBLE_ATHLETICS_ID = 3;
    static constexpr int ActiviteVo_ACTIVITE_ACCUMULATE_ID = 4;
    static constexpr int ActiviteVo_ACTIVITE_CONSUMPTION_ID = 5;
    static constexpr int ActiviteVo_ACTIVITE_CORNUCOPIA_ID = 6;
    static constexpr int ActiviteVo_ACTIVITE_VALENTINE_ID = 7;
    static constexpr int ActiviteVo_ACTIVITE_NEWYEAR_ID = 8;
    static constexpr int ActiviteVo_ACTIVITE_ALL_INTERVAL_ID = 9;
    static constexpr int ActiviteVo_ACTIVITE_ONCE_RECHARGE_ID = 10;
    static constexpr int ActiviteVo_ACTIVITE_ACCUMULATE_LOGIN_ID = 11;

    // Here 0 does have a meaning: a zeroed field reads as EXCHANGE_BY_JADE.
    static constexpr int BlackMarketVo_EXCHANGE_BY_JADE = 0;
    static constexpr int BlackMarketVo_EXCHANGE_BY_GOLD = 1;
    // These two are limits to count against, not kinds; they must not share a switch with the two
    // above.
    static constexpr int BlackMarketVo_GENERALPLAYER_REFRESH_TIMES_MAX = 3;
    static constexpr int BlackMarketVo_VIPPLAYER_REFRESH_TIMES_MAX = 4;

    // Types count from 0, so a field left at its default looks like TYPE_NORMAL.
    static constexpr int ChapterData_TYPE_NORMAL = 0;
    static constexpr int ChapterData_TYPE_ELITE = 1;
    static constexpr int ChapterData_TYPE_ACTIVE = 2;
    // Ids of chapters, not types. The numbers 2 to 99 lie between the two, so an id range for
    // normal chapters must not grow to 100.
    static constexpr int ChapterData_FIRST_NORMAL_CHAPTER_ID = 1;
    static constexpr int ChapterData_FIRST_ELITE_CHAPTER_ID = 100;

    // The numbers rise from CLOSE over OPEN to PASS: a test for >= STATUS_OPEN takes in passed
    // chapters too, == STATUS_OPEN does not.
    static constexpr int ChapterVo_STATUS_CLOSE = 0;
    static constexpr int ChapterVo_STATUS_OPEN = 1;
    static constexpr int ChapterVo_STATUS_PASS = 2;

    // The list has gaps: 9, 21, 22 and everything from 30 to 100 have no name. A table indexed
    // directly by type would need 104 places for 29 names, so a map or a switch fits better.
    static constexpr int EffectTypeData_EFFECT_TYPE_ATTACK = 1;
    static constexpr int EffectTypeData_EFFECT_TYPE_BLOCK = 2;
    static constexpr int EffectTypeData_EFFECT_TYPE_DODGE = 3;
    static constexpr int EffectTypeData_EFFECT_TYPE_CRIT_ATTACK = 4;
    static constexpr int EffectTypeData_EFFECT_TYPE_PHYSICAL_DEFENSE = 5;
    static constexpr int EffectTypeData_EFFECT_TYPE_MAGIC_DEFENSE = 6;
    static constexpr int EffectTypeData_EFFECT_TYPE_DEFENSE_BREAK = 7;
    static constexpr int EffectTypeData_EFFECT_TYPE_HIT = 8;
    static constexpr int EffectTypeData_EFFECT_TYPE_CRIT_DAMAGE = 10;
    static constexpr int EffectTypeData_EFFECT_TYPE_SPEED = 11;
    static constexpr int EffectTypeData_EFFECT_TYPE_LIFE_LIMIT = 12;
    static constexpr int EffectTypeData_EFFECT_TYPE_INIT_RAGE = 13;
    // Flat and percent forms lie two apart in the same order: 14 goes with 16, 15 with 17.
    // Inserting or swapping a number here would break that pairing.
    static constexpr int EffectTypeData_EFFECT_TYPE_FINAL_LESS_DAMAGE = 14;
    static constexpr int EffectTypeData_EFFECT_TYPE_FINAL_DAMAGE = 15;
    static constexpr int EffectTypeData_EFFECT_TYPE_FINAL_LESS_DAMAGE_PERCENT = 16;
    static constexpr int EffectTypeData_EFFECT_TYPE_FINAL_DAMAGE_PERCENT = 17;
    static constexpr int EffectTypeData_EFFECT_TYPE_REMEDIED_BY = 18;
    static constexpr int EffectTypeData_EFFECT_TYPE_REMEDY = 19;
    static constexpr int EffectTypeData_EFFECT_TYPE_RAGE_DOWN = 20;
    static constexpr int EffectTypeData_EFFECT_TYPE_PHYSICAL_ATTACK = 23;
    static constexpr int EffectTypeData_EFFECT_TYPE_MAGIC_ATTACK = 24;
    // The same distance again: BURN_HURT 25 goes with BURN_EXEMPT 27, POISON_HURT 26 with
    // POISON_EXEMPT 28.
    static constexpr int EffectTypeData_EFFECT_TYPE_BURN_HURT = 25;
    static constexpr int EffectTypeData_EFFECT_TYPE_POISON_HURT = 26;
    static constexpr int EffectTypeData_EFFECT_TYPE_BURN_EXEMPT = 27;
    static constexpr int EffectTypeData_EFFECT_TYPE_POISON_EXEMPT = 28;
    static constexpr int EffectTypeData_EFFECT_TYPE_WARSOUL_EXP = 29;
    // A range of its own, well clear of the numbers above.
    static constexpr int EffectTypeData_EFFECT_TYPE_HEALTH = 101;
    static constexpr int EffectTypeData_EFFECT_TYPE_FORCE = 102;
    static constexpr int EffectTypeData_EFFECT_TYPE_INTELLIGENCE = 103;

    // Three types from 1; a zeroed field names none of them.
    static constexpr int EquipRefinedVo_ORDINARY_REFINED_TYPE = 1;
    static constexpr int EquipRefinedVo_SILVER_REFINED_TYPE = 2;
    static constexpr int EquipRefinedVo_ADVANCED_REFINED_TYPE = 3;
    // Mind the direction: ISREPLACE is 0 and NOTREPLACE is 1. Used as a bool, the field would say
    // the opposite, so compare it with the constant. A field left at 0 means ISREPLACE.
    static constexpr int EquipRefinedVo_ISREPLACE = 0;
    static constexpr int EquipRefinedVo_NOTREPLACE = 1;
    // An id and two amounts. None of them is a case of the types above.
    static constexpr int EquipRefinedVo_REFINED_STONE_ID = 1015;
    static constexpr int EquipRefinedVo_ONCE_REFINED_NEED_SILVER = 5000;
    static constexpr int EquipRefinedVo_ONCE_REFINED_NEED_GOLD = 10;

    // Three outcomes from 1; 0 is free and stands for none of them.
    static constexpr int ExamineVerifyNotify_AGREE_JOIN_GUILD = 1;
    static constexpr int ExamineVerifyNotify_KICK_OUT_GUILD = 2;
    static constexpr int ExamineVerifyNotify_ONESELF_QUIT_GUILD = 3;

    // With only 0 and 1, the other camp is 1 - camp. A third camp would break such arithmetic, and
    // a zeroed field already means CAMP_PLAYER.
    static constexpr int FightUnitVo_CAMP_PLAYER = 0;
    static constexpr int FightUnitVo_CAMP_EMEMY = 1;

    // MODE and TYPE are separate sets under one prefix: MODE_DEMO and TYPE_ELITE_CHAPTER are both
    // 2, so only the field tells which is meant.
    static constexpr int FightVo_MODE_NORMAL = 0;
    static constexpr int FightVo_MODE_RECORD = 1;
    static constexpr int FightVo_MODE_DEMO = 2;
    // The named types begin at 2; 0 and 1 have no constant here.
    static constexpr int FightVo_TYPE_ELITE_CHAPTER = 2;
    static constexpr int FightVo_TYPE_INTERVAL = 3;
    static constexpr int FightVo_TYPE_TRIAL = 4;

    // Keys are compared as whole texts, so a changed letter or dot finds no row. The views point
    // to literals, which live as long as the program, so they may be kept.
    static constexpr std::string_view GameConstData_KEY_FORMATION_OPEN_LEVEL = "formation.open.levels";
    static constexpr std::string_view GameConstData_KEY_PACK_EXTEND_META = "pack.extend.meta";
    static constexpr std::string_view GameConstData_KEY_PAYMENT_FIRST_GIFT = "payment.first.gift";
    static constexpr std::string_view GameConstData_KEY_WARSOUL_COUNT_OPEN_LEVEL = "warsoul.count.open.levels";
    // Has no table prefix in its name, unlike its neighbours. Its text starts like that of
    // KEY_PACK_EXTEND_META but is a key of its own.
    static constexpr std::string_view KEY_PACK_EXTEND_LIMITS = "pack.extend.limits";

    // Runs from 0 to 7 without a gap, so it can index eight places; 0 is a real pack, not "none".
    static constexpr int GridPackVo_PACK_TYPE_HERO = 0;
    static constexpr int GridPackVo_PACK_TYPE_PROPS = 1;
    static constexpr int GridPackVo_PACK_TYPE_EQUIP = 2;
    static constexpr int GridPackVo_PACK_TYPE_PET = 3;
    // Debris has no fixed distance from its whole: EQUIP goes from 2 to 4, HERO from 0 to 5, PET
    // from 3 to 6. Going from one to the other takes a lookup, not an addition.
    static constexpr int GridPackVo_PACK_TYPE_EQUIP_DEBRIS = 4;
    static constexpr int GridPackVo_PACK_TYPE_HERO_DEBRIS = 5;
    static constexpr int GridPackVo_PACK_TYPE_PET_DEBRIS = 6;
    static constexpr int GridPackVo_PACK_TYPE_WAR_SOUL = 7;

    // Two sets in one group: 1 is HERO_MALE in one and OCCUPATION_MASTER in the other. Only the
    // first set gives 0 a meaning.
    static constexpr int HeroData_HERO_FEMALE = 0;
    static constexpr int HeroData_HERO_MALE = 1;
    static constexpr int HeroData_OCCUPATION_MASTER = 1;
    static constexpr int HeroData_OCCUPATION_SWORDMAN = 2;
    static constexpr int HeroData_OCCUPATION_WIZARD = 3;
    static constexpr int HeroData_OCCUPATION_TAOIST = 4;

    // Only the one value is named; compare with it and treat the rest as not crit.
    static constexpr int IntervalRewardVo_IS_CRIT = 1;

    // The two PET types come last, so >= EQUIP_TYPE_PET_SUMMON picks both. A new type after 6
    // would fall under that test as well.
    static constexpr int ItemData_EQUIP_TYPE_WEAPON = 1;
    static constexpr int ItemData_EQUIP_TYPE_HELMET = 2;
    static constexpr int ItemData_EQUIP_TYPE_CLOTH = 3;
    static constexpr int ItemData_EQUIP_TYPE_ACC = 4;
    static constexpr int ItemData_EQUIP_TYPE_PET_SUMMON = 5;
    static constexpr int ItemData_EQUIP_TYPE_PET_MOUNT = 6;
    // Rarity starts at 2, so a list that begins with white needs rarity - 2: PURPLE is 5 and lands
    // on place 3. A value of 0 or 1 would give a negative place.
    static constexpr int ItemData_RARITY_WHITE = 2;
    static constexpr int ItemData_RARITY_GREEN = 3;
    static constexpr int ItemData_RARITY_BLUE = 4;
    static constexpr int ItemData_RARITY_PURPLE = 5;

    // MAIL_TYPE and OPT_TYPE both run from 1 to 3, so mixing them up still gives valid-looking
    // numbers: MAIL_TYPE_FRIEND equals OPT_TYPE_ATHLETICS.
    static constexpr int MailVo_MAIL_TYPE_FIGHT = 1;
    static constexpr int MailVo_MAIL_TYPE_FRIEND = 2;
    static constexpr int MailVo_MAIL_TYPE_SYSTEM = 3;
    static constexpr int MailVo_OPT_TYPE_APPLAY_FRIEND = 1;
    static constexpr int MailVo_OPT_TYPE_ATHLETICS = 2;
    static constexpr int MailVo_OPT_TYPE_SNATCH = 3;

    // The captain has the smallest number. "Deputy or above" is therefore <= 2, and that test also
    // lets 0 through unless it is ruled out first.
    static constexpr int MemberListVo_CAPTAIN = 1;
    static constexpr int MemberListVo_DEPUTYCAPTAIN = 2;
    static constexpr int MemberListVo_ELITE = 3;
    static constexpr int MemberListVo_MEMBER = 4;

    // Ids run from 1 to 28, but 17, 24 and 27 have no name here. A loop over the range must cope
    // with numbers that match no constant.
    static constexpr int ModuleOpenData_ID_LEVEL_GIFT_BAG = 1;
    static constexpr int ModuleOpenData_ID_SHOP = 2;
    static constexpr int ModuleOpenData_ID_LINEUP = 3;
    static constexpr int ModuleOpenData_ID_HERO = 4;
    static constexpr int ModuleOpenData_ID_KONG_WOO = 5;
    static constexpr int ModuleOpenData_ID_SIGNUP = 6;
    static constexpr int ModuleOpenData_ID_DECOMPOSE = 7;
    static constexpr int ModuleOpenData_ID_FEAST = 8;
    static constexpr int ModuleOpenData_ID_CONSTELLATION = 9;
    static constexpr int ModuleOpenData_ID_HOME = 10;
    static constexpr int ModuleOpenData_ID_ADVENTURE_ELITE = 11;
    static constexpr int ModuleOpenData_ID_ADVENTURE_ACTIVITY = 12;
    static constexpr int ModuleOpenData_ID_GUILD = 13;
    static constexpr int ModuleOpenData_ID_STAR_STONE = 14;
    static constexpr int ModuleOpenData_ID_SNATCH = 15;
    static constexpr int ModuleOpenData_ID_ATHLETICS = 16;
    static constexpr int ModuleOpenData_ID_QIU = 18;
    static constexpr int ModuleOpenData_ID_TRIAL_TOWER = 19;
    static constexpr int ModuleOpenData_ID_FIGHT_MULTI_TIMES = 20;
    static constexpr int ModuleOpenData_ID_DAILYTASK = 21;
    static constexpr int ModuleOpenData_ID_FIGHT_SCG = 22;
    static constexpr int ModuleOpenData_ID_FIGHT_TMZ = 23;
    static constexpr int ModuleOpenData_ID_BLACK_MARKET = 25;
    static constexpr int ModuleOpenData_ID_SITE = 26;
    static constexpr int ModuleOpenData_ID_EXPEDITION = 28;

    // Three states, not a flag: a test for nonzero takes in GOT as well as ENABLE.
    static constexpr int NormalChapterVo_TREASURE_STATUS_DISABLE = 0;
    static constexpr int NormalChapterVo_TREASURE_STATUS_ENABLE = 1;
    static constexpr int NormalChapterVo_TREASURE_STATUS_GOT = 2;

    // Channels start at 1, so a message with a zeroed channel belongs to none of them.
    static constexpr int PlayerChatNotify_CHANNEL_WORLD = 1;
    static constexpr int PlayerChatNotify_CHANNEL_P2P = 2;
    static constexpr int PlayerChatNotify_CHANNEL_GUILD = 3;

    // SILVER is 1 and GOLD is 2 here. 9 has no name, so the last number is 10 although there are
    // nine constants.
    static constexpr int PlayerCurrencyNotify_TYPE_SILVER = 1;
    static constexpr int PlayerCurrencyNotify_TYPE_GOLD = 2;
    static constexpr int PlayerCurrencyNotify_TYPE_SPIRIT = 3;
    static constexpr int PlayerCurrencyNotify_TYPE_JADE = 4;
    static constexpr int PlayerCurrencyNotify_TYPE_PRESTIGE = 5;
    static constexpr int PlayerCurrencyNotify_TYPE_STAR = 6;
    static constexpr int PlayerCurrencyNotify_TYPE_STAMIA = 7;
    static constexpr int PlayerCurrencyNotify_TYPE_ENERGY = 8;
    static constexpr int PlayerCurrencyNotify_TYPE_EXPEDITIONCARD = 10;

    // Three flags for three different fields, all 1. They cannot be cases of one switch, since
    // equal case labels do not compile.
    static constexpr int PlayerGiftBagVo_ALREADY_SIGNIN = 1;
    static constexpr int PlayerGiftBagVo_HIDE_ONLINE_ICON = 1;
    static constexpr int PlayerGiftBagVo_PIZZA_CAN_EAT = 1;

    // Starts at 1: a zeroed field is neither an add nor an update.
    static constexpr int PlayerHeroNotify_OPT_TYPE_ADD = 1;
    static constexpr int PlayerHeroNotify_OPT_TYPE_UPDATE = 2;

    static constexpr int PlayerShopVo_CONSTHAOHAN = 1;
    static constexpr int PlayerShopVo_CONSTHERO = 2;
    static constexpr int PlayerShopVo_CONSTSTAR = 3;

    static constexpr int PropsData_PROPS_LOGIC_ID_FEAST = 1;

    // The reverse of PlayerCurrencyNotify: GOLD is 1 and SILVER is 2. Passing one group's number
    // on as the other's would swap the two, so translate by name.
    static constexpr int QiuInspireVo_TYPE_GOLD = 1;
    static constexpr int QiuInspireVo_TYPE_SILVER = 2;

    // Ids run from 1 to 22 without a gap. An array indexed by id needs 23 places, with place 0
    // unused.
    static constexpr int RedPointNotify_ID_SIGN_IN = 1;
    static constexpr int RedPointNotify_ID_OPEN_SERVER_GIFT = 2;
    static constexpr int RedPointNotify_ID_GRADE_GIFT = 3;
    static constexpr int RedPointNotify_ID_SHOP_RECRUITED = 4;
    static constexpr int RedPointNotify_ID_VIP_GIFTBAG = 5;
    static constexpr int RedPointNotify_ID_EAT_PIZZA = 6;
    static constexpr int RedPointNotify_ID_TIMELIMIT_HERO = 7;
    static constexpr int RedPointNotify_ID_GROW_UP_PLAN = 8;
    static constexpr int RedPointNotify_ID_BLACK_MARKET = 9;
    static constexpr int RedPointNotify_ID_VIPLOGIN_GIFTBAG = 10;
    static constexpr int RedPointNotify_ID_TRIAL = 11;
    static constexpr int RedPointNotify_ID_PET_DEBRIS = 12;
    static constexpr int RedPointNotify_ID_GUILD_EXAMINEVERIFY = 13;
    static constexpr int RedPointNotify_ID_TEMPLEKOWTOW = 14;
    static constexpr int RedPointNotify_ID_ELITE_ADVENTURE = 15;
    static constexpr int RedPointNotify_ID_ACTIVITE_ADVENTURE = 16;
    static constexpr int RedPointNotify_ID_DAILY_TASK = 17;
    static constexpr int RedPointNotify_ID_HOME = 18;
    static constexpr int RedPointNotify_ID_WAR_SOUL = 19;
    static constexpr int RedPointNotify_ID_CONSTELLATION = 20;
    static constexpr int RedPointNotify_ID_SITE = 21;
    static constexpr int RedPointNotify_ID_FRIEND = 22;
    // The state that goes with an id, not another id: STATE_SHOW equals ID_SIGN_IN, so swapped
    // arguments go unnoticed.
    static constexpr int RedPointNotify_STATE_HIDE = 0;
    static constexpr int RedPointNotify_STATE_SHOW = 1;

    // A single named value; anything else means that the maximum is not reached.
    static constexpr int RefinedAttrVo_IS_MAX_VALUE = 1;

    static constexpr int RewardVo_TYPE_SYSTEM = 1;
    static constexpr int RewardVo_TYPE_QIU_KILL = 2;
    static constexpr int RewardVo_TYPE_CLIMB_TOWER = 3;
    static constexpr int RewardVo_TYPE_QIU_RANKING = 4;
    static constexpr int RewardVo_TYPE_FIRST_PAYMENT = 5;
    static constexpr int RewardVo_TYPE_TIMELIMIT_HERO = 6;
    static constexpr int RewardVo_TYPE_ATHLETICS_DAILY = 7;

    // Difficulty counts from 1 but the section type below from 0, so a zeroed record has a valid
    // type and no valid difficulty.
    static constexpr int SectionData_DIFFICULTY_EASY = 1;
    static constexpr int SectionData_DIFFICULTY_NORMAL = 2;
    static constexpr int SectionData_SECTION_TYPE_MINION = 0;
    // ELITE is 1 here and in ChapterData, but FightVo_TYPE_ELITE_CHAPTER is 2, so a section type
    // cannot serve as a fight type.
    static constexpr int SectionData_SECTION_TYPE_ELITE = 1;
    static constexpr int SectionData_SECTION_TYPE_BOSS = 2;

    // TYPE and FEATURE both run from 1 to 4; the same number means BUSINESS in one field and
    // MEDICAL in the other.
    static constexpr int SiteVo_TYPE_BUSINESS = 1;
    static constexpr int SiteVo_TYPE_INDUSTRY = 2;
    static constexpr int SiteVo_TYPE_AGRUCULTURE = 3;
    static constexpr int SiteVo_TYPE_MILITARY = 4;
    static constexpr int SiteVo_FEATURE_MEDICAL = 1;
    static constexpr int SiteVo_FEATURE_DRESSMAKER = 2;
    static constexpr int SiteVo_FEATURE_SCHOLAR = 3;
    static constexpr int SiteVo_FEATURE_CRAFTSMAN = 4;

    // Only 3 is named; other attack types have no constant here.
    static constexpr int SkillData_ATTACK_TYPE_HEAL = 3;

    static constexpr int SnatchPlayerVo_NO_FIGHT_CONSUME_TYPE_GOLD = 1;
    static constexpr int SnatchPlayerVo_NO_FIGHT_CONSUME_TYPE_PROPS = 2;
    // The rates rise from LOW 1 to HIGHEST 5, so they may be compared by size. A new step in
    // between would need renumbering at both ends.
    static constexpr int SnatchPlayerVo_RATE_TYPE_LOW = 1;
    static constexpr int SnatchPlayerVo_RATE_TYPE_MIDDLE = 2;
    static constexpr int SnatchPlayerVo_RATE_TYPE_HIGH = 3;
    static constexpr int SnatchPlayerVo_RATE_TYPE_HIGHER = 4;
    static constexpr int SnatchPlayerVo_RATE_TYPE_HIGHEST = 5;

    static constexpr int SystemNotify_TYPE_TWEEN_UP = 1;
    static constexpr int SystemNotify_TYPE_SCROLL = 2;

    // Runs from 1 to 5 without a gap; subtract 1 for a place in a list, after ruling out 0.
    static constexpr int WarSoulInfoVo_WAR_SOUL_TYPE_DRAGON = 1;
    static constexpr int WarSoulInfoVo_WAR_SOUL_TYPE_BAT = 2;
    static constexpr int WarSoulInfoVo_WAR_SOUL_TYPE_RABBIT = 3;
    static constexpr int WarSoulInfoVo_WAR_SOUL_TYPE_FOX = 4;
    static constexpr int WarSoulInfoVo_WAR_SOUL_TYPE_TIGER = 5;
};

}  // namespace protocol
