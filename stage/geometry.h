// Points, sizes and places. The unit is the point: origin at the lower left, y upward, 640 to the height of the screen.
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace stage {

struct Vec2 {
    double x = 0, y = 0;
    friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vec2 operator*(Vec2 a, double factor) { return {a.x * factor, a.y * factor}; }
    friend bool operator==(Vec2, Vec2) = default;
    double length() const { return std::hypot(x, y); }
};

struct Size {
    double width = 0, height = 0;
    friend bool operator==(Size, Size) = default;
};

struct Rect {
    double x = 0, y = 0, width = 0, height = 0;
    double right() const { return x + width; }
    double top() const { return y + height; }
    Vec2 centre() const { return {x + width / 2, y + height / 2}; }
    bool contains(Vec2 point) const { return point.x >= x && point.x <= right() && point.y >= y && point.y <= top(); }
    Rect meet(const Rect& other) const
    {
        const double left = std::max(x, other.x), bottom = std::max(y, other.y);
        return {left, bottom, std::max(0.0, std::min(right(), other.right()) - left), std::max(0.0, std::min(top(), other.top()) - bottom)};
    }
    friend bool operator==(const Rect&, const Rect&) = default;
};

struct Color {
    std::uint8_t r = 255, g = 255, b = 255;
    friend bool operator==(Color, Color) = default;
};

/// Places a node's points in those of its parent: x' = a x + c y + tx, y' = b x + d y + ty.
struct Transform {
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Vec2 apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }

    /// First `inner`, then this one.
    Transform operator*(const Transform& inner) const
    {
        return {a * inner.a + c * inner.b, b * inner.a + d * inner.b, a * inner.c + c * inner.d, b * inner.c + d * inner.d,
            a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }

    /// A node scaled to nothing has no way back; its points all read as its own origin.
    Transform inverse() const
    {
        const double area = a * d - b * c;
        if (std::abs(area) < 1e-12) return {0, 0, 0, 0, 0, 0};
        return {d / area, -b / area, -c / area, a / area, (c * ty - d * tx) / area, (b * tx - a * ty) / area};
    }

    /// The upright box around the placed box.
    Rect box(const Rect& r) const
    {
        const Vec2 corners[] = {apply({r.x, r.y}), apply({r.right(), r.y}), apply({r.x, r.top()}), apply({r.right(), r.top()})};
        Vec2 low = corners[0], high = corners[0];
        for (const Vec2 p : corners) {
            low = {std::min(low.x, p.x), std::min(low.y, p.y)};
            high = {std::max(high.x, p.x), std::max(high.y, p.y)};
        }
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }

    bool upright() const { return std::abs(b) < 1e-9 && std::abs(c) < 1e-9; }
};

inline double radians(double degrees) { return degrees * std::numbers::pi / 180; }

}  // namespace stage
