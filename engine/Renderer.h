#pragma once

#include <memory>
#include <string>

#include "engine/Application.h"
#include "engine/Blend.h"
#include "engine/Color.h"
#include "engine/Geometry.h"

class Texture;
struct SDL_Texture;

// Draws on the window, or on an offscreen surface of the same size where there is no display.
// Rectangles and sizes are in a node's own space, mapped by `toWorld`.
class Renderer {
public:
    static Renderer& get();
    ~Renderer();

    // Makes window and surface; false, with a log line, when there is no display or no OpenGL.
    bool open(const SurfaceAttributes& attributes, bool isOffscreen);
    bool isOpen() const;
    // Between frames, when the device has lost its graphics memory. False, with a log line, when it gives none.
    bool recover();

    void beginFrame();
    void endFrame(); // Shows it.
    Color4 readPixel(Vec2 world); // Of the last drawn frame, in design units.
    bool savePicture(const std::string& file); // PNG.

    // For nodes.
    bool isSeen(const Rect& rect, const Affine& toWorld) const; // Whether it reaches into the screen and the clip.
    void drawTexture(const Texture& texture, const Rect& source, const Rect& target, const Affine& toWorld, Color4 tint,
        Blend blend = {});
    void fillRect(const Rect& rect, const Affine& toWorld, Color4 color);
    void fillGradient(const Rect& rect, const Affine& toWorld, Color4 left, Color4 right);

    // Everything until popClip() shows only where the shapes drawn in between have opacity. Clips nest.
    void beginClip();
    void useClip();
    void popClip();
    // The same for a plain rectangle in one call, far cheaper where it stands upright. Ended by popClip() too.
    void clipToRect(const Rect& rect, const Affine& toWorld);

    void forget(SDL_Texture* texture); // For textures: called before one is destroyed.

private:
    struct Impl;
    Renderer();
    std::unique_ptr<Impl> m_impl;
};
