#include "art/layout/pictures.h"

#include <cmath>
#include <memory>

#include "art/skin.h"

namespace tool {
namespace {

cairo_surface_t* surfaceOf(const Picture& p, const std::string& pic, const Kit& kit)
{
    static std::map<std::string, std::unique_ptr<art::Canvas>> drawn;
    auto& canvas = drawn[pic];
    if (!canvas) {
        canvas = std::make_unique<art::Canvas>(int(2 * (p.w + 2 * p.bleedX)), int(2 * (p.h + 2 * p.bleedY)));
        art::Scope scope(*canvas, 2 * p.bleedX, 2 * p.bleedY, 2);
        art::paint(*canvas, kit.pictures.contains(pic) ? p.draw : pic, p.w, p.h);
    }
    return cairo_get_target(*canvas);
}

/// Cuts in the picture and where they come to lie; a border of 0 lets that direction scale as a whole.
struct Cuts {
    std::vector<double> from, to;
};
Cuts cuts(double size, double border, double bleed, double target)
{
    if (border <= 0) return {{0, size + 2 * bleed}, {-bleed * target / size, target + bleed * target / size}};
    const double scale = std::min(1.0, target / (2 * border));
    return {{0, bleed + border, bleed + size - border, size + 2 * bleed}, {-bleed, border * scale, target - border * scale, target + bleed}};
}

}  // namespace

bool canDraw(const Kit& kit, const std::string& pic)
{
    static std::map<std::string, bool> known;
    const Picture* p = kit.picture(pic);
    const auto [entry, fresh] = known.try_emplace(pic, false);
    if (fresh && p) {
        const art::Canvas canvas(8, 8);
        entry->second = art::paint(canvas, kit.pictures.contains(pic) ? p->draw : pic, 8, 8);
    }
    return entry->second;
}

void drawPicture(cairo_t* cr, const Kit& kit, const std::string& pic, double w, double h)
{
    const Picture* p = kit.picture(pic);
    if (!p) return;
    cairo_surface_t* all = surfaceOf(*p, pic, kit);
    cairo_matrix_t now;
    cairo_get_matrix(cr, &now);
    const bool upright = std::abs(now.xy) < 1e-6;
    const Cuts x = cuts(p->w, p->borderX, p->bleedX, w), y = cuts(p->h, p->borderY, p->bleedY, h);
    for (std::size_t i = 0; i + 1 < x.from.size(); ++i)
        for (std::size_t k = 0; k + 1 < y.from.size(); ++k) {
            const double fw = x.from[i + 1] - x.from[i], fh = y.from[k + 1] - y.from[k], tw = x.to[i + 1] - x.to[i], th = y.to[k + 1] - y.to[k];
            if (fw <= 0 || fh <= 0 || tw <= 0 || th <= 0) continue;
            cairo_surface_t* piece = cairo_surface_create_for_rectangle(all, 2 * x.from[i], 2 * y.from[k], 2 * fw, 2 * fh);
            art::Scope scope(cr, x.to[i], y.to[k]);
            if (upright) cairo_set_antialias(cr, CAIRO_ANTIALIAS_NONE);  // soft edges would show as lines between the pieces
            cairo_rectangle(cr, 0, 0, tw, th);
            cairo_clip(cr);
            cairo_scale(cr, tw / (2 * fw), th / (2 * fh));
            cairo_set_source_surface(cr, piece, 0, 0);
            cairo_pattern_set_extend(cairo_get_source(cr), CAIRO_EXTEND_PAD);
            cairo_pattern_set_filter(cairo_get_source(cr), CAIRO_FILTER_GOOD);
            cairo_paint(cr);
            cairo_surface_destroy(piece);
        }
}

}  // namespace tool
