// balance [PLACE ...]: finds how strong the troops of MonsterData have to be, there or everywhere but in the later story, writes it into the table
// and prints how the fights end. Each place has a process of its own, one for each core.
#include <fmt/format.h>
#include <fstream>
#include <iostream>
#include <sstream>
#include <thread>

#include "game/data/AdventureTables.h"
#include "game/data/ChallengeTables.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "protocol/game_model_const.h"
#include "server/expected.h"
#include "server/fight/troops.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/jobs.h"
#include "server/ready_made.h"

using namespace server;
using Const = protocol::GameModelConst;

namespace {

constexpr int fightsEach = 200;
/// Sections of the story that rise evenly with the players of the program `month`: they were set by how long these stay there.
constexpr int firstByMonth = 31, lastByMonth = 112;
constexpr int lastGiftChapter = 2;  // up to here everybody wins the first difficulty with what he is given
/// The part of the fights that he should win, with so much of the strength that players of the level have.
struct Aim {
    double wins, strength = 1;
};
constexpr std::array storyAims{Aim{0.65, 1.1}, Aim{0.5, 1.15}, Aim{0.5, 1.25}};  // by difficulty: the first decides how far he comes
constexpr Aim giftAim{0.98}, otherAim{0.9};
constexpr double shortestFight = 33, mayBeShorter = 0.01;  // in seconds, as the client plays it; so many end sooner
constexpr int mostAttack = 40'000, mostLife = 4000;
constexpr auto path = "res/tables/MonsterData.tsv";

/// What was found for one place.
struct Troops {
    static constexpr auto className = "Troops";
    std::vector<int> attack, life;  // by difficulty
    std::string told;
};
BOOST_DESCRIBE_STRUCT(Troops, (), (attack, life, told))

struct Score {
    double wins = 0, rounds = 0, seconds = 0;
    double brief = 0;  // the part that ended too soon
};

/// How long the client plays them: attacks on others go side by side, great skills and everything else wait for all.
double secondsOf(const fight::Insts& instructions)
{
    constexpr double entry = 1.2, end = 1.5, nextAttack = 0.3, blow = 2.2, rageBlow = 3, greatSkill = 5;
    std::set<int> great;  // leaders, and heroes of the highest rank
    std::map<int, double> freeAt;
    double now = entry, last = entry;
    for (const protocol::InstPtr& inst : instructions) {
        if (const auto* entering = std::get_if<protocol::AddUnitInst>(inst.get()))
            for (const protocol::FightUnitVo& unit : entering->units)
                if (unit.heroDataId == 0 || DataCache::getItemData(unit.heroDataId)->rarity() == 5) great.insert(unit.id);
        const auto* attack = std::get_if<protocol::AttackInst>(inst.get());
        if (!attack) {
            now = last;
            continue;
        }
        const bool withRage = DataCache::getSkillData(attack->skillDataId)->useRage > 0, alone = withRage && great.contains(attack->unitId);
        std::vector<int> touched{attack->unitId};
        for (const protocol::UnitHitInst& hit : attack->unitHits) touched.push_back(hit.unitId);
        for (const int unit : touched) now = std::max(now, alone ? last : freeAt[unit]);
        const double ends = now + (alone ? greatSkill : withRage ? rageBlow : blow);
        for (const int unit : touched) freeAt[unit] = ends;
        last = std::max(last, ends);
        now = alone ? ends : now + nextAttack;
    }
    return last + end;
}

class Balance {
public:
    Troops strengthen(MonsterData troops)
    {
        troops.attack = troops.life = {};
        const SectionData& place = *DataCache::getSectionData(troops.id);
        const bool inStory = place.chapterDataId > 0 && place.chapterDataId < Const::ChapterData_FIRST_ELITE_CHAPTER_ID;
        std::string line = fmt::format("{:4} level {:2}", troops.id, troops.level);
        for (int difficulty = 1; difficulty <= (inStory ? place.difficulty : 1); ++difficulty) {
            const bool gifts = inStory && place.chapterDataId <= lastGiftChapter && difficulty == 1;
            const Aim aim = gifts ? giftAim : inStory ? storyAims[std::size_t(difficulty - 1)] : otherAim;
            const Score score = balance(troops, difficulty, gifts, aim);
            line += fmt::format("  | attack {:4}%, life {:3}%: {:3.0f} of 100 won, {:.1f} rounds, {:.0f} s", troops.attack[difficulty - 1],
                troops.life[difficulty - 1], score.wins * 100, score.rounds, score.seconds);
        }
        return {{troops.attack.begin(), troops.attack.end()}, {troops.life.begin(), troops.life.end()}, line + "  " + place.name};
    }

    /// How long two players of the same level fight.
    void printDuels()
    {
        for (int level : {20, 40, 60, 80}) {
            double rounds = 0;
            for (int seed = 1; seed <= fightsEach; ++seed) {
                fight::Battle battle({players_.lineUp(level), {players_.lineUp(level)}}, seed);
                battle.playOut();
                rounds += 1.0 * battle.outcome().rounds / fightsEach;
            }
            std::cout << fmt::format("duel at level {}: {:.1f} rounds", level, rounds) << std::endl;
        }
    }

private:
    template <class Fits> static int highest(int most, Fits fits)
    {
        int low = 1;
        while (most - low > std::max(1, low / 80)) {
            const int middle = (low + most) / 2;
            (fits(middle) ? low : most) = middle;
        }
        return low;
    }

    /// More life makes the fight longer, more attack makes it harder: finds the most of both. Few fighters need more rounds for a fight
    /// that is worth watching.
    Score balance(MonsterData& troops, int difficulty, bool gifts, const Aim& aim)
    {
        int &attack = troops.attack[difficulty - 1], &life = troops.life[difficulty - 1];
        const double rounds = 2.5 + 1.5 * DataCache::getSectionData(troops.id)->wave;
        auto arm = [&] {
            attack = highest(mostAttack, [&](int tried) {
                attack = tried;
                return play(troops, difficulty, gifts, aim.strength).wins >= aim.wins;
            });
            return play(troops, difficulty, gifts);
        };
        life = highest(mostLife, [&](int tried) {
            life = tried;
            const Score score = arm();
            return score.rounds <= rounds || score.brief > mayBeShorter;
        });
        arm();
        // Where everybody should win, nobody should tremble.
        if (gifts) attack = attack * 3 / 4;
        return play(troops, difficulty, gifts);
    }

    Score play(const MonsterData& troops, int difficulty, bool gifts, double strength = 1)
    {
        Score score;
        const auto own = times(players_.lineUp(troops.level, gifts), strength);
        const auto waves = fight::troopsOf(troops, difficulty);
        const auto floor = DataCache::getFloorConditionData(troops.id - firstFloor);
        for (int seed = 1; seed <= fightsEach; ++seed) {
            // A beginner may not have found the skill buttons yet.
            fight::Battle battle({own, waves}, seed, 0, gifts);
            fight::Insts told;
            while (battle.next() != fight::Battle::Next::nothing) std::ranges::move(battle.play(), std::back_inserter(told));
            const double seconds = secondsOf(told);
            score.seconds += seconds / fightsEach;
            score.brief += (seconds < shortestFight) * 1.0 / fightsEach;
            const fight::Outcome outcome = battle.outcome();
            score.wins += (floor ? meets(*floor, outcome) : outcome.won) * 1.0 / fightsEach;
            score.rounds += outcome.rounds * 1.0 / fightsEach;
        }
        return score;
    }

    static constexpr int firstFloor = 6000;
    ExpectedPlayers players_;
};

std::string textOf(const std::string& file)
{
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

/// The row with what was found in the columns "attack" and "life".
std::string lineOf(const MonsterData& row, const std::string& before)
{
    auto listed = [](const std::array<int, 3>& values) {
        std::string text = std::to_string(values[0]);
        for (std::size_t place = 1; place < values.size() && values[place]; ++place) text += "," + std::to_string(values[place]);
        return text;
    };
    return fmt::format("{}\t{}\t{}\t{}\t{}{}", row.id, row.level, row.exp, listed(row.attack), listed(row.life), before.substr(before.rfind('\t')));
}

}  // namespace

int main(int count, char** words)
{
    std::set<int> places;
    for (int i = 1; i < count; ++i) places.insert(std::atoi(words[i]));
    DataCache::setSource([](const std::string& name) { return textOf("res/tables/" + name + ".tsv"); });
    Balance balance;
    if (places.empty()) balance.printDuels();
    std::vector<MonsterData> chosen;
    std::ranges::copy_if(DataCache::getDataList<MonsterData>(), std::back_inserter(chosen),
        [&](const MonsterData& row) { return places.empty() ? row.id < firstByMonth || row.id > lastByMonth : places.contains(row.id); });
    Jobs jobs(std::max(1U, std::thread::hardware_concurrency()));
    for (const MonsterData& row : chosen) jobs.begin([&] { return protocol::toValue(balance.strengthen(row)); });
    const auto found = jobs.all<Troops>();
    std::map<int, MonsterData> rows;
    for (std::size_t place = 0; place < found.size(); ++place) {
        MonsterData& row = rows[chosen[place].id] = chosen[place];
        std::ranges::copy(found[place].attack, row.attack.begin());
        std::ranges::copy(found[place].life, row.life.begin());
        std::cout << found[place].told << std::endl;
    }
    std::istringstream before(textOf(path));
    std::ofstream table(path);
    for (std::string line; std::getline(before, line);) {
        auto row = rows.find(std::atoi(line.c_str()));
        table << (row == rows.end() ? line : lineOf(row->second, line)) << "\n";
    }
}
