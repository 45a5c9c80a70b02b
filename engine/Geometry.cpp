#include "engine/Geometry.h"

Rect Affine::boundsOf(const Rect& rect) const
{
    const Vec2 corners[] = {apply(rect.origin), apply({rect.maxX(), rect.minY()}), apply({rect.minX(), rect.maxY()}),
        apply({rect.maxX(), rect.maxY()})};
    Rect box {corners[0], {}};
    for (const Vec2 corner : corners)
        box = box.united({corner, {}});
    return box;
}

Affine Affine::inverted() const
{
    constexpr float kFarOutside = 1e12f;
    const float determinant = a * d - b * c;
    if (determinant == 0)
        return {0, 0, 0, 0, kFarOutside, kFarOutside}; // No place is hit.
    const float factor = 1 / determinant;
    return {d * factor, -b * factor, -c * factor, a * factor, (c * ty - d * tx) * factor, (b * tx - a * ty) * factor};
}

Affine Affine::operator*(const Affine& inner) const
{
    return {a * inner.a + c * inner.b, b * inner.a + d * inner.b, a * inner.c + c * inner.d, b * inner.c + d * inner.d,
        a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
}
