#include "modules/fight1/FightUnits.h"

#include <algorithm>

void FightUnits::setActor(std::shared_ptr<Actor> actor)
{
    auto& place = actors_[actor->vo().id];
    if (place) place->dispose();
    place = std::move(actor);
}

void FightUnits::delActor(Actor& actor)
{
    if (const auto gone = actors_.extract(actor.vo().id)) gone.mapped()->dispose();
}

Actor* FightUnits::getActorById(int unitId) const
{
    const auto found = actors_.find(unitId);
    return found == actors_.end() || absent_.contains(unitId) ? nullptr : found->second.get();
}

std::vector<Actor*> FightUnits::getAllActors() const
{
    std::vector<Actor*> all;
    for (const auto& [id, actor] : actors_) all.push_back(actor.get());
    return all;
}

std::vector<Actor*> FightUnits::ownActors() const
{
    std::vector<Actor*> own = getAllActors();
    std::erase_if(own, [](const Actor* actor) { return !actor->own(); });
    return own;
}

Actor* FightUnits::getActorByHeroId(int heroDataId) const
{
    for (const auto& [id, actor] : actors_)
        if (actor->vo().heroDataId == heroDataId) return actor.get();
    return nullptr;
}

Actor* FightUnits::getPlayerHero() const
{
    for (const auto& [id, actor] : actors_)
        if (actor->own() && actor->leader()) return actor.get();
    return nullptr;
}

void FightUnits::checkActorDie()
{
    for (Actor* actor : getAllActors())
        if (actor->vo().hp <= 0) actor->goToDie();
}
