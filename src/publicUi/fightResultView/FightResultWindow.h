// What the screens at the end of a fight share: they ask what it has brought, and lead back to where the player came from.
#pragma once
#include "publicUi/fightResultView/FightResultViews.h"
#include "scenes/View.h"

class FightResultWindow : public Window {
public:
    void showReward(const FightReward& reward)
    {
        std::visit([this](const auto& held) { show(held); }, reward);
    }

protected:
    using Leave = std::function<void()>;
    FightResultWindow(std::string cname, const std::string& layoutPath, Leave leave) : Window(std::move(cname), layoutPath), leave_(std::move(leave))
    {
    }

    /// One of these follows, or the error and the way out.
    void askReward(const protocol::FightVo& fight);
    virtual void show(const protocol::SectionRewardVo& reward) = 0;
    virtual void show(const protocol::IntervalRewardVo& reward) = 0;
    virtual void show(const protocol::TrialPrizeVo& prize) = 0;

    void leaveBattle() { leave_(); }
    /// Out of the battle; what `open` opens waits for the city.
    void leaveTo(const std::function<void()>& open);

private:
    template <class Reward> void askFor(const protocol::Request<Reward>& request);

    Leave leave_;
};

/// What windows of results have in common, also those without a battle.
namespace fightResult {

void play(stage::Widget& layout, std::initializer_list<const char*> timelines);

/// Of the section, if it has one: the story's by what was fought, an activity's by its grade.
std::string difficultyPicture(int difficulty);
std::string gradePicture(int grade);
struct Place {
    std::string name, difficulty;
};
Place placeOf(const protocol::SectionRewardVo& reward);
Place placeOf(const protocol::IntervalRewardVo& reward);
/// The difficulty stands right behind the name.
void showPlace(stage::Widget& layout, const Place& place);

/// The result has told the player's level and experience; no notice did.
void takeLevel(int level, std::int64_t exp);
/// How full the bar is at that level, in percent.
double expPercent(int level, std::int64_t exp);

/// A guide that starts at the player's level awaits him in the city.
bool guideAwaitsHim();
/// The chapter that the section belongs to, where the story goes on from there.
void openChapterOf(int sectionDataId);

}  // namespace fightResult
