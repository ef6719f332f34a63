// What an attack has done so far, at the top of the screen.
#pragma once
#include <cstdint>

#include "stage/draw/sprite.h"

class TotalDamageController : public stage::Sprite {
public:
    TotalDamageController();
    void addDamage(std::int64_t amount);
    void hide();

private:
    std::shared_ptr<stage::Node> number_;
    std::int64_t total_ = 0;
};
