#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"
#include "engine/SpriteFrames.h"

// A cloud of short-lived pictures, described by a file. Emits at once and stays in the tree when finished.
// The file is JSON; all but "image" may be left out, and numbers are [mean, variance] or one number:
// { "image": "star.png" or "#frame", "total": 100, "rate": 50 (a second), "duration": -1 (seconds, -1 endless),
//   "life": [1, 0.2], "speed": [200, 50], "angle": [90, 20] (degrees, 90 is up), "size": [32, 8], "endSize": 4,
//   "gravity": [0, -300], "startColour": "FFFFFFFF", "endColour": "FFE08000", "additive": true }
class Particles : public Node {
public:
    enum class PositionType { Free, Relative }; // Stay where emitted, or move and turn with the node.
    struct Range {
        float mean = 0;
        float variance = 0;
    };

    static std::shared_ptr<Particles> create(const std::string& file); // Null, with a log line, when unreadable.
    bool init() override;

    void stop(); // Emits no more; the living ones finish.
    void restart(); // Clears and emits anew.
    void removeWhenBurntOut() { m_isRemovedAtEnd = true; } // Leaves the tree by itself.
    int livingCount() const { return static_cast<int>(m_living.size()); }
    void setPositionType(PositionType type) { m_positionType = type; }
    void setEmissionRate(float perSecond) { m_settings.rate = perSecond; }
    void setTotalCount(int count) { m_settings.total = count; } // The most that live at once.
    Range life() const { return m_settings.life; }
    void setLife(Range seconds) { m_settings.life = seconds; }
    void setFrame(const SpriteFrame& frame) { m_frame = frame; }

    void update(float seconds) override;

protected:
    explicit Particles(std::string file)
        : m_file(std::move(file))
    {
    }
    void draw(Renderer& renderer, const Affine& toWorld, Color4 tint) override;

private:
    struct Settings {
        int total = 100;
        float rate = 50;
        float duration = -1; // Endless.
        Range life {1, 0}, speed {}, angle {90, 0}, startSize {}, endSize {};
        Vec2 gravity {};
        Color4 startColor {}, endColor {};
        bool isAdditive = false;
    };
    struct Particle {
        Vec2 position {}, speed {};
        float age = 0, life = 0, startSize = 0, endSize = 0;
    };
    bool readSettings();
    void emit(const Affine& toWorld);
    void age(float seconds, Vec2 gravity);

    std::string m_file;
    Settings m_settings;
    SpriteFrame m_frame;
    PositionType m_positionType = PositionType::Free;
    std::vector<Particle> m_living;
    float m_elapsed = 0;
    float m_due = 0; // Particles owed, in fractions.
    bool m_isEmitting = true;
    bool m_isRemovedAtEnd = false;
};
