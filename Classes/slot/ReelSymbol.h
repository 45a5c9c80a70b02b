#pragma once

#include "engine/Sprite.h"
#include "rules/SymbolName.h"

class ManagedAnimation;
class ReelNode;

// The picture of one symbol on a reel.
class ReelSymbol : public Sprite {
public:
    // Null when the frame has no texture.
    static std::shared_ptr<ReelSymbol> createReelSymbol(
        int stop, SymbolName symbol, const SpriteFrame& frame, bool isAnimated);
    static std::shared_ptr<ReelSymbol> createBlank(int stop, SymbolName symbol);
    ~ReelSymbol() override;

    int getStop() const { return m_stop; } // The stop it stands for, not reduced to the strip.
    void setStop(int stop) { m_stop = stop; }
    SymbolName getSymbol() const { return m_symbol; }
    std::shared_ptr<ReelNode> getReelNode() const { return m_reel.lock(); } // Null away from the reels.
    void setReelNode(const std::shared_ptr<ReelNode>& reel) { m_reel = reel; }
    void leaveReel(); // With all that is shown for it.

    // Win animation: a node beside the symbol that shows it while the symbol itself is transparent.
    bool isAnimated() const { return m_isAnimated; } // Has one.
    void setAnimated(bool isAnimated) { m_isAnimated = isAnimated; }
    const std::shared_ptr<ManagedAnimation>& getAnimationNode() const { return m_animation; }
    void setAnimation(std::shared_ptr<ManagedAnimation> animation) { m_animation = std::move(animation); }
    bool isAnimating() const;
    bool clearAnimation(); // Shows the symbol again. False for one without win animations.

    // Pulse: an enlarged copy in front of the reel window swells `count` times within `seconds`.
    void Pulse(float count = 2, float seconds = 1, float amplitude = 0.2F);
    void endPulse();
    void updatePulse(float seconds);
    void update(float seconds) override;

private:
    ReelSymbol(int stop, SymbolName symbol, const SpriteFrame& frame, bool isAnimated);

    int m_stop;
    SymbolName m_symbol;
    bool m_isAnimated;
    std::weak_ptr<ReelNode> m_reel;
    std::shared_ptr<ManagedAnimation> m_animation;
    std::shared_ptr<Sprite> m_pulseCopy; // While it pulses.
    float m_pulseCount = 0;
    float m_pulseSeconds = 0;
    float m_pulseAmplitude = 0;
    float m_pulseElapsed = 0;
};
