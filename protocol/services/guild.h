/*
 * Describes guilds as seen by a member, by a player looking for one, and by those handling
 * applications, together with the calls behind them. PlayerGuildVo is the member's full state and
 * nests the building levels; GuildSummaryVo is the shorter form used for listing and searching.
 * Calls that change something answer nothing, so new values must come from a fetching call or a
 * notify. Status fields do not share one meaning for 0, so check each before testing it.
 */
#pragma once

#include "protocol/action.h"
#include "protocol/written.h"

namespace protocol {

struct GuildUpgradeStatusVo {
    static constexpr auto className = "GuildUpgradeStatusVo";
    int saloonLevel = 0;
    // The four buildings repeat this pattern of level, status and cost. For example, saloonLevel 3
    // with saloon 500 means that going from level 3 to 4 costs 500 points.
    int saloonStatus = 0;  // 0 = cannot be upgraded now
    int saloon = 0;        // points the next level costs
    int shopLevel = 0;
    int shopStatus = 0;
    int shop = 0;
    int templeLevel = 0;
    int templeStatus = 0;
    int temple = 0;
    int adventureLevel = 0;  // 忠义堂, not open
    int adventureStatus = 0;
    int adventure = 0;
    int totalConstruction = 0;  // guild's construction points
};
// Code that walks the members through Boost.Describe sees only the names listed here, so a new
// field must be added to this list as well as to the struct. className is static and stays out of
// it.
BOOST_DESCRIBE_STRUCT(GuildUpgradeStatusVo, (),
    (saloonLevel, saloonStatus, saloon, shopLevel, shopStatus, shop, templeLevel, templeStatus, temple, adventureLevel, adventureStatus, adventure,
        totalConstruction))

struct PlayerGuildVo {
    static constexpr auto className = "PlayerGuildVo";
    WrittenName name;
    int level = 0;
    int memberCount = 0;
    int memberUpperLimit = 0;
    // The spendable part of totalContribute: with 500 earned and 120 spent, this is 380 while the
    // total stays 500.
    int surplusContribute = 0;  // left to spend
    int totalContribute = 0;    // earned in all
    // The limit of 30 is part of the type here and in GuildSummaryVo, but modifyNotice takes a
    // plain std::string, whose type sets no limit.
    WrittenLine<30> notice;     // at most 30 characters
    int post = 0;               // MemberListVo_, 1 to 4
    GuildUpgradeStatusVo upgradeStatus;
    // Reads the opposite way from the upgrade statuses: 0 permits the donation, whereas
    // saloonStatus 0 forbids the upgrade.
    int constructionStatus = 0;                  // 0 = may donate today
    std::int64_t treasureRefreshCountDown = 0;   // ms
    // The second number counts down here but up in propsRecord. A row [7, 2] means two exchanges
    // remain for treasure 7; in propsRecord it means two have already been used for props 7.
    std::vector<std::vector<int>> treasureList;  // [GuildTreasureData id, exchanges left]
    std::vector<std::vector<int>> propsRecord;   // [GuildPropsData id, exchanges used]
};
BOOST_DESCRIBE_STRUCT(PlayerGuildVo, (),
    (name, level, memberCount, memberUpperLimit, surplusContribute, totalContribute, notice, post, upgradeStatus, constructionStatus,
        treasureRefreshCountDown, treasureList, propsRecord))

struct GuildSummaryVo {
    static constexpr auto className = "GuildSummaryVo";
    Id id;  // guild id
    int rank = 0;
    WrittenName name;
    int level = 0;
    WrittenName captainName;
    int captainLevel = 0;
    int memberCount = 0;
    int memberUpperLimit = 0;
    std::int64_t totalPower = 0;
    WrittenLine<30> notice;
    // Concerns the asking player, not the guild, so the same guild can differ between players.
    int applyStatus = 0;  // 0 = not applied
};
BOOST_DESCRIBE_STRUCT(
    GuildSummaryVo, (), (id, rank, name, level, captainName, captainLevel, memberCount, memberUpperLimit, totalPower, notice, applyStatus))

struct GuildListPageVo {
    static constexpr auto className = "GuildListPageVo";
    std::vector<GuildSummaryVo> guildList;  // up to 10
    int page = 0;                           // from 1
    // Zero means continue: page 1 with status 0 means page 2 can be requested. Use this rather
    // than the list size, since a last page may also hold exactly 10 guilds.
    int nextPageStatus = 0;                 // 0 = there are more
    // A remaining duration, not a timestamp; it applies to the player, not to the guilds on the
    // page.
    std::int64_t coolingCountDown = 0;      // ms until founding or joining is allowed
};
BOOST_DESCRIBE_STRUCT(GuildListPageVo, (), (guildList, page, nextPageStatus, coolingCountDown))

struct MemberListVo {
    static constexpr auto className = "MemberListVo";
    Id id;
    WrittenName name;
    int post = 0;  // 1 to 4
    int level = 0;
    std::int64_t power = 0;
    int vipLevel = 0;
    int playerHeroDataId = 0;           // HeroData id
    int athleticsRank = 0;              // arena rank
    int totalContribute = 0;            // earned in all
    int surplusContribute = 0;          // left to spend
    // Display text, not a value to compare or compute with; the same goes for
    // constructionSituation.
    std::string onLineSituation;        // shown as it comes
    std::string constructionSituation;  // shown as it comes
    // Read it from the first element of the getMemberList answer, which is the player's own entry;
    // ignore it in the others.
    int compareNotesTimes = 0;          // spars; own entry only
};
BOOST_DESCRIBE_STRUCT(MemberListVo, (),
    (id, name, post, level, power, vipLevel, playerHeroDataId, athleticsRank, totalContribute, surplusContribute, onLineSituation,
        constructionSituation, compareNotesTimes))

struct ExamineVerifyVo {
    static constexpr auto className = "ExamineVerifyVo";
    Id id;  // applicant's player id
    WrittenName name;
    int level = 0;
    std::int64_t power = 0;
    int vipLevel = 0;
    int playerHeroDataId = 0;  // HeroData id
    int athleticsRank = 0;     // arena rank
};
BOOST_DESCRIBE_STRUCT(ExamineVerifyVo, (), (id, name, level, power, vipLevel, playerHeroDataId, athleticsRank))

struct GuildDynamicVo {
    static constexpr auto className = "GuildDynamicVo";
    int playerHeroDataId = 0;  // HeroData id
    int post = 0;              // 1 to 4
    WrittenLine<40> content;   // event
    std::string dateTime;      // shown as it comes
    int playerLevel = 0;
    int vipLevel = 0;
};
BOOST_DESCRIBE_STRUCT(GuildDynamicVo, (), (playerHeroDataId, post, content, dateTime, playerLevel, vipLevel))

struct TempleKowtowVo {
    static constexpr auto className = "TempleKowtowVo";
    // Must be nonzero for the temple to be open, unlike constructionStatus, where 0 is the
    // permitting value.
    int openKowtowStatus = 0;  // 0 = closed
    int kowtowTimes = 0;       // made in this period
};
BOOST_DESCRIBE_STRUCT(TempleKowtowVo, (), (openKowtowStatus, kowtowTimes))

struct CreateSuccessNotify {
    static constexpr auto className = "CreateSuccessNotify";
    Id guildId;  // guild founded
};
BOOST_DESCRIBE_STRUCT(CreateSuccessNotify, (), (guildId))

struct ExamineVerifyNotify {
    static constexpr auto className = "ExamineVerifyNotify";
    int applyResult = 0;  // ExamineVerifyNotify_
    Id guildId;           // guild joined
};
BOOST_DESCRIBE_STRUCT(ExamineVerifyNotify, (), (applyResult, guildId))

struct GuildService {
    static constexpr Action<PlayerGuildVo()> getPlayerGuildRequest{"guild.getPlayerGuild"};
    // payment: 1 gold, 2 silver
    static constexpr Action<void(int payment, std::string name)> createGuildRequest{"guild.createGuild"};
    // Answers nothing; whether an application is pending shows in GuildSummaryVo.applyStatus, and
    // its outcome arrives as an ExamineVerifyNotify.
    static constexpr Action<void(Id guildId)> applyJoinGuildRequest{"guild.applyJoinGuild"};
    static constexpr Action<void(Id guildId)> cancelJoinGuildRequest{"guild.cancelJoinGuild"};
    // page: from 1
    static constexpr Action<GuildListPageVo(int page)> getGuildListRequest{"guild.getGuildList"};
    // Answers bare summaries, without the page number, next-page status or cooling time that
    // getGuildList supplies.
    static constexpr Action<std::vector<GuildSummaryVo>(std::string name)> findGuildRequest{"guild.findGuild"};
    // page: always 1
    static constexpr Action<std::vector<ExamineVerifyVo>(int page)> getExamineVerifyListRequest{"guild.getExamineVerifyList"};
    // answer: 1 accept, 0 refuse
    static constexpr Action<void(int answer, Id playerId)> joinGuildResultRequest{"guild.joinGuildResult"};
    // answers own entry first
    static constexpr Action<std::vector<MemberListVo>()> getMemberListRequest{"guild.getMemberList"};
    static constexpr Action<void(std::string notice)> modifyNoticeRequest{"guild.modifyNotice"};
    static constexpr Action<void(Id playerId)> promotionRequest{"guild.promotion"};
    static constexpr Action<void(Id playerId)> demotionRequest{"guild.demotion"};
    static constexpr Action<void(Id playerId)> kickMemberRequest{"guild.kickMember"};
    static constexpr Action<void()> quitGuildRequest{"guild.quitGuild"};
    // tier: 1 senior, 2 middle, 3 junior
    static constexpr Action<void(int tier)> saloonConstructionRequest{"guild.saloonConstruction"};
    static constexpr Action<std::vector<GuildDynamicVo>()> guildDynamicRequest{"guild.guildDynamic"};
    static constexpr Action<std::vector<WrittenLine<100>>()> saloonDynamicRequest{"guild.saloonDynamic"};
    // The reply carries no new count; the exchanges left are in PlayerGuildVo.treasureList.
    static constexpr Action<void(int rowId)> treasureExchangeRequest{"guild.treasureExchange"};
    static constexpr Action<void(int rowId)> propsExchangeRequest{"guild.propsExchange"};
    // Fetches whether the temple is open and how many kowtows were made; templeKowtow itself
    // answers nothing.
    static constexpr Action<TempleKowtowVo()> preTempleKowtowRequest{"guild.preTempleKowtow"};
    static constexpr Action<void()> templeKowtowRequest{"guild.templeKowtow"};
    // building: 1 hall, 2 shop, 3 temple, 4 adventure
    static constexpr Action<void(int building)> guildUpgradeRequest{"guild.guildUpgrade"};

    // No screen asks these.
    static constexpr Action<Value(Value)> compareNotesRequest{"guild.compareNotes"};
    // Answers an untyped Value; the typed form of the building levels is
    // PlayerGuildVo.upgradeStatus.
    static constexpr Action<Value()> getUpgradeStatusRequest{"guild.getUpgradeStatus"};
    static constexpr Action<Value()> getAdventureListRequest{"guild.getAdventureList"};
    static constexpr Action<Value(Value)> enterRoomRequest{"guild.enterRoom"};
    static constexpr Action<Value(Value)> createTeamRequest{"guild.createTeam"};
    static constexpr Action<Value(Value)> dismissTeamRequest{"guild.dismissTeam"};
    static constexpr Action<Value(Value, Value)> joinTeamRequest{"guild.joinTeam"};
    static constexpr Action<Value()> leaveTeamRequest{"guild.leaveTeam"};
    static constexpr Action<Value()> showTeamMemberRequest{"guild.showTeamMember"};
    static constexpr Action<Value()> closeButtonRequest{"guild.closeButton"};
    static constexpr Action<Value()> tempDataRequest{"guild.tempData"};
    static constexpr Action<Value(Value)> showSpectatorsRequest{"guild.showSpectators"};
    static constexpr Action<Value()> goFightOrderRequest{"guild.goFightOrder"};
    static constexpr Action<Value(Value)> moveDownRequest{"guild.moveDown"};
    static constexpr Action<Value(Value)> moveUpRequest{"guild.moveUp"};
    static constexpr Action<Value()> inviteTeamMemberRequest{"guild.inviteTeamMember"};
    static constexpr Action<Value(Value)> inviteButtonRequest{"guild.inviteButton"};
    static constexpr Action<Value()> inviteListRequest{"guild.inviteList"};
    static constexpr Action<Value()> closeInviteListRequest{"guild.closeInviteList"};
    static constexpr Action<Value(Value, Value)> acceptInviteRequest{"guild.acceptInvite"};
    // Differs from the rest of this group in answering nothing instead of a Value.
    static constexpr Action<void()> oneKeyRefuseRequest{"guild.oneKeyRefuse"};
};

}  // namespace protocol
