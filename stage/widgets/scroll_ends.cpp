#include "stage/widgets/scroll_ends.h"

#include <algorithm>
#include <cmath>

#include "stage/draw/rich_text.h"
#include "stage/widgets/scroll_area.h"
#include "stage/widgets/text.h"

namespace stage {
namespace {

constexpr Color gold{255, 216, 106}, ink{42, 16, 52};
constexpr double shortest = 20, longest = 44;  // of what melts away
constexpr double beyond = 2;                   // the edge: the list is cut at whole pixels, and the last one must not show through
constexpr double lineOfWords = 44, readable = 0.97;
constexpr double arrowWide = 11, arrowDeep = 5.5, arrowRoom = 20, belowEdge = 13, besideEdge = 3;

double fromLine(Vec2 at, Vec2 from, Vec2 to)
{
    const Vec2 way = to - from, there = at - from;
    const double share = std::clamp((there.x * way.x + there.y * way.y) / (way.x * way.x + way.y * way.y), 0.0, 1.0);
    return (there - way * share).length();
}

Color between(const Color& from, const Color& to, double share)
{
    const auto part = [share](std::uint8_t a, std::uint8_t b) { return std::uint8_t(std::lround(a + (b - a) * std::clamp(share, 0.0, 1.0))); };
    return {part(from.r, to.r), part(from.g, to.g), part(from.b, to.b)};
}

/// The last paper or lacquer painted below that place.
const Image* groundAt(const Node& home, const Node& until, Vec2 place)
{
    const Image* found = nullptr;
    for (const auto& child : home.children()) {
        if (child.get() == &until) break;
        const auto* image = dynamic_cast<const Image*>(child.get());
        if (image && image->visible() && image->ground() && image->boxInScene().contains(place)) found = image;
    }
    return found;
}

const Image* groundBelow(const Node& node)
{
    const Vec2 place = node.boxInScene().centre();
    for (const Node *each = &node, *home = node.parent(); home; each = home, home = home->parent()) {
        if (const Image* found = groundAt(*home, *each, place)) return found;
        if (const auto* image = dynamic_cast<const Image*>(home); image && image->ground()) return image;
    }
    return nullptr;
}

struct Extent {
    double length;
    bool sideways;
};

int linesOf(const Node& node)
{
    if (const auto* text = dynamic_cast<const Text*>(&node)) return int(text->lines().lines.size());
    const auto* rich = dynamic_cast<const RichText*>(&node);
    return rich ? rich->lineCount() : 1;
}

/// In a block that is longer than the list, and in a list within it, the pieces count, and in a text its lines.
ScrollEnds::Across lyingAcross(const Node& block, const Transform& place, double edge, const Extent& list)
{
    ScrollEnds::Across most;
    for (const auto& child : block.children()) {
        const Transform within = place * child->placeInParent();
        const Rect box = within.box({0, 0, child->size().width, child->size().height});
        const double from = list.sideways ? box.x : box.y, to = from + (list.sideways ? box.width : box.height), length = to - from;
        if (!child->visible() || from >= edge - 1 || to <= edge + 1) continue;
        ScrollEnds::Across found{edge > 0 ? edge - from : to, length};
        if (auto* inner = dynamic_cast<ScrollArea*>(child.get()))
            found = lyingAcross(inner->content(), within * inner->content().placeInParent(), edge, list);
        else if (length > list.length && !child->children().empty()) found = lyingAcross(*child, within, edge, list);
        if (const int lines = linesOf(*child); lines > 1 && !list.sideways) {
            found.length = length / lines;
            found.seen = std::fmod(found.seen, found.length);
        }
        if (found.seen > most.seen) most = found;
    }
    return most;
}

enum class Rows { Plain, Varied };  // a plain one has one colour from end to end

/// Of so many pixels to a point.
template <class PixelAt> PictureRef painted(Size size, Rows rows, PixelAt pixelAt)
{
    const auto paint = [size, rows, pixelAt](int width, int height) {
        Pixels pixels(width, height);
        for (int y = 0; y < height; ++y) {
            const auto at = [&](int x) { return pixelAt((x + 0.5) * size.width / width, (y + 0.5) * size.height / height, width / size.width); };
            std::uint32_t* row = pixels.row(y);
            if (rows == Rows::Plain) std::fill_n(row, width, at(0));
            else
                for (int x = 0; x < width; ++x) row[x] = at(x);
        }
        return pixels;
    };
    return std::make_shared<const Picture>(paint, size);
}

}  // namespace

void ScrollEnds::show(double before, double after, bool sideways) { before_ = before, after_ = after, sideways_ = sideways; }

ScrollEnds::Across ScrollEnds::cut(bool last) const
{
    const double length = sideways_ ? size().width : size().height;
    return lyingAcross(content_, content_.placeInParent(), last == sideways_ ? length : 0, {length, sideways_});
}

std::optional<ScrollEnds::Sheet> ScrollEnds::sheetBelow() const
{
    const Image* ground = groundBelow(*this);
    const Rect own = boxInScene();
    if (!ground || own.height <= 0) return {};
    const Rect box = ground->boxInScene();
    const double scale = own.height / size().height;
    return Sheet{*ground->ground(), (own.top() - box.top()) / scale, (own.top() - box.y) / scale};
}

void ScrollEnds::melt(End& end, bool last, bool wholly)
{
    const double length = sideways_ ? size().width : size().height;
    const double depth = wholly ? lineOfWords : last ? std::clamp(length / (sideways_ ? 6 : 9), shortest, longest) : shortest;
    const Size room = sideways_ ? Size{depth + beyond, size().height} : Size{size().width, depth + beyond};
    if (end.picture && end.size == room) return;
    end.size = room;
    const double above = sideways_ ? 0 : last ? length - depth : -beyond;
    const auto pixelAt = [depth, last, wholly, above, sheet = *sheet_, sideways = sideways_](double right, double down, double) {
        constexpr double half = 0.65;  // of the line
        const double at = above + down, along = sideways ? right : down;
        const double share = wholly ? 1 : std::clamp((last ? along : depth + beyond - along) / depth, 0.0, 1.0);
        const double inside = std::min(at - sheet.top - sheet.colors.fromTop, sheet.foot - sheet.colors.fromFoot - at);
        if (inside < -half) return 0U;
        const Color color =
            inside < half ? sheet.colors.line : between(sheet.colors.upper, sheet.colors.lower, (at - sheet.top) / (sheet.foot - sheet.top));
        return mixed(color, unsigned(std::lround(255 * share * share * (3 - 2 * share))));
    };
    end.picture = painted(room, sideways_ ? Rows::Varied : Rows::Plain, pixelAt);
}

void ScrollEnds::drawArrow(Canvas& canvas, const Brush& brush)
{
    if (after_ >= 1) drawArrow(canvas, brush, true);
    if (sideways_ && before_ >= 1) drawArrow(canvas, brush, false);  // such a list may begin in its middle
}

void ScrollEnds::drawArrow(Canvas& canvas, const Brush& brush, bool last)
{
    PictureRef& arrow = arrows_[last];
    const Size room = sideways_ ? Size{arrowRoom, 2 * arrowRoom} : Size{2 * arrowRoom, arrowRoom};
    if (!arrow || arrow->size() != room)
        arrow = painted(room, Rows::Varied, [sideways = sideways_, last](double right, double down, double scale) {
            const double along = !sideways ? down : last ? right : arrowRoom - right, across = std::abs((sideways ? down : right) - arrowRoom);
            const double far = fromLine({across, along}, {0, arrowRoom / 2 + arrowDeep}, {arrowWide, arrowRoom / 2 - arrowDeep});
            const auto cover = [&](double radius) { return unsigned(std::lround(255 * std::clamp((radius - far) * scale + 0.5, 0.0, 1.0))); };
            return over(mixed(gold, cover(1.9)), mixed(ink, cover(3.6)));
        });
    const double beside = size().width - room.width;
    Rect box{!sideways_ ? beside / 2 : last ? beside : 0, sideways_ ? (size().height - room.height) / 2 : 0, room.width, room.height};
    const Rect inside = box;
    (sideways_ ? box.x : box.y) += !sideways_ ? -belowEdge : last ? besideEdge : -besideEdge;
    const Rect wanted = brush.place.box(box), seen = wanted.meet(canvas.clip());
    if (seen.width < wanted.width - 1 || seen.height < wanted.height - 1) box = inside;
    Brush thin = brush;
    thin.opacity *= std::min(1.0, (last ? after_ : before_) / shortest);
    canvas.picture(*arrow, {0, 0, room.width, room.height}, box, thin);
}

void ScrollEnds::draw(Canvas& canvas, const Brush& brush)
{
    if (before_ < 1 && after_ < 1) return;
    if (!searched_) sheet_ = sheetBelow(), searched_ = true;
    if (!sheet_) return;
    const auto paint = [&](bool last) {
        const auto [seen, length] = cut(last);
        if (seen <= 0) return;
        const bool unreadable = !sideways_ && length <= lineOfWords && seen < readable * length;
        End& end = ends_[last][unreadable];
        melt(end, last, unreadable);
        const Size whole = end.size;
        const double depth = std::min(seen + beyond, sideways_ ? whole.width : whole.height);
        Rect room{0, 0, sideways_ ? depth : whole.width, sideways_ ? whole.height : depth};
        (sideways_ ? room.x : room.y) = last == sideways_ ? (sideways_ ? size().width : size().height) + beyond - depth : -beyond;
        // The thick end of it, and the thicker the less there is to see: of a row that has hardly begun nothing is left, rather than crumbs,
        // and of a line of words nothing that could not be read.
        const double thick = unreadable ? 1 : depth / (sideways_ ? whole.width : whole.height);
        const Size part{sideways_ ? room.width * thick : room.width, sideways_ ? room.height : room.height * thick};
        const Vec2 from = last ? Vec2{whole.width - part.width, whole.height - part.height} : Vec2{};
        canvas.picture(*end.picture, {from.x, from.y, part.width, part.height}, room, brush);
    };
    if (before_ >= 1) paint(false);
    if (after_ >= 1) paint(true);
}

}  // namespace stage
