/*
 * Lets a player feed his heroes with dishes from the bag and turns the friendly levels they reach
 * into attributes. Both feeding requests build a Feeding, which checks the request and finds or
 * adds the guest; its give then eats dishes portion by portion, and result reports the sum. What
 * lasts is kept in Feast, which feeding writes and both the hero list and the strength callback
 * read. Guests are stored under the id from guestOf, so heroes are looked up through find and not
 * by their own ids.
 */
#include "protocol/services/feast.h"

#include <algorithm>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/LeisureTables.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/PropsColumns.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

/// Who likes the player how much. Copies of a hero are one, and his favour stays when the last of them goes.
struct Feast {
    static constexpr auto className = "Feast";
    std::vector<FeastHeroVo> guests;  // whoever has been fed
    // An id from guestOf as well, so a hero has to be converted before he is compared with it; 0
    // before the first feeding.
    int lastGuest = 0;
};
BOOST_DESCRIBE_STRUCT(Feast, (), (guests, lastGuest))

constexpr int mostFavour = 50;
constexpr int portion = 10;  // of a dish; each may be a hit

/// The player's own hero stays the same guest when he becomes a rarer one: his rows follow one another.
int guestOf(const ItemData& hero) { return hero.hero().player ? hero.id() / 10 * 10 + 1 : hero.id(); }

/// Null when he has never been fed.
template <class Guests> auto find(Guests& guests, const ItemData& hero)
{
    // With guestOf, a player's own hero of id 1014 is looked up as 1014 / 10 * 10 + 1 = 1011. The
    // result points into the vector, so adding a guest may leave it dangling.
    const auto guest = std::ranges::find(guests, guestOf(hero), &FeastHeroVo::heroId);
    return guest == guests.end() ? nullptr : &*guest;
}

// The row for the step out of this level: level 0 reads row 1, level 49 reads row 50, and a full
// guest at level 50 reads row 50 again instead of running past the limit.
const FeastOddsData& oddsAt(int friendlyLevel) { return *DataCache::getFeastOddsData(std::min(friendlyLevel + 1, mostFavour)); }

/// From this level to the next one.
int needed(const ItemData& hero, int friendlyLevel)
{
    const FeastUpgradeData& row = *DataCache::getFeastUpgradeData(std::min(friendlyLevel + 1, mostFavour));
    return row.experience[hero.rarity() == Const::ItemData_RARITY_PURPLE ? 0 : 1];
}

/// As the client shows him: the chance in whole percents, and a full bar where nothing is left to gain.
FeastHeroVo shown(const Feast& feast, const ItemData& hero)
{
    FeastHeroVo guest{.odds = oddsAt(0).basicOdds};
    if (const FeastHeroVo* known = find(feast.guests, hero)) guest = *known;
    // The stored id may belong to another row of the same guest; the client needs the one he owns.
    guest.heroId = hero.id();
    guest.odds = std::round(guest.odds * 100) / 100;
    // For level 50 needed gives the cost of the last step once more, which fills the bar. Only the
    // copy is changed.
    if (guest.friendlyLevel == mostFavour) guest.nowExperience = needed(hero, mostFavour), guest.odds = 0;
    return guest;
}

int totalOf(const Feast& feast)
{
    int sum = 0;
    for (const FeastHeroVo& guest : feast.guests) sum += guest.friendlyLevel;
    return sum;
}

/// Everybody whom the player has, but those who only serve as experience: the line-up first, then the rarest.
std::vector<const ItemData*> invited(const Player& player)
{
    std::vector<PlayerHeroPtr> heroes = player.heroes.all();
    const auto rank = [](const PlayerHeroPtr& hero) {
        const ItemData& row = *DataCache::getHeroData(hero->heroId);
        // Since false sorts before true, heroes in a slot come first, ordered by slot; the minus
        // signs put the higher rarity and quality first.
        return std::tuple(hero->lineup == 0, hero->lineup, -row.rarity(), -row.quality());
    };
    std::ranges::stable_sort(heroes, [&](const auto& one, const auto& other) { return rank(one) < rank(other); });
    std::vector<const ItemData*> guests;
    for (const PlayerHeroPtr& hero : heroes) {
        const auto row = &*DataCache::getHeroData(hero->heroId);
        if (!row->hero().maxExp && std::ranges::count(guests, row) == 0) guests.push_back(row);
    }
    return guests;
}

// The list and both feeding requests pass this check. The strength callback does not, so levels
// already reached count without it.
void requireOpen(const Player& player) { require(isOpen(Const::ModuleOpenData_ID_FEAST, player.info.level), notPossible); }

FeastVo feastOf(Player& player)
{
    requireOpen(player);
    const Feast& feast = player.state<Feast>();
    FeastVo answer{.totalFriendlyLevel = totalOf(feast)};
    for (const ItemData* hero : invited(player)) {
        answer.feastHeroListVo.push_back(shown(feast, *hero));
        // If several owned rows share one guest, the last of them in the order of invited is
        // chosen.
        if (guestOf(*hero) == feast.lastGuest) answer.choiceHeroId = hero->id();
    }
    return answer;
}

// ------------------------------------------------------------ feeding

int favourOf(const PackItemVo& food)
{
    const auto row = DataCache::getItemData(food.itemId);
    // Zero means that it is no food: an unknown item, another logic id, or a parameter that atoi
    // cannot read as a number.
    return row && row->props().logicId == Const::PropsData_PROPS_LOGIC_ID_FEAST ? std::atoi(row->props().logicParams[0].c_str()) : 0;
}

// One request's feeding. The counters run over all dishes given through the same object, so
// feedAll answers with one sum.
class Feeding {
public:
    Feeding(Player& player, int heroDataId) : player_(player)
    {
        requireOpen(player);
        const auto guests = invited(player);
        const auto guest = std::ranges::find_if(guests, [&](const ItemData* each) { return each->id() == heroDataId; });
        require(guest != guests.end(), noSuchHero);
        hero_ = *guest;
        Feast& feast = player.state<Feast>();
        feast.lastGuest = guestOf(*hero_);
        if (!find(feast.guests, *hero_)) feast.guests.push_back({.heroId = guestOf(*hero_), .odds = oddsAt(0).basicOdds});
        // Looked up again because push_back may have moved the guests. The pointer holds only as
        // long as nobody else is added.
        guest_ = find(feast.guests, *hero_);
        require(!full(), favourIsFull);
    }

    void give(const PackItemVo& food, int atMost)
    {
        const int favour = favourOf(food);
        require(favour > 0, noFood);
        int eaten = 0;
        // Every portion has its own chance: a dish of favour 25 is tasted as 10, 10 and 5. If the
        // last level is reached halfway, the rest is lost but the dish still counts as eaten.
        for (; eaten < atMost && !full(); ++eaten)
            for (int left = favour; left > 0 && !full(); left -= portion) taste(std::min(left, portion));
        // With feedAll, the guest may be full before this dish; then it stays in the bag.
        if (eaten == 0) return;
        require(player_.bag.takeEntry(Const::GridPackVo_PACK_TYPE_PROPS, food.id, eaten), noFood);
        player_.did(Task::feedHero, eaten);
    }

    FeastUpgradeVo result() const
    {
        const FeastHeroVo guest = shown(player_.state<Feast>(), *hero_);
        return {.heroId = guest.heroId,
            .friendlyLevel = guest.friendlyLevel,
            .nowExperience = guest.nowExperience,
            .odds = guest.odds,
            .addExp = gained_,
            .addLevel = levels_,
            .crit = hits_};
    }

private:
    bool full() const { return guest_->friendlyLevel >= mostFavour; }

    /// A hit fills half of the level; every miss makes the next hit likelier.
    void taste(int favour)
    {
        const FeastOddsData& odds = oddsAt(guest_->friendlyLevel);
        if (player_.game.chance().hit(guest_->odds)) {
            // Half is rounded down: with 75 needed, a hit adds 37 to the portion.
            favour += needed(*hero_, guest_->friendlyLevel) / 2;
            guest_->odds = odds.basicOdds;
            ++hits_;
        } else {
            guest_->odds += odds.addOdds[hero_->rarity() == Const::ItemData_RARITY_PURPLE ? 0 : 1];
        }
        gained_ += favour;
        guest_->nowExperience += favour;
        // What is left over goes into the next level: 95 and a portion of 10 against a need of 100
        // leave 5. One portion may pass several levels, and each starts with its own basic odds,
        // dropping what misses had added.
        for (int need = 0; !full() && guest_->nowExperience >= (need = needed(*hero_, guest_->friendlyLevel));) {
            guest_->nowExperience -= need;
            ++guest_->friendlyLevel, ++levels_;
            guest_->odds = oddsAt(guest_->friendlyLevel).basicOdds;
        }
    }

    Player& player_;
    const ItemData* hero_ = nullptr;
    FeastHeroVo* guest_ = nullptr;
    int gained_ = 0, levels_ = 0, hits_ = 0;
};

FeastUpgradeVo feed(Player& player, int heroDataId, EntryId entryId)
{
    Feeding feeding(player, heroDataId);
    const PackItemPtr food = player.bag.entry(Const::GridPackVo_PACK_TYPE_PROPS, entryId);
    require(food != nullptr, noFood);
    feeding.give(*food, 1);
    return feeding.result();
}

/// The cheapest food first.
FeastUpgradeVo feedAll(Player& player, int heroDataId)
{
    Feeding feeding(player, heroDataId);
    std::vector<PackItemVo> food;
    // Copied first, because give takes dishes out of the same pack.
    for (const PackItemPtr& item : player.bag.pack(Const::GridPackVo_PACK_TYPE_PROPS).items)
        if (favourOf(*item) > 0) food.push_back(*item);
    require(!food.empty(), noFood);
    std::ranges::stable_sort(food, [](const auto& one, const auto& other) { return favourOf(one) < favourOf(other); });
    for (const PackItemVo& item : food) feeding.give(item, item.count);
    return feeding.result();
}

// ------------------------------------------------------------ what it brings

void favour(const Player& player, const PlayerHeroVo& hero, Attributes& sum)
{
    const Feast& feast = player.state<Feast>();
    if (feast.guests.empty()) return;
    const int total = totalOf(feast);
    // Each achievement reached adds the attack once more, also for a hero who was never fed: a
    // total of 30 against rows at 10, 20 and 40 adds it twice.
    for (const FeastAchievementData& achievement : DataCache::getDataList<FeastAchievementData>())
        if (total >= achievement.totleLevel) sum.add(Const::EffectTypeData_EFFECT_TYPE_ATTACK, rules::attackByAchievement);

    const auto row = DataCache::getHeroData(hero.heroId);
    const FeastHeroVo* guest = row ? find(feast.guests, *row) : nullptr;
    if (!guest || guest->friendlyLevel == 0) return;
    // The rows add up: level 9 brings every matching row up to 9, not just the highest.
    for (const FeastAdditionData& bonus : DataCache::getDataList<FeastAdditionData>())
        if (bonus.occupation == row->hero().occupation && bonus.rarity == row->rarity() && bonus.level <= guest->friendlyLevel)
            sum.add(bonus.type, bonus.value);
}

void befriend(Player& player, int heroDataId, int friendlyLevel, int experience)
{
    Feast& feast = player.state<Feast>();
    // Stored without guestOf, so the caller has to pass an id that guestOf would give.
    feast.guests.push_back(
        {.heroId = heroDataId, .friendlyLevel = friendlyLevel, .nowExperience = experience, .odds = oddsAt(friendlyLevel).basicOdds});
    feast.lastGuest = heroDataId;
}

const Service feastService([](ServiceTable& table) {
    table.serve(FeastService::getFeastHeroListRequest, feastOf);
    table.serve(FeastService::upgradeFeastHeroRequest, feed);
    table.serve(FeastService::oneKeyGiveRequest, feedAll);
    table.strength(favour);
    table.example("middle", [](Player& player) { befriend(player, 504, 9, 1745); });
    table.example("rich", [](Player& player) {
        befriend(player, 511, 12, 600);
        befriend(player, 531, mostFavour, 0);
    });
});

}  // namespace

}  // namespace server
