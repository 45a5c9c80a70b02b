#pragma once

#include <string>

#include "engine/Blend.h"
#include "engine/Node.h"
#include "engine/SpriteFrames.h"

// One picture. Its content size is its frame's.
class Sprite : public Node {
public:
    // All answer null, with a log line, when there is no such picture.
    static std::shared_ptr<Sprite> create(const std::string& image); // A file name, or "#" and the name of a frame.
    static std::shared_ptr<Sprite> createWithFrameName(const std::string& name);
    static std::shared_ptr<Sprite> create(const SpriteFrame& frame);
    static std::shared_ptr<Sprite> create(std::shared_ptr<Texture> texture); // The whole of it.
    static std::shared_ptr<Sprite> createBlank(); // Without picture, size 0 x 0.

    const SpriteFrame& frame() const { return m_frame; }
    void setFrame(const SpriteFrame& frame);
    void setBlend(Blend blend) { m_blend = blend; }

protected:
    Sprite();
    explicit Sprite(const SpriteFrame& frame);
    void draw(Renderer& renderer, const Affine& toWorld, Color4 tint) override;

private:
    SpriteFrame m_frame;
    Blend m_blend;
};
