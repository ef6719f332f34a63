// How other players are shown, wherever they are: by the hero who stands for them. Whose hero nobody knows has no picture.
#pragma once
#include <string>

#include "stage/widgets/image.h"
#include "stage/widgets/text.h"

struct PlayerFace {
    /// High VIP levels glow.
    static void showPicture(stage::Image& picture, int heroDataId, int vipLevel);
    /// In the colours of the hero.
    static void showName(stage::Text& text, stage::Image& plate, const std::string& name, int heroDataId);
    static void showPlate(stage::Image& plate, int heroDataId);
};
