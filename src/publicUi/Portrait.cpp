#include "publicUi/Portrait.h"

#include <optional>
#include <sstream>

#include "game/data/ItemData.h"
#include "stage/app.h"
#include "stage/files/files.h"
#include "utils/ItemUtils.h"

namespace {

/// In his big picture, in points from its upper left corner.
struct Neck {
    double x = 0, y = 0, scale = 1;
};

std::optional<Neck> neckOf(const std::string& icon)
{
    std::istringstream lines(stage::App::get().files().read("necks.tsv").value_or(""));
    std::string name;
    for (Neck neck; lines >> name >> neck.x >> neck.y >> neck.scale;)
        if (name == icon) return neck;
    return std::nullopt;
}

}  // namespace

void showPortrait(stage::Image& image, const HeroData& hero)
{
    image.setPicture(ItemUtils::getHeroBigIcon(hero));
    const std::optional<Neck> neck = neckOf(hero.icon());
    if (!neck || !image.parent()) return;
    constexpr double left = 0.43, up = 0.535, large = 1.42 / 405;  // of the panel; its height in points for a figure of that size
    constexpr double drawnWide = 512;
    const stage::Size room = image.parent()->size(), whole = image.size();
    const double unit = whole.width / drawnWide, scale = large * room.height / neck->scale / unit;
    image.setScale(scale);
    image.setPosition(room.width * left + (whole.width / 2 - neck->x * unit) * scale, room.height * up + (neck->y * unit - whole.height / 2) * scale);
}
