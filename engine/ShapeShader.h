#pragma once

#include <span>

#include <SDL.h>

// Only for the renderer: draws pictures as shapes, past SDL, whose own shaders fill the whole rectangle.
class ShapeShader {
public:
    // Four corners for each quad, in pixels. Covers only where the picture has opacity.
    // SDL must have drawn the same just before: that sets its clip rectangle.
    void draw(SDL_Texture* picture, std::span<const SDL_Vertex> corners);

private:
    unsigned m_program = 0; // Made when first used.
};
