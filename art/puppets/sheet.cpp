#include "art/puppets/sheet.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace puppets {
namespace {

constexpr int gap = 2;  // scaled pictures reach a pixel beyond their edge

/// The smallest box around everything that is not clear.
Box inkOf(cairo_surface_t* surface)
{
    cairo_surface_flush(surface);
    const int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
    const unsigned char* data = cairo_image_surface_get_data(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    int left = width, right = -1, top = height, bottom = -1;
    for (int y = 0; y < height; ++y) {
        const auto* row = reinterpret_cast<const std::uint32_t*>(data + std::ptrdiff_t(y) * stride);
        for (int x = 0; x < width; ++x)
            if (row[x] >> 24) left = std::min(left, x), right = std::max(right, x), top = std::min(top, y), bottom = y;
    }
    return right < 0 ? Box{0, 0, 1, 1} : Box{left, top, right - left + 1, bottom - top + 1};
}

}  // namespace

void Sheet::add(const std::string& name, const std::function<void(cairo_t*)>& draw, double reach)
{
    const int half = int(std::ceil(reach * density_));
    auto canvas = std::make_unique<art::Canvas>(2 * half, 2 * half);
    {
        art::Scope scope(*canvas, half, half, density_);
        draw(*canvas);
    }
    Box box = inkOf(cairo_get_target(*canvas));
    corners_[name] = {box.x, box.y};
    box.jointX = half - box.x, box.jointY = half - box.y;
    boxes_[name] = box;
    canvases_[name] = std::move(canvas);
}

std::unique_ptr<art::Canvas> Sheet::pack()
{
    std::vector<std::pair<std::string, Box*>> order;
    double area = 0;
    int widest = 1;
    for (auto& [name, box] : boxes_) {
        order.emplace_back(name, &box);
        area += double(box.width + gap) * (box.height + gap), widest = std::max(widest, box.width);
    }
    std::stable_sort(order.begin(), order.end(), [](const auto& a, const auto& b) { return a.second->height > b.second->height; });
    const int width = std::max(widest + gap, int(std::sqrt(area * 1.1)));
    int x = 0, y = 0, row = 0, right = 0;
    for (auto& [name, box] : order) {
        if (x + box->width > width) x = 0, y += row + gap, row = 0;
        box->x = x, box->y = y;
        x += box->width + gap, row = std::max(row, box->height), right = std::max(right, x - gap);
    }
    auto whole = std::make_unique<art::Canvas>(right, y + row);
    for (const auto& [name, box] : boxes_) {
        const auto [left, top] = corners_[name];
        cairo_set_source_surface(*whole, cairo_get_target(*canvases_[name]), box.x - left, box.y - top);
        cairo_rectangle(*whole, box.x, box.y, box.width, box.height);
        cairo_fill(*whole);
    }
    return whole;
}

}  // namespace puppets
