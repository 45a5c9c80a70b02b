#include "engine/View.h"

#include <algorithm>

View& View::get()
{
    static View view;
    return view;
}

float View::scale() const
{
    return std::max(m_screenSize.width / m_designSize.width, m_screenSize.height / m_designSize.height);
}

Size View::visibleSize() const { return {m_screenSize.width / scale(), m_screenSize.height / scale()}; }

Vec2 View::visibleOrigin() const
{
    const Size visible = visibleSize();
    return {(m_designSize.width - visible.width) / 2, (m_designSize.height - visible.height) / 2};
}

Vec2 View::fromScreen(Vec2 pixel) const
{
    const Vec2 origin = visibleOrigin();
    return {origin.x + pixel.x / scale(), origin.y + (m_screenSize.height - pixel.y) / scale()};
}
