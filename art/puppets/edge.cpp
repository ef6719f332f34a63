#include "art/puppets/edge.h"

#include <cmath>

namespace puppets {

std::vector<Bare> jointsOf(art::Part part)
{
    using art::Part;
    constexpr double elbow = 42, knee = 56;
    switch (part) {
    case Part::Torso: return {{3, -94, 26, 40}, {-8, 0, 24, 34}, {9, 0, 24, 34}};
    case Part::Head: return {{0, 0, 26, 40}};
    case Part::NearForearm: return {{0, 0, 26, 38}};
    case Part::FarUpperArm: return {{0, elbow, 14, 24}};
    case Part::FarForearm: return {{0, 0, 14, 24}};
    case Part::NearThigh:
    case Part::FarThigh: return {{0, 0, 24, 34}, {0, knee, 16, 26}};
    case Part::NearShank:
    case Part::FarShank: return {{0, 0, 16, 26}};
    default: return {};
    }
}

void drawEdged(cairo_t* cr, const std::function<void(cairo_t*)>& draw, const std::vector<Bare>& bare)
{
    constexpr double width = 3.6;
    constexpr int around = 20;
    const art::Scope scope(cr);
    const auto [x, y, wide, high] = art::extentOf(draw);
    cairo_rectangle(cr, x - 5, y - 5, wide + 10, high + 10), cairo_clip(cr);
    cairo_push_group(cr);
    draw(cr);
    cairo_pattern_t* piece = cairo_pop_group(cr);
    cairo_push_group(cr);
    art::set(cr, art::hex(0xfff6dc));
    for (int i = 0; i < around; ++i) {
        const double a = i * 2 * M_PI / around;
        const art::Scope moved(cr, width * std::cos(a), width * std::sin(a));
        cairo_mask(cr, piece);
    }
    cairo_set_operator(cr, CAIRO_OPERATOR_DEST_OUT);
    for (const Bare& joint : bare) {
        cairo_pattern_t* soft = cairo_pattern_create_radial(joint.x, joint.y, joint.whole, joint.x, joint.y, joint.none);
        cairo_pattern_add_color_stop_rgba(soft, 0, 0, 0, 0, 1), cairo_pattern_add_color_stop_rgba(soft, 1, 0, 0, 0, 0);
        cairo_set_source(cr, soft), cairo_paint(cr);
        cairo_pattern_destroy(soft);
    }
    cairo_pop_group_to_source(cr), cairo_paint(cr);
    cairo_set_source(cr, piece), cairo_paint(cr);
    cairo_pattern_destroy(piece);
}

}  // namespace puppets
