// Players with habits of their own. Whatever they have done before, they are shown what is left to learn, they lose nobody, and none is stuck.
#include "follower.h"
#include "game/data/GuideTables.h"
#include "game/rules/Heroes.h"
#include "manager/PlayerHeroManager.h"

namespace {

struct Habits {
    const char* name;
    int repeats = 0;           // of each section, before he goes on
    bool followsDots = false;  // takes whatever they promise, first of all
    bool comesAnew = false;    // leaves as soon as a lesson begins
    std::set<int> knows;       // lessons that have nothing left for him
};
void PrintTo(const Habits& habits, std::ostream* out) { *out << habits.name; }

struct FollowerWithHabits : Follower, testing::WithParamInterface<Habits> {
    static constexpr int lessons = 12;

    static std::set<std::string> fighters()
    {
        std::set<std::string> ids;
        if (const auto pack = PlayerHeroManager::getInstance().getHeroListWithoutSort())
            for (const auto& hero : pack->heroVos)
                if (rules::fights(PlayerHeroManager::dataOf(*hero))) ids.insert(hero->playerHeroId.text());
        return ids;
    }

    void playOn() override
    {
        const int before = lastWon();
        if (before && SceneManager::uiCount() == 0 && repeated_[before]++ < GetParam().repeats) {
            app.server().command("set stamina 150");
            return fight(before);
        }
        Follower::playOn();
    }

    /// With each new level, before the guide says a word of it: those whom he finds for free stand in his line-up.
    void takeWhatDotsPromise()
    {
        if (!GetParam().followsDots || std::exchange(level_, PlayerManager::getInstance().getPlayerInfo()->level) == level_) return;
        for (const char* action : {"giftBag.getGrade 2", "giftBag.getGrade 5", "giftBag.getOpenService 1", "giftBag.getOnLine", "shop.recruited 2 1",
                 "shop.recruited 3 1", "formation.autoLineup", "formation.equipOneKey 1"})
            try {
                app.server().command(fmt::format("as 林冲 {}", action));
            } catch (const std::invalid_argument&) {
            }  // he has it already
    }

private:
    std::map<int, int> repeated_;  // by section
    int level_ = 0;
};

TEST_P(FollowerWithHabits, LearnsWhatIsLeftAndLosesNobody)
{
    begin("林冲");
    std::set<int> seen;
    std::set<std::string> met;
    int lesson = 0;
    followUntil([&] {
        takeWhatDotsPromise();
        if (const int before = std::exchange(lesson, step() / 100); before != lesson) {
            const bool isNew = lesson && seen.insert(lesson).second;
            const auto all = fighters();
            EXPECT_TRUE(std::ranges::includes(all, met)) << "somebody is gone after lesson " << before;
            met = all;
            if (isNew) app.show(fmt::format("{}-{}", GetParam().name, step()));
            if (isNew && GetParam().comesAnew) enter("林冲");
        }
        return GuiderManager::getInstance().getCurrentGroup()->id > lessons;
    });
    for (int each = 1; each <= lessons; ++each) EXPECT_NE(seen.contains(each), GetParam().knows.contains(each)) << "lesson " << each;
    EXPECT_EQ(lost, 0);
}

INSTANTIATE_TEST_SUITE_P(, FollowerWithHabits,
    testing::Values(Habits{"straight"}, Habits{.name = "repeats", .repeats = 2}, Habits{.name = "dots", .followsDots = true, .knows = {10}},
        Habits{.name = "pauses", .comesAnew = true}));

}  // namespace
