#include "engine/Surface.h"

#include <algorithm>
#include <string_view>

#include "engine/Log.h"
#include "engine/View.h"

namespace {
#ifdef __ANDROID__ // The screen decides its size.
constexpr uint32_t kWindowKind = SDL_WINDOW_FULLSCREEN_DESKTOP;
#else
constexpr uint32_t kWindowKind = SDL_WINDOW_RESIZABLE;
#endif

// The design's shape, as large as the display has room for.
Size fittingWindow(Size design)
{
    constexpr float kShare = 0.9f; // Title bar and panels need the rest.
    SDL_Rect room {};
    if (SDL_GetDisplayUsableBounds(0, &room) != 0)
        return design;
    const float scale = std::min(
        {1.f, kShare * static_cast<float>(room.w) / design.width, kShare * static_cast<float>(room.h) / design.height});
    return {design.width * scale, design.height * scale};
}

void requestSurface(const SurfaceAttributes& attributes)
{
    SDL_GL_SetAttribute(SDL_GL_RED_SIZE, attributes.redBits);
    SDL_GL_SetAttribute(SDL_GL_GREEN_SIZE, attributes.greenBits);
    SDL_GL_SetAttribute(SDL_GL_BLUE_SIZE, attributes.blueBits);
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, attributes.alphaBits);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, attributes.depthBits);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, attributes.stencilBits);
}
}

SDL_Window* openSurface(const SurfaceAttributes& attributes, bool isOffscreen)
{
    if (isOffscreen)
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2"); // As on phones.
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    const auto failed = [](const char* what) {
        log(LogLevel::Error, "renderer", "no %s: %s", what, SDL_GetError());
        return nullptr;
    };
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return failed("display");
    if (!isOffscreen && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
        log("There is no display. To get pictures instead: ./play --steps FILE, with a line like: shot picture.png");
        return nullptr;
    }

    requestSurface(attributes);
    View& view = View::get();
    const Size size = isOffscreen ? view.screenSize() : fittingWindow(view.designSize());
    SDL_Window* window = SDL_CreateWindow(view.name().c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
        static_cast<int>(size.width), static_cast<int>(size.height),
        SDL_WINDOW_OPENGL | (isOffscreen ? 0 : kWindowKind));
    return window ? window : failed("window");
}
