#pragma once

#include <algorithm>
#include <cmath>

struct Vec2 {
    float x = 0;
    float y = 0;

    Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
    Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
    Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
    bool operator==(const Vec2&) const = default;
    float length() const { return std::hypot(x, y); }
    float distance(Vec2 other) const { return (*this - other).length(); }
};

struct Size {
    float width = 0;
    float height = 0;

    bool operator==(const Size&) const = default;
};

// y grows upwards: `origin` is the lower left corner.
struct Rect {
    Vec2 origin {};
    Size size {};

    float minX() const { return origin.x; }
    float minY() const { return origin.y; }
    float maxX() const { return origin.x + size.width; }
    float maxY() const { return origin.y + size.height; }
    bool operator==(const Rect&) const = default;

    bool contains(Vec2 point) const
    {
        return point.x >= minX() && point.x <= maxX() && point.y >= minY() && point.y <= maxY();
    }
    bool intersects(const Rect& other) const
    {
        return maxX() >= other.minX() && other.maxX() >= minX() && maxY() >= other.minY() && other.maxY() >= minY();
    }
    // The smallest rectangle round both; an empty one still counts with its origin.
    Rect united(const Rect& other) const
    {
        const Vec2 low {std::min(minX(), other.minX()), std::min(minY(), other.minY())};
        const Vec2 high {std::max(maxX(), other.maxX()), std::max(maxY(), other.maxY())};
        return {low, {high.x - low.x, high.y - low.y}};
    }
};

// Maps a node's own space to its parent's, or to the world: x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Vec2 apply(Vec2 point) const { return {a * point.x + c * point.y + tx, b * point.x + d * point.y + ty}; }
    Rect boundsOf(const Rect& rect) const; // The bounding box of the turned rectangle.
    Affine inverted() const; // A flattened one (scale 0) inverts to something harmless.
    // First `inner`, then this.
    Affine operator*(const Affine& inner) const;
};
