// Who is on the field, by the numbers that the fight gives them.
#pragma once
#include <map>
#include <memory>
#include <set>
#include <vector>

#include "modules/fight1/Actor.h"

class FightUnits {
public:
    /// Takes the place of a fallen one with the same number.
    void setActor(std::shared_ptr<Actor> actor);
    /// Takes him off the field.
    void delActor(Actor& actor);

    /// From now on the number belongs to somebody who is not shown.
    void setAbsent(int unitId) { absent_.insert(unitId); }

    Actor* getActorById(int unitId) const;
    Actor* getActorByHeroId(int heroDataId) const;
    Actor* getPlayerHero() const;  // the player's own leader
    std::vector<Actor*> getAllActors() const;
    std::vector<Actor*> ownActors() const;

    /// Whoever has no life left falls.
    void checkActorDie();

private:
    std::map<int, std::shared_ptr<Actor>> actors_;
    std::set<int> absent_;
};
