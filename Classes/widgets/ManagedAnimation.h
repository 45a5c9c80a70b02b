#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/Node.h"

class ConfigManager;
class Timeline;

// One named range of frames, both ends played.
struct AnimSequence_t {
    int startFrame = 0;
    int stopFrame = 0;
    bool loop = false;
};

// Plays the named frame ranges of one animated layout, as a configuration describes them.
class ManagedAnimation : public Node {
public:
    // Reads "<prefix>.animations.<name>". Null without a file that can be loaded.
    static std::shared_ptr<ManagedAnimation> create(
        const ConfigManager& config, const std::string& folder, const std::string& prefix, const std::string& name);

    bool loadSequences(
        const ConfigManager& config, const std::string& folder, const std::string& prefix, const std::string& name);
    bool loadNode(const std::string& folder, const std::string& fileName);
    bool getSequence(AnimSequence_t& sequence, const std::string& name) const;

    // False, with nothing changed, for a sequence that does not exist.
    bool animate1(const std::string& sequence, bool fromCurrentFrame, bool removeWhenDone);
    bool animate2(const std::string& intro, const std::string& loop, bool fromCurrentFrame, bool removeWhenDone);
    bool isAnimating() const;

private:
    ManagedAnimation() = default;
    std::shared_ptr<Timeline> currentTimeline() const;
    bool play(const AnimSequence_t& range, int from, bool fromCurrentFrame, bool removeWhenDone);

    std::map<std::string, AnimSequence_t> m_sequences;
    std::shared_ptr<Node> m_animationNode; // Held after it was removed: it may be asked to play again.
    std::string m_fileName;
};
