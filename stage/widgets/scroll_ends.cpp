#include "stage/widgets/scroll_ends.h"

#include <algorithm>
#include <cmath>

#include "stage/widgets/image.h"

namespace stage {
namespace {

constexpr Color gold{255, 216, 106}, ink{42, 16, 52};
constexpr double shortest = 20, longest = 44;  // of what melts away
constexpr double arrowWide = 11, arrowDeep = 5.5, arrowInside = 10;

double fromLine(Vec2 at, Vec2 from, Vec2 to)
{
    const Vec2 way = to - from, there = at - from;
    const double share = std::clamp((there.x * way.x + there.y * way.y) / (way.x * way.x + way.y * way.y), 0.0, 1.0);
    return (there - way * share).length();
}

/// `along` counts towards the edge, `across` from the middle; both in points.
std::uint32_t pixelAt(double along, double across, double depth, double scale, bool arrow, Color ground)
{
    const double share = std::clamp(along / depth, 0.0, 1.0);
    const std::uint32_t haze = mixed(ground, unsigned(std::lround(255 * share * share * (3 - 2 * share))));
    if (!arrow) return haze;
    const Vec2 at{std::abs(across), along};
    const double far = fromLine(at, {0, depth - arrowInside + arrowDeep}, {arrowWide, depth - arrowInside - arrowDeep});
    const auto cover = [&](double radius) { return unsigned(std::lround(255 * std::clamp((radius - far) * scale + 0.5, 0.0, 1.0))); };
    return over(mixed(gold, cover(1.9)), over(mixed(ink, cover(3.6)), haze));
}

/// Of the last paper or lacquer painted below that place.
std::optional<Color> groundAt(const Node& home, const Node& until, Vec2 place)
{
    std::optional<Color> found;
    for (const auto& child : home.children()) {
        if (child.get() == &until) break;
        const auto* image = dynamic_cast<const Image*>(child.get());
        if (image && image->visible() && image->ground() && image->boxInScene().contains(place)) found = image->ground();
    }
    return found;
}

std::optional<Color> groundBelow(const Node& node)
{
    const Vec2 place = node.boxInScene().centre();
    for (const Node *each = &node, *home = node.parent(); home; each = home, home = home->parent()) {
        if (const auto found = groundAt(*home, *each, place)) return found;
        if (const auto* image = dynamic_cast<const Image*>(home); image && image->ground()) return image->ground();
    }
    return {};
}

}  // namespace

void ScrollEnds::show(double before, double after, bool sideways) { before_ = before, after_ = after, sideways_ = sideways; }

void ScrollEnds::melt(End& end, bool last, Color ground)
{
    const double length = sideways_ ? size().width : size().height;
    const double depth = last ? std::clamp(length / (sideways_ ? 6 : 9), shortest, longest) : shortest;
    const Size room = sideways_ ? Size{depth, size().height} : Size{size().width, depth};
    if (end.picture && end.size == room) return;
    end.size = room;
    end.picture = std::make_shared<const Picture>(
        [room, depth, last, ground, sideways = sideways_](int width, int height) {
            Pixels pixels(width, height);
            const double scale = sideways ? width / room.width : height / room.height;
            for (int y = 0; y < height; ++y)
                for (int x = 0; x < width; ++x) {
                    const double right = (x + 0.5) / scale, down = (y + 0.5) / scale, along = sideways ? right : down;
                    const double across = sideways ? down - room.height / 2 : right - room.width / 2;
                    pixels.row(y)[x] = pixelAt(last ? along : depth - along, across, depth, scale, last, ground);
                }
            return pixels;
        },
        room);
}

void ScrollEnds::draw(Canvas& canvas, const Brush& brush)
{
    if (before_ < 1 && after_ < 1) return;
    if (!searched_) ground_ = groundBelow(*this), searched_ = true;
    if (!ground_) return;
    const auto paint = [&](End& end, bool last, double rest) {
        if (rest < 1) return;
        melt(end, last, *ground_);
        Brush thin = brush;
        thin.opacity *= std::min(1.0, rest / shortest);
        const Vec2 corner = sideways_ ? Vec2{last ? size().width - end.size.width : 0, 0} : Vec2{0, last ? 0 : size().height - end.size.height};
        canvas.picture(*end.picture, {0, 0, end.size.width, end.size.height}, {corner.x, corner.y, end.size.width, end.size.height}, thin);
    };
    paint(first_, false, before_);
    paint(last_, true, after_);
}

}  // namespace stage
