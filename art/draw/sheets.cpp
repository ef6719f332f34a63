#include "art/draw/sheets.h"

#include <algorithm>
#include <map>

#include "art/draw/draw.h"

namespace art {
namespace {

constexpr double width = 1500, gap = 10;

struct Place {
    const Picture* picture;
    double x, y, scale;
};

/// "res/publish/images/NewUi/Icon/icon_jia.png" belongs to "images-NewUi-Icon".
std::string familyOf(const std::string& file)
{
    std::string folder = file.substr(4, file.rfind('/') - 4);
    if (folder.starts_with("publish/")) folder = folder.substr(8);
    if (folder.starts_with("fightmap")) folder = "fightmap";
    std::replace(folder.begin(), folder.end(), '/', '-');
    return folder;
}

void drawSheet(const std::vector<const Picture*>& family, const std::string& file)
{
    std::vector<Place> places;
    const double most = family.size() > 60 ? 190 : 280;  // points high
    double x = gap, y = gap, row = 0;
    for (const Picture* p : family) {
        const double w = p->w + 2 * p->bleedX, h = p->h + 2 * p->bleedY, scale = std::min({1.0, most / h, (width - 2 * gap) / w});
        if (x > gap && x + w * scale > width - gap) x = gap, y += row + gap, row = 0;
        places.push_back({p, x, y, scale});
        x += w * scale + gap, row = std::max(row, h * scale);
    }
    const Canvas sheet(int(width), int(y + row + gap));
    set(sheet, hex(0x8a6a4c)), cairo_paint(sheet);
    for (const Place& place : places) {
        const Picture& p = *place.picture;
        Picture small = p;
        small.density = place.scale;
        const Canvas one(int((p.w + 2 * p.bleedX) * place.scale) + 1, int((p.h + 2 * p.bleedY) * place.scale) + 1);
        drawPicture(one, small);
        cairo_set_source_surface(sheet, cairo_get_target(one), int(place.x), int(place.y));
        cairo_paint(sheet);
    }
    cairo_surface_write_to_png(cairo_get_target(sheet), file.c_str());  // with all its colours
}

}  // namespace

void drawSheets(const std::vector<Picture>& plan, const std::string& folder)
{
    std::map<std::string, std::vector<const Picture*>> families;
    for (const Picture& picture : plan) families[familyOf(picture.file)].push_back(&picture);
    for (auto& [name, family] : families) {
        std::sort(family.begin(), family.end(), [](const Picture* a, const Picture* b) {
            const double high = a->h + 2 * a->bleedY, other = b->h + 2 * b->bleedY;
            return high != other ? high > other : a->file < b->file;
        });
        drawSheet(family, folder + "/" + name + ".png");
    }
}

}  // namespace art
