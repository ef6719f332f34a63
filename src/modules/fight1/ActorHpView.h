// The life bar over a fighter who is being hit: green for the player's side, yellow for the enemy.
#pragma once
#include <cstdint>

#include "stage/draw/sprite.h"

class ActorHpView : public stage::Node {
public:
    explicit ActorHpView(int camp);
    void changeHP(std::int64_t hp, std::int64_t limit);

private:
    std::shared_ptr<stage::Sprite> bar_;
    stage::Size full_;
};
