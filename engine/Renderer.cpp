#include "engine/Renderer.h"

#include <array>
#include <cmath>
#include <utility>
#include <vector>

#include <SDL_image.h>
#include <SDL_opengles2.h>

#include "engine/Log.h"
#include "engine/Pixels.h"
#include "engine/SdlBlend.h"
#include "engine/ShapeShader.h"
#include "engine/Surface.h"
#include "engine/View.h"

namespace {
// Whether the screen stays opaque under it.
bool keepsOpaque(Blend blend) { return blend == kOpaque || blend == Blend {} || blend.destination == BlendFactor::One; }

SDL_Color premultiplied(Color4 color)
{
    const Color4 ready = color.times({color.a, color.a, color.a, 255});
    return {ready.r, ready.g, ready.b, ready.a};
}

bool isUpright(const Affine& map)
{
    constexpr float kAlmostZero = 1e-4f;
    return std::abs(map.b) < kAlmostZero && std::abs(map.c) < kAlmostZero;
}
}

// Quads wait in one batch while texture and blending stay the same.
struct Renderer::Impl {
    struct Clip {
        bool isStencil = false;
        SDL_Rect previous {}; // The outer rectangle, for those that are no stencil.
        bool hadPrevious = false;
        Rect drawn {}; // What a stencil's shapes covered, in pixels.
    };

    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    bool isOffscreen = false;
    Size screen {};
    Affine toScreen {};

    std::vector<SDL_Vertex> vertices {};
    std::vector<int> indices {};
    SDL_Texture* texture = nullptr;
    Blend blend {};
    SDL_BlendMode blendMode = sdlBlend({});

    bool isOpaque = true; // The picture on the screen.
    Rect shown {}; // The part of the screen that the rectangles leave, in pixels.

    std::vector<Clip> clips {};
    int stencilLevel = 0;
    bool isShapingClip = false;
    Rect shaped {};
    ShapeShader shapeShader {};

    bool makeRenderer();
    void flush();
    void flushToGraphics();
    void setState(SDL_Texture* nextTexture, Blend nextBlend);
    void addQuad(const Rect& target, const Affine& toWorld, const Rect& part, std::array<SDL_Color, 2> leftAndRight);
    void setClipRect(const SDL_Rect* rect); // Null ends the clipping.
};

bool Renderer::Impl::makeRenderer()
{
    renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    if (!renderer)
        log(LogLevel::Error, "renderer", "no OpenGL: %s", SDL_GetError());
    return renderer;
}

void Renderer::Impl::flush()
{
    if (vertices.empty())
        return;
    if (texture)
        SDL_SetTextureBlendMode(texture, blendMode);
    else
        SDL_SetRenderDrawBlendMode(renderer, blendMode);
    if (isShapingClip) // SDL would count a picture's whole rectangle.
        glStencilOp(GL_KEEP, GL_KEEP, texture ? GL_KEEP : GL_INCR);
    SDL_RenderGeometry(renderer, texture, vertices.data(), static_cast<int>(vertices.size()), indices.data(),
        static_cast<int>(indices.size()));
    if (isShapingClip) {
        SDL_RenderFlush(renderer);
        if (texture) {
            glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
            shapeShader.draw(texture, vertices);
        }
    }
    vertices.clear();
    indices.clear();
}

// Before calls that go past SDL to OpenGL.
void Renderer::Impl::flushToGraphics()
{
    flush();
    SDL_RenderFlush(renderer);
}

void Renderer::Impl::setState(SDL_Texture* nextTexture, Blend nextBlend)
{
    isOpaque = isOpaque && keepsOpaque(nextBlend);
    if (texture == nextTexture && blend == nextBlend)
        return;
    flush();
    texture = nextTexture;
    if (!(blend == nextBlend))
        blendMode = sdlBlend(nextBlend);
    blend = nextBlend;
}

// `part` is the shown part of the texture, from 0 to 1.
void Renderer::Impl::addQuad(
    const Rect& target, const Affine& toWorld, const Rect& part, std::array<SDL_Color, 2> leftAndRight)
{
    const Affine map = toScreen * toWorld;
    if (isShapingClip) {
        const Rect covered = map.boundsOf(target);
        shaped = shaped.size == Size {} ? covered : shaped.united(covered);
    }

    const std::array<Vec2, 4> corners {map.apply(Vec2 {target.minX(), target.maxY()}),
        map.apply(Vec2 {target.maxX(), target.maxY()}), map.apply(Vec2 {target.maxX(), target.minY()}),
        map.apply(target.origin)};
    const int first = static_cast<int>(vertices.size());
    const std::array<SDL_FPoint, 4> places {SDL_FPoint {part.minX(), part.minY()}, {part.maxX(), part.minY()},
        {part.maxX(), part.maxY()}, {part.minX(), part.maxY()}};
    for (size_t i = 0; i < corners.size(); ++i) {
        const bool isRight = i == 1 || i == 2;
        vertices.push_back({{corners[i].x, corners[i].y}, leftAndRight[isRight ? 1 : 0], places[i]});
    }
    for (const int corner : {0, 1, 2, 0, 2, 3})
        indices.push_back(first + corner);
}

void Renderer::Impl::setClipRect(const SDL_Rect* rect)
{
    SDL_RenderSetClipRect(renderer, rect);
    shown = {{0, 0}, screen};
    if (rect)
        shown = {{static_cast<float>(rect->x), static_cast<float>(rect->y)},
            {static_cast<float>(rect->w), static_cast<float>(rect->h)}};
}

Renderer& Renderer::get()
{
    static auto* const renderer = new Renderer; // Never destroyed: SDL isn't shut down either.
    return *renderer;
}

Renderer::Renderer()
    : m_impl(std::make_unique<Impl>())
{
}

Renderer::~Renderer() = default;

bool Renderer::open(const SurfaceAttributes& attributes, bool isOffscreen)
{
    if (isOpen())
        return true;
    m_impl->window = openSurface(attributes, isOffscreen);
    if (!m_impl->window)
        return false;
    if (!m_impl->makeRenderer())
        return false;
    m_impl->isOffscreen = isOffscreen;
    if (!isOffscreen) {
        int width = 0;
        int height = 0;
        SDL_GetRendererOutputSize(m_impl->renderer, &width, &height);
        // Later changes come as events.
        View::get().setScreenSize({static_cast<float>(width), static_cast<float>(height)});
    }
    return true;
}

bool Renderer::isOpen() const { return m_impl->renderer; }

bool Renderer::recover()
{
    SDL_DestroyRenderer(m_impl->renderer);
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext()); // On a phone SDL has made one in place of the lost one.
    Texture::Pixels::forgetUploads();
    m_impl->texture = nullptr;
    m_impl->shapeShader = {};
    return m_impl->makeRenderer();
}

void Renderer::beginFrame()
{
    if (!isOpen())
        return;
    const View& view = View::get();
    if (view.name() != SDL_GetWindowTitle(m_impl->window))
        SDL_SetWindowTitle(m_impl->window, view.name().c_str());
    m_impl->screen = view.screenSize();
    m_impl->shown = {{0, 0}, m_impl->screen};
    const float scale = view.scale();
    const Vec2 origin = view.visibleOrigin();
    m_impl->toScreen = {scale, 0, 0, -scale, -origin.x * scale, (origin.y + view.visibleSize().height) * scale};

    SDL_SetRenderDrawColor(m_impl->renderer, 0, 0, 0, 255);
    SDL_RenderClear(m_impl->renderer);
    SDL_RenderFlush(m_impl->renderer);
    glClearStencil(0);
    glClear(GL_STENCIL_BUFFER_BIT); // Phones don't keep what the last frame left.
}

void Renderer::endFrame()
{
    if (!isOpen())
        return;
    m_impl->flush();
    if (!std::exchange(m_impl->isOpaque, true)) {
        SDL_SetRenderDrawBlendMode(m_impl->renderer,
            SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_ONE, SDL_BLENDOPERATION_ADD,
                SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ZERO, SDL_BLENDOPERATION_ADD));
        SDL_RenderFillRect(m_impl->renderer, nullptr);
    }
    if (m_impl->isOffscreen)
        SDL_RenderFlush(m_impl->renderer); // Shown to nobody, and still there to be read.
    else
        SDL_RenderPresent(m_impl->renderer);
}

Color4 Renderer::readPixel(Vec2 world)
{
    const Vec2 place = m_impl->toScreen.apply(world);
    const SDL_Rect one {static_cast<int>(place.x), static_cast<int>(place.y), 1, 1};
    std::array<uint8_t, 4> channels {};
    if (isOpen())
        SDL_RenderReadPixels(m_impl->renderer, &one, SDL_PIXELFORMAT_RGBA32, channels.data(), 4);
    return {channels[0], channels[1], channels[2], channels[3]};
}

bool Renderer::savePicture(const std::string& file)
{
    if (!isOpen())
        return false;
    const SDL_Rect all {0, 0, static_cast<int>(m_impl->screen.width), static_cast<int>(m_impl->screen.height)};
    SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, all.w, all.h, 24, SDL_PIXELFORMAT_RGB24);
    const bool isSaved = picture
        && SDL_RenderReadPixels(m_impl->renderer, &all, SDL_PIXELFORMAT_RGB24, picture->pixels, picture->pitch) == 0
        && IMG_SavePNG(picture, file.c_str()) == 0;
    if (!isSaved)
        log(LogLevel::Error, "renderer", "\"%s\" can't be written: %s", file.c_str(), SDL_GetError());
    SDL_FreeSurface(picture);
    return isSaved;
}

bool Renderer::isSeen(const Rect& rect, const Affine& toWorld) const
{
    return isOpen() && (m_impl->toScreen * toWorld).boundsOf(rect).intersects(m_impl->shown);
}

void Renderer::drawTexture(
    const Texture& texture, const Rect& source, const Rect& target, const Affine& toWorld, Color4 tint, Blend blend)
{
    if (tint.a == 0 || !isSeen(target, toWorld))
        return;
    SDL_Texture* picture = texture.m_pixels->upload(m_impl->renderer);
    if (!picture)
        return;
    const bool isSolid = texture.m_pixels->isOpaque && tint.a == 255 && blend == Blend {};
    m_impl->setState(picture, isSolid ? kOpaque : blend);
    const Size size = texture.size();
    const Rect part {{source.minX() / size.width, source.minY() / size.height},
        {source.size.width / size.width, source.size.height / size.height}};
    const SDL_Color color = premultiplied(tint);
    m_impl->addQuad(target, toWorld, part, {color, color});
}

void Renderer::fillRect(const Rect& rect, const Affine& toWorld, Color4 color)
{
    if (color.a > 0)
        fillGradient(rect, toWorld, color, color);
}

void Renderer::fillGradient(const Rect& rect, const Affine& toWorld, Color4 left, Color4 right)
{
    if (!isSeen(rect, toWorld))
        return;
    m_impl->setState(nullptr, left.a == 255 && right.a == 255 ? kOpaque : Blend {});
    m_impl->addQuad(rect, toWorld, {}, {premultiplied(left), premultiplied(right)});
}

// Each level of clipping counts its pixels up by one; only those at the present level are drawn.
void Renderer::beginClip()
{
    if (!isOpen())
        return;
    m_impl->flushToGraphics();
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, m_impl->stencilLevel, 0xFF);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    m_impl->isShapingClip = true;
    m_impl->shaped = {};
}

void Renderer::useClip()
{
    if (!isOpen())
        return;
    m_impl->flushToGraphics();
    m_impl->isShapingClip = false;
    m_impl->clips.push_back({.isStencil = true, .drawn = m_impl->shaped});
    ++m_impl->stencilLevel;
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glStencilFunc(GL_EQUAL, m_impl->stencilLevel, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
}

void Renderer::popClip()
{
    if (!isOpen() || !ENGINE_ASSERT(!m_impl->clips.empty(), "No clip to end"))
        return;
    const Impl::Clip clip = m_impl->clips.back();
    m_impl->clips.pop_back();
    if (!clip.isStencil) {
        m_impl->flush();
        m_impl->setClipRect(clip.hadPrevious ? &clip.previous : nullptr);
        return;
    }
    m_impl->flushToGraphics();
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    glStencilOp(GL_KEEP, GL_KEEP, GL_DECR);
    const SDL_FRect drawn {
        clip.drawn.minX() - 1, clip.drawn.minY() - 1, clip.drawn.size.width + 2, clip.drawn.size.height + 2};
    SDL_SetRenderDrawBlendMode(m_impl->renderer, SDL_BLENDMODE_NONE);
    SDL_RenderFillRectF(m_impl->renderer, &drawn);
    SDL_RenderFlush(m_impl->renderer);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    glStencilFunc(GL_EQUAL, --m_impl->stencilLevel, 0xFF);
    if (m_impl->stencilLevel == 0)
        glDisable(GL_STENCIL_TEST);
}

void Renderer::clipToRect(const Rect& rect, const Affine& toWorld)
{
    if (!isOpen())
        return;
    const Affine map = m_impl->toScreen * toWorld;
    if (!isUpright(map)) {
        beginClip();
        fillRect(rect, toWorld, {});
        useClip();
        return;
    }
    m_impl->flush();
    Impl::Clip clip {.hadPrevious = SDL_RenderIsClipEnabled(m_impl->renderer) == SDL_TRUE};
    SDL_RenderGetClipRect(m_impl->renderer, &clip.previous);
    const Rect pixels = map.boundsOf(rect);
    const int left = static_cast<int>(std::lround(pixels.minX()));
    const int top = static_cast<int>(std::lround(pixels.minY()));
    SDL_Rect shown {left, top, static_cast<int>(std::lround(pixels.maxX())) - left,
        static_cast<int>(std::lround(pixels.maxY())) - top};
    const bool isOutside = clip.hadPrevious && !SDL_IntersectRect(&clip.previous, &shown, &shown);
    if (isOutside || shown.w <= 0 || shown.h <= 0)
        shown = {-1, -1, 1, 1}; // An empty one would end the clipping.
    m_impl->setClipRect(&shown);
    m_impl->clips.push_back(clip);
}

void Renderer::forget(SDL_Texture* texture)
{
    if (m_impl->texture != texture)
        return;
    m_impl->flush();
    m_impl->texture = nullptr;
}
