// month [DAYS [LIVES]]: three players live in the real game, three visits a day, and a table tells how they fare: who pays nothing, who pays a
// little, and who only does what the guide has taught him. Each lives several lives, with different luck. The first also lives his second week
// without each feature in turn, and meets the Grand Marshal as a beginner.
#include <fmt/format.h>
#include <fstream>
#include <functional>
#include <iostream>
#include <set>
#include <sys/wait.h>
#include <unistd.h>

#include "game/data/ActivityTables.h"
#include "game/data/AdventureTables.h"
#include "game/data/ArenaTables.h"
#include "game/data/ChallengeTables.h"
#include "game/data/CoreTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/PropsColumns.h"
#include "game/rules/Furnace.h"
#include "game/rules/Limits.h"
#include "protocol/amf3.h"
#include "protocol/game_model_const.h"
#include "protocol/services/adventure.h"
#include "protocol/services/athletics.h"
#include "protocol/services/daily_task.h"
#include "protocol/services/decompose.h"
#include "protocol/services/expedition.h"
#include "protocol/services/feast.h"
#include "protocol/services/friend.h"
#include "protocol/services/gift_bag.h"
#include "protocol/services/home.h"
#include "protocol/services/interval.h"
#include "protocol/services/item.h"
#include "protocol/services/qiu.h"
#include "protocol/services/shop.h"
#include "protocol/services/site.h"
#include "protocol/services/snatch.h"
#include "protocol/services/trial.h"
#include "protocol/services/war_soul.h"
#include "server/arena.h"
#include "server/expected.h"
#include "server/fight/troops.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/payments.h"
#include "server/ready_made.h"
#include "server/rules.h"
#include "server/story.h"
#include "tests/tables/check/check.h"

using namespace server;
using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr std::int64_t hour = 3'600'000, day = 24 * hour;
constexpr std::int64_t firstMorning = 1'767'571'200'000;  // a Monday
constexpr int runsEachVisit = 12, advancePill = 1003;
constexpr int mostFallen = 2;  // of six: more make a victory narrow
constexpr int silverToSpare = 200'000;
constexpr std::array colts = {3613, 3614};  // treasures that heroes need to advance

enum Feature { everything, arena, tower, dungeons, feast, friends };
constexpr std::array features = {"all", "arena", "tower", "activity dungeons", "feast", "friends"};

constexpr int weekWithout = 8;  // its first day: everything is open then
constexpr int firstBoss = 3;    // the evening on which a beginner first meets him

/// What somebody does with the game.
struct Manner {
    const char* name;
    bool knows = true;  // what there is beyond the guide
    const char* pays = "";
    bool leavesOut = false;  // a feature, to see what it is worth
    int luck = 1;
};

/// What is known of his life.
struct Life {
    static constexpr auto className = "Life";
    int noRoom = 0;  // fights that were refused
    int tries = 0, firstWins = 0;
    int storyDone = 0, longestHalt = 0, dullDays = 0;  // a day; days without a new section; days of the first fortnight without anything new
    std::int64_t silverLeft = 0, silverIncome = 0;     // of the seventh day
    std::vector<double> lost;                          // part of his strength, by the feature that he left out
    int bossRank = 0, bossFighters = 0;
    std::vector<std::string> diary;
};
BOOST_DESCRIBE_STRUCT(
    Life, (), (noRoom, tries, firstWins, storyDone, longestHalt, dullDays, silverLeft, silverIncome, lost, bossRank, bossFighters, diary))

/// Each job has a process of its own, some at a time: what happens there happens nowhere else.
class Jobs {
public:
    explicit Jobs(std::size_t atOnce) : atOnce_(atOnce) {}

    void begin(const std::function<Value()>& job)
    {
        if (children_.size() - ended_ == atOnce_) end();
        std::array<int, 2> ends{};
        if (pipe(ends.data()) != 0) throw std::runtime_error("no pipe");
        if (const pid_t child = fork()) {
            close(ends[1]);
            children_.push_back({child, ends[0], {}});
            return;
        }
        const std::string told = encodeAmf3(job());
        for (std::size_t sent = 0; sent < told.size();)
            sent += std::size_t(std::max<ssize_t>(0, write(ends[1], told.data() + sent, told.size() - sent)));
        _exit(0);
    }
    template <class Result> std::vector<Result> all()
    {
        while (ended_ < children_.size()) end();
        std::vector<Result> results;
        for (const Child& child : children_) results.push_back(fromValue<Result>(child.result));
        return results;
    }

private:
    struct Child {
        pid_t process;
        int told;
        Value result;
    };

    void end()
    {
        Child& child = children_[ended_++];
        std::string told;
        std::array<char, 4096> part{};
        for (ssize_t size = 0; (size = read(child.told, part.data(), part.size())) > 0;) told.append(part.data(), std::size_t(size));
        close(child.told);
        waitpid(child.process, nullptr, 0);
        auto result = decodeAmf3(told);
        if (!result) throw std::runtime_error("one of them has died");
        child.result = std::move(*result);
    }

    std::size_t atOnce_, ended_ = 0;
    std::vector<Child> children_;
};

class Month {
public:
    explicit Month(const Manner& manner) : manner_(manner)
    {
        game_.seed(107 + manner.luck);
        game_.step(firstMorning);
        game_.act("birth", [&] {
            player_ = &game_.makePlayer(manner.name, 1, manner.name, 0);
            fitOut(*player_);
        });
    }

    Life live(int days)
    {
        for (today_ = 1; today_ <= days; ++today_) {
            if (today_ == weekWithout && manner_.leavesOut) liveWithout();
            if (today_ == firstBoss && manner_.leavesOut) meetBoss();
            liveDay();
        }
        return life_;
    }

    /// Heroes who melt into more jade than the black market asks for them.
    std::vector<std::string> heroesToMelt()
    {
        std::vector<std::string> found;
        game_.act("grow", [&] { growUp(game_.change(*player_), 60); });
        for (const BlackMarketData& offer : DataCache::getDataList<BlackMarketData>()) {
            const ItemData& goods = *DataCache::getItemData(offer.goodsId);
            const int hero = goods.kind() == "HeroData" ? goods.id() : goods.debris().heroDataId;
            if (offer.exchangeType == Const::BlackMarketVo_EXCHANGE_BY_GOLD || !hero) continue;
            const double price = double(offer.cost) / offer.exchangeNumber * std::max(1, goods.debris().needCount);
            const Id id = game_.newId();
            game_.act("buy", [&] { game_.change(*player_).heroes.add(id, hero); });
            const std::int64_t before = info().jade;
            if (does(DecomposeService::decomposeHerosRequest(id.text())) && double(info().jade - before) > price) found.push_back(goods.name());
        }
        return found;
    }

private:
    const PlayerInfo& info() const { return player_->info; }
    bool plays(Feature feature) const { return without_ != feature; }

    void liveDay()
    {
        if (*manner_.pays && today_ % 7 == 1) game_.act("pay", [&] { credit(game_.change(*player_), *goodsNamed(manner_.pays)); });
        const std::int64_t earnedBefore = earned_;
        for (const int visit : {8, 12, 19}) {
            game_.skipTo(firstMorning + (today_ - 1) * day + visit * hour);
            visitGame();
        }
        if (manner_.knows && info().level >= 15) strikeBoss();
        const int section = newest();
        if (section != std::exchange(lastSection_, section)) lastStep_ = today_;
        life_.longestHalt = std::max(life_.longestHalt, section ? today_ - lastStep_ : 0);
        if (!section && !life_.storyDone) life_.storyDone = today_;
        if (const int open = opened(); open != std::exchange(opened_, open)) lastNews_ = today_;
        if (today_ <= 14 && today_ - lastNews_ >= 2) ++life_.dullDays;
        if (today_ == 7) life_.silverLeft = info().silver, life_.silverIncome = earned_ - earnedBefore;
        if (today_ == 1 || today_ % 7 == 0) life_.diary.push_back(entry());
    }

    std::string entry()
    {
        return fmt::format(
            "day {:2}: level {:2}, section {:3}, power {:6} (expected {:6}), silver {:8}, star soul {:7}, prestige {:5}, gold {:5}, gear {}", today_,
            info().level, lastSection_, info().power, expected_.power(info().level), info().silver, info().spirit, info().prestige, info().gold,
            gear());
    }

    /// Features, seats of the line-up, chapters of the story, elite places and grades of the activity dungeons.
    int opened() const
    {
        const auto reached = [this](const auto& rows, auto level) {
            return int(std::ranges::count_if(rows, [&](const auto& row) { return level(row) > 1 && level(row) <= info().level; }));
        };
        const auto& adventure = player_->state<Adventure>();
        return reached(DataCache::getDataList<ModuleOpenData>(), [](const auto& row) { return row.openLevel; }) +
            reached(openLevels(Const::GameConstData_KEY_FORMATION_OPEN_LEVEL), [](const auto& seat) { return seat.second; }) +
            reached(DataCache::getDataList<SectionData>(),
                [](const SectionData& row) { return row.chapterDataId >= Const::ChapterData_FIRST_ELITE_CHAPTER_ID ? row.level : 0; }) +
            int(adventure.chapters.size());
    }

    /// The same week once more for each feature, without it.
    void liveWithout()
    {
        Jobs jobs(1);
        for (int without = 0; without < int(features.size()); ++without)
            jobs.begin([&] {
                without_ = Feature(without);
                for (; today_ < weekWithout + 7; ++today_) liveDay();
                return toValue(double(info().power));
            });
        const auto powers = jobs.all<double>();
        for (const double power : powers) life_.lost.push_back(1 - power / powers[everything]);
    }

    /// He comes when the Grand Marshal does and strikes as often as he may, while others do the same.
    std::vector<int> strikeBoss(int minutes = 3)
    {
        const auto client = std::make_shared<Client>(game_);
        game_.skipTo(firstMorning + (today_ - 1) * day + 21 * hour + hour / 4 + 1000);
        game_.act("come", [&] { game_.play(*client, game_.change(*player_)); });
        does(QiuService::joinRequest());
        for (int second = 0; second < minutes * 60; second += 5) {
            game_.skipTo(game_.now() + 5000);
            if (!does(QiuService::fightRequest(false))) game_.act("time", [&] { game_.change(*player_); });
            client->unsent.clear();
        }
        const auto own = answerTo(QiuService::joinRequest());
        const auto ranks = answerTo(QiuService::getHurtARankRequest());
        game_.change(*player_).leave();
        return {own ? own->rank : 0, ranks ? int(ranks->size()) : 0};
    }

    /// His first evening there, from the beginning to the end.
    void meetBoss()
    {
        Jobs jobs(1);
        jobs.begin([&] { return toValue(strikeBoss(14)); });
        const auto found = jobs.all<std::vector<int>>()[0];
        life_.bossRank = found[0], life_.bossFighters = found[1];
    }

    /// Nothing when the game refuses.
    template <class Answer> std::optional<Answer> answerTo(const Request<Answer>& request)
    {
        const std::int64_t silver = info().silver;
        const auto client = std::make_shared<Client>(game_);
        client->account = manner_.name;
        client->player = &game_.change(*player_);
        ServiceTable::Result answer;
        try {
            game_.act(std::string(request.action), [&] { answer = game_.services().call(*client, request.action, request.params); });
        } catch (const Refusal& refusal) {
            refusedFor_ = refusal.sn;
            return {};
        }
        earned_ += std::max<std::int64_t>(0, info().silver - silver);
        return fromValue<Answer>(answer());
    }
    template <class Answer> bool does(const Request<Answer>& request) { return answerTo(request).has_value(); }
    bool does(const Request<void>& request) { return does(Request<Value>{request.action, request.params}); }

    // ------------------------------------------------------------ a visit

    void visitGame()
    {
        takeGifts();
        if (manner_.knows) improve();
        fightOn();
        if (!manner_.knows) return improveOneThing();
        playElsewhere();
        takeGifts();
        improve();
    }

    void takeGifts()
    {
        for (const GradeGiftBagData& gift : DataCache::getDataList<GradeGiftBagData>())
            if (gift.id <= info().level) does(GiftBagService::getGradeRequest(gift.id));
        does(GiftBagService::getOnLineRequest());
        does(GiftBagService::getTodayPizzaRequest());
        does(GiftBagService::getOpenServiceRequest(today_));
        if (info().level >= 13) does(GiftBagService::getSignInRequest());
        does(RewardService::getAllRequest());
        for (int chest = 0; chest < 3; ++chest) does(DailyTaskService::getAwardRequest(chest));
        const auto chapters = player_->state<Adventure>().chapters;
        for (const auto& chapter : chapters)
            for (std::size_t chest = 0; chest < chapter->treasureStatus.size(); ++chest)
                if (chapter->treasureStatus[chest] == Const::NormalChapterVo_TREASURE_STATUS_ENABLE)
                    does(AdventureService::getNormalChapterTreasureRequest(chapter->chapterDataId, int(chest)));
        openBags();
    }

    void openBags()
    {
        enum { everyEntry = 2, oneEntry, withKey, stamina, energy };
        const auto items = player_->bag.pack(Const::GridPackVo_PACK_TYPE_PROPS).items;
        for (const PackItemPtr& item : items) {
            const auto& row = DataCache::getItemData(item->itemId)->props();
            if (!row.useable || row.logicId < everyEntry || row.logicId > energy) continue;
            if (row.logicId == stamina && info().stamina > 20) continue;
            const int keys = row.logicId == withKey ? player_->bag.count(item->itemId + 1) : item->count;
            if (const int count = std::min({item->count, keys, row.logicId >= stamina ? 1 : 10}))
                does(ItemService::useItemRequest(Const::GridPackVo_PACK_TYPE_PROPS, item->id, {std::to_string(count)}));
        }
    }

    // ------------------------------------------------------------ growing

    void improve()
    {
        compose();
        recruit();
        while (player_->bag.count(rules::recruitToken) && does(ShopService::recruitedRequest(Const::PlayerShopVo_CONSTHAOHAN, 1))) {}
        if (freeToday(1)) does(ShopService::recruitedRequest(Const::PlayerShopVo_CONSTSTAR, 1));
        while (info().gold > 300 && does(ShopService::recruitedRequest(Const::PlayerShopVo_CONSTSTAR, 1))) {}
        changeWeakest();
        for (int slot = 1; slot <= mainSlots; ++slot) does(FormationService::equipOneKeyRequest(slot)), wearFiner(slot);
        for (bool grown = true; grown;) {
            grown = false;
            for (int slot = 1; slot <= mainSlots; ++slot) grown |= raise(slot);
        }
        for (int slot = 1; slot <= mainSlots; ++slot) strengthen(slot);
        while (does(PlayerService::constellationUpgradeRequest())) {}
        if (does(DecomposeService::getBlackMarketRequest()))
            for (const BlackMarketData& offer : DataCache::getDataList<BlackMarketData>())
                if (offer.exchangeType != Const::BlackMarketVo_EXCHANGE_BY_GOLD) does(DecomposeService::blackMarketExchangeRequest(offer.id));
        melt();
    }

    /// One of the things that the guide has shown him, whichever comes next.
    void improveOneThing()
    {
        const int thing = improved_++ % 4;
        if (thing == 0) recruit();
        else
            for (int slot = 1; slot <= mainSlots; ++slot)
                if (thing == 1) does(FormationService::equipOneKeyRequest(slot));
                else if (thing == 2) strengthen(slot);
                else raise(slot);
    }

    void recruit()
    {
        if (freeToday(0)) does(ShopService::recruitedRequest(Const::PlayerShopVo_CONSTHERO, 1));
        does(FormationService::autoLineupRequest());
        changeWeakest();
    }

    /// The first recruit of a day costs nothing.
    bool freeToday(std::size_t kind) { return std::exchange(recruited_[kind], today_) != today_; }

    bool raise(int slot)
    {
        const PlayerHeroPtr hero = player_->heroes.inSlot(slot);
        if (!hero) return false;
        const Id id = hero->playerHeroId;
        if (const PackItemPtr mount = hero->carry.items.back(); mount && std::ranges::count(colts, mount->itemId))
            does(FormationService::equipRequest(slot, carrySlots, Id{}));
        const bool advanced = does(HeroService::advanceHeroRequest(id));
        const auto heroes = player_->heroes.all();
        for (const PlayerHeroPtr& teacher : heroes)
            if (DataCache::getHeroData(teacher->heroId)->hero().maxExp && does(HeroService::levelUpHeroRequest(id, teacher->playerHeroId)))
                return true;
        return (hero->level < info().level && does(HeroService::levelUpBySpiritRequest(id, 5))) || advanced;
    }

    void strengthen(int slot)
    {
        const PlayerHeroPtr hero = player_->heroes.inSlot(slot);
        if (!hero) return;
        const auto pieces = hero->carry.items;
        for (const PackItemPtr& piece : pieces)
            if (piece && std::holds_alternative<EquipExtensionVo>(piece->extension))
                does(ItemService::equipUpgradeRequest(piece->extension->id, true));
    }

    /// Pieces of a higher quality, though they are still weaker than what he has strengthened; the furnace gives back what that has cost.
    void wearFiner(int slot)
    {
        const auto quality = [](const PackItemPtr& piece) { return piece ? DataCache::getItemData(piece->itemId)->quality() : 0; };
        const PlayerHeroPtr hero = player_->heroes.inSlot(slot);
        for (int place = 1; hero && place <= 4; ++place) {
            PackItemPtr finest = hero->carry.items[std::size_t(place - 1)];
            for (const PackItemPtr& piece : player_->bag.pack(Const::GridPackVo_PACK_TYPE_EQUIP).items)
                if (piece->extension->heroId.none() && DataCache::getItemData(piece->itemId)->type() == place && quality(piece) > quality(finest))
                    finest = piece;
            if (finest != hero->carry.items[std::size_t(place - 1)]) does(FormationService::equipRequest(slot, place, finest->extension->id));
        }
    }

    void compose()
    {
        for (const int pack : {Const::GridPackVo_PACK_TYPE_HERO_DEBRIS, Const::GridPackVo_PACK_TYPE_EQUIP_DEBRIS}) {
            const auto items = player_->bag.pack(pack).items;
            for (const PackItemPtr& item : items)
                if (item->count >= DataCache::getItemData(item->itemId)->debris().needCount) does(ItemService::useItemRequest(pack, item->id, {}));
        }
    }

    static auto worth(const PlayerHeroVo& hero)
    {
        const ItemData& row = *DataCache::getHeroData(hero.heroId);
        return std::pair(row.rarity(), row.quality());
    }

    /// For somebody of a higher rank who waits.
    void changeWeakest()
    {
        for (;;) {
            PlayerHeroPtr weakest, best;
            for (const PlayerHeroPtr& hero : player_->heroes.all()) {
                const ItemData& row = *DataCache::getHeroData(hero->heroId);
                if (row.hero().player || row.hero().maxExp) continue;
                if (hero->lineup >= 1 && hero->lineup <= mainSlots && (!weakest || worth(*hero) < worth(*weakest))) weakest = hero;
                if (!hero->lineup && player_->heroes.nameFree(hero->heroId) && (!best || worth(*hero) > worth(*best))) best = hero;
            }
            if (!weakest || !best || worth(*best) <= worth(*weakest) || !does(FormationService::lineupRequest(weakest->lineup, best->playerHeroId)))
                return;
        }
    }

    /// What nobody wears and nothing becomes of.
    void melt()
    {
        const auto listed = [](const auto& all, auto id) {
            std::string ids;
            for (int count = 0; const auto& each : all)
                if (rules::melts(*each) && count++ < rules::mostMelted) ids += id(*each) + ",";
            return ids;
        };
        does(DecomposeService::decomposeItemsRequest(
            listed(player_->bag.pack(Const::GridPackVo_PACK_TYPE_EQUIP).items, [](const PackItemVo& piece) { return piece.extension->id.text(); })));
        if (player_->heroes.room() < 10)
            does(DecomposeService::decomposeHerosRequest(
                listed(player_->heroes.all(), [](const PlayerHeroVo& hero) { return hero.playerHeroId.text(); })));
    }

    std::string gear() const
    {
        std::array<int, 6> worn{};
        for (int slot = 1; slot <= mainSlots; ++slot)
            if (const PlayerHeroPtr hero = player_->heroes.inSlot(slot))
                for (std::size_t place = 0; place < 4; ++place)
                    ++worn[hero->carry.items[place] ? std::size_t(DataCache::getItemData(hero->carry.items[place]->itemId)->rarity()) : 0];
        std::string heroes;
        for (int slot = 1; slot <= mainSlots; ++slot)
            if (const PlayerHeroPtr hero = player_->heroes.inSlot(slot))
                heroes += fmt::format(" {}*{}+{}", DataCache::getHeroData(hero->heroId)->rarity(), hero->level, hero->advanceLevel);
        return fmt::format("{} white {} green {} blue {} purple, heroes{}, {} pills, {} in the arena", worn[2], worn[3], worn[4], worn[5], heroes,
            player_->bag.count(advancePill), arenaPlaceOf(*player_));
    }

    // ------------------------------------------------------------ the story

    /// The first section that he has not won; 0 when the story is over.
    int newest()
    {
        for (const auto& chapter : player_->state<Adventure>().chapters)
            for (const auto& section : chapter->sections)
                if (!section->star) return section->sectionDataId;
        return 0;
    }

    bool settleFight()
    {
        game_.act("watch", [&] { playOn(game_.change(*player_), true); });
        return player_->state<LastFight>().outcome.won;
    }

    bool fight(int section, int difficulty)
    {
        if (!does(AdventureService::fightRequest(section, difficulty))) {
            if (refusedFor_ == packFull) ++life_.noRoom;
            else does(AdventureService::scriptFightRewardRequest(section));
            return false;
        }
        const bool won = settleFight();
        does(AdventureService::fightRewardRequest());
        return won;
    }

    /// Beaten, he comes back the next day, or with his next level when he knows what to do about it. Then a narrow victory warns him, too.
    bool dares() const { return today_ > beatenOn_ || (manner_.knows && info().level > beatenAtLevel_); }

    /// What the finger shows him at these levels.
    void learn()
    {
        takeGifts();
        does(FormationService::equipOneKeyRequest(1));
        does(FormationService::autoLineupRequest());
        if (info().level == 6) strengthen(1);
        if (info().level == 7) raise(1);
        if (info().level == 8) raise(3);
        if (info().level == 9) recruit();
    }

    void fightOn()
    {
        for (int run = 0; run < runsEachVisit && info().stamina >= 5; ++run) {
            if (!manner_.knows && info().level < 10) learn();
            const int section = newest();
            if (!section || !dares()) {
                if (!repeatBest()) return;
                continue;
            }
            const bool first = tried_.insert(section).second, won = fight(section, 1);
            if (first && section > 20) ++life_.tries, life_.firstWins += won;
            const bool narrow = manner_.knows && section > 20 && player_->state<LastFight>().outcome.fallen > mostFallen;
            if ((won || newest() != section) && !narrow) continue;
            beatenAtLevel_ = info().level, beatenOn_ = today_;
            manner_.knows ? improve() : improveOneThing();
        }
    }

    /// Where they drop the white piece that somebody lacks.
    int sectionForGear() const
    {
        for (int slot = 1; slot <= mainSlots; ++slot)
            if (const PlayerHeroPtr hero = player_->heroes.inSlot(slot))
                for (int place = 0; place < 4; ++place)
                    if (!hero->carry.items[std::size_t(place)]) return 3 + place;
        return 0;
    }

    /// More stars first, then what he has won last.
    bool repeatBest()
    {
        if (const int section = manner_.knows ? sectionForGear() : 0)
            if (does(AdventureService::fightRequest(section, 1))) return settleFight(), does(AdventureService::fightRewardRequest());
        const auto chapters = player_->state<Adventure>().chapters;
        for (auto chapter = chapters.rbegin(); chapter != chapters.rend(); ++chapter)
            for (auto section = (*chapter)->sections.rbegin(); section != (*chapter)->sections.rend(); ++section) {
                const SectionData& row = *DataCache::getSectionData((*section)->sectionDataId);
                if (!(*section)->star || (*section)->dailyTimes >= row.dailyTimes) continue;
                const bool higher = manner_.knows && (*section)->star < row.difficulty && hardTried_.insert({row.id, today_}).second;
                fight(row.id, higher ? (*section)->star + 1 : (*section)->star);
                return true;
            }
        return false;
    }

    // ------------------------------------------------------------ everything else

    void playElsewhere()
    {
        if (plays(tower) && info().level >= 19) climb();
        if (info().level >= 10) raid();
        if (plays(arena) && info().level >= 14) {
            rise();
            // Pills first.
            auto goods = DataCache::getDataList<AthleticsExchangeData>();
            std::ranges::stable_sort(goods, std::greater(), [](const auto& row) { return row.itemId == advancePill; });
            for (const AthleticsExchangeData& row : goods)
                while (does(AthleticsService::exchangeRequest(row.id, 1))) {}
        }
        if (plays(dungeons) && info().level >= 25)
            for (int first : {4006, 4012})
                for (int section = first + 5; section >= first; --section)
                    while (does(IntervalService::fightRequest(section))) {
                        const bool won = settleFight();
                        does(IntervalService::fightRewardRequest());
                        if (!won) break;
                    }
        if (plays(feast) && info().level >= 18) feedAll();
        if (plays(friends)) meetFriends();
        if (info().level >= 28) travel();
        if (info().level >= 33) garden();
        if (info().level >= 35) huntStones();
        refine();
        const auto chapters = player_->state<Adventure>().eliteChapters;
        for (auto chapter = chapters.rbegin(); chapter != chapters.rend(); ++chapter)
            while (does(AdventureService::eliteFightRequest((*chapter)->sections.front()->sectionDataId))) {
                const bool won = settleFight();
                does(AdventureService::fightRewardRequest());
                if (!won) break;
            }
        for (int city = 1; city <= 8; ++city) {
            does(SiteService::attackRequest(city));
            does(SiteService::harvestRequest(city));
        }
    }

    /// A dish at a time for whoever of the line-up likes him least.
    void feedAll()
    {
        for (;;) {
            const auto feast = answerTo(FeastService::getFeastHeroListRequest());
            const PackItemPtr* food = nullptr;
            const auto& props = player_->bag.pack(Const::GridPackVo_PACK_TYPE_PROPS).items;
            for (const PackItemPtr& item : props)
                if (DataCache::getItemData(item->itemId)->props().logicId == Const::PropsData_PROPS_LOGIC_ID_FEAST) food = &item;
            if (!feast || !food) return;
            const FeastHeroVo* guest = nullptr;
            for (const FeastHeroVo& hero : feast->feastHeroListVo)
                for (int slot = 1; slot <= mainSlots; ++slot)
                    if (const PlayerHeroPtr own = player_->heroes.inSlot(slot); own && own->heroId == hero.heroId)
                        if (!guest || hero.friendlyLevel < guest->friendlyLevel) guest = &hero;
            if (!guest || !does(FeastService::upgradeFeastHeroRequest(guest->heroId, (*food)->id))) return;
        }
    }

    void meetFriends()
    {
        const auto known = answerTo(FriendService::getFriendsRequest());
        if (!known) return;
        for (const FriendVo& each : known->friends)
            if (!each.giveEnergy) does(FriendService::giveEnergyRequest(each.friendPlayerId));
        if (known->friends.size() < 40)
            if (const auto others = answerTo(FriendService::recommendFriendsRequest()))
                for (const FriendVo& other : others->friends) does(FriendService::applyFriendRequest(other.friendPlayerId));
        does(FriendService::getEnergysAndGiveRequest());
    }

    void travel()
    {
        does(ExpeditionService::resetRequest());
        auto road = answerTo(ExpeditionService::getExpeditionRequest());
        for (int stage = road ? road->expeditionLevel : 1; stage <= rules::expeditionStages; ++stage)
            if (!does(ExpeditionService::challengeRequest(stage)) || !does(ExpeditionService::openBoxRequest(stage))) break;
        road = answerTo(ExpeditionService::getExpeditionRequest());
        if (!road) return;
        for (const std::vector<int>& offer : road->stageVo.allStages) does(ExpeditionService::exchangeRequest(offer.back()));
    }

    void garden()
    {
        for (auto home = answerTo(HomeService::getHomeRequest()); home && home->selects > 0; home = answerTo(HomeService::getHomeRequest())) {
            const auto wished = std::ranges::find_if(home->plants, [](const PlantVo& plant) { return plant.matching; });
            const PlantVo& plant = wished == home->plants.end() ? home->plants.front() : *wished;
            if (!does(HomeService::lightRequest(plant.id))) break;
        }
        does(HomeService::prizeRequest());
    }

    void huntStones()
    {
        does(WarSoulService::huntSoulRequest(1));
        for (int most = 5; most > 0 && info().silver > silverToSpare && does(WarSoulService::huntSoulRequest(10)); --most) {}
        for (int slot = 1; slot <= mainSlots; ++slot) does(FormationService::warSoulOneKeyRequest(slot));
        // Those that nobody wears feed the others, by turns.
        std::string rest;
        std::vector<PackItemPtr> worn;
        for (const PackItemPtr& stone : player_->bag.pack(Const::GridPackVo_PACK_TYPE_WAR_SOUL).items)
            if (stone->extension->heroId.none()) rest += fmt::format("{},", int(stone->id));
            else worn.push_back(stone);
        if (!rest.empty() && !worn.empty()) does(WarSoulService::upgradeRequest(worn[std::size_t(today_) % worn.size()]->extension->id, rest));
    }

    /// Of whatever has the fewest bonuses yet; he keeps what is better than before.
    void refine()
    {
        constexpr int times = 5, keep = 0, drop = 1;
        for (int most = 20; most > 0; --most) {
            const bool stones = player_->bag.count(Const::EquipRefinedVo_REFINED_STONE_ID) >= times;
            if (!stones && info().silver < silverToSpare) return;
            const EquipExtensionVo* least = nullptr;
            const auto bonus = [](const EquipExtensionVo& piece) {
                double sum = 0;
                for (const EffectVo& each : piece.enhanceEffects.value_or(std::vector<EffectVo>{})) sum += each.value;
                return sum;
            };
            for (int slot = 1; slot <= mainSlots; ++slot)
                if (const PlayerHeroPtr hero = player_->heroes.inSlot(slot))
                    for (const PackItemPtr& item : hero->carry.items)
                        if (const auto* piece = item ? std::get_if<EquipExtensionVo>(&item->extension) : nullptr)
                            if (!least || bonus(*piece) < bonus(*least)) least = piece;
            if (!least) return;
            const Id id = least->id;
            const auto result = answerTo(ItemService::equipRefinedRequest(
                id, stones ? Const::EquipRefinedVo_ORDINARY_REFINED_TYPE : Const::EquipRefinedVo_SILVER_REFINED_TYPE, times));
            if (!result) return;
            double change = 0;
            for (const RefinedAttrVo& each : result->refinedAttrs) change += each.changeValue;
            does(ItemService::replaceRefinedRequest(id, change > 0 ? keep : drop));
        }
    }

    /// Each day from below, as far as he has been by a sweep; then on until he is beaten.
    void climb()
    {
        if (does(TrialService::resetRequest()) && does(TrialService::sweepRequest())) return;
        for (;;) {
            const auto passed = player_->state<WonPlaces>().sections;
            const int next = 1 + int(std::ranges::count_if(passed, [](int section) { return section > 6000 && section < 7000; }));
            if (!does(TrialService::challengeRequest(next))) return;
            settleFight();
            does(TrialService::challengeResultRequest());
            if (player_->state<WonPlaces>().sections.size() == passed.size()) return;
        }
    }

    /// Half of the energy is for the arena, when he goes there.
    void raid()
    {
        does(SnatchService::getSnatchPetsRequest());
        for (const std::int64_t keep = plays(arena) ? info().energy / 2 : 0; info().energy > keep + 1;) {
            const int colt = std::ranges::min(colts, {}, [this](int each) { return player_->bag.count(each); });
            int rarest = colt * 10 + 1;
            while (player_->bag.count(rarest) && rarest < colt * 10 + 3) ++rarest;
            const auto targets = answerTo(SnatchService::refreshTargetsRequest(rarest));
            if (!targets || targets->empty() || !does(SnatchService::snatchRequest(targets->front().id, rarest))) return;
            does(ItemService::petCompoundRequest(colt));
        }
    }

    /// Whoever stands next above him, until he is beaten; then those below, who give up without a fight.
    void rise()
    {
        bool beaten = false;
        while (info().energy >= rules::duelEnergy) {
            const auto arena = answerTo(AthleticsService::athleticsInfoRequest());
            if (!arena) return;
            const int own = arenaPlaceOf(*player_);
            int above = 0, below = 0;
            for (const AthleticsRivalVo& rival : arena->athleticsRivals)
                (rival.rank < own ? above : below) = rival.rank < own ? std::max(above, rival.rank) : rival.rank;
            if (above && !beaten) beaten = !does(AthleticsService::challengeRequest(above)) || arenaPlaceOf(*player_) == own;
            else if (!below || !does(AthleticsService::multiChallengeRequest(below, 5))) return;
        }
    }

    Manner manner_;
    Settings settings_;
    Store store_{""};
    Inbox inbox_{store_};
    Accounts accounts_{store_};
    Game game_{settings_, accounts_, store_, inbox_};
    Player* player_ = nullptr;
    ExpectedPlayers expected_;
    Life life_;
    int today_ = 1, refusedFor_ = 0;
    std::int64_t earned_ = 0;
    std::set<int> tried_;
    std::set<std::pair<int, int>> hardTried_;
    std::array<int, 2> recruited_{};  // the day of the last one, by kind
    int improved_ = 0, beatenAtLevel_ = 0, beatenOn_ = 0;
    int lastSection_ = 0, lastStep_ = 1, opened_ = 0, lastNews_ = 1;
    Feature without_ = everything;
};

/// The power with which one wins every second fight.
double powerNeeded(ExpectedPlayers& players, const MonsterData& troops)
{
    constexpr int fights = 100;
    const auto waves = fight::troopsOf(troops, 1);
    double low = 0.05, high = 10;
    while (high / low > 1.02) {
        const double strength = std::sqrt(low * high);
        const auto own = times(players.lineUp(troops.level), strength);
        int won = 0;
        for (int seed = 1; seed <= fights; ++seed) {
            fight::Battle battle({own, waves}, unsigned(seed));
            battle.playOut();
            won += battle.outcome().won;
        }
        (won * 2 < fights ? low : high) = strength;
    }
    return high * double(players.power(troops.level));
}

struct Steps {
    static constexpr auto className = "Steps";
    std::vector<int> sections;
    std::vector<double> powers;
};
BOOST_DESCRIBE_STRUCT(Steps, (), (sections, powers))

Value measureSteps()
{
    ExpectedPlayers players;
    Steps steps;
    for (auto section = DataCache::getSectionData(1); section; section = DataCache::getSectionData(section->nextId)) {
        steps.sections.push_back(section->id);
        steps.powers.push_back(powerNeeded(players, *DataCache::getData<MonsterData>(section->id)));
    }
    return toValue(steps);
}

// ------------------------------------------------------------ the table

constexpr int players = 3;
constexpr std::array<Manner, players> manners = {
    Manner{"pays nothing", true, "", true}, Manner{"pays a little", true, "gold_100"}, Manner{"follows the guide", false}};

/// Columns of what was found, and what is wanted; a star where it is not.
void printLine(const std::string& what, const std::vector<std::string>& found, const std::string& wanted, bool good)
{
    std::string line = fmt::format("{:50}", what);
    for (std::size_t column = 0; column < players; ++column) line += fmt::format("{:20}", column < found.size() ? found[column] : "");
    std::cout << line << (good ? "  " : "* ") << wanted << std::endl;
}

class Lives {
public:
    explicit Lives(std::vector<Life> lives) : lives_(std::move(lives)) {}

    template <class Value> int sum(int player, Value value) const
    {
        int sum = 0;
        for (std::size_t life = std::size_t(player); life < lives_.size(); life += players) sum += int(value(lives_[life]));
        return sum;
    }
    template <class Value> int most(int player, Value value) const
    {
        int most = 0;
        for (std::size_t life = std::size_t(player); life < lives_.size(); life += players) most = std::max(most, int(value(lives_[life])));
        return most;
    }
    const Life& first(int player) const { return lives_[std::size_t(player)]; }

private:
    std::vector<Life> lives_;
};

void printFound(const Lives& found, int lives)
{
    const auto print = [&](const std::string& what, const std::string& wanted, auto value, auto good) {
        std::vector<std::string> values;
        bool all = true;
        for (int player = 0; player < players; ++player) values.push_back(value(player)), all &= good(player);
        printLine(what, values, wanted, all);
    };
    const auto noRoom = [&](int player) { return found.sum(player, std::mem_fn(&Life::noRoom)); };
    print(
        "fights refused for want of room", "none", [&](int player) { return std::to_string(noRoom(player)); },
        [&](int player) { return !noRoom(player); });

    const auto halt = [&](int player) { return found.most(player, std::mem_fn(&Life::longestHalt)); };
    print(
        "longest halt before a section, in days", "2 for who pays nothing", [&](int player) { return std::to_string(halt(player)); },
        [&](int player) { return player > 0 || halt(player) <= 2; });

    const auto won = [&](int player) {
        return 100 * found.sum(player, std::mem_fn(&Life::firstWins)) / std::max(1, found.sum(player, std::mem_fn(&Life::tries)));
    };
    print(
        "first tries of a section won, of 100", "60 to 85; by the guide alone 35 to 60", [&](int player) { return std::to_string(won(player)); },
        [&](int player) {
            return manners[std::size_t(player)].knows ? won(player) >= 60 && won(player) <= 85 : won(player) >= 35 && won(player) <= 60;
        });

    const auto left = [&](int player) { return found.sum(player, std::mem_fn(&Life::silverLeft)) / lives; };
    const auto income = [&](int player) { return found.sum(player, std::mem_fn(&Life::silverIncome)) / lives; };
    print(
        "silver left on day 7 / income of that day", "less than a day's income",
        [&](int player) { return fmt::format("{} / {}", left(player), income(player)); }, [&](int player) { return left(player) < income(player); });

    const auto done = [&](int player) {  // of the fastest
        return -found.most(player, [](const Life& life) { return life.storyDone ? 1000 - life.storyDone : 0; }) + 1000;
    };
    print(
        "story complete on day", "not before 60", [&](int player) { return done(player) == 1000 ? "-" : std::to_string(done(player)); },
        [&](int player) { return done(player) >= 60; });

    const auto dull = [&](int player) { return found.most(player, std::mem_fn(&Life::dullDays)); };
    print(
        "of the first 14 days, without news for two days", "none", [&](int player) { return std::to_string(dull(player)); },
        [&](int player) { return !dull(player); });

    for (int without = 1; without < int(features.size()); ++without) {
        const double lost =
            found.sum(0, [&](const Life& life) { return life.lost.empty() ? 0 : 1e6 * life.lost[std::size_t(without)]; }) / 1e4 / lives;
        printLine(fmt::format("strength lost in a week without {}", features[std::size_t(without)]), {fmt::format("{:.1f} %", lost)}, "5 % or more",
            lost >= 5);
    }
    const int rank = found.sum(0, std::mem_fn(&Life::bossRank)) / lives, fighters = found.sum(0, std::mem_fn(&Life::bossFighters)) / lives;
    printLine("a beginner's place against the Grand Marshal", {fmt::format("{} of {}", rank, fighters)}, "in the lower half", rank * 2 > fighters);
}

void printBargains()
{
    std::string bargains;
    for (const ChestReturn& chest : buyChests())
        if (chest.back > chest.cost) bargains += " " + chest.name;
    for (const std::string& hero : Month(manners[0]).heroesToMelt()) bargains += " " + hero;
    printLine("purchases that pay for themselves", {bargains.empty() ? "none" : bargains}, "none", bargains.empty());
}

void printSteps(const Steps& steps)
{
    constexpr std::size_t byGifts = 12;  // sections of the first hour, won by what everybody is given
    double most = 0;
    std::string steep;
    for (std::size_t place = byGifts; place < steps.sections.size(); ++place) {
        const double rise = steps.powers[place] / steps.powers[place - 1] - 1;
        most = std::max(most, rise);
        if (rise >= 0.2) steep += fmt::format(" {}", steps.sections[place]);
    }
    printLine(
        "steepest rise of the power needed", {fmt::format("{:.0f} %{}{}", most * 100, steep.empty() ? "" : " at", steep)}, "under 20 %", most < 0.2);
}

}  // namespace

int main(int count, char** words)
{
    const int days = count > 1 ? std::atoi(words[1]) : 65, lives = count > 2 ? std::atoi(words[2]) : 3;
    DataCache::setSource([](const std::string& name) {
        std::ifstream stream("res/tables/" + name + ".tsv", std::ios::binary);
        return std::string{std::istreambuf_iterator<char>(stream), {}};
    });
    Jobs measuring(1), living(4);
    measuring.begin(measureSteps);
    for (int luck = 1; luck <= lives; ++luck)
        for (Manner manner : manners) manner.luck = luck, living.begin([&] { return toValue(Month(manner).live(days)); });
    const Lives found(living.all<Life>());

    for (int player = 0; player < players; ++player) {
        std::cout << manners[std::size_t(player)].name << "\n";
        for (const std::string& line : found.first(player).diary) std::cout << "  " << line << "\n";
    }
    const Steps steps = measuring.all<Steps>()[0];
    std::cout << "power needed for every second victory\n ";
    for (std::size_t place = 0; place < steps.sections.size(); ++place)
        std::cout << fmt::format(" {}:{:.0f}", steps.sections[place], steps.powers[place]);
    std::cout << "\n\n";
    printLine(fmt::format("in {} days, {} lives", days, lives), {manners[0].name, manners[1].name, manners[2].name}, "wanted", true);
    printFound(found, lives);
    printSteps(steps);
    printBargains();
}
