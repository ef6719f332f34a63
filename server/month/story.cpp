#include "server/story.h"

#include "game/data/AdventureTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/HeroColumns.h"
#include "protocol/services/adventure.h"
#include "server/fights.h"
#include "server/month/habits.h"
#include "server/rules.h"

namespace month {

using namespace server;
using namespace protocol;

namespace {

constexpr int runsEachVisit = 12;
constexpr int mostFallen = 1;            // of six: more make a victory narrow
constexpr int lastOfFirstChapters = 20;  // up to there everybody wins with what he is given

/// Where they drop the white piece that somebody lacks.
int sectionForGear(const Gamer& me)
{
    for (int slot = 1; slot <= mainSlots; ++slot)
        if (const PlayerHeroPtr hero = me.heroes().inSlot(slot))
            for (int place = 0; place < 4; ++place)
                if (!hero->carry.items[std::size_t(place)]) return 3 + place;
    return 0;
}

/// A place that drops fragments of somebody who can only advance with another one of his name.
const SectionVo* sectionForNamesake(const Gamer& me)
{
    constexpr int advancesAlone = 4;
    std::set<int> wanted;
    for (int slot = 1; slot <= mainSlots; ++slot)
        if (const PlayerHeroPtr hero = me.heroes().inSlot(slot);
            hero && hero->advanceLevel >= advancesAlone && !DataCache::getHeroData(hero->heroId)->hero().player)
            wanted.insert(hero->heroId);
    for (const auto& chapter : me.player().state<Adventure>().chapters)
        for (const auto& section : chapter->sections) {
            const SectionData& row = *DataCache::getSectionData(section->sectionDataId);
            const auto drops = [&](int item) { return item && wanted.contains(DataCache::getItemData(item)->debris().heroDataId); };
            if (section->star && section->dailyTimes < row.dailyTimes && std::ranges::any_of(row.rewardItemIds, drops)) return section.get();
        }
    return nullptr;
}

}  // namespace

bool settleFight(Gamer& me)
{
    me.act("watch", [](Player& player) { playOn(player, true); });
    return me.player().state<LastFight>().outcome.won;
}

int Campaign::newest() const
{
    for (const auto& chapter : me_.player().state<Adventure>().chapters)
        for (const auto& section : chapter->sections)
            if (!section->star) return section->sectionDataId;
    return 0;
}

bool Campaign::fight(int section, int difficulty)
{
    if (!me_.does(AdventureService::fightRequest(section, difficulty))) {
        if (me_.refusedFor == packFull) ++noRoom;
        else me_.does(AdventureService::scriptFightRewardRequest(section));
        return false;
    }
    const bool won = settleFight(me_);
    me_.does(AdventureService::fightRewardRequest());
    return won;
}

/// Beaten, he comes back the next day; a beginner who knows what to do about it with his next level. Who knows less tries again with each visit.
/// Where they have been beaten for days, they all try again at once, too, and with each day more often. A narrow victory warns like a defeat.
bool Campaign::dares(int section) const
{
    constexpr int beginner = 25, patience = 2;
    const auto tried = triedOn_.find(section);
    const int days = tried == triedOn_.end() ? 0 : me_.today - tried->second;
    if (days >= patience) return warnings_ < days;
    if (!me_.manner.knows) return !warnings_;
    return me_.today > beatenOn_ || (me_.info().level > beatenAtLevel_ && me_.info().level < beginner);
}

void Campaign::fightOn()
{
    warnings_ = 0;
    for (int run = 0; run < runsEachVisit && me_.info().stamina >= 5; ++run) {
        if (!me_.manner.knows && me_.info().level < 10) learn(me_);
        const int section = newest();
        if (!section || !dares(section)) {
            if (!repeatBest()) return;
            continue;
        }
        const bool first = triedOn_.emplace(section, me_.today).second, won = fight(section, 1);
        if (first && section > lastOfFirstChapters) ++tries, firstWins += won;
        const bool narrow = section > lastOfFirstChapters && me_.player().state<LastFight>().outcome.fallen > mostFallen;
        if ((won || newest() != section) && !narrow) continue;
        beatenAtLevel_ = me_.info().level, beatenOn_ = me_.today, ++warnings_;
        me_.manner.knows ? improve(me_) : improveAsShown(me_);
        if (!won) rearrange(me_);
    }
}

/// More stars first, then what he has won last.
bool Campaign::repeatBest()
{
    if (const int section = me_.manner.knows ? sectionForGear(me_) : 0)
        if (me_.does(AdventureService::fightRequest(section, 1))) return settleFight(me_), me_.does(AdventureService::fightRewardRequest());
    if (const SectionVo* section = sectionForNamesake(me_)) return fight(section->sectionDataId, section->star), true;
    const auto chapters = me_.player().state<Adventure>().chapters;
    for (auto chapter = chapters.rbegin(); chapter != chapters.rend(); ++chapter)
        for (auto section = (*chapter)->sections.rbegin(); section != (*chapter)->sections.rend(); ++section) {
            const SectionData& row = *DataCache::getSectionData((*section)->sectionDataId);
            if (!(*section)->star || (*section)->dailyTimes >= row.dailyTimes) continue;
            const bool higher = me_.manner.knows && (*section)->star < row.difficulty && hardTried_.insert({row.id, me_.today}).second;
            fight(row.id, higher ? (*section)->star + 1 : (*section)->star);
            return true;
        }
    return false;
}

}  // namespace month
