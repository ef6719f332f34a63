#include "art/draw/draw.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <sstream>

#include "art/file.h"
#include "art/kept.h"
#include "art/skin.h"
#include "art/version.h"

namespace art {
namespace {

std::string recipeOf(const Picture& p)
{
    std::ostringstream all;
    all << p.recipe << '|' << p.w << 'x' << p.h << '|' << p.bleedX << ',' << p.bleedY << '|' << p.density;
    return all.str();
}

}  // namespace

void drawPicture(const Canvas& canvas, const Picture& p)
{
    Scope scope(canvas, p.density * p.bleedX, p.density * p.bleedY, p.density);
    if (!paint(canvas, p.recipe, p.w, p.h)) throw std::runtime_error("unknown recipe: " + p.recipe);
}

Drawn drawAll(const Plan& plan, const std::string& folder)
{
    Kept kept(folder, "pictures", version);
    std::vector<const Picture*> todo;
    for (const Picture& picture : plan.pictures)
        if (!kept.holds(picture.file, recipeOf(picture))) todo.push_back(&picture);
    Drawn sum{.kept = int(plan.pictures.size() - todo.size())};
    // Large ones first, so that no core is left alone with a map at the end.
    std::stable_sort(
        todo.begin(), todo.end(), [](const Picture* a, const Picture* b) { return a->w * a->h * a->density > b->w * b->h * b->density; });

    // OpenMP here, because the colour reduction uses it too: inside this loop it then keeps to its one core.
#pragma omp parallel for schedule(dynamic)
    for (std::size_t i = 0; i < todo.size(); ++i) {
        const Picture& picture = *todo[i];
        try {
            const ShapesUsed used;
            const Canvas canvas(int(std::ceil(picture.density * (picture.w + 2 * picture.bleedX))),
                int(std::ceil(picture.density * (picture.h + 2 * picture.bleedY))));
            drawPicture(canvas, picture);
            save(canvas, folder + "/" + picture.file);
#pragma omp critical
            kept.made(picture.file, recipeOf(picture), used.names()), ++sum.drawn;
        } catch (const std::exception& e) {
#pragma omp critical
            std::fprintf(stderr, "%s: %s\n", picture.file.c_str(), e.what()), ++sum.failed;
        }
    }
    for (const auto& [name, text] : plan.texts) saveText(text, folder + "/" + name);
    sum.removed = kept.finish();
    return sum;
}

}  // namespace art
