#include "art/draw/alike.h"

#include <algorithm>
#include <filesystem>

#include "art/figure.h"
#include "art/item.h"

namespace art {
namespace {

constexpr int size = 96;

std::vector<bool> outlineOf(const Recipe& recipe, Collected kind)
{
    const Canvas canvas(size, size);
    if (kind == Collected::things) drawWhole(canvas, recipe, size, size);
    else {
        Scope middle(canvas, size / 2.0, size / 2.0, size / 108.0);
        drawBust(canvas, recipe, {.edge = 0, .drop = 0});  // a paper edge would make all outlines more alike
    }
    cairo_surface_t* surface = cairo_get_target(canvas);
    cairo_surface_flush(surface);
    const unsigned char* data = cairo_image_surface_get_data(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    std::vector<bool> covered;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) covered.push_back(reinterpret_cast<const std::uint32_t*>(data + std::ptrdiff_t(y) * stride)[x] >> 31);
    return covered;
}

double apart(const std::vector<bool>& one, const std::vector<bool>& other)
{
    double either = 0, differ = 0;
    for (std::size_t i = 0; i < one.size(); ++i) either += one[i] || other[i], differ += one[i] != other[i];
    return differ / std::max(1.0, either);
}

}  // namespace

std::vector<Likeness> likenesses(const std::vector<Picture>& plan, Collected kind)
{
    constexpr int fourStars = 2;  // as ranks count
    const bool things = kind == Collected::things;
    const int first = things ? 2000 : 1, end = things ? 4000 : 200;  // equipment and treasures; the avatars whom one can win
    std::vector<std::pair<std::string, std::vector<bool>>> outlines;
    for (const Picture& picture : plan) {
        if (picture.file.find(things ? "item/small/" : "hero/small/") == std::string::npos) continue;
        const std::string name = std::filesystem::path(picture.file).stem();
        if (name.find('_') != std::string::npos) continue;  // the same hero in another colour
        const Recipe recipe(picture.recipe);
        const int number = std::stoi(name);
        if (number >= first && number < end && recipe.number("rank", 0) >= fourStars) outlines.emplace_back(name, outlineOf(recipe, kind));
    }
    std::vector<Likeness> pairs;
    for (std::size_t i = 0; i < outlines.size(); ++i)
        for (std::size_t k = 0; k < i; ++k) pairs.push_back({outlines[k].first, outlines[i].first, apart(outlines[k].second, outlines[i].second)});
    std::ranges::sort(pairs, {}, &Likeness::apart);
    return pairs;
}

}  // namespace art
