#pragma once

#include <string>

#include "engine/Action.h"

// The animation of a layout file, run as an action on the layout's root. 30 frames a second, frame numbers inclusive.
// It drives the nodes that the file made, wherever the game has put them since.
class Timeline : public Action {
public:
    static constexpr float kFramesPerSecond = 30;
    static std::shared_ptr<Timeline> create(const std::string& file); // Null only when the file can't be read.

    void play(int from = 0, bool isLooping = true); // Over the whole file.
    // Starts at `from`, which may lie before `first`: then the intro plays once and [first, last] repeats.
    void play(int first, int last, int from, bool isLooping);
    void pauseAt(int frame); // Stays on the node.
    int currentFrame() const;
    int endFrame() const { return m_last; }

    void attach(Node& node) override;
    void begin(Node& node) override;
    std::optional<float> advance(Node& node, float seconds) override;

private:
    Timeline() = default;

    int m_frameCount = 0; // 0 for a file without animation.
    int m_first = 0;
    int m_last = 0;
    double m_frame = 0;
    bool m_isLooping = false;
    bool m_isPlaying = false;
    bool m_hasJumped = true; // The shown frame is not yet on the nodes. Paused, the game may move them itself.
};
