#include "server/people.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "protocol/game_model_const.h"
#include "server/chance.h"
#include "server/expected.h"
#include "server/game.h"
#include "server/names.h"
#include "server/ready_made.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int firstPerson = 1000;  // the id is this and the place
constexpr int highestLevel = 90, lowestLevel = 14;
constexpr int neighboursWished = 60;
constexpr int mastersFrom = 60;  // level

int sexOf(int place) { return place % 3 ? Const::HeroData_HERO_MALE : Const::HeroData_HERO_FEMALE; }

/// Equals stand in for the heroes whom everybody would have.
void choose(Player& player, Chance& chance)
{
    for (const PlayerHeroPtr& hero : player.heroes.all()) {
        const ItemData& row = *DataCache::getHeroData(hero->heroId);
        if (row.hero().player) continue;
        const ItemData* other = chance.draw(DataCache::getDataList<HeroData>(), [&](const ItemData& each) {
            const bool equal = each.kind() == row.kind() && each.quality() == row.quality();
            const auto& all = player.heroes.all();
            return equal && !each.hero().player && !each.hero().maxExp &&
                std::ranges::none_of(all, [&](const auto& one) { return one->heroId == each.id(); });
        });
        if (other && chance.hit(0.8)) become(*hero, other->id());
    }
}

/// What they have made of their time besides heroes and arms, as a part of these.
struct Practice {
    static constexpr auto className = "Practice";
    double more = 0;
};
BOOST_DESCRIBE_STRUCT(Practice, (), (more))

/// The best of the arena are as strong as players of their level, so that its top is not reached before.
void practise(Player& player)
{
    for (const PlayerHeroPtr& hero : player.heroes.all()) write(player.attributes(*hero), *hero);
    player.state<Practice>().more = std::max(0.0, usualPower(player.info.level) / double(std::max<std::int64_t>(1, player.heroes.power())) - 1);
}

const Service practice([](ServiceTable& table) {
    table.strength([](const Player& player, const PlayerHeroVo&, Attributes& sum) {
        constexpr double mostAtOnce = 0.5;  // a whole would be an amount
        if (!player.game.people().placeOf(player.info.id)) return;
        for (double left = player.state<Practice>().more; left > 0; left -= mostAtOnce)
            for (const int attribute : {fight::of::attack, fight::of::life, fight::of::physicalDefence, fight::of::magicDefence})
                sum.add(attribute, std::min(left, mostAtOnce));
    });
});

/// Ids that do not depend on who was looked at first.
void number(Player& player, int first)
{
    for (const PlayerHeroPtr& hero : player.heroes.all()) {
        hero->playerHeroId = ++first;
        for (const PackItemPtr& piece : hero->carry.items)
            if (piece) piece->extension.own().id = std::to_string(++first), piece->extension.own().heroId = hero->playerHeroId.text();
    }
}

}  // namespace

People::People(Game& game, int count, std::uint32_t seed) : game_(game), count_(std::min(count, nameCount())), seed_(seed) {}

Id People::idAt(int place) { return firstPerson + place; }

int People::placeOf(const Id& id) const
{
    int number = 0;
    std::from_chars(id.text().data(), id.text().data() + id.text().size(), number);
    return number > firstPerson && number <= firstPerson + count_ ? number - firstPerson : 0;
}

bool People::load(const Store::Entry& entry, const Id& id)
{
    const int place = placeOf(id);
    if (place) kept_.emplace(place, entry);
    return place;
}

const Player* People::at(int place)
{
    if (place < 1 || place > count_) return nullptr;
    auto& person = made_[place];
    if (!person) person = make(place);
    return person.get();
}

std::string People::nameOf(int place) const { return nameAt(sexOf(place), int((place + seed_) % nameCount())); }

const Player* People::findName(std::string_view name)
{
    for (int place = 1; place <= count_; ++place)
        if (nameOf(place) == name) return at(place);
    return nullptr;
}

std::vector<Id> People::named(std::string_view part, std::size_t most) const
{
    std::vector<Id> ids;
    for (int place = 1; place <= count_ && ids.size() < most; ++place)
        if (nameOf(place).find(part) != std::string::npos) ids.push_back(firstPerson + place);
    return ids;
}

/// Even by the logarithm: the best are few, and far apart.
int People::levelOf(int place) const
{
    const double way = std::log(place) / std::log(std::max(count_, 2));
    return int(std::lround(highestLevel - (highestLevel - lowestLevel) * way));
}

int People::placeFor(int level) const
{
    const double way = std::clamp(double(highestLevel - level) / (highestLevel - lowestLevel), 0.0, 1.0);
    return std::max(1, int(std::lround(std::exp(way * std::log(std::max(count_, 1))))));
}

std::unique_ptr<Player> People::make(int place)
{
    Chance chance(std::uint64_t{seed_} << 32 | std::uint32_t(place));
    auto person = std::make_unique<Player>(game_, States{});
    PlayerInfo& info = person->info;
    info.id = firstPerson + place;
    info.serverId = 1;
    info.name = nameOf(place);
    info.sex = sexOf(place);
    fitOut(*person);
    growUp(*person, levelOf(place));
    choose(*person, chance);
    number(*person, (firstPerson + place) * 100);
    if (info.level >= mastersFrom) practise(*person);
    info.vipLevel = chance.hit(0.3) ? chance.dice(1 + info.level / 10) : 0;

    std::vector<Store::Entry> since;
    for (auto [entry, end] = kept_.equal_range(place); entry != end; ++entry) since.push_back(entry->second);
    person->beginAs(since);
    return person;
}

std::vector<Id> People::neighbours() const
{
    std::vector<Id> ids;
    const int apart = std::max(1, count_ / neighboursWished);
    for (int place = apart; place <= count_; place += apart) ids.push_back(firstPerson + place);
    return ids;
}

bool People::online(const Id& id) const { return onlineAt(id, game_.now()); }

bool People::onlineAt(const Id& id, std::int64_t moment) const
{
    const int place = placeOf(id), apart = std::max(1, count_ / neighboursWished);
    return place && place % apart == 0 && (place / apart + localHour(moment) / 2) % 3 == 0;
}

}  // namespace server
