#pragma once
#include <map>
#include <optional>
#include <string>

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "modules/snatch/SnatchModule.h"
#include "protocol/services/snatch.h"

/// What the server last told of the raids, and what the player has chosen there.
class SnatchModel : public Singleton<SnatchModel>, public PlayerState {
public:
    static constexpr Event<> UPDATE_PET_DEBRIS_DATA{"UPDATE_PET_DEBRIS_DATA"};
    /// Sent over the app's events: a raid out of another window has brought the fragment.
    static constexpr const char* SNATCH_SUCCESS = "SNATCH_SUCCESS";

    using List = SnatchModule::List;
    using Pets = std::vector<protocol::SnatchPetVo>;
    void setPetDebrisData(const protocol::SnatchPetsVo& overview);
    /// In the order in which they are shown; empty before the first answer.
    const Pets& getDebrisData(List list) { return pets_[list]; }

    List getListType() const { return listType_; }
    void setListType(List list) { listType_ = list; }

    /// The chosen treasure of the list that is open: the one chosen last or, when it has gone, whichever stands in its place. Nothing in an
    /// empty list.
    protocol::Optional<const protocol::SnatchPetVo&> getPet();
    int getListIndex() const { return listIndex_; }  // from 0
    void setListIndex(int index);
    static bool isComplete(const protocol::SnatchPetVo& pet);
    /// One of each fragment has been used up. What is not raided leaves the list with its last one.
    void updatePetGroup(int petDataId);

    void setAvoidWar(std::int64_t milliseconds);
    std::int64_t getAvoidWar() const;  // what is left, by the clock

    /// The target whom the player raided last, and for which fragment.
    const protocol::Optional<protocol::SnatchPlayerVo>& getSnatchPlayer() const { return target_; }
    int getPetDebrisID() const { return fragment_; }
    void setSnatchPlayer(protocol::SnatchPlayerVo target, int fragment = 0) { target_ = std::move(target), fragment_ = fragment; }

    /// The list of targets that was shown last. It opens again after a fight.
    struct Targets {
        int fragment = 0;
        std::vector<protocol::SnatchPlayerVo> players;
    };
    const protocol::Optional<Targets>& getTargets() const { return targets_; }
    void setTargets(Targets targets) { targets_ = std::move(targets); }

    struct Rate {
        std::string text, ground;
    };
    static Rate getSnatchRate(int rateType);

    void forget() override;

private:
    std::map<List, Pets> pets_;
    List listType_ = List::SUMMON_TYPE;
    int listIndex_ = 0;
    std::optional<int> petId_;
    std::int64_t truceEnd_ = 0;
    protocol::Optional<protocol::SnatchPlayerVo> target_;
    int fragment_ = 0;
    protocol::Optional<Targets> targets_;
};
