#pragma once

#include <memory>
#include <string>

#include "engine/Geometry.h"

class Node;

// Sweeps a light across a layout's sprite every 10 to 20 seconds.
class SpriteHighlighter {
public:
    SpriteHighlighter(const std::shared_ptr<Node>& root, const std::string& frameName, const std::string& maskName,
        const std::string& highlightName);
    ~SpriteHighlighter();
    SpriteHighlighter(const SpriteHighlighter&) = delete;
    SpriteHighlighter& operator=(const SpriteHighlighter&) = delete;

    void startHighlight();
    void stopHighlight();

private:
    void beginHighlight();
    void scheduleNextHighlight();
    void resetMask();
    void hideMask();

    Size m_highlightSize;
    Size m_frameSize;
    std::shared_ptr<Node> m_frame;
    std::shared_ptr<Node> m_mask;
    std::shared_ptr<Node> m_highlight; // Its actions call this object: they end with it.
};
