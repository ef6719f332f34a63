#include "art/light.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace art {
namespace {

constexpr Color dusk = hex(0x2a1034);
constexpr Point away{0.66, 0.75, false};  // from the light

/// Whole pixels of a picture.
struct Box {
    int left, top, right, bottom;
    int width() const { return std::max(0, right - left); }
    int height() const { return std::max(0, bottom - top); }
    bool empty() const { return right <= left || bottom <= top; }
    Box within(const Box& o) const { return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right), std::min(bottom, o.bottom)}; }
    Box wider(int by) const { return {left - by, top - by, right + by, bottom + by}; }
};

/// What can be seen of the picture that `cr` paints into.
Box seenOf(cairo_t* cr)
{
    Scope pixels(cr);
    cairo_identity_matrix(cr);
    double left, top, right, bottom;
    cairo_clip_extents(cr, &left, &top, &right, &bottom);
    return {int(std::floor(left)), int(std::floor(top)), int(std::ceil(right)), int(std::ceil(bottom))};
}

/// A part of a picture, in the pixels of the whole: masks hold opacity alone.
class Sheet {
public:
    Sheet(const Box& box, cairo_format_t format) : box_(box), canvas_(box.width(), box.height(), format) {}
    const Box& box() const { return box_; }
    cairo_surface_t* surface() const { return cairo_get_target(canvas_); }
    operator cairo_t*() const { return canvas_; }

    void draw(const Drawing& drawing, cairo_matrix_t place) const
    {
        place.x0 -= box_.left, place.y0 -= box_.top;
        Scope scope(canvas_);
        cairo_set_matrix(canvas_, &place);
        drawing(canvas_);
    }
    /// Pours a colour through a mask that is moved by whole pixels: anything between would cost ten times as much.
    void pour(Color c, const Sheet& mask, double dx = 0, double dy = 0, cairo_operator_t how = CAIRO_OPERATOR_OVER) const
    {
        set(canvas_, c);
        cairo_set_operator(canvas_, how);
        cairo_mask_surface(canvas_, mask.surface(), mask.box_.left - box_.left + std::round(dx), mask.box_.top - box_.top + std::round(dy));
    }
    void lay(const Sheet& sheet) const
    {
        cairo_set_operator(canvas_, CAIRO_OPERATOR_OVER);
        cairo_set_source_surface(canvas_, sheet.surface(), sheet.box_.left - box_.left, sheet.box_.top - box_.top);
        cairo_paint(canvas_);
    }

private:
    Box box_;
    Canvas canvas_;
};

/// Where a figure is solid. Glows are fainter, and left out.
Sheet outlineOf(const Sheet& figure)
{
    Sheet mask(figure.box(), CAIRO_FORMAT_A8);
    cairo_surface_flush(figure.surface()), cairo_surface_flush(mask.surface());
    const unsigned char* from = cairo_image_surface_get_data(figure.surface());
    unsigned char* to = cairo_image_surface_get_data(mask.surface());
    const int wide = cairo_image_surface_get_stride(figure.surface()), narrow = cairo_image_surface_get_stride(mask.surface());
    for (int y = 0; y < figure.box().height(); ++y, from += wide, to += narrow)
        for (int x = 0; x < figure.box().width(); ++x) {
            const int opaque = int(reinterpret_cast<const std::uint32_t*>(from)[x] >> 24);
            to[x] = static_cast<unsigned char>(std::clamp((opaque - 102) * 5 / 3, 0, 255));
        }
    cairo_surface_mark_dirty(mask.surface());
    return mask;
}

/// The mask with a round border of so many pixels, which may be a fraction.
Sheet grown(const Sheet& mask, double by)
{
    const int reach = int(std::ceil(by));
    Sheet wide(mask.box().wider(reach), CAIRO_FORMAT_A8);
    for (int y = -reach; y <= reach; ++y)
        for (int x = -reach; x <= reach; ++x) {
            const double strength = x || y ? std::min(1.0, by + 0.5 - std::hypot(x, y)) : 1;
            const bool inside = std::hypot(x, y) < by - 1.3;  // every second one will do there: no line is that thin
            if (strength > 0 && !(inside && (x % 2 || y % 2))) wide.pour(fade(ink, strength), mask, x, y, CAIRO_OPERATOR_ADD);
        }
    return wide;
}

Sheet without(const Sheet& mask, const Sheet& taken, double dx = 0, double dy = 0)
{
    Sheet rest(mask.box(), CAIRO_FORMAT_A8);
    rest.pour(ink, mask);
    rest.pour(ink, taken, dx, dy, CAIRO_OPERATOR_DEST_OUT);
    return rest;
}

/// The mask without its border of so many pixels.
Sheet shrunk(const Sheet& mask, double by)
{
    Sheet around(mask.box().wider(int(std::ceil(by)) + 1), CAIRO_FORMAT_A8);
    set(around, ink), cairo_paint(around);
    around.pour(ink, mask, 0, 0, CAIRO_OPERATOR_DEST_OUT);
    return without(mask, grown(around, by));
}

/// All pieces in one, each with its shade on those before it.
Sheet assembled(const std::vector<Drawing>& pieces, const cairo_matrix_t& place, const Box& seen, double unit)
{
    std::vector<Box> boxes;
    Box all{seen.right, seen.bottom, seen.left, seen.top};
    for (const Drawing& piece : pieces) {
        const auto [x, y, width, height] = extentOf([&](cairo_t* trial) {
            cairo_set_matrix(trial, &place);
            piece(trial);
        });
        const Box box = Box{int(std::floor(x)), int(std::floor(y)), int(std::ceil(x + width)), int(std::ceil(y + height))}.within(seen);
        boxes.push_back(box);
        if (!box.empty())
            all = {std::min(all.left, box.left), std::min(all.top, box.top), std::max(all.right, box.right), std::max(all.bottom, box.bottom)};
    }
    Sheet whole(all, CAIRO_FORMAT_ARGB32);
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        if (boxes[i].empty()) continue;
        const Sheet piece(boxes[i], CAIRO_FORMAT_ARGB32);
        piece.draw(pieces[i], place);
        for (const double down : {2.0, 4.5, 7.0}) whole.pour(fade(dusk, 0.13), piece, down * 0.7 * unit, down * unit, CAIRO_OPERATOR_ATOP);
        whole.lay(piece);
    }
    return whole;
}

}  // namespace

void drawInLight(cairo_t* cr, const std::vector<Drawing>& pieces, const Light& light)
{
    if (cairo_surface_get_type(cairo_get_target(cr)) == CAIRO_SURFACE_TYPE_RECORDING) {  // someone measures: light would need pixels
        for (const Drawing& piece : pieces) piece(cr);
        return;
    }
    cairo_matrix_t place;
    cairo_get_matrix(cr, &place);
    const double unit = light.size * std::sqrt(std::abs(place.xx * place.yy - place.xy * place.yx));
    const Box seen = seenOf(cr).wider(int(20 * unit));  // what is cut off at the picture's edge has no edge there
    const Sheet figure = assembled(pieces, place, seen, unit);
    if (figure.box().empty()) return;

    const Sheet outline = outlineOf(figure);
    for (int step = 1; step <= 4; ++step) {
        const double reach = (light.contour / light.size + light.far * step / 4) * unit;
        figure.pour(fade(dusk, 0.12), without(outline, outline, -reach * away.x, -reach * away.y));
    }
    const Sheet inside = shrunk(outline, light.contour * unit / light.size);
    for (const double reach : {1.6, 3.0}) figure.pour(fade(lamp, 0.5), without(inside, inside, reach * unit * away.x, reach * unit * away.y));
    if (light.veil.a > 0) figure.pour(light.veil, outline);

    Scope pixels(cr);
    cairo_identity_matrix(cr);
    const auto pour = [&](Color c, const Sheet& mask, double dx, double dy) {
        set(cr, c);
        cairo_mask_surface(cr, mask.surface(), mask.box().left + std::round(dx), mask.box().top + std::round(dy));
    };
    const Sheet edge = grown(outline, light.edge * unit);
    for (int step = 1; step <= 6 && light.drop > 0; ++step) pour(fade(ink, 0.08 * light.drop), edge, 1.5 * step * unit, 1.7 * step * unit);
    if (light.edge > 0) pour(light.paper, edge, 0, 0);
    cairo_set_source_surface(cr, figure.surface(), figure.box().left, figure.box().top);
    cairo_paint(cr);
}

}  // namespace art
