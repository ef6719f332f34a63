#include "art/draw/alike.h"

#include <algorithm>
#include <filesystem>

#include "art/figure.h"
#include "art/shape.h"

namespace art {
namespace {

constexpr int size = 96;

std::vector<bool> outlineOf(const Recipe& hero)
{
    const Canvas canvas(size, size);
    {
        Scope middle(canvas, size / 2.0, size / 2.0, size / 108.0);
        drawBust(canvas, hero, {.edge = 0, .drop = 0});  // a paper edge would make all outlines more alike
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

std::vector<Likeness> likenesses(const std::vector<Picture>& plan)
{
    constexpr int fourStars = 2, enemies = 200;  // as ranks count; the first avatar whom nobody can win
    std::vector<std::pair<std::string, std::vector<bool>>> heroes;
    for (const Picture& picture : plan) {
        const std::filesystem::path file(picture.file);
        if (!picture.recipe.starts_with("bust ")) continue;
        const Recipe hero(picture.recipe);
        const int avatar = std::stoi(file.stem());
        if (avatar > 0 && avatar < enemies && hero.number("rank", 0) >= fourStars) heroes.emplace_back(file.stem(), outlineOf(hero));
    }
    std::vector<Likeness> pairs;
    for (std::size_t i = 0; i < heroes.size(); ++i)
        for (std::size_t k = 0; k < i; ++k) pairs.push_back({heroes[k].first, heroes[i].first, apart(heroes[k].second, heroes[i].second)});
    std::ranges::sort(pairs, {}, &Likeness::apart);
    return pairs;
}

}  // namespace art
