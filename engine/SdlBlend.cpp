#include "engine/SdlBlend.h"

namespace {
// Pictures come with their colours times their opacity, so a source that asks for that factor has it already.
SDL_BlendFactor sdlFactor(BlendFactor factor, bool isSource)
{
    switch (factor) {
    case BlendFactor::Zero: return SDL_BLENDFACTOR_ZERO;
    case BlendFactor::One: return SDL_BLENDFACTOR_ONE;
    case BlendFactor::SourceAlpha: return isSource ? SDL_BLENDFACTOR_ONE : SDL_BLENDFACTOR_SRC_ALPHA;
    case BlendFactor::OneMinusSourceAlpha: return SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA;
    case BlendFactor::DestinationAlpha: return SDL_BLENDFACTOR_DST_ALPHA;
    case BlendFactor::OneMinusDestinationAlpha: return SDL_BLENDFACTOR_ONE_MINUS_DST_ALPHA;
    }
    return SDL_BLENDFACTOR_ONE;
}
}

SDL_BlendMode sdlBlend(Blend blend)
{
    if (blend == kOpaque)
        return SDL_BLENDMODE_NONE;
    const SDL_BlendFactor source = sdlFactor(blend.source, true);
    const SDL_BlendFactor destination = sdlFactor(blend.destination, false);
    return SDL_ComposeCustomBlendMode(
        source, destination, SDL_BLENDOPERATION_ADD, source, destination, SDL_BLENDOPERATION_ADD);
}
