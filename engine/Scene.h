#pragma once

#include "engine/Node.h"

// The root of what is on stage. One scene runs at a time.
class Scene : public Node {
public:
    static std::shared_ptr<Scene> create();
    bool init() override;

protected:
    Scene() = default;
};

// The running scene while one scene fades into the next through black. Both are on stage.
class FadeTransition final : public Scene {
public:
    static std::shared_ptr<FadeTransition> create(
        std::shared_ptr<Scene> outgoing, std::shared_ptr<Scene> incoming, float seconds);
    bool init() override;
    const std::shared_ptr<Scene>& outgoing() const { return m_outgoing; }
    const std::shared_ptr<Scene>& incoming() const { return m_incoming; }
    void drawTree(Renderer& renderer, const Affine& parentToWorld, Color4 parentTint) override;
    void update(float seconds) override;

private:
    FadeTransition(std::shared_ptr<Scene> outgoing, std::shared_ptr<Scene> incoming, float seconds);

    std::shared_ptr<Scene> m_outgoing;
    std::shared_ptr<Scene> m_incoming;
    float m_seconds = 0;
    float m_elapsed = 0;
};
