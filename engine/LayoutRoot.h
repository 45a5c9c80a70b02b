#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/Node.h"

// The root of a loaded layout. Remembers which nodes its file animates, wherever the game puts them.
class LayoutRoot final : public Node {
public:
    enum class Property { Position, Scale, Rotation, Opacity, Color, Visible };
    struct Key {
        int frame = 0;
        std::array<float, 3> values {};
    };
    struct Track {
        std::weak_ptr<Node> node {};
        Property property = Property::Position;
        std::vector<Key> keys {}; // By rising frame, never empty.
    };
    static std::shared_ptr<LayoutRoot> create();

    void setTracks(std::vector<Track> tracks) { m_tracks = std::move(tracks); }
    void showFrame(float frame);

private:
    LayoutRoot() = default;
    std::vector<Track> m_tracks;
};
