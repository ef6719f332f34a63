// month [DAYS]: three players live in the real game, three visits a day, and a table tells how they fare: who pays nothing, who pays a little,
// and who only does what the guide has taught him. Then the first lives a week without each feature in turn.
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
#include "protocol/amf3.h"
#include "protocol/game_model_const.h"
#include "protocol/services/adventure.h"
#include "protocol/services/athletics.h"
#include "protocol/services/daily_task.h"
#include "protocol/services/decompose.h"
#include "protocol/services/feast.h"
#include "protocol/services/friend.h"
#include "protocol/services/gift_bag.h"
#include "protocol/services/interval.h"
#include "protocol/services/item.h"
#include "protocol/services/shop.h"
#include "protocol/services/site.h"
#include "protocol/services/snatch.h"
#include "protocol/services/trial.h"
#include "server/arena.h"
#include "server/expected.h"
#include "server/fight/troops.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/payments.h"
#include "server/ready_made.h"
#include "server/rules.h"
#include "server/story.h"

using namespace server;
using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr std::int64_t hour = 3'600'000, day = 24 * hour;
constexpr std::int64_t firstMorning = 1'767'571'200'000;  // a Monday
constexpr int runsEachVisit = 12, advancePill = 1003;
constexpr std::array colts = {3613, 3614};  // treasures that heroes need to advance

enum Feature { everything, arena, tower, dungeons, feast, friends };
constexpr std::array features = {"all", "arena", "tower", "activity dungeons", "feast", "friends"};

constexpr int lucks = 4;  // lives without a feature differ by chance more than by that feature

/// What somebody does with the game.
struct Manner {
    const char* name;
    bool knows = true;  // what there is beyond the guide
    const char* pays = "";
    int weekWithout = 0;  // a feature, from day 15 on
    std::uint32_t luck = 108;
};

/// What is known of his life.
struct Life {
    static constexpr auto className = "Life";
    int noRoom = 0;  // fights that were refused
    int tries = 0, firstWins = 0;
    int storyDone = 0, longestHalt = 0, dullDays = 0;  // a day; days without a new section; days of the first fortnight without anything new
    int section = 0, level = 0;
    std::int64_t power = 0, silverLeft = 0, silverIncome = 0;  // the silver of the seventh day
    std::vector<std::string> diary;
};
BOOST_DESCRIBE_STRUCT(Life, (), (noRoom, tries, firstWins, storyDone, longestHalt, dullDays, section, level, power, silverLeft, silverIncome, diary))

class Month {
public:
    explicit Month(const Manner& manner) : manner_(manner)
    {
        game_.seed(int(manner.luck));
        game_.step(firstMorning);
        game_.act("birth", [&] {
            player_ = &game_.makePlayer(manner.name, 1, manner.name, 0);
            fitOut(*player_);
        });
    }

    Life live(int days)
    {
        int lastNews = 1, lastStep = 1, before = 0;
        for (today_ = 1; today_ <= days; ++today_) {
            if (*manner_.pays && today_ % 7 == 1) game_.act("pay", [&] { credit(game_.change(*player_), *goodsNamed(manner_.pays)); });
            const int level = info().level;
            const std::int64_t earnedBefore = earned_;
            for (const int visit : {8, 12, 19}) {
                game_.skipTo(firstMorning + (today_ - 1) * day + visit * hour);
                visitGame();
            }
            const int section = newest();
            if (section != std::exchange(before, section)) lastStep = today_;
            life_.longestHalt = std::max(life_.longestHalt, section ? today_ - lastStep : 0);
            if (!section && !life_.storyDone) life_.storyDone = today_;
            if (opened(level, info().level) || chapters_ != std::exchange(knownChapters_, chapters_)) lastNews = today_;
            if (today_ <= 14 && today_ - lastNews >= 2) ++life_.dullDays;
            if (today_ == 7) life_.silverLeft = info().silver, life_.silverIncome = earned_ - earnedBefore;
            if (today_ == 1 || today_ % 7 == 0)
                life_.diary.push_back(fmt::format(
                    "day {:2}: level {:2}, section {:3}, power {:6} (expected {:6}), silver {:8}, star soul {:7}, prestige {:5}, gold {:5}, gear {}",
                    today_, info().level, section, info().power, expected_.power(info().level), info().silver, info().spirit, info().prestige,
                    info().gold, gear()));
        }
        life_.power = info().power, life_.section = newest(), life_.level = info().level;
        return life_;
    }

private:
    const PlayerInfo& info() const { return player_->info; }
    bool plays(Feature feature) const { return manner_.knows && (manner_.weekWithout != feature || today_ <= 14); }

    static bool opened(int before, int now)
    {
        return std::ranges::any_of(
            DataCache::getDataList<ModuleOpenData>(), [&](const auto& row) { return before < row.openLevel && row.openLevel <= now; });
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
        for (int slot = 1; slot <= mainSlots; ++slot) does(FormationService::equipOneKeyRequest(slot));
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
        return fmt::format("{} white {} green {} blue {} purple, heroes{}", worn[2], worn[3], worn[4], worn[5], heroes);
    }

    // ------------------------------------------------------------ the story

    /// The first section that he has not won; 0 when the story is over.
    int newest()
    {
        chapters_ = 0;
        for (const auto& chapter : player_->state<Adventure>().chapters) {
            ++chapters_;
            for (const auto& section : chapter->sections)
                if (!section->star) return section->sectionDataId;
        }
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

    /// Beaten, he comes back with his next level; who has only the guide, the next day.
    bool dares() const { return manner_.knows ? info().level > beatenAtLevel_ : today_ > beatenOn_; }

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
            if (won || newest() != section) continue;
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
            while (info().energy >= 2 && challengeNext()) {}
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
        if (plays(feast) && info().level >= 18)
            for (int slot = 1; slot <= mainSlots; ++slot)
                if (const PlayerHeroPtr hero = player_->heroes.inSlot(slot)) does(FeastService::oneKeyGiveRequest(hero->heroId));
        if (plays(friends)) {
            for (const Id& id : game_.people().neighbours()) does(FriendService::applyFriendRequest(id));
            does(FriendService::getEnergysAndGiveRequest());
        }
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

    /// Half of the energy is for the arena.
    void raid()
    {
        does(SnatchService::getSnatchPetsRequest());
        for (const std::int64_t keep = info().energy / 2; info().energy > keep + 1;) {
            const int colt = std::ranges::min(colts, {}, [this](int each) { return player_->bag.count(each); });
            int rarest = colt * 10 + 1;
            while (player_->bag.count(rarest) && rarest < colt * 10 + 3) ++rarest;
            const auto targets = answerTo(SnatchService::refreshTargetsRequest(rarest));
            if (!targets || targets->empty() || !does(SnatchService::snatchRequest(targets->front().id, rarest))) return;
            does(ItemService::petCompoundRequest(colt));
        }
    }

    /// Whoever stands next above him.
    bool challengeNext()
    {
        const auto arena = answerTo(AthleticsService::athleticsInfoRequest());
        int next = 0;
        for (const AthleticsRivalVo& rival : arena ? arena->athleticsRivals : std::vector<AthleticsRivalVo>{})
            if (rival.rank < arenaPlaceOf(*player_)) next = std::max(next, rival.rank);
        return next && does(AthleticsService::challengeRequest(next));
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
    int today_ = 1, refusedFor_ = 0, chapters_ = 0, knownChapters_ = 0;
    std::int64_t earned_ = 0;
    std::set<int> tried_;
    std::set<std::pair<int, int>> hardTried_;
    std::array<int, 2> recruited_{};  // the day of the last one, by kind
    int improved_ = 0, beatenAtLevel_ = 0, beatenOn_ = 0;
};

/// Each lives in a process of his own, four at a time.
class Lives {
public:
    void begin(const Manner& manner, int days)
    {
        if (children_.size() - ended_ == atOnce) end();
        std::array<int, 2> ends{};
        if (pipe(ends.data()) != 0) throw std::runtime_error("no pipe");
        if (const pid_t child = fork()) {
            close(ends[1]);
            children_.push_back({child, ends[0], {}});
            return;
        }
        const std::string told = encodeAmf3(toValue(Month(manner).live(days)));
        for (std::size_t sent = 0; sent < told.size();)
            sent += std::size_t(std::max<ssize_t>(0, write(ends[1], told.data() + sent, told.size() - sent)));
        _exit(0);
    }
    std::vector<Life> all()
    {
        while (ended_ < children_.size()) end();
        std::vector<Life> lives;
        for (const Child& child : children_) lives.push_back(child.life);
        return lives;
    }

private:
    static constexpr std::size_t atOnce = 4;
    struct Child {
        pid_t process;
        int told;
        Life life;
    };

    void end()
    {
        Child& child = children_[ended_++];
        std::string told;
        std::array<char, 4096> part{};
        for (ssize_t size = 0; (size = read(child.told, part.data(), part.size())) > 0;) told.append(part.data(), std::size_t(size));
        close(child.told);
        waitpid(child.process, nullptr, 0);
        const auto value = decodeAmf3(told);
        if (!value) throw std::runtime_error("one of them has died");
        child.life = fromValue<Life>(*value);
    }

    std::vector<Child> children_;
    std::size_t ended_ = 0;
};

std::vector<fight::Fighter> times(std::vector<fight::Fighter> fighters, double strength)
{
    using namespace fight::of;
    for (fight::Fighter& fighter : fighters) {
        Attributes scaled;
        for (int each = 1; each < int(fight::of::count); ++each) {
            const bool grows = each == attack || each == life || each == physicalDefence || each == magicDefence;
            if (const double value = fighter.attributes[each]) scaled.add(each, grows ? std::max(1.0, value * strength) : value);
        }
        fighter.attributes = scaled;
    }
    return fighters;
}

/// By how much stronger than for the section before one has to be to win every second fight there.
void printSteps()
{
    constexpr int fights = 100;
    ExpectedPlayers players;
    double before = 0, most = 0;
    std::string steep;
    for (auto section = DataCache::getSectionData(1); section; section = DataCache::getSectionData(section->nextId)) {
        const MonsterData& troops = *DataCache::getData<MonsterData>(section->id);
        const auto waves = fight::troopsOf(troops, 1);
        double low = 0.01, high = 30;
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
        const double needed = high * double(players.power(troops.level)), rise = before ? needed / before - 1 : 0;
        before = needed;
        if (section->chapterDataId < 3) continue;  // the first hour is won by gifts
        most = std::max(most, rise);
        if (rise >= 0.2) steep += fmt::format(" {} +{:.0f}%", section->id, rise * 100);
    }
    std::cout << fmt::format("rise of the power needed from one section to the next   up to {:.0f}%{}", most * 100, steep) << std::endl;
}

}  // namespace

int main(int count, char** words)
{
    const int days = count > 1 ? std::atoi(words[1]) : 35;
    DataCache::setSource([](const std::string& name) {
        std::ifstream stream("res/tables/" + name + ".tsv", std::ios::binary);
        return std::string{std::istreambuf_iterator<char>(stream), {}};
    });
    const std::array players = {Manner{"pays nothing"}, Manner{"pays a little", true, "gold_100"}, Manner{"follows the guide", false}};
    Lives lives;
    for (const Manner& player : players) lives.begin(player, days);
    for (int without = 0; without < int(features.size()); ++without)
        for (std::uint32_t luck = 1; luck <= lucks; ++luck) lives.begin({"pays nothing", true, "", without, luck}, 21);
    const std::vector<Life> all = lives.all();

    for (std::size_t i = 0; i < players.size(); ++i) {
        std::cout << players[i].name << "\n";
        for (const std::string& line : all[i].diary) std::cout << "  " << line << "\n";
    }
    const auto print = [&](const char* what, auto tell) {
        std::cout << fmt::format("{:56}", what);
        for (std::size_t i = 0; i < players.size(); ++i) std::cout << fmt::format("{:24}", tell(all[i]));
        std::cout << std::endl;
    };
    std::cout << fmt::format("\n{:56}", fmt::format("in {} days", days));
    for (const Manner& player : players) std::cout << fmt::format("{:24}", player.name);
    std::cout << "\n";
    print("fights refused for want of room", [](const Life& life) { return std::to_string(life.noRoom); });
    print("days without a new section, at most", [](const Life& life) { return std::to_string(life.longestHalt); });
    print("first try of a new section won", [](const Life& life) { return fmt::format("{} of {}", life.firstWins, life.tries); });
    print("silver left on day 7, of that day's income", [](const Life& life) { return fmt::format("{} of {}", life.silverLeft, life.silverIncome); });
    print("story complete on day",
        [](const Life& life) { return life.storyDone ? std::to_string(life.storyDone) : fmt::format("- (section {})", life.section); });
    print("days of the first fortnight with nothing new", [](const Life& life) { return std::to_string(life.dullDays); });
    const auto powerWithout = [&](std::size_t without) {
        std::int64_t sum = 0;
        for (std::size_t luck = 0; luck < lucks; ++luck) sum += all[players.size() + without * lucks + luck].power;
        return double(sum);
    };
    for (std::size_t without = 1; without < features.size(); ++without) {
        const double left = powerWithout(without) / powerWithout(0);
        std::cout << fmt::format("strength lost in a week without {:24}{:.1f}%", features[without], 100 - left * 100) << std::endl;
    }
    printSteps();
}
