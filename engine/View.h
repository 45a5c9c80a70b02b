#pragma once

#include <string>

#include "engine/Geometry.h"

// What the player sees of the design area. The picture fills the screen, whatever sticks out is cut.
class View {
public:
    static View& get();

    const std::string& name() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    Size designSize() const { return m_designSize; }
    void setDesignSize(Size size) { m_designSize = size; }
    Size screenSize() const { return m_screenSize; } // In pixels.
    void setScreenSize(Size pixels) { m_screenSize = pixels; }

    float scale() const; // Pixels per design unit: the larger of both ratios.
    Size visibleSize() const; // A 4:3 screen sees 1440 x 1080 ...
    Vec2 visibleOrigin() const; // ... from (240, 0).
    Vec2 fromScreen(Vec2 pixel) const; // Screen pixels, y down, to design units, y up.

private:
    std::string m_name;
    Size m_designSize {1920, 1080};
    Size m_screenSize {1920, 1080};
};
