#pragma once

// How a picture is mixed with what has been drawn below it.
enum class BlendFactor { Zero, One, SourceAlpha, OneMinusSourceAlpha, DestinationAlpha, OneMinusDestinationAlpha };

struct Blend {
    BlendFactor source = BlendFactor::SourceAlpha;
    BlendFactor destination = BlendFactor::OneMinusSourceAlpha;

    bool operator==(const Blend&) const = default;
};
