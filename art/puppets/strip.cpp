#include "art/puppets/strip.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <memory>
#include <nlohmann/json.hpp>

#include "art/file.h"
#include "art/label.h"
#include "art/paint.h"
#include "stage/puppets/puppet.h"

namespace puppets {
namespace {

struct Figure {
    stage::Puppet puppet;
    std::shared_ptr<cairo_surface_t> picture;
};

std::shared_ptr<cairo_surface_t> pictureOf(const std::string& file)
{
    return {cairo_image_surface_create_from_png(file.c_str()), cairo_surface_destroy};
}

Figure load(const std::string& path)
{
    std::ifstream in(path + ".puppet");
    return {stage::readPuppet(stage::Json::parse(in)), pictureOf(path + ".png")};
}

cairo_matrix_t matrixOf(const stage::BonePlace& place)  // y downward
{
    cairo_matrix_t m;
    cairo_matrix_init_translate(&m, place.x, -place.y);
    cairo_matrix_rotate(&m, place.turn * M_PI / 180);
    cairo_matrix_scale(&m, place.scaleX, place.scaleY);
    return m;
}

/// With the figure's position at 0,0.
void draw(cairo_t* cr, const Figure& figure, const stage::Puppet::Movement& movement, double frame)
{
    const stage::Puppet& puppet = figure.puppet;
    std::vector<cairo_matrix_t> world(puppet.bones.size());
    std::vector<double> opacity(puppet.bones.size());
    for (std::size_t i = 0; i < world.size(); ++i) {
        const stage::BonePlace place = movement.place(i, frame);
        world[i] = matrixOf(place), opacity[i] = place.opacity / 255;
        if (const int parent = puppet.bones[i].parent; parent >= 0) cairo_matrix_multiply(&world[i], &world[i], &world[std::size_t(parent)]);
    }
    for (const std::size_t i : puppet.drawn) {
        const stage::Puppet::Bone& bone = puppet.bones[i];
        if (opacity[i] <= 0 || std::abs(world[i].xx * world[i].yy - world[i].xy * world[i].yx) < 1e-6) continue;  // nothing to see
        art::Scope scope(cr);
        cairo_transform(cr, &world[i]);
        cairo_scale(cr, bone.size.width / bone.source.width, bone.size.height / bone.source.height);
        cairo_translate(
            cr, -bone.pivot.x * bone.source.width / bone.size.width, bone.pivot.y * bone.source.height / bone.size.height - bone.source.height);
        cairo_rectangle(cr, 0, 0, bone.source.width, bone.source.height), cairo_clip(cr);
        if (bone.additive) cairo_set_operator(cr, CAIRO_OPERATOR_ADD);
        cairo_set_source_surface(cr, figure.picture.get(), -bone.source.x, -bone.source.y);
        cairo_paint_with_alpha(cr, opacity[i]);
    }
}

}  // namespace

void drawStrip(const std::vector<std::string>& figures, int step, const std::string& file)
{
    struct Row {
        std::shared_ptr<const Figure> figure, other;
        const stage::Puppet::Movement* movement;
        int first = 0, count = 0;  // of its pictures
    };
    constexpr int most = 10;  // pictures side by side
    std::vector<Row> rows;
    double left = 0, right = 0, up = 0, down = 0;
    int columns = 0;
    for (const std::string& name : figures) {
        const std::size_t colon = name.find(':'), plus = name.find('+');
        const std::string only = colon == std::string::npos ? "" : name.substr(colon + 1);
        const auto figure = std::make_shared<const Figure>(load(name.substr(0, std::min(colon, plus))));
        const std::string behind = plus == std::string::npos ? "" : name.substr(plus + 1);
        std::shared_ptr<const Figure> other;
        if (behind.ends_with(".png")) other = std::make_shared<const Figure>(Figure{{}, pictureOf(behind)});
        else if (!behind.empty()) other = std::make_shared<const Figure>(load(behind));
        const stage::Puppet& puppet = figure->puppet;
        left = std::max(left, puppet.origin.x + 30), right = std::max(right, puppet.size.width - puppet.origin.x + 30);
        down = std::max(down, puppet.origin.y + 16), up = std::max(up, puppet.size.height - puppet.origin.y + 40);
        for (const auto& movement : puppet.movements) {
            if (!movement.name.ends_with(only)) continue;
            const int all = movement.length / step + 1;
            for (int first = 0; first < all; first += most) rows.push_back({figure, other, &movement, first, std::min(most, all - first)});
            columns = std::max(columns, std::min(most, all));
        }
    }
    const double width = left + right, height = up + down;
    const double scale = std::min(1.0, 2000 / (columns * width));
    const art::Canvas canvas(int(columns * width * scale), int(double(rows.size()) * height * scale));
    cairo_scale(canvas, scale, scale);
    art::wash(canvas, 0, double(rows.size()) * height, {art::hex(0x51707a), art::hex(0x8fa3a0)}), cairo_paint(canvas);
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const auto& [figure, other, movement, first, count] = rows[row];
        const double ground = double(row) * height + up;
        for (int column = 0; column < count; ++column) {
            const int frame = (first + column) * step;
            art::Scope scope(canvas, column * width + left, ground);
            cairo_rectangle(canvas, -left, 0, width, 1), art::flat(canvas, art::fade(art::ink, 0.35));
            if (other && other->puppet.movements.empty()) {
                cairo_surface_t* picture = other->picture.get();
                cairo_set_source_surface(canvas, picture, -cairo_image_surface_get_width(picture) / 2, -cairo_image_surface_get_height(picture) / 2);
                cairo_paint(canvas);
            } else if (other) {
                art::Scope larger(canvas, 0, 0, 1.2);  // as fighters stand in a fight
                draw(canvas, *other, other->puppet.movements[0], 0);
            }
            draw(canvas, *figure, *movement, frame);
            const bool event =
                std::any_of(movement->events.begin(), movement->events.end(), [&](const auto& e) { return e.frame / step == frame / step; });
            art::disc(canvas, -left + 8, -up + 10, 4), art::flat(canvas, event ? art::color("cinnabar") : art::fade(art::ink, 0.3));
        }
    }
    art::save(canvas, file);
}

}  // namespace puppets
