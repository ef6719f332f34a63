// How far the player is in the story's chapters, and the time until sweeps are free again.
#pragma once
#include <functional>
#include <map>
#include <optional>

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/adventure.h"
#include "stage/scheduler.h"

class PlayerAdventureManager : public Singleton<PlayerAdventureManager>, public PlayerState {
public:
    static constexpr Event<const protocol::NormalChapterPtr&> PLAYER_NORMAL_CHAPTER_UPDATE{"PLAYER_NORMAL_CHAPTER_UPDATE"};
    static constexpr Event<const protocol::NormalChapterPtr&> PLAYER_NORMAL_CHAPTER_ADD{"PLAYER_NORMAL_CHAPTER_ADD"};
    static constexpr Event<const protocol::ChapterPtr&> PLAYER_ELITE_CHAPTER_UPDATE{"PLAYER_ELITE_CHAPTER_UPDATE"};
    static constexpr Event<const protocol::ChapterPtr&> PLAYER_ELITE_CHAPTER_ADD{"PLAYER_ELITE_CHAPTER_ADD"};
    static constexpr Event<> PLAYER_ACTIVE_CHAPTER_UPDATE{"PLAYER_ACTIVE_CHAPTER_UPDATE"};
    static constexpr Event<const protocol::SectionPtr&> PLAYER_SECTION_UPDATE_UPDATE{"PLAYER_SECTION_UPDATE_UPDATE"};
    static constexpr Event<const protocol::SectionPtr&> PLAYER_SECTION_UPDATE_ADD{"PLAYER_SECTION_UPDATE_ADD"};
    static constexpr Event<> PLAYER_ELITE_TIMES_UPDATE{"PLAYER_ELITE_TIMES_UPDATE"};
    static constexpr Event<> PLAYER_TREASURE_UPDATE{"PLAYER_TREASURE_UPDATE"};
    static constexpr Event<> PLAYER_EFFECT_NOTIFY{"PLAYER_EFFECT_NOTIFY"};

    /// Asks the server for the record. After a new login `reset()` drops the old manager, with its count-down and its listeners.
    PlayerAdventureManager();
    void reload();

    // The server's notices. All but the first are dropped before the record has come.
    void replaceVo(protocol::PlayerAdventureVo adventure);
    void updateChapters(const protocol::ChapterUpdateNotify& notice);
    void updateNormalChapterVo(const protocol::NormalChapterPtr& chapter);
    void updateEliteChapterVo(const protocol::ChapterPtr& chapter);
    void updateSection(const protocol::SectionPtr& section);  // of a normal chapter; others are ignored
    void updateAutoFight(const protocol::AutoFightNotify& notice);
    void updateEliteTimes(int timesLeft);
    void setEffectNotify() { dispatchEvent(PLAYER_EFFECT_NOTIFY); }
    void updateCD(std::int64_t milliseconds, std::optional<int> freeSweeps = {});

    using AdventurePtr = protocol::Shared<protocol::PlayerAdventureVo>;
    AdventurePtr getPlayerAdventureVo() const { return adventure_; }  // screens change some fields in place
    protocol::NormalChapterPtr getNormalChapterVo(int chapterDataId) const;
    protocol::ChapterPtr getEliteChapterVo(int chapterDataId) const;
    protocol::SectionPtr getSectionVo(int sectionDataId) const;  // of a normal chapter
    /// A chest that its stars have filled, and that he has not taken.
    bool hasTreasure(int chapterDataId) const;
    bool hasTreasure() const;
    void takeTreasure(int chapterDataId, int index);
    int getEliteTimes() const { return adventure_ ? adventure_->eliteTimesLeft : 0; }

    /// Told the milliseconds left, at once and then every second, until it is removed or its owner has gone.
    using CountDown = std::function<void(std::int64_t milliseconds)>;
    int addCDCallBack(CountDown callback, stage::Owner owner = {});
    void removeCDCallBack(int handle);

    /// Offers the player one more elite fight.
    void TimesExpandRequest();

    void forget() override;

private:
    struct Listener {
        CountDown call;
        stage::Owner owner;
    };
    /// In the place of the chapter with the same id, or at the end.
    template <class Ptr> void put(std::vector<Ptr>& chapters, const Ptr& chapter, const Event<const Ptr&>& changed, const Event<const Ptr&>& added);
    std::int64_t timeLeft() const;
    void tick();
    void runOrStop();

    AdventurePtr adventure_;
    std::map<int, Listener> listeners_;
    int lastHandle_ = 0;
    std::int64_t cd_ = 0, since_ = 0;  // milliseconds left at that second
    stage::Scheduler::Id timer_ = 0;
    stage::Lifetime life_;
};
